#pragma once

#include "online/games/AppStatusController.h"
#include "rooms/navigation/RoomNavigator.h"

namespace Framework::Core::App {

/// A door to a sibling app: it opens that app in one of its rooms. What the child holds goes ahead into that room.
class AppNavigator final : public Rooms::RoomNavigator {
public:
    Ref<AppStatusController> goToApp;
    /// Where the child arrives. The `startLocation` is one in that room.
    std::string goToRoomName;

    /// False where the child stays: the app is not there, or doesn't open. Then nothing has changed.
    bool GoToApp();

    void OnStart() override;

protected:
    void Clickable_onPointerDown(DownInputData data) override;
    Routine IE_PrepareRoomChange() override;
};

}  // namespace Framework::Core::App
