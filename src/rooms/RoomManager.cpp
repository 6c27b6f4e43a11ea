#include "rooms/RoomManager.h"

#include <ios>

#include "engine/core/Guard.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "framework/core/ComeToRest.h"
#include "framework/core/Debug.h"
#include "rooms/RoomSaver.h"
#include "rooms/RoomsContainer.h"
#include "rooms/saving/SaveManager.h"
#include "rooms/saving/SharedStore.h"

namespace Framework::Core::Managers {
namespace {

constexpr int64_t kTooLittleSpace = 99;  // megabytes
constexpr const char* kDatabaseFile = "DiskAssets.asset";
constexpr int kLoadAttempts = 8;
constexpr float kTimeUntilPicturesRest = 1;
constexpr float kTimeBetweenAttempts = 0.25f;

/// Those of the room before, then those of the way here: loading screen, tips and menu.
Routine RestPictures() {
    Sprite::RestUnused();
    co_await RealSeconds{kTimeUntilPicturesRest};
    Sprite::RestUnused();
}

}  // namespace

// Start -------------------------------------------------------------------------------------------------------------

void RoomManager::OnCreate() {
    RoomManagerBase::OnCreate();
    // A copy has them already.
    if (!roomFolder.empty())
        for (Room* room : FindRooms(std::exchange(roomFolder, {}))) Rooms.emplace_back(room);
}

void RoomManager::HandleAwake(ManagerRunner& runner) {
    RoomManagerBase::HandleAwake(runner);
    runner.FillManager(_inputManager);
    runner.FillManager(_saveManager);
    _gameCameraController = std::make_unique<MainCameraController>(*this);
    runner.OnFocus.Add(this, &RoomManager::OnApplicationFocus);
    runner.OnUnfocus.Add(this, &RoomManager::OnApplicationUnfocus);
}

void RoomManager::HandleStart(ManagerRunner& runner) {
    RoomManagerBase::HandleStart(runner);
    const std::string folder = _saveManager->GetRootPath();
    _assetDatabase =
        std::make_unique<FileDatabase>(Files::Join({folder, kDatabaseFile}), Files::Join({folder, "DiskAssets.lock"}));
    _isFocused = true;
    // Otherwise another app of the group is just saving its room.
    if (TryLockDatabase()) Begin();
}

void RoomManager::Begin() {
    _hasBegun = true;
    Guarded(this, "The saves could not be prepared", [&] { PrepareSaves(); });
    for (size_t i = 0; i < Rooms.size(); ++i) {
        if (Rooms[i])
            Guarded(Rooms[i].Get(), "A room can't be used",
                    [&, room = Rooms[i].Get()] { room->InitializeRoom(*this); });
        else
            Debug::LogErrorCat(GetType().fullName, " room at index ", i, " is null!");
    }
    Guarded(this, "A listener of the initialised rooms failed", [&] { OnRoomsInitialized(); });
    GoToStartRoom();
    ReadDatabase([&] { LoadDatabaseChanges(); });
}

void RoomManager::GoToStartRoom() {
    if (StartRoom) SaveUnloadAndGoToRoom(StartRoom.Get(), -1);
}

bool RoomManager::TryLockDatabase() {
    if (!_assetDatabase->TryLockDatabaseFile()) return false;
    // The one who had the lock before may have been killed while it saved.
    if (Guarded(this, "An unfinished save can't be finished",
                [] { AppFileInterface::GetFileInterface()->FinishInterruptedChanges(); }))
        return true;
    _assetDatabase->UnlockDatabaseFile();
    SharedStore::NoteThatRoomsAreWithheld(true);
    return false;
}

/// Takes over what other apps did while this one was not running, and wipes saves that are too old for it.
void RoomManager::PrepareSaves() {
    _saveManager->LoadJsonFiles();
    _saveManager->UpdateResetIndex();
    _saveManager->UpdateSaveIndex();
    if (_saveManager->ShouldDeleteSave()) {
        ShowLoadingScreen();
        _saveManager->IncrementResetIndex();
        ResetNumbers();
        OnBeforeReset();
        DeleteRooms();
        _saveManager->SetJsonSharingVersion(_saveManager->GetSharingVersion());
        _saveManager->SetJsonBuildVersion(_saveManager->GetBuildVersion());
        OnAfterReset();
        HideLoadingScreen();
    } else if (_saveManager->GetJsonBuildVersion() != _saveManager->GetBuildVersion()) {
        // Also where a newer app has begun the rooms: what this one leaves in them goes with its own update.
        _saveManager->SetJsonBuildVersion(_saveManager->GetBuildVersion());
    }
}

bool RoomManager::ReadDatabase(const std::function<void()>& work) {
    try {
        work();
        return true;
    } catch (const std::ios_base::failure& error) {
        Debug::LogErrorCat("The asset database can't be read now: ", error.what());
        _assetDatabase->UnlockDatabaseFile();
        SharedStore::NoteThatRoomsAreWithheld(true);
    } catch (const std::exception& error) {
        Debug::LogErrorCat("Error in asset database (reseting game) ", error.what());
        ResetAllRooms();
        SaveUnloadAndGoToMainMenu();
    }
    return false;
}

void RoomManager::LoadDatabaseChanges() {
    IFileInterface& files = *AppFileInterface::GetFileInterface();
    // Two counters stand at its start. Zeros mean that nothing was ever entered.
    int64_t counters = 0;
    files.OpenFile(Files::Join({_saveManager->GetRootPath(), kDatabaseFile}))->Read(&counters, sizeof(counters));
    _assetDatabase->LoadChanges();
    // Lost, or a reset was cut short: new things would get the names of old ones.
    if (!counters && _saveManager->HasSaveFiles())
        throw std::runtime_error("There are rooms, but nothing is known of what they refer to");
}

void RoomManager::HandleReloadGame() {
    OnRoomsInitialized.Clear();
    OnBeforeRoomLoaded.Clear();
    OnRoomLoaded.Clear();
    OnRoomBeforeSave.Clear();
    OnBeforeSave.Clear();
    OnBeforeReset.Clear();
    OnAfterReset.Clear();
    OnSimpleUnfocusFocus.Clear();
    OnLoadingScreenShow.Clear();
    OnLoadingScreenHide.Clear();
    StopLoading();  // or the room would open beside the new game, where nobody manages it
    HideLoadingScreen();
}

void RoomManager::OnDestroy() {
    if (_assetDatabase) _assetDatabase->UnlockDatabaseFile();
}

// Going somewhere ---------------------------------------------------------------------------------------------------

Room* RoomManager::FindRoom(const std::string& roomName) const {
    for (const Ref<Room>& room : Live(Rooms))
        if (room->GetName() == roomName) return room.Get();
    return nullptr;
}
Room* RoomManager::FindRoom(Room::RoomTypes type) const {
    for (const Ref<Room>& room : Live(Rooms))
        if (room->RoomType == type) return room.Get();
    return nullptr;
}

bool RoomManager::SaveUnloadAndGoToRoom(Room* room, float startLocationPercentage) {
    if (Device::Get().GetFreeStorageMegabytes() <= kTooLittleSpace && ShowNoSpacePopup()) return false;
    if (!room) throw std::invalid_argument("room");
    if (CurrentRoom == room) return false;
    if (IsLoadingRoom()) {
        Debug::LogWarning("## Cannot change room because a room is loading!");
        return false;
    }
    if (!_assetDatabase->IsLocked()) Debug::LogWarning("## Cannot change room because AssetDatabase is not locked!");
    managerRunner->StartRoutine(IE_ShowLoadingScreenAndWaitForRender(room, startLocationPercentage));
    return true;
}

void RoomManager::SaveUnloadAndGoToRoom(const std::string& roomName, float startLocation) {
    if (Room* room = FindRoom(roomName)) {
        SaveUnloadAndGoToRoom(room, startLocation);
    } else {
        Debug::LogWarningCat(GetType().fullName, " could not load room with name: ", roomName, ".");
        SaveUnloadAndGoToEntrance();
    }
}

void RoomManager::SaveUnloadAndGoToMainMenu() {
    DropAllInputs();
    if (Room* room = FindRoom(Room::RoomTypes::MainMenu)) SaveUnloadAndGoToRoom(room, -1);
}
void RoomManager::SaveUnloadAndGoToEntrance() {
    DropAllInputs();
    if (Room* room = FindRoom(Room::RoomTypes::Entrance)) SaveUnloadAndGoToRoom(room, -1);
}

Routine RoomManager::IE_ShowLoadingScreenAndWaitForRender(Ref<Room> room, float startLocationPercentage) {
    ShowLoadingScreen(room.Get());
    co_await NextFrame{};
    co_await NextFrame{};
    if (IsLoadingRoom() || !_assetDatabase->IsLocked() || !room) co_return;
    _nextRoom = room;
    const bool isSaved = Guarded(CurrentRoom.Get(), "The child stays in the room", [&] {
        // Whoever leaves must be able to arrive.
        if (CurrentRoom && _saveManager->saveEnabled) room->GetRoomSaver().CheckFile();
        SaveAndUnloadCurrentRoom();
    });
    _nextRoom = nullptr;
    if (isSaved) {
        CurrentRoom = room;
        // An app that was put aside and used again meanwhile has hidden it.
        if (const ILoadingScreen* screen = _loadingScreenHandler.Get(); screen && !screen->IsVisible())
            ShowLoadingScreen();
        StartLoading(startLocationPercentage);
    } else {
        StayInRoom();
    }
}

void RoomManager::StayInRoom() {
    HideLoadingScreen();
    // Where the app that keeps the rooms has ended, no door would ever open again.
    SharedStore::OnRoomsWithheld(false);
}

void RoomManager::DropAllInputs() {
    if (_inputManager) _inputManager->DropAllInputs();
}

/// One listener that fails must not cost the child the whole room.
void RoomManager::RaiseBeforeSave() {
    // Carried things come to rest first: then others may send them elsewhere.
    Guarded(this, "A listener failed before a room was saved", [&] { OnBeforeSave(); });
    BringEverythingToRest();
    Guarded(this, "A listener failed before a room was saved", [&] { OnRoomBeforeSave(CurrentRoom.Get()); });
}

void RoomManager::SaveAndUnloadCurrentRoom() {
    if (!CurrentRoom) return;
    DropAllInputs();
    RaiseBeforeSave();
    if (_saveManager->saveEnabled) CurrentRoom->SaveChanges();
    CurrentRoom->Unload();
    CleanInstancesCache();
}

void RoomManager::ReloadCurrentRoom() {
    if (!CurrentRoom || IsLoadingRoom() || !_assetDatabase->IsLocked()) return;
    ShowLoadingScreen();
    if (!CurrentRoom->IsLoaded() || Guarded(this, "The room stays as it is", [&] { SaveAndUnloadCurrentRoom(); }))
        StartLoading(-1);
    else
        StayInRoom();
}

// Loading -----------------------------------------------------------------------------------------------------------

void RoomManager::StartLoading(float startLocationPercentage) {
    _loadingCoroutines.push_back(managerRunner->StartRoutine(LoadCurrentRoom(startLocationPercentage)));
}

Routine RoomManager::LoadCurrentRoom(float startLocationPercentage) {
    _isLoadingProcessRunning = true;
    Guarded(this, "A listener failed before a room was loaded", [&] { OnBeforeRoomLoaded(CurrentRoom.Get()); });
    _gameCameraController->MoveCameraToInitialPosition(CurrentRoom.Get(), startLocationPercentage);
    Guarded(this, "The small saves could not be read", [&] { _saveManager->LoadJsonFiles(); });

    for (int attempt = 1;; ++attempt) {
        const RoutineHandle load = managerRunner->StartRoutine(CurrentRoom->Load());
        _loadingCoroutines.push_back(load);
        while (shouldWaitWithRooms.AnyTrue()) co_await NextFrame{};
        co_await load;
        if (!CurrentRoom->HasFailed() || attempt == kLoadAttempts) break;
        co_await RealSeconds{kTimeBetweenAttempts};
    }
    if (CurrentRoom->HasFailed() && !IsInMainMenu()) {
        Debug::LogErrorCat(CurrentRoom->GetName(), " can't be opened now");
        std::exchange(CurrentRoom, nullptr)->Unload();
        _loadingCoroutines.clear();
        _isLoadingProcessRunning = false;
        SaveUnloadAndGoToMainMenu();
        co_return;
    }
    CleanInstancesCache();
    if (!IsInMainMenu()) {
        _lastLocationPercentage = -1;  // that was in another room, or in another visit
        Guarded(this, "The last room could not be noted",
                [&] { _saveManager->SetLastLoadedRoom(CurrentRoom->GetName()); });
    }
    if (const ILoadingScreen* screen = _loadingScreenHandler.Get(); screen && screen->IsVisible()) co_await NextFrame{};
    Guarded(this, "The loading screen could not be hidden", [&] { HideLoadingScreen(); });
    _loadingCoroutines.clear();
    EndLoadingProcess();
}

void RoomManager::StopLoading() {
    for (const RoutineHandle load : std::exchange(_loadingCoroutines, {})) managerRunner->StopRoutine(load);
}

void RoomManager::EndLoadingProcess() {
    Guarded(this, "A listener of a loaded room failed", [&] { OnRoomLoaded(CurrentRoom.Get()); });
    managerRunner->StartRoutine(RestPictures());
    _isLoadingProcessRunning = false;
}

// Reset -------------------------------------------------------------------------------------------------------------

// Once it has begun, a reset goes on whatever fails: in old rooms, new numbers would name other things.

void RoomManager::ResetNumbers() {
    Guarded(this, "The asset database could not be emptied", [&] { _assetDatabase->DeleteExistingDataAndReset(); });
}
void RoomManager::DeleteRooms() {
    // Written with the end of the reset: what counts as delivered would never come to the new rooms.
    _saveManager->commonJson.unlockedDraggablesStatus.clear();
    Guarded(this, "Not all saves could be reset", [&] { _saveManager->DeleteSaveFiles(); });
}

void RoomManager::ResetAllRooms() {
    if (!_assetDatabase->IsLocked()) {
        Debug::LogWarning("## Cannot reset the rooms because another app has them!");
        return;
    }
    ShowLoadingScreen();
    try {
        OnBeforeReset();
        // First of all: whatever happens now, other apps must not go on with what they remember.
        _saveManager->IncrementResetIndex();
    } catch (...) {
        StayInRoom();
        throw;
    }
    ResetNumbers();
    StopLoading();
    if (CurrentRoom) CurrentRoom->Unload();
    CurrentRoom = nullptr;
    DeleteRooms();
    _loadedCharacters.clear();
    OnAfterReset();
}

void RoomManager::AddCharacterToLoadedList(const CharacterTag& character) {
    if (!CharacterWasLoaded(character)) _loadedCharacters.push_back(const_cast<CharacterTag*>(&character));
}
bool RoomManager::CharacterWasLoaded(const CharacterTag& character) const {
    return std::find(_loadedCharacters.begin(), _loadedCharacters.end(), &character) != _loadedCharacters.end();
}

// Loading screen and camera -----------------------------------------------------------------------------------------

ILoadingScreen* RoomManager::FindLoadingScreen() {
    if (_loadingScreenHandler) return _loadingScreenHandler.Get();
    const Scene persistent = World::Get().scenes.GetPersistent();
    const auto screens = SceneManager::FindAllIn<ILoadingScreen>(persistent, Include::Inactive);
    if (!screens.empty()) {
        _loadingScreenHandler = screens.front();
        return screens.front();
    }
    Debug::LogError("Could not find loading screen!");
    const auto loaders = SceneManager::FindAllIn<ILoadingScreenLoader>(persistent, Include::Inactive);
    if (!loaders.empty()) loaders.front()->TrySetInstance();
    return nullptr;
}

void RoomManager::ShowLoadingScreen(Room* room) {
    if (!room) room = CurrentRoom.Get();
    OnLoadingScreenShow();
    ILoadingScreen* screen = room ? FindLoadingScreen() : nullptr;
    if (!screen) return;
    screen->ShowLoadingScreen(*room);
    if (room->RoomType != Room::RoomTypes::MainMenu) screen->ShowTooltips(GeneralTooltips);
}

void RoomManager::HideLoadingScreen() {
    if (_loadingScreenHandler) _loadingScreenHandler->HideLoadingScreenAndTooltip();
    OnLoadingScreenHide();
}

bool RoomManager::IsCameraHeld() const {
    return CurrentRoom && CurrentRoom->useCurvesForCameraMovement && _gameCameraController->isMenuCharacterOpen;
}

bool RoomManager::IsInDestroyList(const GameObject& object) const {
    return CurrentRoom && CurrentRoom->IsInDestroyList(object);
}
void RoomManager::AddToDestroyList(int32_t runtimeIdentifier, GameObject& object) {
    if (CurrentRoom) CurrentRoom->AddToDestroyList(runtimeIdentifier, object);
}

void RoomManager::MoveCamera(float worldXTarget, float worldYTarget) {
    // The caller went by where the camera stands, which an open menu may have lifted.
    const Vector2 offset =
        _gameCameraController->GetWorldPosition() - _gameCameraController->GetPositionWithoutOffset();
    _gameCameraController->MoveCamera(worldXTarget - offset.x, worldYTarget - offset.y,
                                      MainCameraController::Events::Send);
}

}  // namespace Framework::Core::Managers
