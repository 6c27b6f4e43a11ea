#pragma once

#include <optional>

#include "online/files/IFileClient.h"
#include "online/games/Customizer.h"
#include "online/games/GameInfo.h"
#include "online/games/SimpleVarReplacer.h"

namespace Services {

// Other apps on this device: only Android can tell. Elsewhere none is installed.
bool IsAppInstalled(const GameInfo& game);
/// False where it isn't installed.
bool TryOpenApp(const GameInfo& game);

// Pictures that differ from device to device. A device always sees the same one.
struct AbTexture {
    /// Of the file with the picture.
    std::string assetKey;
    int index = 0;
    bool hasVariants = false;
};
std::optional<AbTexture> TryGetAbTexture(const GameInfo& game, std::string_view key);
inline std::optional<AbTexture> TryGetIcon(const GameInfo& game) { return TryGetAbTexture(game, "game_icon"); }
inline std::optional<AbTexture> TryGetGameBanner(const GameInfo& game) { return TryGetAbTexture(game, "game_banner"); }
inline std::optional<AbTexture> TryGetHorizontalBanner(const GameInfo& game) {
    return TryGetAbTexture(game, "horizontal_banner_icon");
}

/// Notes in the name of a place which of several pictures it shows.
void AddCustomization(Customizer& place, const GameInfo& game, const std::string& pictureKey, bool isMainAB = true);

/// Texts with a key in braces fill the gap of that name.
void AddDynamicReplacements(const HaveDynamicProperties& holder, SimpleVarReplacer& replacer);

namespace CrossPromoUtils {
/// A number from 0 to 1, drawn once for each device. It says nothing about who holds it.
double GetABIdentifier();
/// The choice that reports name for this place, or -1.
int GetABIndex(const std::vector<FullABCustomization>& customizations, const std::string& sender);
}  // namespace CrossPromoUtils

struct ResolvedGameInfo {
    GameInfoReference Reference;
    std::shared_ptr<const GameInfo> Info;
};
/// What the server knows about these apps, in their order. Those whose file can't be had are left out.
Task<std::vector<ResolvedGameInfo>> LoadInfosAsync(std::vector<GameInfoReference> references, IFileClient& fileClient,
                                                   CancellationToken token = {}, bool trySync = false);

}  // namespace Services
