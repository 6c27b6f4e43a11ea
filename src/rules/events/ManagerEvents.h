#pragma once

#include "lighting/EnvironmentManager.h"
#include "parts/modules/Module.h"
#include "rooms/Room.h"

namespace Framework::Actions {

/// Tells designers what the managers know: fingers anywhere in the room, rooms that come and go, menus, day and night,
/// the weather. Disabled, it keeps silent about all but the last two.
class ManagerEvents final : public Behaviour {
public:
    // The numbers of both are stored.
    enum class InputType { Anywhere = 0, OnMe = 1, NotOnMe = 2 };
    enum class MenuType { Main = 0, Reset = 1, Character = 2 };

    struct RECORD InputModule {
        InputType type = InputType::Anywhere;
        Ref<Transform> me;
        FrameworkEventVector2 events1;  // a finger comes down there
        FrameworkEventVector2 events2;  // it lifts there
    };
    struct RECORD RoomModule : Custom::Module {
        /// Any room when empty.
        Ref<Room> room;
        FrameworkEvent events1;  // was loaded
        FrameworkEvent events2;  // is about to be saved
    };
    /// Those of the type `Main` never hear anything.
    struct RECORD MenuModule : Custom::Module {
        MenuType type = MenuType::Main;
        /// The kind of people in the drawer; any when negative.
        int32_t characterMenuIndex = 0;
        FrameworkEvent events1;  // the town is being reset; the drawer opens
        FrameworkEvent events2;  // the reset was interrupted; the drawer closes
        FrameworkEvent events3;  // the reset is done
    };
    struct RECORD EnvironmentModule : Custom::Module {
        FrameworkEvent events1;  // it is day, also when a room was loaded
        FrameworkEvent events2;  // it is night, also then
        FrameworkEvent events3;  // the sun comes out
        FrameworkEvent events4;  // it rains, also when a room was loaded
        FrameworkEvent events5;  // it snows, also then
    };

    std::vector<InputModule> inputModules;
    std::vector<RoomModule> roomModules;
    std::vector<MenuModule> menuModules;
    std::vector<EnvironmentModule> environmentModules;

    void OnCreate() override;

private:
    void PointerDown(Vector2 position, int32_t, int32_t) { TellPointer(position, &InputModule::events1); }
    void PointerUp(Vector2 position, int32_t, int32_t) { TellPointer(position, &InputModule::events2); }
    void TellPointer(Vector2 position, FrameworkEventVector2 InputModule::*events);
    void RoomLoaded(Room* room) { TellRoom(room, &RoomModule::events1); }
    void RoomBeforeSave(Room* room) { TellRoom(room, &RoomModule::events2); }
    void TellRoom(const Room* room, FrameworkEvent RoomModule::*events);
    void ListenToMenus();
    void ResetBegun() { TellMenu(MenuType::Reset, -1, &MenuModule::events1); }
    void ResetInterrupted() { TellMenu(MenuType::Reset, -1, &MenuModule::events2); }
    void ResetEnded() { TellMenu(MenuType::Reset, -1, &MenuModule::events3); }
    void CharactersOpened(int category) { TellMenu(MenuType::Character, category, &MenuModule::events1); }
    void CharactersClosed(int category) { TellMenu(MenuType::Character, category, &MenuModule::events2); }
    void TellMenu(MenuType type, int category, FrameworkEvent MenuModule::*events);
    void DaytimeChanging(bool isDay);
    void WeatherChanged(EnvironmentManager::WeatherState weather, bool onRoomLoad);
};

}  // namespace Framework::Actions
