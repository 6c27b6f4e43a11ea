#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/Ref.h"
#include "framework/Namespaces.h"

namespace Engine {
class Sprite;
}

namespace Framework::Custom {

class DailyGiftUnbox;
class Skin;
class SkinsManager;

/// What is in a parcel with new looks.
struct SkinTruckBoxInfo {
    /// The app that gives or has sold them.
    std::string unboxTruckSkinID;
    std::string unboxTruckSkinRoom;
    /// Of the parcel itself, and of the looks.
    Ref<Sprite> unboxTruckSkinIcon;
    std::vector<Ref<Sprite>> unboxTruckSkinIcons;
    /// From a sibling app; otherwise the child has bought them.
    bool isGift = false;
};

/// Unwraps a parcel with new looks over the screen, in the room whose furniture takes them. Only when that has ended do
/// they count as delivered: until then the truck brings them again.
class SkinsUnboxAnimationHandler {
public:
    explicit SkinsUnboxAnimationHandler(SkinsManager& skins) : _skins(skins) {}

    void GoToRoomAndCollectSkins(const SkinTruckBoxInfo& info);
    void RoomLoaded(const std::string& roomName);
    /// The child was called away in the middle of it.
    void Cancel();

private:
    void PlayUnboxAnimation();
    void SaveAllSkins();
    void SaveGiftSkins(const std::vector<Skin*>& things);
    void SaveBoughtSkins(const std::vector<Skin*>& things);

    SkinsManager& _skins;
    std::optional<SkinTruckBoxInfo> _skinTruckBoxInfo;
    Ref<DailyGiftUnbox> _unboxingUI;
};

}  // namespace Framework::Custom
