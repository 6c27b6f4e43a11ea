/*
 * Works on the records of sibling apps: whether they are installed, which picture this device
 * sees, what they add to links, and how their files are loaded. The picture follows from a number
 * that is stored on the device at its first use, combined with the offset and weights in the
 * record. AddCustomization notes that choice in a Customizer, and GetABIndex finds it again in the
 * flattened list.
 */
#include "online/games/GameInfoExtensions.h"

#include "app/services/ServicesManager.h"
#include "engine/device/Device.h"
#include "framework/core/Debug.h"
#include "online/files/FileClientExtensions.h"

namespace Services {

std::optional<bool> GamesGroup::FindBoolean(const std::string& key) const {
    const auto* property = TryGetProperty<BooleanDynamicProperty>(*this, key);
    // A switch that is off gives false, a missing one gives nothing, so callers can tell the two
    // apart.
    return property ? std::optional(property->Value) : std::nullopt;
}

void GamesGroup::OnAfterDeserialize() {
    if (Items.size() <= kMostItems) return;
    Debug::LogWarningCat("The group ", GroupKey, " of ", Items.size(), " games is cut short");
    Items.resize(kMostItems);
}

bool IsAppInstalled(const GameInfo& game) {
    return Device::Get().GetPlatform() == Platform::Android &&
           ApplicationHandler::IsAppInstalled(game.BundleIdentifier);
}

bool TryOpenApp(const GameInfo& game) {
    return IsAppInstalled(game) && ApplicationHandler::OpenApp(game.BundleIdentifier);
}

std::optional<AbTexture> TryGetAbTexture(const GameInfo& game, std::string_view key) {
    const auto* property = TryGetProperty<ABTextureAssetDynamicProperty>(game, key);
    // The device's number is drawn and stored only when a property needs it.
    const auto [entry, index] =
        property ? property->GetEntry(CrossPromoUtils::GetABIdentifier()) : std::pair(nullptr, 0);
    // A missing property and one without values both end here, so property can be used below.
    if (!entry) return std::nullopt;
    return AbTexture{entry->Value, index, property->Values.size() > 1};
}

void AddCustomization(Customizer& place, const GameInfo& game, const std::string& pictureKey, bool isMainAB) {
    const std::optional<AbTexture> picture = TryGetAbTexture(game, pictureKey);
    // A picture without alternatives is no choice, so it is not noted.
    if (picture && picture->hasVariants)
        place.Customizations.push_back({pictureKey, picture->assetKey, picture->index, isMainAB});
}

void AddDynamicReplacements(const HaveDynamicProperties& holder, SimpleVarReplacer& replacer) {
    for (const StringDynamicProperty& option : holder.StringOptions) {
        const std::string& key = option.Key;
        // The length is tested first because front and back need a text that isn't empty.
        // "{IOS_APP_ID}" is entered as IOS_APP_ID.
        if (key.size() > 1 && key.front() == '{' && key.back() == '}')
            replacer.AddEntry(key.substr(1, key.size() - 2), option.Value);
    }
}

double CrossPromoUtils::GetABIdentifier() {
    constexpr const char* name = "CrossPromoABIdentifier";
    Preferences& preferences = Device::Get().GetPreferences();
    // Stored once and then only read. Drawing it again would show the device other pictures.
    if (!preferences.Has(name)) preferences.SetInt(name, Random::Unpredictable().AnyInteger());
    return preferences.GetInt(name) / 2147483647.0;
}

int CrossPromoUtils::GetABIndex(const std::vector<FullABCustomization>& customizations, const std::string& sender) {
    for (const FullABCustomization& choice : customizations)
        if (choice.IsMainAB && choice.Path == sender) return choice.ValueIndex;
    return -1;
}

// The references are taken by value because the coroutine reads them after it has waited. The file
// client is only referred to and must outlive the task.
Task<std::vector<ResolvedGameInfo>> LoadInfosAsync(std::vector<GameInfoReference> references, IFileClient& fileClient,
                                                   CancellationToken token, bool trySync) {
    std::vector<Task<std::shared_ptr<GameInfo>>> loads;
    for (const GameInfoReference& reference : references)
        loads.push_back(LoadObjectFromJsonAsync<GameInfo>(fileClient, reference.GameInfoKey, token, trySync));
    std::vector<ResolvedGameInfo> resolved;
    // Both lists have the same order, so loads[i] belongs to references[i], and the result keeps
    // that order with the failed ones left out.
    for (size_t i = 0; i < loads.size(); ++i) {
        std::shared_ptr<GameInfo> info;
        std::string reason;
        try {
            info = co_await loads[i];
        } catch (const TaskCancelled&) {
            // Cancelling ends the whole load. It must be caught before the general case, which
            // would otherwise take it for one lost file if it is a std::exception.
            throw;
        } catch (const std::exception& error) {
            reason = std::string(": ") + error.what();  // one file that the server lost must not hide all other apps
        }
        if (info)
            resolved.push_back({references[i], info});
        else
            Debug::LogWarning("Could not get game info! " + references[i].GameInfoKey + reason);
    }
    co_return resolved;
}

}  // namespace Services
