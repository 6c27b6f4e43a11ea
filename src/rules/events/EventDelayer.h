#pragma once

#include "framework/events/FrameworkEvent.h"

namespace Framework::Core {
class Draggable;
namespace Rooms {
class Room;
}
}  // namespace Framework::Core

namespace Framework::Actions {

/// Tells designers of something after a while: an alarm rings, a copy disappears. The delays go on where they were when
/// the room is entered again, and end with the thing that the component belongs to.
class EventDelayer final : public Behaviour {
public:
    struct RECORD Module {
        // The delay is drawn between the two; the first one alone counts where the second isn't larger.
        float minimumDelay = 0, maximumDelay = 0;
        FrameworkEvent events;
        /// Also destroys this one. A transform stands for its whole object.
        bool destroyOnTrigger = false;
        Ref<Component> component;
        /// Only such modules can be started.
        bool wasInitialized = true;

        // The delay that is running.
        bool wasStarted = false;
        float calculatedDelay = 0;
        float savedDelay = 0;
        /// How much of it had passed when the room was saved.
        float savedTime = 0;
        float startTime = 0;  // in game time

        Module() = default;
        /// Destroys an object.
        explicit Module(Transform* object) : destroyOnTrigger(true), component(object) {}

    private:
        friend class EventDelayer;
        RoutineHandle _counter;
    };

    std::vector<Module> modules;

    // Modules by their place; one that doesn't exist is ignored. Starting one that runs begins anew.
    WIRED void StartDelay(int32_t index);
    /// With another delay than the module's own.
    WIRED void StartDelayExtra(int32_t index, float minimumDelay, float maximumDelay);
    WIRED void StopDelay(int32_t index);

    void OnStart() override;
    void OnEnable() override;

private:
    bool Prepare(int32_t index);
    void Begin(int32_t index, float delay, float passed);
    Routine Count(int32_t index, float seconds);
    void Trigger(int32_t index);
    static void Reset(Module& module);
    void BeforeSave(Rooms::Room* room);
    void OwnerDestroyed(Draggable* owner);
};

}  // namespace Framework::Actions
