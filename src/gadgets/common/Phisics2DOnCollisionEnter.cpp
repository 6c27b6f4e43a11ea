#include "gadgets/common/Phisics2DOnCollisionEnter.h"

#include "engine/physics/Rigidbody2D.h"
#include "framework/sound/SoundManager.h"
#include "parts/CarriedThings.h"
#include "touch/Draggable.h"
#include "touch/sockets/ItemTraits.h"

namespace Framework::Custom {

bool Phisics2DOnCollisionEnter::Fits(const Draggable& thing) const {
    const auto* own = GetComponent<Collider2D>();
    if (!own || !thing.draggableCollider) return false;
    const Bounds place = own->GetBounds(), width = thing.draggableCollider->GetBounds();
    if (width.extents.x > place.extents.x) return false;
    return !insideCollider || (width.Min().x >= place.Min().x && width.Max().x <= place.Max().x);
}

bool Phisics2DOnCollisionEnter::IsKeeping(const Draggable& thing) const {
    const auto* own = GetComponent<Collider2D>();
    if (!own || !thing.draggableCollider) return false;
    const Bounds mat = own->GetBounds();
    const Vector3 middle = thing.draggableCollider->GetBounds().center;
    const bool isOver = std::abs(middle.x - mat.center.x) < mat.extents.x && middle.y > mat.Min().y;
    return isOver || thing.GetTransform().GetParent() == &GetTransform();
}

void Phisics2DOnCollisionEnter::OnCollisionEnter(const Collision2D& collision) {
    Draggable* thing = GetLandedThing(collision);
    if (!thing || !thing->draggableRigidbody2D) return;
    if (!Fits(*thing)) {
        StartRoutine(Drop(thing));
        return;
    }
    if (forceValue != Vector2()) StartRoutine(Push(thing));
    if (psOnCollision) psOnCollision->Play();
    PlaySound(*thing);
    if (socketForReceive && thing->GetComponent<IPet>()) StartRoutine(Receive(&thing->GetGameObject()));
}

void Phisics2DOnCollisionEnter::PlaySound(Draggable& thing) {
    constexpr int kHeard = 8;
    if (!sound) return;
    std::erase_if(_landings, [](const auto& entry) { return !entry.first; });
    auto entry = std::ranges::find_if(_landings, [&](const auto& known) { return known.first == &thing; });
    if (entry == _landings.end()) {
        thing.onPointerDown.Add(this, &Phisics2DOnCollisionEnter::HandleTaken);
        entry = _landings.emplace(_landings.end(), &thing, 0);
    }
    if (entry->second >= kHeard) return;
    PlaySoundAt(*this, sound, 1 - static_cast<float>(entry->second++) / kHeard);
}

void Phisics2DOnCollisionEnter::HandleTaken(DownInputData data) {
    auto* thing = dynamic_cast<Draggable*>(data.target);
    if (!thing) return;
    thing->onPointerDown.Remove(this, &Phisics2DOnCollisionEnter::HandleTaken);
    std::erase_if(_landings, [&](const auto& entry) { return entry.first == thing; });
}

Routine Phisics2DOnCollisionEnter::Receive(Ref<GameObject> pet) {
    co_await EndOfFrame{};
    if (pet && socketForReceive) socketForReceive->TryToReceive(pet.Get());
}

/// After the landing has been dealt with: that would hold it where it is.
Routine Phisics2DOnCollisionEnter::Push(Ref<Draggable> thing) {
    co_await EndOfFrame{};
    if (!thing || thing->IsInHand()) co_return;
    if (std::exchange(thing->kinematicWhenDown, false)) {
        _pushed.push_back(thing);
        CallAnew(&Phisics2DOnCollisionEnter::ResetKinematicWhenDown, timeToResetKinematicWhenDown);
    }
    thing->BeginFall();
    thing->OnDroppedInAir(thing.Get());
    OnExecuteForceTarget.Invoke(&thing->GetTransform());
    Rigidbody2D& body = *thing->draggableRigidbody2D;
    body.SetBodyType(BodyType::Dynamic);
    body.SetVelocity({});
    if (physicActionType == PhysicActionType::AddVelocity)
        body.SetVelocity(forceValue);
    else
        body.AddForce(forceValue);
    OnExecuteForce.Invoke();
}

void Phisics2DOnCollisionEnter::ResetKinematicWhenDown() {
    for (const Ref<Draggable>& thing : Live(std::exchange(_pushed, {}))) thing->kinematicWhenDown = true;
}

Routine Phisics2DOnCollisionEnter::Drop(Ref<Draggable> thing) {
    co_await EndOfFrame{};
    if (!thing) co_return;
    Transform& place = thing->GetTransform();
    if (setNullParentWhenFalling) {
        place.SetParent(nullptr);
        if (thing->sortingGroup) thing->sortingGroup->SetSortingOrder(draggableSortingOrderWhenFalling);
    }
    place.SetY(place.GetPosition().y - 0.1f);
    thing->BeginFall({GetComponent<Collider2D>()});
}

}  // namespace Framework::Custom
