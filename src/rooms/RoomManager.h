#pragma once

#include <memory>
#include <string>
#include <vector>

#include "framework/core/Interogation.h"
#include "framework/core/Tags.h"
#include "framework/input/InputManager.h"
#include "framework/managers/ManagerRunner.h"
#include "rooms/ILoadingScreen.h"
#include "rooms/MainCameraController.h"
#include "rooms/Room.h"
#include "serializer/database/RuntimeAssetDatabase.h"
#include "touch/RoomsOfDraggables.h"

namespace Framework::Core::Managers {

class SaveManager;

/// Owns the rooms of the town and shows one of them. It leads from room to room behind the loading screen, saves the
/// room when the child puts the app aside, and finds out on return what other apps of the group have done meanwhile.
///
/// One switch from A to B raises, in this order: `OnLoadingScreenShow`, `OnRoomBeforeSave(A)`, `OnBeforeRoomLoaded(B)`,
/// `OnLoadingScreenHide`, `OnRoomLoaded(B)`.
class RoomManager : public RoomsOfDraggables {
public:
    using RoomLoadDelegate = Event<Room*>;
    using FileDatabase = FastSerializer::RuntimeAssetDatabase;

    Ref<Room> StartRoom;
    std::vector<Ref<Room>> Rooms;
    /// In content: all rooms in this folder of content/assets/ are in the town, too.
    DESIGNED std::string roomFolder;
    /// Tips for the way to any room but the main menu.
    std::vector<Ref<Sprite>> GeneralTooltips;

    /// Once at the start, before the first room is loaded.
    Event<> OnRoomsInitialized;
    RoomLoadDelegate OnBeforeRoomLoaded, OnRoomLoaded;
    /// The room is about to be written: on a switch, and when the app is put aside. Listeners bring their things to
    /// rest.
    RoomLoadDelegate OnRoomBeforeSave;
    Event<> OnBeforeReset, OnAfterReset;
    Event<> OnLoadingScreenShow, OnLoadingScreenHide;

    /// What keeps a room from being shown yet: whoever says yes is not ready.
    static inline Interogation<> shouldWaitWithRooms;
    /// Tells the child that the device is full. The answer says whether there was somebody to tell it.
    static inline Callback<bool()> ShowNoSpacePopup;

    Room* GetCurrentRoom() const { return CurrentRoom.Get(); }
    /// Where the child is going, while the current room is being saved for that. None at any other save.
    Room* GetNextRoom() const { return _nextRoom.Get(); }
    bool RoomExists(const std::string& roomName) const { return FindRoom(roomName) != nullptr; }
    Room* FindRoom(const std::string& roomName) const;
    Room* FindRoom(Room::RoomTypes type) const;
    bool IsLoadingRoom() const { return !_loadingCoroutines.empty(); }
    FileDatabase* GetAssetDatabase() const override { return _assetDatabase.get(); }
    MainCameraController& GetGameCameraController() const { return *_gameCameraController; }
    /// Where the camera was when the app was last put aside in this room, or in the last one before the main menu: from
    /// 0 to 1, or -1.
    float GetLastLocationPercentage() const { return _lastLocationPercentage; }
    void SetLastLocationPercentage(float percentage) { _lastLocationPercentage = percentage; }

    // Going somewhere. The start location is a part of the way from the room's left to its right limit; -1 leaves it to
    // the room. -------------------------------------------------------------------------------------------------------

    /// False where the child stays for certain: the way is refused, or there is none.
    bool SaveUnloadAndGoToRoom(Room* room, float startLocationPercentage);
    /// An unknown name leads to the entrance.
    void SaveUnloadAndGoToRoom(const std::string& roomName, float startLocation);
    void SaveUnloadAndGoToMainMenu();
    void SaveUnloadAndGoToEntrance();
    /// An error means that the room was not saved, and is still there.
    void SaveAndUnloadCurrentRoom();
    /// Loads the room again that the child is in, also where it was unloaded for an app that then did not open. Things
    /// that are there are saved first.
    void ReloadCurrentRoom();
    /// Wipes the rooms of all apps of the group. The caller then goes to the main menu. An error means that they are all
    /// still there.
    void ResetAllRooms();
    /// Shows the room again that could not be left.
    void StayInRoom();

