#include "engine/core/Guard.h"
#include "framework/core/Debug.h"
#include "rooms/RoomManager.h"

// The child puts the app aside and comes back. Meanwhile another app of the group may have had the rooms.

namespace Framework::Core::Managers {

void RoomManager::OnApplicationUnfocus() {
    if (!CurrentRoom || !_saveManager || !_saveManager->saveEnabled) return;
    _isFocused = false;
    if (!_assetDatabase->IsLocked()) return;
    constexpr const char* kError = "Error in RoomManager.OnApplicationUnfocus";
    Guarded(this, kError, [&] { ShowLoadingScreen(); });
    RaiseBeforeSave();
    Guarded(this, kError, [&] {
        _saveManager->IncrementSaveIndex();
        _lastLocationPercentage = (_gameCameraController->GetWorldPosition().x - CurrentRoom->LeftLimit) /
                                  (CurrentRoom->RightLimit - CurrentRoom->LeftLimit);
        DropAllInputs();
        CurrentRoom->SaveChanges();
    });
    // Whatever failed: other apps wait for the lock, and loads would go on without it.
    Guarded(this, kError, [&] { _assetDatabase->UnlockDatabaseFile(); });
    StopLoading();
}

void RoomManager::OnApplicationFocus() {
    if (!CurrentRoom || !_saveManager || !_saveManager->saveEnabled) return;
    ShowLoadingScreen();
    _isFocused = true;
}

void RoomManager::HandleUpdate(ManagerRunner& runner) {
    RoomManagerBase::HandleUpdate(runner);
    if (_gameCameraController) _gameCameraController->FollowScreen();
    if (!CurrentRoom || !_saveManager || !_saveManager->saveEnabled || !_isFocused || SceneLoadUtils::IsDoingWork() ||
        _assetDatabase->IsLocked() || !TryLockDatabase())
        return;
    // The first frame after the return in which nobody else has the rooms.
    const bool wasReset = _saveManager->GamesReseted();
    const bool wasSaved = _saveManager->SaveFilesModified();
    if (wasReset)
        HandleOtherAppsReset();
    else if (wasSaved)
        HandleOtherAppsSave();
    else
        HandleSimpleReturn();
}

void RoomManager::HandleSimpleReturn() {
    if (!CurrentRoom->IsLoaded()) return StartLoading(-1);
    if (_isLoadingProcessRunning) EndLoadingProcess();
    Guarded(this, "A listener failed when the app came back", [&] { OnSimpleUnfocusFocus(); });
    HideLoadingScreen();
}

void RoomManager::HandleOtherAppsReset() {
    CurrentRoom->Unload();
    CurrentRoom = nullptr;
    ReadDatabase([&] {
        _assetDatabase->Reset();
        LoadDatabaseChanges();
        _saveManager->UpdateResetIndex();
        _saveManager->UpdateSaveIndex();
        SaveUnloadAndGoToMainMenu();
    });
}

void RoomManager::HandleOtherAppsSave() {
    CurrentRoom->Unload();
    ReadDatabase([&] {
        _assetDatabase->CleanInstancesCache();
        _saveManager->UpdateSaveIndex();
        LoadDatabaseChanges();
        const std::string wanted = _saveManager->GetGoToRoomNameJSON();
        if (wanted.empty()) return StartLoading(-1);
        _saveManager->SetGoToRoomNameJSON("");
        CurrentRoom = nullptr;
        SaveUnloadAndGoToRoom(RoomExists(wanted) ? wanted : "", _saveManager->GetGoToRoomStartLocationJSON());
    });
}

}  // namespace Framework::Core::Managers
