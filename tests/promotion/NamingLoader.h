#pragma once

#include "promotion/GroupLoader.h"

/// Shows nothing, and notes what it would.
class NamingLoader : public Services::GroupLoader {
public:
    std::vector<std::string> GetNames() const {
        std::vector<std::string> names;
        for (const Services::ResolvedGameInfo& game : GetShownGames()) names.push_back(game.Info->PublicName);
        return names;
    }
    UNSAVED int uses = 0;

protected:
    bool ShouldShow(const Services::GamesGroup&) override { return true; }
    void UseShownGames() override { ++uses; }
};
