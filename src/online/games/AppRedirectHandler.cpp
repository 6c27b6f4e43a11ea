/*
 * Builds the link to another app's page from a template and has the device open it. Redirect asks
 * GetLink for the template, the group's before the configuration's, and GetLink passes it through
 * FillGaps, which knows this app, the other app and the place that sent the child. An empty result
 * means that nothing is opened.
 */
#include "online/games/AppRedirectHandler.h"

#include "engine/device/Device.h"
#include "framework/core/Debug.h"
#include "online/games/GameInfoExtensions.h"

namespace Services::GameData {
namespace {

std::string WithoutPoints(std::string identifier) {
    // Drops each point, so "com.a.b" becomes "comab".
    std::erase(identifier, '.');
    return identifier;
}

}  // namespace

std::string AppRedirectHandler::GetLink(const CrossPromoConfiguration& configuration, const GamesGroup& group,
                                        const GameInfo& game, const Customizer& customizer) const {
    const auto* link = TryGetProperty<StringDynamicProperty>(group, _urlPropertyKey);
    // Only a missing property leads here. A group whose link is present but empty keeps it.
    if (!link) link = TryGetProperty<StringDynamicProperty>(configuration, _urlPropertyKey);
    if (!link) {
        Debug::LogError("Group " + group.GroupKey + " and app config " + configuration.PublicName +
                        " is missing property: " + _urlPropertyKey);
        return {};
    }
    return FillGaps(link->Value, game, customizer);
}

std::string AppRedirectHandler::FillGaps(const std::string& link, const GameInfo& game, const Customizer& customizer) {
    const std::string own = Device::Get().GetPackage().identifier;
    SimpleVarReplacer replacer;
    replacer.AddEntry("APPLICATION_IDENTIFIER", own);
    replacer.AddEntry("APPLICATION_IDENTIFIER_URL_SAFE", WithoutPoints(own));
    replacer.AddEntry("TARGET_IDENTIFIER", game.BundleIdentifier);
    replacer.AddEntry("TARGET_IDENTIFIER_URL_SAFE", WithoutPoints(game.BundleIdentifier));
    replacer.AddEntry("SENDER", customizer.FullPath());
    // Texts of the other app come on top of the fixed names: its "{IOS_APP_ID}" becomes the entry
    // IOS_APP_ID.
    AddDynamicReplacements(game, replacer);
    return replacer.Replace(link);
}

void AppRedirectHandler::Redirect(const CrossPromoConfiguration& configuration, const GamesGroup& group,
                                  const GameInfo& game, const Customizer& customizer) const {
    const std::string link = GetLink(configuration, group, game, customizer);
    if (!link.empty()) Device::Get().OpenLink(link);
}

}  // namespace Services::GameData
