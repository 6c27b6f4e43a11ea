#pragma once

#include "online/games/Customizer.h"
#include "online/games/GameInfo.h"

namespace Services::GameData {

/// Leads to the page of another app.
class AppRedirectHandler {
public:
    /// The property with the link, in which gaps such as "{TARGET_IDENTIFIER}" wait for this app and the other one.
    explicit AppRedirectHandler(std::string urlPropertyKey) : _urlPropertyKey(std::move(urlPropertyKey)) {}

    /// The group's link, or the configuration's. Empty, with an error in the log, where neither has one.
    std::string GetLink(const CrossPromoConfiguration& configuration, const GamesGroup& group, const GameInfo& game,
                        const Customizer& customizer) const;
    static std::string FillGaps(const std::string& link, const GameInfo& game, const Customizer& customizer);
    void Redirect(const CrossPromoConfiguration& configuration, const GamesGroup& group, const GameInfo& game,
                  const Customizer& customizer) const;

private:
    std::string _urlPropertyKey;
};

}  // namespace Services::GameData
