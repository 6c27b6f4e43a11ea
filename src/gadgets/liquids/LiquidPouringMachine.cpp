/*
 * Runs taps that pour for a limited time and fill the cup below them. `StartTap` begins a timer
 * and, if a cup is there, a second routine that adds liquid each frame; whichever ends first
 * closes the tap through `StopTap`. Cups that come or go meanwhile change the sound, the place of
 * the stream and the filling. Both routines hold their tap by reference, so it must not move in
 * memory while they run.
 */
#include "gadgets/liquids/LiquidPouringMachine.h"

#include "engine/core/Time.h"
#include "framework/core/Debug.h"
#include "framework/managers/ManagerRunner.h"
#include "framework/sound/SoundManager.h"
#include "gadgets/liquids/LiquidItem.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

void LiquidPouringMachine::JuiceTap::TogglePouring() {
    // The owner is set in `OnStart`; without one this does nothing.
    if (owner) owner->ToggleTap(*this);
}

/// The cup that stands there, or none.
static LiquidItem* FindCup(const LiquidPouringMachine::JuiceTap& tap) {
    return tap.socket && tap.socket->GetCount() > 0 ? tap.socket->GetComponentInChildren<LiquidItem>() : nullptr;
}

void LiquidPouringMachine::OnStart() {
    for (JuiceTap& tap : juiceTaps) {
        if (tap.particleSystem) tap.particleSystem->ChangeColor(tap.color);
        tap.stream.Init(tap.particleSystem.Get());
        // One step in front of what stands in the zone: with an order of 5 there, the stream gets
        // 6.
        if (auto* group = tap.socket && tap.socket->zone ? tap.socket->zone->GetSortingGroup() : nullptr)
            tap.stream.SetHomeOrder(group->GetSortingOrder() + 1);
        tap.owner = this;
        if (tap.socket) tap.soundAC = ReserveSoundAt(*tap.socket, tap.withoutCupPouringSound, true);
    }
    // Two taps may share a button or a place, which is listened to once.
    for (size_t i = 0; i < juiceTaps.size(); ++i) {
        // `Pressed` and the socket handlers go through all the taps themselves. Listening twice to
        // a shared button would switch each of its taps on and off again with one press.
        const JuiceTap& tap = juiceTaps[i];
        const auto isBefore = [&](auto part) {
            return std::any_of(juiceTaps.begin(), juiceTaps.begin() + i,
                               [&](const JuiceTap& other) { return other.*part == tap.*part; });
        };
        if (tap.clickable && !isBefore(&JuiceTap::clickable))
            tap.clickable->onPointerDown.Add(this, &LiquidPouringMachine::Pressed);
        if (tap.socket && !isBefore(&JuiceTap::socket)) {
            tap.socket->onReceivedHandlerBase.Add(this, &LiquidPouringMachine::SocketReceived);
            tap.socket->onRemovedHandlerBase.Add(this, &LiquidPouringMachine::SocketRemoved);
        }
    }
    // A tap may be marked as on from the beginning. The mark is cleared first because `StartTap`
    // ignores a tap that is on, and this waits until all taps are set up.
    for (JuiceTap& tap : juiceTaps)
        if (std::exchange(tap.isOn, false)) StartTap(tap);
}

void LiquidPouringMachine::ComeToRest() {
    // The cup may be carried away from a room that is read again. While it is filled, the stream comes back to it.
    for (JuiceTap& tap : juiceTaps) tap.stream.PutBack();
}

// Taps ----------------------------------------------------------------------------------------------------------------

void LiquidPouringMachine::Pressed(DownInputData data) {
    // One button can switch several taps, each by its own state.
    for (JuiceTap& tap : juiceTaps)
        if (tap.clickable && data.target == tap.clickable.Get()) ToggleTap(tap);
}

void LiquidPouringMachine::ToggleTap(JuiceTap& tap) {
    if (tap.isOn)
        StopTap(tap);
    else
        StartTap(tap);
}

void LiquidPouringMachine::StartTap(JuiceTap& tap) {
    if (tap.isOn) return;
    tap.BeginPouring.Invoke();
    tap.OnBeginPouring(&tap);
    tap.isOn = true;
    tap.workCoroutine = StartRoutine(MachineWorking(tap));
    PlaySound(tap);
    PutPsInside(tap);
    if (tap.particleSystem) tap.particleSystem->Play();
    // Comes last because `Fill` closes the tap when the cup is full, and `StopTap` should then
    // find the timer, sound and stream already running.
    StartFilling(tap);
}

void LiquidPouringMachine::StopTap(JuiceTap& tap) {
    // The timer, a full cup and the button can all end a tap, and the end is told just once.
    if (!tap.isOn) return;
    StopRoutine(std::exchange(tap.workCoroutine, {}));
    StopFilling(tap);
    if (tap.soundAC) tap.soundAC->Stop();
    tap.EndPouring.Invoke();
    tap.OnEndPouring(&tap);
    if (tap.particleSystem) tap.particleSystem->Stop();
    tap.isOn = false;
}

