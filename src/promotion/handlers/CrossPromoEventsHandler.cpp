#include "promotion/handlers/CrossPromoEventsHandler.h"

namespace Services {

void CrossPromoEventsHandler::SendClickEvent(const GameInfo& game, const std::string& sender,
                                             const Customizer& customizer) {
    _analyticsEventPipe->InvokeCustomEvent(
        "click", {{"target_game", game.BundleIdentifier},
                  {"placement", sender},
                  {"ab", CrossPromoUtils::GetABIndex(customizer.GetFullCustomizations(), sender)}});
}

void CrossPromoEventsHandler::SendImpression(const BundledImpressionData& bundle) {
    _analyticsEventPipe->InvokeCustomEvent("impression",
                                           {{"game_list", bundle.GetTargetString()}, {"placement", bundle.Sender}});
}

void CrossPromoEventsHandler::SendInstallEvent(const InstallTrackEntry& trackEntry) {
    _analyticsEventPipe->InvokeCustomEvent(
        "install", {{"sender_game", trackEntry.SenderApplication},
                    {"placement", trackEntry.Sender},
                    {"ab", CrossPromoUtils::GetABIndex(trackEntry.Customizations, trackEntry.Sender)}});
}

}  // namespace Services
