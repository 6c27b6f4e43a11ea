#include "engine/core/Guard.h"
#include "framework/core/Debug.h"
#include "rooms/RoomManager.h"
#include "rooms/saving/SaveManager.h"
#include "rooms/saving/SharedStore.h"

// The child puts the app aside and comes back. Meanwhile another app of the group may have had the rooms.

namespace Framework::Core::Managers {

namespace {

/// The clock runs on before this app has the rooms again. What ends meanwhile, such as a taxi's way, must not be saved
/// over what another app has written: with its number lost, this one would go on in old rooms, and somebody who has left
/// them would be there twice.
void ReadWhatOthersSaved(SaveManager& saves) {
    try {
        saves.LoadCommon();
    } catch (const std::ios_base::failure&) {  // then nothing can be saved either
    }
}

}  // namespace

void RoomManager::OnApplicationUnfocus() {
    _isFocused = false;
    if (!_assetDatabase || !_assetDatabase->IsLocked()) return;
    constexpr const char* kError = "Error in RoomManager.OnApplicationUnfocus";
    if (CurrentRoom && _saveManager && _saveManager->saveEnabled) {
        Guarded(this, kError, [&] { ShowLoadingScreen(); });
        RaiseBeforeSave();
        Guarded(this, kError, [&] {
            _lastLocationPercentage =
                CurrentRoom->CalculateRealPercentageFromPosition(_gameCameraController->GetWorldPosition().x);
            DropAllInputs();
            CurrentRoom->SaveChanges();
        });
    }
    // Whatever failed, and also in the first frames: other apps wait for the lock, and loads would go on without it.
    Guarded(this, kError, [&] { _assetDatabase->UnlockDatabaseFile(); });
    StopLoading();
}

void RoomManager::OnApplicationFocus() {
    _isFocused = true;
    if (_saveManager && _assetDatabase && !_assetDatabase->IsLocked()) ReadWhatOthersSaved(*_saveManager);
    if (CurrentRoom && _saveManager && _saveManager->saveEnabled) ShowLoadingScreen();
}

void RoomManager::HandleUpdate(ManagerRunner& runner) {
    RoomManagerBase::HandleUpdate(runner);
    if (_gameCameraController) _gameCameraController->FollowScreen();
    // Nobody told at the start where the rooms are.
    if (!_assetDatabase) return SharedStore::NoteThatRoomsAreWithheld(false);
    if (!_saveManager || !_isFocused || SceneLoadUtils::IsDoingWork() || _assetDatabase->IsLocked()) return;
    if (!TryLockDatabase()) {
        ReadWhatOthersSaved(*_saveManager);
        return SharedStore::NoteThatRoomsAreWithheld(false);
    }
    // The first frame after the start or the return in which nobody else has the rooms.
    if (_hasBegun)
        TakeOverFromOthers();
    else
        Begin();
    if (_assetDatabase->IsLocked()) SharedStore::NoteThatRoomsAreThere();
}

void RoomManager::TakeOverFromOthers() {
    const bool wasReset = _saveManager->GamesReseted();
    const bool wasSaved = _saveManager->SaveFilesModified();
    if (wasReset)
        HandleOtherAppsReset();
    else if (wasSaved)
        HandleOtherAppsSave();
    else if (_assetDatabase->IsCaughtUp() || ReadDatabase([&] { LoadDatabaseChanges(); }))
        HandleSimpleReturn();
}

void RoomManager::HandleSimpleReturn() {
    if (!CurrentRoom) return GoToStartRoom();
    if (!CurrentRoom->IsLoaded()) return StartLoading(-1);
    if (_isLoadingProcessRunning) EndLoadingProcess();
    Guarded(this, "A listener failed when the app came back", [&] { OnSimpleUnfocusFocus(); });
    HideLoadingScreen();
}

void RoomManager::HandleOtherAppsReset() {
    if (CurrentRoom) std::exchange(CurrentRoom, nullptr)->Unload();
    ReadDatabase([&] {
        _assetDatabase->Reset();
        LoadDatabaseChanges();
        _saveManager->UpdateResetIndex();
        _saveManager->UpdateSaveIndex();
        SaveUnloadAndGoToMainMenu();
    });
}

void RoomManager::HandleOtherAppsSave() {
    if (CurrentRoom) CurrentRoom->Unload();
    ReadDatabase([&] {
        _assetDatabase->CleanInstancesCache();
        LoadDatabaseChanges();
        _saveManager->UpdateSaveIndex();
        const std::string wanted = _saveManager->GetGoToRoomNameJSON();
        if (wanted.empty()) return CurrentRoom ? StartLoading(-1) : GoToStartRoom();
        _saveManager->SetGoToRoomNameJSON("");
        CurrentRoom = nullptr;
        SaveUnloadAndGoToRoom(RoomExists(wanted) ? wanted : "", _saveManager->GetGoToRoomStartLocationJSON());
    });
}

}  // namespace Framework::Core::Managers