Routine LiquidPouringMachine::MachineWorking(JuiceTap& tap) {
    co_await Seconds{workDuration};
    // The handle is cleared first, or `StopTap` would stop the very routine that is calling it.
    // `Fill` does the same with its own.
    tap.workCoroutine = {};
    StopTap(tap);
}

void LiquidPouringMachine::StartFilling(JuiceTap& tap) {
    // Two routines on one cup would fill it twice as fast.
    StopFilling(tap);
    if (FindCup(tap)) tap.fillCoroutine = StartRoutine(Fill(tap));
}

void LiquidPouringMachine::StopFilling(JuiceTap& tap) { StopRoutine(std::exchange(tap.fillCoroutine, {})); }

Routine LiquidPouringMachine::Fill(JuiceTap& tap) {
    const Ref<LiquidItem> cup = FindCup(tap);
    // Ends when the cup takes nothing more or no longer exists. At 0.25 a second an empty cup of
    // 0.5 is full after two seconds, and the tap closes then, even if `workDuration` is longer.
    while (cup && cup->ChangeAmountInternal(fillingSpeed * Time::Delta(), tap.color, false) > 0) {
        // The stream may have been sent home by `ComeToRest` while the filling goes on.
        if (tap.stream.IsAtHome()) PutPsInside(tap);
        co_await NextFrame{};
    }
    tap.fillCoroutine = {};
    StopTap(tap);
}

/// It sounds different while something stands below it.
void LiquidPouringMachine::PlaySound(const JuiceTap& tap) {
    // A sound is reserved only for taps with a socket, so the socket needs no check of its own
    // below.
    if (!tap.soundAC) return;
    // Anything in the socket counts here, not only a cup. Without a clip for that, the plain one
    // plays.
    const bool hasCup = tap.socket->GetCount() > 0 && tap.withCupPouringSound;
    tap.soundAC->Play(hasCup ? tap.withCupPouringSound.Get() : tap.withoutCupPouringSound.Get());
}

// Cups ----------------------------------------------------------------------------------------------------------------

void LiquidPouringMachine::SocketReceived(SocketBase* socket, SocketHandlerBase* item) {
    const auto* thing = item ? item->GetComponent<Draggable>() : nullptr;
    for (JuiceTap& tap : juiceTaps) {
        if (tap.socket.Get() != socket) continue;
        if (!tap.isOn) continue;
        // Something that is just coming back to its place closes the tap instead of being filled.
        if (thing && thing->isRespawning) {
            StopTap(tap);
            continue;
        }
        PlaySound(tap);
        PutPsInside(tap);
        StartFilling(tap);
    }
}

void LiquidPouringMachine::SocketRemoved(SocketBase* socket, SocketHandlerBase*) {
    for (JuiceTap& tap : juiceTaps) {
        if (tap.socket.Get() != socket) continue;
        tap.stream.PutBack();
        if (tap.isOn) PlaySound(tap);
        // Only the filling ends. The tap runs on until its time is up, and another cup can be put
        // below it.
        StopFilling(tap);
    }
}

void LiquidPouringMachine::PutPsInside(JuiceTap& tap) {
    LiquidItem* cup = FindCup(tap);
    if (!cup || !tap.particleSystem) return;
    if (!tap.stream.IsSorted())
        Debug::LogError("Please put a SortingGroup on you psEntity", this);
    else if (cup->GetLevelSprite())
        tap.stream.PutInto(*cup);
}

// By number -----------------------------------------------------------------------------------------------------------

LiquidPouringMachine::JuiceTap* LiquidPouringMachine::FindTap(int32_t index) {
    // A number out of range gives null, and the calls by number then do nothing.
    return index >= 0 && index < static_cast<int32_t>(juiceTaps.size()) ? &juiceTaps[index] : nullptr;
}

void LiquidPouringMachine::StartTap(int32_t index) {
    if (JuiceTap* tap = FindTap(index)) StartTap(*tap);
}

void LiquidPouringMachine::StopTap(int32_t index) {
    if (JuiceTap* tap = FindTap(index)) StopTap(*tap);
}

void LiquidPouringMachine::StartAllTaps() {
    // Each tap gets its own timer; those already on keep the time they have left.
    for (JuiceTap& tap : juiceTaps) StartTap(tap);
}

void LiquidPouringMachine::StopAllTaps() {
    for (JuiceTap& tap : juiceTaps) StopTap(tap);
}

void LiquidPouringMachine::SetJuiceTapColor(int32_t index, Color newColor) {
    JuiceTap* tap = FindTap(index);
    if (!tap) return;
    // `Fill` reads the colour anew each frame, so a cup that is being filled takes the new one
    // from its next step on.
    tap->color = newColor;
    if (tap->particleSystem) tap->particleSystem->ChangeColor(newColor);
}

void LiquidPouringMachine::SetEveryJuiceTapColor(Color newColor) {
    for (JuiceTap& tap : juiceTaps)
        if (tap.particleSystem) tap.particleSystem->ChangeColor(newColor);
}

}  // namespace Framework::Custom
