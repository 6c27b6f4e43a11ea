/*
 * Runs a cash machine as a chain of taps, delayed calls and animation ends. Taps counted in
 * `_tapCount` lead through TurnOn and AddPasswordOnScreen; after the last star
 * HidePinScreenAndSpawnItems prints the receipt and schedules SpawnMoney. SpawnMoney and
 * MoneyAnimationExecuteEnd take turns until `_moneyCount` reaches `_moneySpawnValue`. TurnOff then
 * plays the closing animation, whose end leads back to Sleep. Touch is locked while the machine
 * wakes and from the last star until TurnOff.
 */
#include "gadgets/shops/AtmBehaviour.h"

#include "engine/core/World.h"
#include "engine/graphics/SpriteRenderer.h"
#include "touch/Draggable.h"

namespace Framework::Custom {
namespace {

constexpr int kStars = 4;
constexpr float kSecondsToWake = 1.5f, kSecondsToRead = 1.5f, kSecondsToCount = 2, kSecondsBetweenNotes = 1;
constexpr float kSecondsToFallAsleep = 0.5f;

void ShowScreen(const Ref<Actions::ActionSpriteAnimator>& screen, bool isShown) {
    if (auto* picture = screen ? screen->GetComponent<SpriteRenderer>() : nullptr) picture->SetEnabled(isShown);
}

}  // namespace

void AtmBehaviour::OnStart() {
    _clickable = GetComponent<Clickable>();
    if (_clickable) _clickable->onPointerTap.Add(this, &AtmBehaviour::PointerTap);
    ResetOnStart();
}

// Brings the machine to sleep from whatever state it was in. All screens are hidden first and
// Sleep comes after that, because it shows its own screen again.
void AtmBehaviour::ResetOnStart() {
    for (SpriteRenderer* screen : GetGameObject().GetComponentsInChildren<SpriteRenderer>()) {
        screen->SetEnabled(false);
        auto* animator = screen->GetComponent<Actions::ActionSpriteAnimator>();
        if (!animator) continue;
        animator->Pause();
        animator->Display(0, 1);
    }
    SetStars(0);
    CancelCalls();
    SetTouchable(true);
    Sleep();
    _tapCount = _moneySpawnValue = _moneyCount = 0;
}

void AtmBehaviour::Sleep() {
    ShowScreen(sleepAnimator, true);
    if (sleepAnimator) sleepAnimator->Execute();
}

void AtmBehaviour::SetTouchable(bool isTouchable) {
    if (_clickable && _clickable->clickableCollider) _clickable->clickableCollider->SetEnabled(isTouchable);
}

void AtmBehaviour::SetStars(int count) {
    const GameObject* display = textGuid.GetGameObject();
    if (auto* text = display ? display->GetComponent<TextMesh>() : nullptr) text->SetText(std::string(count, '*'));
}

// Taps ---------------------------------------------------------------------------------------------------------------

void AtmBehaviour::PointerTap(UpInputData) {
    // The first tap sees 0 and wakes the machine. Taps two to five see 1 to 4 and add stars; a
    // later one does nothing until the count is reset.
    const int before = _tapCount++;
    if (before == 0)
        TurnOn();
    else if (before <= kStars)
        AddPasswordOnScreen();
}

void AtmBehaviour::TurnOn() {
    // It may still be falling asleep.
    CancelCalls(&AtmBehaviour::TurnOffExecuteEnd);
    if (turnOffAnimator) {
        // If this handler stayed, the end of the old animation would send the machine to sleep
        // while it wakes up.
        turnOffAnimator->OnAnimationExecuteEnd.Remove(this, &AtmBehaviour::ExecuteEnd);
        turnOffAnimator->Pause();
        turnOffAnimator->Display(0, 1);
    }
    ShowScreen(turnOffAnimator, false);
    if (sleepAnimator) sleepAnimator->Pause();
    ShowScreen(sleepAnimator, false);
    // A tap before the PIN screen is there would already count as a star.
    SetTouchable(false);
    ShowScreen(turnOnAnimator, true);
    if (turnOnAnimator) turnOnAnimator->Execute();
    CallLater(&AtmBehaviour::HideTurnOnScreenAndEnablePin, kSecondsToWake);
}

void AtmBehaviour::HideTurnOnScreenAndEnablePin() {
    ShowScreen(turnOnAnimator, false);
    if (turnOnAnimator) {
        turnOnAnimator->rewindOnStart = true;
        turnOnAnimator->Display(0, 1);  // the next time it doesn't begin with its end
    }
    if (pinSr) pinSr->SetEnabled(true);
    SetTouchable(true);
}

void AtmBehaviour::AddPasswordOnScreen() {
    // The waking tap is no star: after the third tap `_tapCount` is 3 and two stars show.
    SetStars(_tapCount - 1);
    if (_tapCount <= kStars) return;
    SetTouchable(false);
    CallLater(&AtmBehaviour::HidePinScreenAndSpawnItems, kSecondsToRead);
}

// Paying -------------------------------------------------------------------------------------------------------------

void AtmBehaviour::HidePinScreenAndSpawnItems() {
    if (pinSr) pinSr->SetEnabled(false);
    ShowScreen(turnOffAnimator, true);
    SetStars(0);
    // The animation itself starts in TurnOff, after the last note. Until then this screen is
    // merely shown.
    if (turnOffAnimator) turnOffAnimator->OnAnimationExecuteEnd.Add(this, &AtmBehaviour::ExecuteEnd);
    SpawnReceipt();
    CallLater(&AtmBehaviour::SpawnMoney, kSecondsToCount);
}

void AtmBehaviour::SpawnReceipt() {
    if (receiptSpawner) receiptSpawner->SpawnItem();
}

Actions::ActionTransform* AtmBehaviour::GetMoneyAction() const {
    return moneySpawner ? moneySpawner->GetComponent<Actions::ActionTransform>() : nullptr;
}

void AtmBehaviour::SpawnMoney() {
    // Drawn once per payment, before the first note; the upper bound 4 is left out. With a value
    // of 3, the counts 1 and 2 call for another note and 3 leads to TurnOff.
    if (_moneyCount == 0) _moneySpawnValue = World::Get().random.Integer(1, 4);
    // Remembered to find out whether the spawner gives a new note: if the last one is still the
    // same afterwards, none came.
    const GameObject* last = moneySpawner ? moneySpawner->GetLastSpawned() : nullptr;
    if (moneySpawner) moneySpawner->SpawnItem();
    GameObject* spawned = moneySpawner ? moneySpawner->GetLastSpawned() : nullptr;
    auto* action = GetMoneyAction();
    // Without a note that moves, nobody would tell when to go on.
    if (!spawned || spawned == last || !action || action->m_transform.GetTweenProgress() < 0)
        return MoneyAnimationExecuteEnd();
    _note = spawned->GetComponent<Draggable>();
    // A note can't be pulled away while it is still moving out.
    if (_note && _note->draggableCollider) _note->draggableCollider->SetEnabled(false);
    action->m_transform.OnExecuteEnd.Add(this, &AtmBehaviour::MoneyAnimationExecuteEnd);
}

// Called when a note has come out, or directly by SpawnMoney if none moves; then there is no
// `_note` to release. The handler is taken off each time because SpawnMoney adds it again for the
// next note.
void AtmBehaviour::MoneyAnimationExecuteEnd() {
    if (auto* action = GetMoneyAction())
        action->m_transform.OnExecuteEnd.Remove(this, &AtmBehaviour::MoneyAnimationExecuteEnd);
    if (_note && _note->draggableCollider) _note->draggableCollider->SetEnabled(true);
    _note = nullptr;
    if (++_moneyCount < _moneySpawnValue)
        CallLater(&AtmBehaviour::SpawnMoney, kSecondsBetweenNotes);
    else
        TurnOff();
}

void AtmBehaviour::ComeToRest() {
    // `_note` is set only while a note is on its way out, so otherwise there is nothing to halt.
    if (!_note) return;
    if (auto* action = GetMoneyAction()) action->Halt(true);
}

// Falling asleep -----------------------------------------------------------------------------------------------------

void AtmBehaviour::TurnOff() {
    // The counts are cleared before the animation ends, so a tap during it already wakes the
    // machine; TurnOn then breaks the animation off. A `_moneyCount` of 0 also makes the next
    // payment draw a new number.
    _tapCount = _moneySpawnValue = _moneyCount = 0;
    SetTouchable(true);
    if (turnOffAnimator) turnOffAnimator->Execute();
}

void AtmBehaviour::ExecuteEnd(Actions::ActionBaseAnimator*, int, int) {
    CallLater(&AtmBehaviour::TurnOffExecuteEnd, kSecondsToFallAsleep);
}

void AtmBehaviour::TurnOffExecuteEnd() {
    if (turnOffAnimator) {
        // HidePinScreenAndSpawnItems adds the handler again at the next payment, so it must not
        // pile up.
        turnOffAnimator->OnAnimationExecuteEnd.Remove(this, &AtmBehaviour::ExecuteEnd);
        turnOffAnimator->Display(0, 1);
    }
    ShowScreen(turnOffAnimator, false);
    Sleep();
}

}  // namespace Framework::Custom
