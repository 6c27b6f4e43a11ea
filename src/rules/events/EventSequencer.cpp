/*
 * Walks through the steps in a single routine that Play starts and that PlaySteps keeps going
 * until isPlaying turns false. After each step, Advance moves the place and SelectStep brings it
 * back into the list or ends the play. Events may call the public methods meanwhile, so the flag
 * and the list size are checked again after waits and calls.
 */
#include "rules/events/EventSequencer.h"

#include "engine/core/World.h"

namespace Framework::Actions {

void EventSequencer::OnStart() {
    if (isPlaying && !_routine.IsRunning()) Play(true);
}

void EventSequencer::Play(bool rewind) {
    if (modules.empty() || !GetGameObject().IsActiveInHierarchy()) return;
    // At the last step, or behind it, a rewinding play starts from the first; anywhere else it
    // goes on from the present step.
    if (rewind && current >= static_cast<int32_t>(modules.size()) - 1) current = 0;
    timer = 0;
    StopRoutine(_routine);
    _routine = StartRoutine(PlaySteps());
}

void EventSequencer::Stop(bool rewind) {
    if (modules.empty()) return;
    // The routine isn't cut off here; it notices the flag itself and leaves before Advance, so a
    // rewound place stays at 0.
    isPlaying = false;
    if (rewind) current = 0;
}

void EventSequencer::RewindAndPlay() {
    current = 0;
    Play(true);
}

void EventSequencer::RewindAndStop() {
    current = 0;
    Stop(true);
}

void EventSequencer::SelectStep() {
    current = std::max(current, 0);
    const int32_t count = static_cast<int32_t>(modules.size());
    if (current < count) return;
    if (endBehaviour != EndBehaviour::RewindAndPlay) isPlaying = false;
    // With three steps, place 3 becomes 2 for Stop and 0 for the other two, of which only
    // RewindAndPlay keeps playing.
    current = endBehaviour == EndBehaviour::Stop ? count - 1 : 0;
}

void EventSequencer::Advance(const Module& step) {
    timer = 0;
    last = current;
    switch (step.endBehaviour) {
        case Module::EndBehaviour::Shift:
            // Counts from the present place, not from the step played: if its event went to 5, a
            // shift of -2 leads to 3.
            current += step.endValue;
            break;
        case Module::EndBehaviour::Jump:
            current = step.endValue;
            break;
        case Module::EndBehaviour::Stop:
            isPlaying = false;
            [[fallthrough]];
        default:
            ++current;
    }
}

Routine EventSequencer::PlaySteps() {
    const auto draw = [](float first, float second) {
        return second > first ? World::Get().random.Between(first, second) : first;
    };
    isPlaying = true;
    SelectStep();
    while (isPlaying && !modules.empty()) {
        // Held for the whole step, so a GoTo during a wait doesn't swap the step halfway.
        const int32_t index = current;
        const float startDelay = draw(modules[index].startDelay, modules[index].startDelay2);
        const float endDelay = draw(modules[index].endDelay, modules[index].endDelay2);
        const bool isEnabled = modules[index].enabled;
        if (isEnabled) {
            // The timer is a shared field, so ResetTimer makes the present wait begin again.
            for (; timer < startDelay; timer += Time::Delta()) {
                co_await NextFrame{};
                if (!isPlaying) co_return;
            }
            timer = 0;
            if (index >= static_cast<int32_t>(modules.size())) co_return;
            modules[index].events.Invoke();
            if (index < static_cast<int32_t>(modules.size())) modules[index].onEvents();
            for (; isPlaying && timer < endDelay; timer += Time::Delta()) co_await NextFrame{};
            if (!isPlaying) co_return;
        }
        // Steps without any wait, and those that are switched off, come one a frame.
        if (!isEnabled || (startDelay <= 0 && endDelay <= 0)) co_await NextFrame{};
        if (!isPlaying) co_return;
        if (index < static_cast<int32_t>(modules.size())) Advance(modules[index]);
        SelectStep();
    }
}

}  // namespace Framework::Actions
