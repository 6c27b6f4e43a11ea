#pragma once

#include <string>
#include <vector>

#include "engine/core/DataAsset.h"
#include "framework/Namespaces.h"

namespace Framework::Core {

/// Apps of one group share one save folder.
enum class GameGroups { Karrow = 0, Coralyn = 1 };

namespace Sharing {

/// Where and in which format the apps of a group share their saves.
class SharingInfo final : public DataAsset {
public:
    struct RECORD SaveInfo {
        std::string Identifier;  // a label for designers
        /// A whole number as text. Raising it empties the shared saves at the next start, once.
        std::string BuildVersion = "1";
        std::string UniqueSaveFileName = "GameData.json";
        /// Name of the app's own folder among the shared saves.
        std::string GameName = "TempName";
    };

    GameGroups GameGroup = GameGroups::Karrow;
    /// Apps with different versions don't see each other's saves.
    std::string SharingVersion = "0.0.1";
    std::vector<SaveInfo> GamesData;

    /// None where there is no such entry.
    const SaveInfo* GetSaveInfoWithIndex(int32_t index) const {
        return index >= 0 && index < static_cast<int32_t>(GamesData.size()) ? &GamesData[index] : nullptr;
    }
};

/// The save format that an app of the group last started with.
struct RECORD BuildVersionInfo {
    static constexpr const char* DEFAULT_BUILD_VERSION = "0";

    std::string bundleId;
    std::string buildNumber = DEFAULT_BUILD_VERSION;
};

}  // namespace Sharing
using namespace Sharing;
}  // namespace Framework::Core
