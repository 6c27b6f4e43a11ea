/*
 * Carries whatever hits its collider as a direct child, by tweening its height in place of
 * physics. A hit adds a record to `draggablesTween`, which holds the thing's two lines and its
 * running tween, and the tweens follow one another from `Dip` through `Rise` to an endless `Bob`.
 * A touch kills the tween, and letting go in the water starts again with a dip. `LetLeave` drops
 * the records of things that have another parent or are gone, and `RestartFloating` sets
 * everything bobbing again after a room was loaded.
 */
#include "gadgets/water/Karrow15ObjectFloatingOnCollider.h"

#include "characters/CharacterController.h"
#include "engine/tween/TransformTweens.h"
#include "framework/core/Debug.h"
#include "gadgets/water/Karrow15CheckDraggableVelocity.h"
#include "gadgets/water/Karrow15FishHandler.h"
#include "pets/PetAnimator.h"
#include "pets/PetBase.h"
#include "rooms/RoomManager.h"
#include "touch/DraggableEvents.h"
#include "touch/PlacementCollider.h"

namespace Framework::Custom {
namespace {
// Speeds below 3 all give this dip, as 0.1 times the speed stays under 0.3; a speed of 8 gives
// 0.8.
constexpr float kShallowestDip = 0.3f;
constexpr float kDipBySpeed = 0.1f;
// Also covers a speed of 0: the division in `Move` then gives no finite time, and `std::min`
// returns these 5 seconds.
constexpr float kLongestWay = 5;  // seconds
}  // namespace

void Karrow15ObjectFloatingOnCollider::OnStart() {
    // From here on `OnChildrenChanged` may drop records.
    _hasStarted = true;
    placementCollider = GetComponent<PlacementCollider>();
    if (!placementCollider || !GetComponent<Collider2D>())
        Debug::LogError("Placement Collider or Floating Collider are null", this);
    if (auto* rooms = FindManager<RoomManager>())
        rooms->OnRoomLoaded.Add(this, &Karrow15ObjectFloatingOnCollider::RestartFloating);
}

// What comes and goes ------------------------------------------------------------------------------------------------

bool Karrow15ObjectFloatingOnCollider::CheckIfException(const Draggable& thing) const {
    // A thing without a key tag is no exception.
    return thing.keyTag && std::any_of(exceptionKeyTags.begin(), exceptionKeyTags.end(),
                                       [&](const Ref<KeyTag>& tag) { return thing.keyTag == tag; });
}

bool Karrow15ObjectFloatingOnCollider::IsInWater(const Draggable& thing) const {
    // Only the direct parent counts: what sits on a floating thing is not in the water itself.
    return thing.GetTransform().GetParent() == &GetTransform();
}

// The pointer goes into the vector, so it holds only until a record is added or erased.
Karrow15ObjectFloatingOnCollider::DraggableTween* Karrow15ObjectFloatingOnCollider::Find(const IInput* thing) {
    for (DraggableTween& floating : draggablesTween)
        if (floating.draggable && floating.draggable.Get() == thing) return &floating;
    return nullptr;
}

void Karrow15ObjectFloatingOnCollider::OnCollisionEnter(const Collision2D& collision) {
    // Fish come first: one that was sent back must not be made to float.
    if (fishHandler && fishHandler->ReturnToWater(collision.gameObject.Get())) return;
    auto* thing = collision.gameObject ? collision.gameObject->GetComponent<Draggable>() : nullptr;
    // It has landed by now, unless it only brushed the water's end.
    if (!thing || !IsInWater(*thing)) return;
    // Comes before the check for exceptions, so they come to rest here too, though they get no
    // record and don't bob.
    MakeRest(*thing);
    // A floating thing can hit the edge again; a second record would set two tweens on one
    // transform.
    if (CheckIfException(*thing) || Find(thing)) return;
    DraggableTween& floating = AddFloating(*thing);
    if (auto* speed = velocityCollider ? velocityCollider->GetComponent<Karrow15CheckDraggableVelocity>() : nullptr)
        floating.velocityValue = speed->yVelocity;
    Dip(floating);
    PlaySound(*thing);
}

// The settings are copied, so later changes to this component don't reach what already floats. The
// returned reference holds until the next record is added.
Karrow15ObjectFloatingOnCollider::DraggableTween& Karrow15ObjectFloatingOnCollider::AddFloating(Draggable& thing) {
    DraggableTween& floating = draggablesTween.emplace_back();
    floating.draggable = &thing;
    floating.objectFloating = this;
    floating.collisionYOffset = thing.GetTransform().GetPosition().y;
    floating.animationCurve = animationCurve;
    floating.fallYClamp = fallYClamp;
    floating.floatingSpeed = floatingSpeed;
    floating.fallSpeed = fallSpeed;
    // Reads `floating.draggable`, so that must be set by now.
    FindLines(floating);
    Listen(thing);
    Calm(thing);
    return floating;
}

// Both lines are heights for the thing's own origin, not for its lower edge. With the surface at
// 2, the origin at 5, the lowest point at 4 and a height of 2, it would stand on the water at 3.
// It rests at 2.5, with 0.5 under water, and bobs down to 2.
void Karrow15ObjectFloatingOnCollider::FindLines(DraggableTween& floating) const {
    const Draggable& thing = *floating.draggable;
    const float surface = GetTransform().GetPosition().y, place = thing.GetTransform().GetPosition().y;
    const auto* person = thing.GetComponent<CharacterController>();
    if (person && person->Torso()) {
        // The torso's own point comes to lie on the surface here.
        floating.colliderQuarterValue = surface + place - person->Torso()->GetTransform().GetPosition().y;
        floating.colliderHalfValue = floating.colliderQuarterValue - characterFloatingSubstractionValue;
        return;
    }
    const float standing = surface + place - thing.GetLowestPoint();
    // Extents are half the size. Without a collider the height is 0, and both lines fall together
    // on the surface.
    const float height = thing.draggableCollider ? thing.draggableCollider->GetBounds().extents.y * 2 : 0;
    floating.colliderQuarterValue = standing - height * 0.25f;
    floating.colliderHalfValue = standing - height * 0.5f;
}

void Karrow15ObjectFloatingOnCollider::MakeRest(Draggable& thing) {
    // A thing that had the flag on already is not noted, so `LetLeave` won't switch it off later.
    if (thing.kinematicWhenDown) return;
    savedKinematicWhenDown.push_back({&thing, this});
    thing.kinematicWhenDown = true;
    if (!thing.draggableRigidbody2D) return;
    thing.draggableRigidbody2D->SetBodyType(BodyType::Kinematic);
    // A kinematic body is free of gravity but would keep the speed of its fall, and work against
    // the tween.
    thing.draggableRigidbody2D->SetVelocity({});
}

void Karrow15ObjectFloatingOnCollider::Calm(Draggable& thing) {
    // Shadows lie on the ground only.
    if (const auto* events = thing.GetComponent<DraggableEvents>()) events->inAir.Invoke();
    if (auto* animator = thing.GetComponent<PetAnimator>()) animator->SetToIdle();
    auto* pet = thing.GetComponent<PetBase>();
    if (!pet) return;
    pet->StopMovementAnimation();
    pet->StopTrick();
    pet->ChangeState(StateType::Standing);
    // `MakeRest` returns early for a pet whose flag was on before, so its body is set here as
    // well.
    if (thing.draggableRigidbody2D) thing.draggableRigidbody2D->SetBodyType(BodyType::Kinematic);
}

/// Lying down they would seem to drown.
void Karrow15ObjectFloatingOnCollider::KeepPetsStanding() {
    // The pets are gathered first because `ChangeState` can raise `OnStateChanged`, which leads
    // back into this method.
    std::vector<Ref<PetBase>> pets;
    for (const DraggableTween& floating : draggablesTween)
        if (auto* pet = floating.draggable ? floating.draggable->GetComponent<PetBase>() : nullptr) pets.push_back(pet);
    for (const Ref<PetBase>& pet : Live(pets))
        if (pet->GetCurrentState() == StateType::Sitting || pet->GetCurrentState() == StateType::Sleeping)
            pet->ChangeState(StateType::Standing);
}

void Karrow15ObjectFloatingOnCollider::Listen(Draggable& thing) {
    thing.onPointerDown.Add(this, &Karrow15ObjectFloatingOnCollider::Touched);
    thing.onPointerUp.Add(this, &Karrow15ObjectFloatingOnCollider::LetGo);
    if (auto* pet = thing.GetComponent<PetBase>())
        pet->OnStateChanged.Add(this, &Karrow15ObjectFloatingOnCollider::KeepPetsStanding);
}

void Karrow15ObjectFloatingOnCollider::OnChildrenChanged() {
    // While a room is read its things are not in place yet.
    if (_hasStarted) LetLeave();
}

// Two passes, because an exception stands in `savedKinematicWhenDown` without having a record in
// `draggablesTween`.
void Karrow15ObjectFloatingOnCollider::LetLeave() {
    std::erase_if(draggablesTween, [&](DraggableTween& floating) {
        Draggable* thing = floating.draggable.Get();
        if (thing && IsInWater(*thing)) return false;
        // Otherwise the tween would go on setting the height of a thing that somebody carries
        // away.
        floating.tween.Kill();
        if (!thing) return true;
        thing->onPointerDown.RemoveOwner(this);
        thing->onPointerUp.RemoveOwner(this);
        if (auto* pet = thing->GetComponent<PetBase>()) pet->OnStateChanged.RemoveOwner(this);
        return true;
    });
    std::erase_if(savedKinematicWhenDown, [&](const SaveKinematicWhenDown& saved) {
        if (saved.draggable && IsInWater(*saved.draggable)) return false;
        // Off is what it was before, as `MakeRest` notes only things that had it off.
        if (saved.draggable) saved.draggable->kinematicWhenDown = false;
        return true;
    });
}

void Karrow15ObjectFloatingOnCollider::RestartFloating() {
    // Goes first: the loops below use each record's `draggable` without checking it.
    LetLeave();
    // Only the records that are there already; `AddFloating` listens to the new ones itself.
    for (const DraggableTween& floating : draggablesTween) Listen(*floating.draggable);
    if (placementCollider)
        for (Draggable* thing : placementCollider->GetChildDraggables()) {
            // What still falls will land.
            if (Find(thing) || CheckIfException(*thing) || thing->IsFalling()) continue;
            MakeRest(*thing);
            AddFloating(*thing);
        }
    for (DraggableTween& floating : draggablesTween) {
        // `Bob` swings from wherever the thing is, so it has to start on its resting line.
        floating.draggable->GetTransform().SetY(floating.colliderQuarterValue);
        Bob(floating);
    }
}

// How it floats ------------------------------------------------------------------------------------------------------

void Karrow15ObjectFloatingOnCollider::Move(DraggableTween& floating, float end, float speed,
                                            void (Karrow15ObjectFloatingOnCollider::*next)(DraggableTween&)) {
    Transform& transform = floating.draggable->GetTransform();
    // Two tweens must not pull at one transform.
    floating.tween.Kill();
    // At a speed of 0.5, a way of 1.5 units takes 3 seconds; 4 units would take 8 and are cut to
    // 5.
    floating.tween = TweenY(transform, end, std::min(kLongestWay, std::abs(transform.GetPosition().y - end) / speed));
    // Records move when the list grows.
    if (next)
        floating.tween.OnComplete(this, [this, next, thing = floating.draggable] {
            // If the thing has left meanwhile, nothing is found and the chain ends.
            if (DraggableTween* same = Find(thing.Get())) (this->*next)(*same);
        });
}

// Let go above the resting line, a thing dips from that line, otherwise from where it is. Resting
// at 2.5 with a fall of -8, it goes down to 1.7, or only to 2 if `fallYClamp` is 2, which is a
// height and not a depth.
void Karrow15ObjectFloatingOnCollider::Dip(DraggableTween& floating) {
    const float depth = std::max(kShallowestDip, kDipBySpeed * std::abs(floating.velocityValue));
    const float from = std::min(floating.draggable->GetTransform().GetPosition().y, floating.colliderQuarterValue);
    Move(floating, std::max(from - depth, floating.fallYClamp), floating.fallSpeed,
         &Karrow15ObjectFloatingOnCollider::Rise);
}

void Karrow15ObjectFloatingOnCollider::Rise(DraggableTween& floating) {
    Move(floating, floating.colliderQuarterValue, floating.fallSpeed, &Karrow15ObjectFloatingOnCollider::Bob);
    floating.tween.SetEase(Ease::Linear);
}

// No next step, as an endless tween doesn't complete. One loop takes the way between the lines
// divided by `floatingSpeed`: 0.5 units at 0.25 make 2 seconds, down and up again.
void Karrow15ObjectFloatingOnCollider::Bob(DraggableTween& floating) {
    Move(floating, floating.colliderHalfValue, floating.floatingSpeed, nullptr);
    floating.tween.SetEase(floating.animationCurve).SetLoops(Tween::kEndless);
}

void Karrow15ObjectFloatingOnCollider::PlaySound(const Draggable& thing) const {
    PlaySoundAt(thing, thing.GetComponent<CharacterController>() ? characterInWaterSound : itemInWaterSound);
}

void Karrow15ObjectFloatingOnCollider::Touched(DownInputData data) {
    // The record stays, so that `LetGo` can find it if the thing is put down in the water again.
    if (DraggableTween* floating = Find(data.target)) floating->tween.Kill();
}

void Karrow15ObjectFloatingOnCollider::LetGo(UpInputData data) {
    DraggableTween* floating = Find(data.target);  // none where the finger has carried it off
    if (!floating) return;
    // Otherwise the speed of the earlier fall would deepen this dip too.
    floating->velocityValue = 0;
    Dip(*floating);
    PlaySound(*floating->draggable);
}

}  // namespace Framework::Custom
