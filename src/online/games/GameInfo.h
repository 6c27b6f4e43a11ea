#pragma once

#include <algorithm>

#include "app/gate/ParentalViewSystem.h"
#include "online/games/DynamicProperties.h"

namespace Services {

/// One app of the series.
struct RECORD GameInfo : HaveDynamicProperties {
    /// Its package identifier.
    std::string BundleIdentifier;
    std::string PublicName;
};

/// An app in a group, with what counts for it there. The key is that of its `GameInfo` among the server's files.
struct RECORD GameInfoReference : HaveDynamicProperties {
    std::string GameInfoKey;
};

struct RECORD GamesGroup : HaveDynamicProperties, Framework::Custom::IParentalGroup {
    /// Each is a file of its own, and no series is that long.
    static constexpr size_t kMostItems = 100;

    std::string GroupKey;
    std::vector<GameInfoReference> Items;

    std::optional<bool> FindBoolean(const std::string& key) const override;
    /// The rest of a longer list doesn't count.
    void OnAfterDeserialize();
};

/// Which apps are shown where.
struct RECORD CrossPromoConfiguration : HaveDynamicProperties {
    std::string PublicName;
    std::vector<GamesGroup> Groups;

    /// None where no group has exactly that key.
    const GamesGroup* TryGetGroup(std::string_view key) const {
        const auto found = std::find_if(Groups.begin(), Groups.end(), [&](const auto& g) { return g.GroupKey == key; });
        return found == Groups.end() ? nullptr : &*found;
    }
};

/// Short names of apps, for reports that have little room.
struct RECORD BundleIdentifierShortner {
    struct RECORD Entry {
        std::string ShortIdentifier, BundleIdentifier;
    };
    std::vector<Entry> _entries;

    /// None where the app is not listed.
    const std::string* TryGetShortIdentifier(std::string_view bundleIdentifier) const {
        for (const Entry& entry : _entries)
            if (entry.BundleIdentifier == bundleIdentifier) return &entry.ShortIdentifier;
        return nullptr;
    }
};

}  // namespace Services
