#pragma once

#include <set>
#include <string>
#include <vector>

#include "rooms/RoomManager.h"
#include "rooms/navigation/RoomNavigator.h"
#include "testtools/AutoTestModule.h"

namespace Framework::Core::AutoTest {

/// Goes from room to room until it has seen all of them; in the first run of the tests it does so twice, since rooms
/// come from their saves at the second visit.
class AutoNavigateModule : public AutoTestModule {
public:
    /// Of the run that has ended, the main menu included.
    int32_t UniqueRoomsLoaded = 0;

    using AutoTestModule::AutoTestModule;
    void Start() override;
    void Stop() override;
    void Reset() override;

private:
    /// So many rooms in a row that were seen before: chance alone doesn't lead to the rest.
    static constexpr int kPatience = 200;
    /// So long may a room take to open.
    static constexpr float kSecondsToLoad = 20;

    void RoomLoaded(Room* room);
    void GoOn();
    void NavigateToNextRoom();
    void NavigateThroughDoor();
    /// To the first room in the list that was not seen yet. No: nothing is left to go to.
    bool NavigateByList();
    /// The same, for want of a door.
    bool NavigateToMissingRoom();
    void LoadRoomOf(RoomNavigator& door);
    /// Whoever puts the app aside before a door is open stays in the room. Then it goes on from there.
    void AwaitRoom();
    Routine WaitForRoom();

    std::vector<RoomNavigator*> FindDoors() const;
    /// Whether the town knows where it leads to, and that is elsewhere.
    bool LeadsOn(const RoomNavigator& door) const;
    RoomNavigator* ChooseDoor(const std::vector<RoomNavigator*>& doors) const;
    bool WasSeen(const std::string& room) const;
    void AddName(const std::string& room);
    void StartSecondRun();
    void PrintResults();

    Ref<RoomManager> _roomManager;
    std::vector<std::string> _loadedRoomNames;  // in the order of the first visits
    std::set<std::string> _reachableRooms;      // behind the doors found so far
    bool _isLastNameNew = false;                // that room was not seen yet, it is only on its way
    int _loadsWithoutNewRoom = 0;
    bool _simulatedPointerInput = false;  // a door is about to open
    bool _shouldRun = true;
    bool _firstRun = true;
    Subscription _roomLoaded;
    RoutineHandle _wait;
};

}  // namespace Framework::Core::AutoTest
