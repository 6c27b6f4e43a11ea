/*
 * Turns designers' ease choices into tween curves, shortens times, and keeps the record of a
 * movement that the kinds of module share. `tweenStartTime` carries the state in its sign: `Begin`
 * sets it for the way forward or back, and `TellEnd` puts it to 0 before anybody hears of the end.
 * A kind has to reach `ExecuteEnd` or `RevertEnd`, or the module counts as moving for ever. Room
 * saves measure how far a movement has come, and loading runs a forward one again through
 * `Execute` with the resuming flag up.
 */
#include "rules/modules/ActionModule.h"

#include "engine/core/World.h"
#include "engine/math/Numbers.h"
#include "framework/core/Debug.h"
#include "rooms/RoomManager.h"

namespace Framework::ActionModules {

// Times --------------------------------------------------------------------------------------------------------------

Ease ActionBasicProperty::GetEase(EaseType type) {
    switch (type) {
        // The three plain shapes are circular curves; the others have a curve of their own name.
        case EaseType::EaseInOut:
            return Ease::CircInOut;
        case EaseType::EaseIn:
            return Ease::CircIn;
        case EaseType::EaseOut:
            return Ease::CircOut;
        case EaseType::BackInOut:
            return Ease::BackInOut;
        case EaseType::BackIn:
            return Ease::BackIn;
        case EaseType::BackOut:
            return Ease::BackOut;
        case EaseType::ElasticInOut:
            return Ease::ElasticInOut;
        case EaseType::ElasticIn:
            return Ease::ElasticIn;
        case EaseType::ElasticOut:
            return Ease::ElasticOut;
        case EaseType::BounceInOut:
            return Ease::BounceInOut;
        case EaseType::BounceIn:
            return Ease::BounceIn;
        case EaseType::BounceOut:
            return Ease::BounceOut;
        default:
            return Ease::Linear;
    }
}

void ActionBasicProperty::SetRandomDuration(float min, float max) { duration = World::Get().random.Between(min, max); }

// With waits of 0.5 and 0.2 around a duration of 1, a cut of 0.8 takes the whole first wait, then
// 0.3 of the movement: 0, 0.7 and 0.2 remain.
void ActionBasicProperty::CutExecuteDuration(float cut) {
    for (float* part : {&inDelay, &duration, &outDelay}) cut = Cut(*part, cut);
}

void ActionBasicProperty::CutRevertDuration(float cut) {
    for (float* part : {&outDelay, &duration, &inDelay}) cut = Cut(*part, cut);
}

float ActionBasicProperty::Cut(float& value, float cut) {
    // A negative cut would otherwise lengthen the value.
    if (cut <= 0) return 0;
    const float taken = std::min(value, cut);
    value -= taken;
    return cut - taken;
}

// Runs ---------------------------------------------------------------------------------------------------------------

void ActionModule::Execute(Transform* target, float duration, float inDelay) {
    // Goes on to the virtual overload, so a kind needs to override only that one. The delay counts
    // at both ends: 0.4 with a delay of 0.1 makes 0.6 in total.
    Execute(target, ActionBasicProperty(duration, inDelay, inDelay));
}

void ActionModule::Revert(Transform* target, float duration, float outDelay) {
    // Here the wait stands at one end only: 0.4 and 0.1 make 0.5.
    Revert(target, ActionBasicProperty(duration, 0, std::max(outDelay, 0.f)));
}

void ActionModule::Begin(const ActionBasicProperty& property, float direction) {
    lastProperty = property;
    // The very first moment of the game is no rest either.
    tweenStartTime = direction * std::max(Time::Now(), 0.0001f);
    // Forgets the saved time, so a kind that resumes must read it before it calls the base's
    // `Execute`.
    tweenSavedTime = -1;
}

void ActionModule::Execute(Transform* target, const ActionBasicProperty& property) {
    // Set before the check: a call without a target also clears the old one, and a later `Revert`
    // has nothing to fall back on.
    lastTarget = target;
    if (!target)
        return Warn(
            " null target parameter received at Execute. Make sure the target property of the component is set before "
            "calling method!");
    Begin(property, 1);
    TellStart(OnExecuteStart, ExecuteStarted);
}

void ActionModule::Revert(Transform* target, const ActionBasicProperty& property) {
    if (!target && !lastTarget)
        return Warn(
            " null target parameter received at Revert. Make sure the target property of the component is set before "
            "calling method!");
    Begin(property, -1);
    TellStart(OnRevertStart, RevertStarted);
}

void ActionModule::ExecuteEnd() { TellEnd(OnExecuteEnd, ExecuteEnded); }
void ActionModule::RevertEnd() { TellEnd(OnRevertEnd, RevertEnded); }

void ActionModule::TellStart(const Event<>& event, const FrameworkEvent& wired) {
    // The flag is only read here. `TellEnd` clears it, so that the end of the same movement is
    // silent too.
    if (subModule || noEventsNextRound) return;
    SendActionTarget.Invoke(lastTarget.Get());
    event();
    wired.Invoke();
}

void ActionModule::TellEnd(const Event<>& event, const FrameworkEvent& wired) {
    // At rest before the events go out: a listener may start the next movement, and clearing
    // afterwards would wipe its times.
    lastProperty.reset();
    tweenStartTime = 0;
    // The exchange stands first, so the flag is cleared for a submodule as well.
    if (std::exchange(noEventsNextRound, false) || subModule) return;
    SendActionTarget.Invoke(lastTarget.Get());
    event();
    wired.Invoke();
}

void ActionModule::Halt(bool) { DispatchHaltEvent(); }

void ActionModule::DispatchHaltEvent() {
    OnHalted();
    Halted.Invoke();
}

void ActionModule::FinishRevert() {
    // Completing the tween runs the operation given to `WhenComplete`, which brings the module to
    // rest. A movement forward is left alone.
    if (tweenStartTime < 0) _awaited.Kill(KillMode::Complete);
}

float ActionModule::GetTweenProgress() const {
    if (!lastProperty || ApproximatelyEqual(tweenStartTime, 0)) return -1;
    const float total = lastProperty->GetTotalDuration();
    // A way back begun at 10 with a total of 2 gives 0.5 at 11. Without any time it answers 0
    // instead of dividing by zero.
    return total == 0 ? 0 : Clamp01((Time::Now() - std::abs(tweenStartTime)) / total);
}

void ActionModule::Warn(const std::string& text) const { Debug::LogWarning(GetTypeName() + text, debugGO.Get()); }

// Rooms --------------------------------------------------------------------------------------------------------------

void ActionModule::InitSaveLoad() {
    auto* rooms = FindManager<RoomManager>();
    if (!rooms) return;
    // Both handlers hold `this`, hence the need for `UninitSaveLoad` before the module goes.
    _beforeSave = rooms->OnRoomBeforeSave.Add([this](Room* room) { BeforeSave(room); });
    _afterLoad = rooms->OnRoomLoaded.Add([this](Room* room) { AfterLoad(room); });
    initedSaveLoad = true;
}

void ActionModule::UninitSaveLoad() {
    _beforeSave.End();
    _afterLoad.End();
    initedSaveLoad = false;
}

// Forward since 10 and saved at 12 gives 2. On the way back it gives -22, which `AfterLoad` passes
// over.
void ActionModule::BeforeSave(Room*) {
    if (ApproximatelyEqual(tweenStartTime, 0)) return;
    // One that has only just begun is on its way too.
    tweenSavedTime =
        tweenStartTime > 0 ? std::max(Time::Now() - tweenStartTime, 0.0001f) : tweenStartTime - Time::Now();
}

void ActionModule::AfterLoad(Room*) {
    // A saved time can outlast its movement; a start time of 0 shows that it has ended since.
    if (tweenSavedTime < 0 || ApproximatelyEqual(tweenSavedTime, 0) || ApproximatelyEqual(tweenStartTime, 0)) return;
    const ActionBasicProperty property = lastProperty.value_or(ActionBasicProperty());
    // Up for this one call only, so that later ones begin afresh.
    SetResuming(true);
    Execute(lastTarget.Get(), property);
    SetResuming(false);
}

}  // namespace Framework::ActionModules
