#pragma once

#include "rooms/navigation/RoomNavigator.h"
#include "travel/StreetPopUp.h"

namespace Framework::Custom {

/// A row of bubble doors, one for each app that has a world of its own. That of this app leads into its room in a
/// bubble; another one opens its app, or a window about it where it isn't installed.
class BubbleRoomAppHandler : public Behaviour {
public:
    static constexpr const char* coralynBundleId = "karrow.playroom";
    static constexpr const char* skyladBundleId = "karrow.hearthstead";
    static constexpr const char* rosehallBundleId = "karrow.farm";
    /// Still to come.
    static constexpr const char* frostelBundleId = "soontobeadded2";

    struct RECORD ButtonInfo {
        Ref<Clickable> clickable;
        Ref<App::AppStatusController> controller;
        /// Where the child arrives in that app, and where in the room: from 0 at its left to 1 at its right limit.
        std::string goToRoomName;
        float startLocation = 0;
    };

    /// Windows come onto it. It stands in the world, with a scale of 1.
    Ref<Canvas> canvas;
    Ref<GameObject> popUpWindow;
    PopupAnimationProperties PopupAnimation;
    /// Has the `RoomNavigator` that leads into the bubble.
    Ref<GameObject> roomNavigatorReference;
    std::vector<ButtonInfo> infos;

    /// Where the camera starts in the bubble, from 0 to 1.
    static float GetCameraPosition(const std::string& bundleId);

    void OnStart() override;
    /// Its window goes, too.
    void OnDisable() override;

private:
    void Clickable_onPointerTap(UpInputData data);
    static Room* SearchForBubbleRoom(const RoomManager& rooms);
    void SetupAndGoToRoom(Room& room);
    void GeneratePopup(const ButtonInfo& info, Vector2 place);
    void WindowHidden() { _isPopupVisible = false; }

    bool _isPopupVisible = false;
};

}  // namespace Framework::Custom
