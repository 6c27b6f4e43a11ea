#include "online/games/AppNavigator.h"

#include "framework/core/Debug.h"
#include "rooms/saving/SaveManager.h"

namespace Framework::Core::App {

void AppNavigator::OnStart() {
    RoomNavigator::OnStart();
    gotToRoomName = goToRoomName;
}

void AppNavigator::Clickable_onPointerDown(DownInputData) {
    if (clickable) clickable->SetEnabled(false);
    KillTweens();
    PunchScale();
    Navigate();
}

Routine AppNavigator::IE_PrepareRoomChange() {
    const Ref<AppNavigator> self = this;
    if (inputManager) {
        // Into the room where it is already, nothing has to be sent.
        if (RoomManager && RoomManager->GetCurrentRoomName() != goToRoomName)
            for (IInput* input : inputManager->GetInputs()) AddToTransferList(input);
        inputManager->DropAllInputs();
    }
    co_await EndOfFrame{};
    if (!self) co_return;
    // Only now: the other app reads its rooms once this one is put aside, and without it nobody may ever open them.
    if (GoToApp()) TransferItems();
    ClearItemsTransferList();
}

bool AppNavigator::GoToApp() {
    if (!GetGameObject().IsActiveInHierarchy()) return false;
    bool isOpen = false;
    if (goToApp && goToApp->IsAppInstalled()) {
        if (saveManager) saveManager->SetGoToRoomInfo(goToRoomName, startLocation);
        isOpen = goToApp->OpenApp();
        // Otherwise the next start would lead there.
        if (!isOpen && saveManager) saveManager->SetGoToRoomInfo("", 0);
    }
    if (!isOpen)
        Debug::LogWarningCat(GetType().fullName, "## Can not open app ", goToApp ? goToApp->GetBundleId() : "");
    if (clickable) clickable->SetEnabled(true);
    return isOpen;
}

}  // namespace Framework::Core::App
