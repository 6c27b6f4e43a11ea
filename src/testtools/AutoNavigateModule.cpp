#include "testtools/AutoNavigateModule.h"

#include "engine/core/World.h"
#include "framework/core/Debug.h"
#include "rooms/navigation/MainMenuNavigator.h"
#include "testtools/AutoTestUI.h"

namespace Framework::Core::AutoTest {

namespace {

/// A door without a touch area is opened by something else.
enum class TouchArea { None, On, Off };

TouchArea GetTouchArea(const RoomNavigator& door) {
    const auto* area = door.GetComponent<Collider2D>();
    return !area ? TouchArea::None : area->IsEnabled() ? TouchArea::On : TouchArea::Off;
}

/// Whether it can work once it and its parent are switched on.
bool CanBeSwitchedOn(const RoomNavigator& door) {
    const Transform* parent = door.GetTransform().GetParent();
    const Transform* above = parent ? parent->GetParent() : nullptr;
    return !above || above->GetGameObject().IsActiveInHierarchy();
}

}  // namespace

void AutoNavigateModule::Start() {
    autoTestUI->Print(">>>>> Starting navigation auto testing...");
    UniqueRoomsLoaded = 0;
    OnStarted();
    AddName("MainMenu");
    _simulatedPointerInput = false;
    _shouldRun = true;
    _roomManager = FindManager<RoomManager>();
    if (!_roomManager) return;
    _roomLoaded = _roomManager->OnRoomLoaded.Add([this](Room* room) { RoomLoaded(room); });
    // The town may still be opening.
    if (_roomManager->GetCurrentRoom() && !_roomManager->IsLoadingRoom()) NavigateToNextRoom();
}

void AutoNavigateModule::Stop() {
    Reset();
    _shouldRun = false;
    OnStopped();
}

void AutoNavigateModule::Reset() {
    StopRoutine(_wait);
    _roomLoaded.End();
    _loadedRoomNames.clear();
    _reachableRooms.clear();
    _loadsWithoutNewRoom = 0;
    _simulatedPointerInput = false;
    _shouldRun = true;
}

void AutoNavigateModule::RoomLoaded(Room* room) {
    autoTestUI->Print("Loaded ", room ? room->ToText() : "", " current: ", _loadedRoomNames.size(),
                      " total: ", _roomManager->Rooms.size());
    if (!_shouldRun) return autoTestUI->Print("AutoNavigateModule test stoppped!");
    StopRoutine(_wait);
    _simulatedPointerInput = false;
    GoOn();
}

void AutoNavigateModule::AwaitRoom() {
    StopRoutine(_wait);
    _wait = StartRoutine(WaitForRoom());
}

Routine AutoNavigateModule::WaitForRoom() {
    co_await Seconds{kSecondsToLoad};
    autoTestUI->Print("No room has opened. Trying again");
    if (_isLastNameNew) _loadedRoomNames.pop_back();
    _simulatedPointerInput = false;
    GoOn();
}

void AutoNavigateModule::GoOn() {
    if (_loadedRoomNames.size() < _roomManager->Rooms.size())
        NavigateToNextRoom();
    else if (_firstRun)
        StartSecondRun();
    else
        PrintResults();
}

void AutoNavigateModule::NavigateToNextRoom() {
    _isLastNameNew = false;
    if (_roomManager->IsInMainMenu()) {
        // Its door stands among the menus, which are there in every room.
        auto* door = World::Get().scenes.FindFirst<MainMenuNavigator>(Include::Inactive);
        if (auto* clickable = door ? door->GetComponent<Clickable>() : nullptr) {
            AwaitRoom();
            return clickable->PointerDown({}, 0, 0);
        }
    } else if (autoTestUI->navigationType == AutoTestUI::NavigationType::RoomNavigators) {
        return NavigateThroughDoor();
    }
    // The last one may be the room that it is in: then no other load follows.
    if (!NavigateByList()) GoOn();
}

void AutoNavigateModule::NavigateThroughDoor() {
    const std::vector<RoomNavigator*> doors = FindDoors();
    for (const RoomNavigator* door : doors)
        if (LeadsOn(*door) && GetTouchArea(*door) != TouchArea::Off) _reachableRooms.insert(door->goToRoom->GetName());
    const bool isAnyLeft = std::ranges::any_of(_reachableRooms, [&](const auto& name) { return !WasSeen(name); });
    if (!isAnyLeft || _loadsWithoutNewRoom >= kPatience)
        if (NavigateToMissingRoom()) return;
    if (RoomNavigator* door = ChooseDoor(doors)) return LoadRoomOf(*door);
    if (NavigateToMissingRoom()) return;
    Debug::LogException(std::runtime_error("Could not find a valid room navigator to navigate from " +
                                           _roomManager->GetCurrentRoom()->ToText()));
}

bool AutoNavigateModule::NavigateByList() {
    for (const Ref<Room>& room : _roomManager->Rooms) {
        if (WasSeen(room->GetName())) continue;
        AddName(room->GetName());
        if (!_roomManager->SaveUnloadAndGoToRoom(room.Get(), -1)) continue;
        AwaitRoom();
        return true;
    }
    return false;
}

bool AutoNavigateModule::NavigateToMissingRoom() {
    if (!NavigateByList()) return false;
    autoTestUI->Print("No door found to " + _loadedRoomNames.back());
    return true;
}

void AutoNavigateModule::LoadRoomOf(RoomNavigator& door) {
    const std::string name = door.goToRoom->GetName();
    if (Transform* parent = door.GetTransform().GetParent()) parent->GetGameObject().SetActive(true);
    door.GetGameObject().SetActive(true);
    door.LoadRoom();
    AddName(name);
    AwaitRoom();
    _simulatedPointerInput = true;
    autoTestUI->Print("Navigating to  " + name);
}

/// Those that children find in the room, and those of its scenery.
std::vector<RoomNavigator*> AutoNavigateModule::FindDoors() const {
    const Room& room = *_roomManager->GetCurrentRoom();
    std::vector<RoomNavigator*> doors;
    for (const Scene scene : {room.StaticHierarchy.Find(), room.GetSaveScene()})
        if (scene.IsLoaded())
            for (RoomNavigator* door : SceneManager::FindAllIn<RoomNavigator>(scene, Include::Inactive))
                doors.push_back(door);
    return doors;
}

bool AutoNavigateModule::LeadsOn(const RoomNavigator& door) const {
    return door.goToRoom && _roomManager->RoomExists(door.goToRoom->GetName()) &&
           door.goToRoom.Get() != _roomManager->GetCurrentRoom() && CanBeSwitchedOn(door);
}

RoomNavigator* AutoNavigateModule::ChooseDoor(const std::vector<RoomNavigator*>& doors) const {
    auto isUsable = [&](const RoomNavigator* door) { return GetTouchArea(*door) == TouchArea::On && LeadsOn(*door); };
    if (!_simulatedPointerInput) {
        for (RoomNavigator* door : doors)
            if (GetTouchArea(*door) != TouchArea::Off && LeadsOn(*door) && !WasSeen(door->goToRoom->GetName()))
                return door;
        for (size_t i = 0; i < doors.size(); ++i) {
            RoomNavigator* door = doors[World::Get().random.Integer(0, static_cast<int>(doors.size()))];
            if (!isUsable(door)) continue;
            autoTestUI->Print("Could not find unused navigator. Going to random " + door->goToRoom->GetName());
            return door;
        }
    }
    const auto first = std::ranges::find_if(doors, isUsable);
    return first != doors.end() ? *first : nullptr;
}

bool AutoNavigateModule::WasSeen(const std::string& room) const {
    return std::ranges::find(_loadedRoomNames, room) != _loadedRoomNames.end();
}

void AutoNavigateModule::AddName(const std::string& room) {
    _isLastNameNew = !WasSeen(room);
    if (!_isLastNameNew) {
        ++_loadsWithoutNewRoom;
        return;
    }
    _loadedRoomNames.push_back(room);
    _loadsWithoutNewRoom = 0;
}

void AutoNavigateModule::StartSecondRun() {
    autoTestUI->Print("Completed first run...");
    _firstRun = false;
    Reset();
    Start();
    autoTestUI->Print("Starting second run...");
}

void AutoNavigateModule::PrintResults() {
    for (const std::string& name : _loadedRoomNames) autoTestUI->Print("Room loaded: " + name);
    UniqueRoomsLoaded = static_cast<int32_t>(_loadedRoomNames.size());
    autoTestUI->Print("Total unique rooms loaded: ", UniqueRoomsLoaded);
    Stop();
    OnEnded();
}

}  // namespace Framework::Core::AutoTest
