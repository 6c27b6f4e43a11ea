/*
 * Moves a bird between perches and keeps track of who has which. FlyToNewPlace draws a perch,
 * marks it as taken, frees the old one and starts two tweens, one for each axis; HandleComplete
 * then hangs the bird below its new perch. From take-off on, _lastIndex names the destination,
 * which IsOnItsWayTo, HandleComplete and ComeToRest rely on. While _isFlying is set, further
 * requests are ignored.
 */
#include "gadgets/creatures/BirdPlaceToPlace.h"

#include "engine/core/World.h"
#include "engine/tween/TransformTweens.h"
#include "framework/sound/SoundManager.h"
#include "gadgets/creatures/OtherPlaces.h"
#include "rules/actions/ActionTransform.h"
#include "rules/holders/DataHolderBool.h"

namespace Framework::Custom {

// Counts the way to the side only: 4 units across take 1.2 seconds, however high the perch.
constexpr float kSecondsAUnit = 0.3f;

void BirdPlaceToPlace::OnCreate() {
    if (!clickable) clickable = GetComponent<Clickable>();
    FindPerch();
    if (startOnAwake) FlyToNewPlace();
}

// Works out the state from the hierarchy: the bird's perch is the first place it hangs below, or
// -1 if there is none. With several birds the flags are set anew too. A perch that another bird is
// flying to has nothing below it yet, so the birds in flight are asked as well.
void BirdPlaceToPlace::FindPerch() {
    if (!clickable) return;
    const Transform* bird = &clickable->GetTransform();
    const auto perch = std::ranges::find_if(places, [&](const auto& p) { return p && bird->IsBelow(*p); });
    _lastIndex = perch == places.end() ? -1 : static_cast<int>(perch - places.begin());
    if (!multipleBirds) return;
    const auto birds = World::Get().scenes.FindAll<BirdPlaceToPlace>();
    for (const Ref<Transform>& place : Live(places)) {
        const bool isAwaited = std::ranges::any_of(birds, [&](auto* other) { return other->IsOnItsWayTo(*place); });
        SetTaken(place, isAwaited || place->GetComponentInChildren<Clickable>());
    }
}

void BirdPlaceToPlace::OnStart() {
    if (!clickable) return;
    clickable->onPointerDown.Add(this, &BirdPlaceToPlace::Clickable_onPointerDown);
    _actionTransform = clickable->GetComponentInChildren<Actions::ActionTransform>(Include::Inactive);
    _birdSoundAC = ReserveSoundAt(*this, birdSound, true);
}

// Perches ------------------------------------------------------------------------------------------------------------

Actions::DataHolderBool* BirdPlaceToPlace::GetFlag(const Ref<Transform>& perch) {
    // A holder without values counts as no flag, so callers can read values[0] without a check.
    auto* flag = perch ? perch->GetComponent<Actions::DataHolderBool>() : nullptr;
    return flag && !flag->values.empty() ? flag : nullptr;
}

void BirdPlaceToPlace::SetTaken(const Ref<Transform>& perch, bool isTaken) {
    if (auto* flag = GetFlag(perch)) flag->SetValue(isTaken, 0, false);
}

int BirdPlaceToPlace::GenerateRandomIndex(int lastIndex) const {
    return DrawOther(static_cast<int>(places.size()), [&](int i) {
        const auto* flag = multipleBirds ? GetFlag(places[i]) : nullptr;
        // A perch without a flag counts as free, and so do all of them when the bird is alone.
        return i != lastIndex && places[i] && !(flag && flag->values[0]);
    });
}

// Flying -------------------------------------------------------------------------------------------------------------

void BirdPlaceToPlace::FlyToNewPlace() {
    const int newIndex = GenerateRandomIndex(_lastIndex);
    if (!clickable || _isFlying || newIndex < 0) return;
    _isFlying = true;
    if (_actionTransform) _actionTransform->Execute();
    // Off during the flight; HandleComplete turns it on again.
    if (clickable->clickableCollider) clickable->clickableCollider->SetEnabled(false);
    if (multipleBirds) {
        SetTaken(places[newIndex], true);
        if (_lastIndex >= 0) SetTaken(places[_lastIndex], false);
    }
    _lastIndex = newIndex;
    Transform& bird = clickable->GetTransform();
    // Leaves the old perch at once, so that a search below that perch no longer finds the bird.
    bird.SetParent(&GetTransform());
    const Vector3 perch = places[newIndex]->GetPosition(), start = bird.GetPosition();
    // Mirrored when it flies to the right: from x 2 to x 5 the scale is -1.
    bird.SetLocalScale({perch.x > start.x ? -1.f : 1.f, 1});
    const float seconds = kSecondsAUnit * std::abs(perch.x - start.x);
    TweenX(bird, perch.x, seconds).SetEase(Ease::Linear);
    // Both tweens last equally long, so the end of this one stands for the landing.
    TweenY(bird, perch.y, seconds).SetEase(curve).OnComplete(this, &BirdPlaceToPlace::HandleComplete);
    onFlyingStarted.Invoke();
    if (_birdSoundAC) _birdSoundAC->Play();
}

void BirdPlaceToPlace::HandleComplete() {
    _isFlying = false;
    if (_birdSoundAC) _birdSoundAC->Stop();
    if (_actionTransform) _actionTransform->Halt(false);
    clickable->GetTransform().SetParent(places[_lastIndex].Get());
    if (clickable->clickableCollider) clickable->clickableCollider->SetEnabled(true);
    onFlyingEnd.Invoke();
}

// Lands a flying bird at once. The tweens are killed first, so that they cannot move it off the
// perch afterwards, and HandleComplete does the rest as after a normal flight.
void BirdPlaceToPlace::ComeToRest() {
    if (!_isFlying || !clickable || !places[_lastIndex]) return;
    Transform& bird = clickable->GetTransform();
    KillTweens(bird);
    bird.SetPosition(places[_lastIndex]->GetPosition());
    HandleComplete();
}

}  // namespace Framework::Custom
