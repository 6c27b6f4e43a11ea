/*
 * Runs one countdown routine for each started module and tells its events when the time is over.
 * Starting goes through Prepare, which ends an earlier run, and then Begin, which notes the delay
 * and launches the routine. BeforeSave stores how much has passed, and OnEnable hands that back to
 * Begin for modules that were started but have no running routine.
 */
#include "rules/events/EventDelayer.h"

#include "engine/core/World.h"
#include "rooms/RoomManager.h"
#include "touch/Draggable.h"

namespace Framework::Actions {

void EventDelayer::Reset(Module& module) {
    module._counter = {};
    module.wasStarted = false;
    module.savedTime = module.startTime = module.savedDelay = 0;
}

// A running delay is stopped even where the object turns out to be inactive and nothing new
// begins.
bool EventDelayer::Prepare(int32_t index) {
    if (index < 0 || index >= static_cast<int32_t>(modules.size()) || !modules[index].wasInitialized) return false;
    StopDelay(index);
    return GetGameObject().IsActiveInHierarchy();
}

static float DrawDelay(float minimum, float maximum) {
    return minimum < maximum ? World::Get().random.Between(minimum, maximum) : minimum;
}

void EventDelayer::StartDelay(int32_t index) {
    if (Prepare(index)) Begin(index, 0, 0);
}

void EventDelayer::StartDelayExtra(int32_t index, float minimumDelay, float maximumDelay) {
    // Begin takes a drawn delay of zero or less as none given, so 0 and 0 fall back to the
    // module's own range.
    if (Prepare(index)) Begin(index, DrawDelay(minimumDelay, maximumDelay), 0);
}

void EventDelayer::StopDelay(int32_t index) {
    if (index < 0 || index >= static_cast<int32_t>(modules.size()) || !modules[index].wasStarted) return;
    StopRoutine(modules[index]._counter);
    Reset(modules[index]);
}

void EventDelayer::Begin(int32_t index, float delay, float passed) {
    Module& module = modules[index];
    if (delay <= 0) delay = DrawDelay(module.minimumDelay, module.maximumDelay);
    module.wasStarted = true;
    module.calculatedDelay = module.savedDelay = delay;
    module.savedTime = 0;
    // The start is moved back by what had passed, so that the next save counts the whole time.
    // With a delay of 10 and 4 passed, 6 are left to wait; a save 3 seconds later stores 7.
    module.startTime = Time::Now() - passed;
    module._counter = StartRoutine(Count(index, delay - passed));
}

Routine EventDelayer::Count(int32_t index, float seconds) {
    // Even a delay of zero gets past the call that started it, so events aren't told from within
    // StartDelay.
    co_await EndOfFrame{};
    co_await Seconds{seconds};
    Trigger(index);
}

void EventDelayer::Trigger(int32_t index) {
    if (index >= static_cast<int32_t>(modules.size())) return;
    // Cleared before anyone is told, so an event can start the same module again without the new
    // run being wiped.
    Reset(modules[index]);
    const FrameworkEvent events = modules[index].events;  // whoever is told may change the list
    // Also taken beforehand, because the module may have moved or gone once the events return.
    const Ref<Component> component = modules[index].destroyOnTrigger ? modules[index].component : nullptr;
    events.Invoke();
    if (auto* transform = Cast<Transform>(component.Get()))
        Object::Destroy(&transform->GetGameObject());
    else
        Object::Destroy(component.Get());
}

// Across visits ------------------------------------------------------------------------------------------------------

void EventDelayer::OnStart() {
    if (auto* rooms = FindManager<RoomManager>()) rooms->OnRoomBeforeSave.Add(this, &EventDelayer::BeforeSave);
    if (auto* owner = GetComponentInParent<Draggable>(Include::Inactive))
        owner->onDestroyed.Add(this, &EventDelayer::OwnerDestroyed);
}

void EventDelayer::OnEnable() {
    for (size_t i = 0; i < modules.size(); ++i) {
        Module& module = modules[i];
        if (!module.wasStarted || module._counter.IsRunning()) continue;
        const float passed = module.savedTime;
        Begin(static_cast<int32_t>(i), module.savedDelay, passed);
    }
}

void EventDelayer::BeforeSave(Rooms::Room*) {
    for (Module& module : modules)
        if (module.wasStarted) module.savedTime = Time::Now() - module.startTime;
}

void EventDelayer::OwnerDestroyed(Draggable*) {
    for (size_t i = 0; i < modules.size(); ++i) StopDelay(static_cast<int32_t>(i));
}

}  // namespace Framework::Actions