    /// Without a room, for the current one.
    void ShowLoadingScreen(Room* room = nullptr);
    void HideLoadingScreen();

    // Characters that came on stage since the start or the last reset.
    void AddCharacterToLoadedList(const CharacterTag& character);
    bool CharacterWasLoaded(const CharacterTag& character) const;
    void CleanInstancesCache() { _assetDatabase->CleanInstancesCache(); }

    void OnCreate() override;
    void HandleAwake(ManagerRunner& runner) override;
    void HandleStart(ManagerRunner& runner) override;
    void HandleUpdate(ManagerRunner& runner) override;
    void HandleReloadGame() override;
    void OnDestroy() override;

    bool IsInMainMenu() const override { return CurrentRoom && CurrentRoom->RoomType == Room::RoomTypes::MainMenu; }
    bool IsSlideDisabled() const override { return CurrentRoom && CurrentRoom->disableSlide; }
    bool IsVerticalSlideEnabled() const override { return CurrentRoom && CurrentRoom->enableVerticalSlide; }
    bool IsCameraHeld() const override;
    void MoveCamera(float worldXTarget, float worldYTarget) override;
    std::string GetCurrentRoomName() const override { return CurrentRoom ? CurrentRoom->GetName() : ""; }
    Rect GetRoomArea() const override { return CurrentRoom ? CurrentRoom->GetArea() : Rect(); }
    Vector2 GetViewOffset() const override { return _gameCameraController->GetAppliedOffset(); }
    bool IsInDestroyList(const GameObject& object) const override;
    void AddToDestroyList(int32_t runtimeIdentifier, GameObject& object) override;

private:
    /// The first steps of the town. They need the rooms for themselves, and wait for that without holding up the
    /// frames.
    void Begin();
    bool TryLockDatabase();
    void PrepareSaves();
    void ResetNumbers();
    void DeleteRooms();
    void DropAllInputs();
    void RaiseBeforeSave();

    Routine IE_ShowLoadingScreenAndWaitForRender(Ref<Room> room, float startLocationPercentage);
    void StartLoading(float startLocationPercentage);
    Routine LoadCurrentRoom(float startLocationPercentage);
    void StopLoading();
    void EndLoadingProcess();

    void OnApplicationUnfocus();
    void OnApplicationFocus();
    void TakeOverFromOthers();
    void HandleSimpleReturn();
    void HandleOtherAppsReset();
    void HandleOtherAppsSave();
    void GoToStartRoom();
    /// Work on the asset database that other apps write too. Wrong content resets all rooms. A file that can't be read
    /// is left to others for now, and tried again. True when the work is done.
    bool ReadDatabase(const std::function<void()>& work);
    /// Takes over what other apps have added. Rooms without the list of what they refer to are an error.
    void LoadDatabaseChanges();

    ILoadingScreen* FindLoadingScreen();

    std::unique_ptr<FileDatabase> _assetDatabase;
    std::unique_ptr<MainCameraController> _gameCameraController;
    Ref<Room> CurrentRoom, _nextRoom;
    Ref<InputManager> _inputManager;
    Ref<SaveManager> _saveManager;
    Ref<ILoadingScreen> _loadingScreenHandler;
    std::vector<Ref<CharacterTag>> _loadedCharacters;
    std::vector<RoutineHandle> _loadingCoroutines;
    float _lastLocationPercentage = -1;
    bool _isFocused = false;
    bool _hasBegun = false;
    bool _isLoadingProcessRunning = false;
};

}  // namespace Framework::Core::Managers
