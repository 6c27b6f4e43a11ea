/*
 * Checks each thing that enters the zone, with all it contains, and starts one timed alarm if some
 * of it is unpaid. The routine stops the idle delayer on CCTV, starts sound and light, and takes
 * everything back in steps at the end. _alarm guards this: while it runs, nothing entering is
 * checked, and ComeToRest uses it to do the same clearing up at once.
 */
#include "gadgets/shops/ShopliftingAlarm.h"

#include "rules/events/EventDelayer.h"
#include "rules/holders/DataHolderBool.h"
#include "rules/holders/DataHolderKeyTag.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

using Completion = Actions::ActionBaseAnimator::AnimCompleteActions;

constexpr float kSecondsUntilSecondLook = 2, kSecondsToGoDark = 0.15f;

void ShopliftingAlarm::OnStart() {
    if (zone) zone->onDraggableEnter.Add(this, &ShopliftingAlarm::DraggableEnter);
    TurnLightOff();
}

// Unpaid means carrying keyTag and a bool holder whose first value is false. A thing that lacks
// either holder, or has an empty list of values, raises no alarm.
bool ShopliftingAlarm::IsUnpaid(const Component& thing) const {
    auto* tags = thing.GetComponent<Actions::DataHolderKeyTag>();
    const auto* paid = thing.GetComponent<Actions::DataHolderBool>();
    if (!tags || !paid || !tags->ValueExists(keyTag.Get())) return false;
    return !paid->values.empty() && !paid->values[0];
}

void ShopliftingAlarm::DraggableEnter(ZoneEventData&, DraggableEventData& draggableData) {
    if (_alarm.IsRunning() || !draggableData.draggable) return;
    // Includes inactive children, so goods inside a bag count as well.
    const auto things = draggableData.draggable->GetGameObject().GetComponentsInChildren<Draggable>(Include::Inactive);
    if (std::ranges::any_of(things, [this](const Draggable* thing) { return IsUnpaid(*thing); }))
        _alarm = StartRoutine(Alarm());
}

// The alarm ----------------------------------------------------------------------------------------------------------

Routine ShopliftingAlarm::Alarm() {
    LookAround(false);
    if (CCTV) CCTV->Execute();
    if (collToDeactivate) collToDeactivate->SetEnabled(false);
    if (alarmSound) alarmSound->Execute();
    if (alarmLight) {
        alarmLight->endBehaviour = Completion::Loop;
        alarmLight->Execute();
    }
    co_await Seconds{kSecondsUntilSecondLook};
    if (CCTV) CCTV->Execute();
    // The first wait is taken off, so that the alarm lasts alarmTime in all: with 10, the second
    // look comes at 2 seconds and the quiet 8 seconds later.
    co_await Seconds{alarmTime - kSecondsUntilSecondLook};
    BeQuiet();
    co_await Seconds{kSecondsToGoDark};
    TurnLightOff();
    LookAround(true);
}

// Idle looking around belongs to the EventDelayer beside CCTV. It is stopped during an alarm so
// that it does not mix with the two looks made there.
void ShopliftingAlarm::LookAround(bool isIdle) {
    auto* delayer = CCTV ? CCTV->GetComponent<Actions::EventDelayer>() : nullptr;
    if (!delayer) return;
    if (isIdle)
        delayer->StartDelay(0);
    else
        delayer->StopDelay(0);
}

void ShopliftingAlarm::BeQuiet() {
    if (alarmSound) alarmSound->Revert();
    if (alarmLight) {
        // Takes back the Loop that the alarm has set, before the light is reverted.
        alarmLight->endBehaviour = Completion::Stop;
        alarmLight->Revert();
    }
    if (collToDeactivate) collToDeactivate->SetEnabled(true);
}

void ShopliftingAlarm::TurnLightOff() {
    if (!alarmLight) return;
    alarmLight->ResetAnimation(false);  // it may still be on its way through its pictures
    alarmLight->lastCommand = Actions::ActionBaseAnimator::LastCommand::None;
    if (auto* light = alarmLight->GetComponent<SpriteRenderer>()) light->SetSprite(nullptr);
}

void ShopliftingAlarm::ComeToRest() {
    if (!_alarm.IsRunning()) return;
    // Stopped before clearing up, or the routine would wake later and run its remaining steps a
    // second time. The short wait before the dark is left out here.
    StopRoutine(_alarm);
    BeQuiet();
    TurnLightOff();
    LookAround(true);
}

}  // namespace Framework::Custom
