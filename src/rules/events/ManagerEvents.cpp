/*
 * Subscribes to the managers once, at creation, and passes what they tell on to the matching
 * modules. The callbacks for fingers, rooms and menus hand a pointer to a member to a shared Tell
 * method, which picks the event to invoke in each module that fits. Day and weather go straight
 * through the environment modules.
 */
#include "rules/events/ManagerEvents.h"

#include "engine/physics/PhysicsQueries.h"
#include "framework/core/Debug.h"
#include "framework/input/InputManager.h"
#include "menus/MenuManager.h"
#include "rooms/RoomManager.h"

namespace Framework::Actions {

void ManagerEvents::OnCreate() {
    const ManagerRunner* runner = ManagerRunner::FindManagerRunner(GetScene());
    if (!runner) return Debug::LogError("Manager Runner not found!", this);
    auto* input = runner->GetManager<InputManager>();
    // Decided just this once: where the list is empty at creation, modules added later hear
    // nothing. The same goes for rooms and environment below.
    if (input && !inputModules.empty()) {
        input->pointerBeforeDown.Add(this, &ManagerEvents::PointerDown);
        input->pointerUp.Add(this, &ManagerEvents::PointerUp);
    }
    ListenToMenus();
    auto* rooms = runner->GetManager<RoomManager>();
    if (rooms && !roomModules.empty()) {
        rooms->OnRoomLoaded.Add(this, &ManagerEvents::RoomLoaded);
        rooms->OnRoomBeforeSave.Add(this, &ManagerEvents::RoomBeforeSave);
    }
    auto* environment = runner->GetManager<EnvironmentManager>();
    if (environment && !environmentModules.empty()) {
        environment->onDaytimeChanging.Add(this, &ManagerEvents::DaytimeChanging);
        environment->OnWeatherChanged.Add(this, &ManagerEvents::WeatherChanged);
    }
}

// A menu is listened to only if some module already has its type at this moment.
void ManagerEvents::ListenToMenus() {
    const auto has = [this](MenuType type) {
        return std::any_of(menuModules.begin(), menuModules.end(),
                           [type](const MenuModule& module) { return module.type == type; });
    };
    const auto* menus = FindManager<Custom::MenuManager>();
    if (!menus) return;
    if (auto* reset = menus->GetMenuReset(); reset && has(MenuType::Reset)) {
        reset->OnResetBegin.Add(this, &ManagerEvents::ResetBegun);
        reset->OnResetInterrupted.Add(this, &ManagerEvents::ResetInterrupted);
        reset->OnResetEnd.Add(this, &ManagerEvents::ResetEnded);
    }
    if (auto* characters = menus->GetMenuCharacter(); characters && has(MenuType::Character)) {
        characters->OnOpened.Add(this, &ManagerEvents::CharactersOpened);
        characters->OnClosed.Add(this, &ManagerEvents::CharactersClosed);
    }
}

void ManagerEvents::TellPointer(Vector2 position, FrameworkEventVector2 InputModule::*events) {
    if (!IsEnabled()) return;
    bool hasLooked = false;
    Ref<Transform> touched;
    for (size_t i = 0; i < inputModules.size(); ++i) {
        const InputModule& module = inputModules[i];
        // The exchange gives false just the first time, so there is at most one ray for each call,
        // shared by the modules that need it, and none when they are all of the type Anywhere.
        if (module.type != InputType::Anywhere && !std::exchange(hasLooked, true)) {
            const PhysicsHits hits = Physics::CastRay(position, {0, -1}, 0.01f);
            // Only the first hit counts; a transform that lies behind it is not touched.
            if (hits) touched = &hits[0].collider->GetTransform();
        }
        const bool isOnMe = touched && module.me == touched;
        // For OnMe the right side is true, for NotOnMe false. A finger on empty ground leaves
        // touched empty, so isOnMe is false and the NotOnMe modules are told.
        if (module.type == InputType::Anywhere || isOnMe == (module.type == InputType::OnMe))
            (module.*events).Invoke(position);
    }
}

void ManagerEvents::TellRoom(const Room* room, FrameworkEvent RoomModule::*events) {
    if (!IsEnabled()) return;
    for (size_t i = 0; i < roomModules.size(); ++i)
        if (!roomModules[i].room || (room && roomModules[i].room->GetName() == room->GetName()))
            (roomModules[i].*events).Invoke();
}

void ManagerEvents::TellMenu(MenuType type, int category, FrameworkEvent MenuModule::*events) {
    if (!IsEnabled()) return;
    for (size_t i = 0; i < menuModules.size(); ++i) {
        // The index matters for characters alone: with 2 a module hears just category 2, with -1
        // each one. For a reset it is ignored, whatever it holds.
        const int wanted = type == MenuType::Character ? menuModules[i].characterMenuIndex : -1;
        if (menuModules[i].type == type && (wanted < 0 || wanted == category)) (menuModules[i].*events).Invoke();
    }
}

void ManagerEvents::DaytimeChanging(bool isDay) {
    // One call tells one side only: events1 of each module by day, events2 by night.
    for (size_t i = 0; i < environmentModules.size(); ++i)
        (isDay ? environmentModules[i].events1 : environmentModules[i].events2).Invoke();
}

void ManagerEvents::WeatherChanged(EnvironmentManager::WeatherState weather, bool onRoomLoad) {
    using Weather = EnvironmentManager::WeatherState;
    for (size_t i = 0; i < environmentModules.size(); ++i) {
        const EnvironmentModule& module = environmentModules[i];
        // The three cases exclude one another, so a change tells at most one event in each module,
        // and a room loaded in sunshine tells none.
        if (weather == Weather::sunny && !onRoomLoad) module.events3.Invoke();
        if (weather == Weather::rain) module.events4.Invoke();
        if (weather == Weather::snow) module.events5.Invoke();
    }
}

}  // namespace Framework::Actions
