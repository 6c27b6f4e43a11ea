#include "gadgets/creatures/DraggableKiller.h"

#include "characters/Outfit.h"
#include "engine/core/Time.h"
#include "framework/extensions/ComponentExtensions.h"
#include "framework/sound/SoundManager.h"
#include "parts/CarriedThings.h"
#include "parts/DraggableTwins.h"
#include "rooms/sharing/Shareable.h"
#include "touch/Draggable.h"
#include "touch/PlacementCollider.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Custom {

/// Things go to a point below the eater.
constexpr float kMouthDepth = 0.2f;

void DraggableKiller::OnStart() {
    _detectionCollider = GetComponent<Collider2D>();
    _suction = ReserveSoundAt(*this, sound);
}

void DraggableKiller::StartKilling() {
    if (_detectionCollider) _detectionCollider->SetEnabled(true);
}

void DraggableKiller::StopKilling() {
    if (_detectionCollider) _detectionCollider->SetEnabled(false);
}

void DraggableKiller::OnTriggerEnter(Collider2D& other) {
    auto* thing = other.GetComponent<Draggable>();
    if (!thing || _isCooldown || !sound) return;
    // First its touch area comes in, and then its foot.
    if (std::ranges::find(_onTheirWay, thing) != _onTheirWay.end() || !CheckIfDraggableCanBeDestroyed(*thing)) return;
    StartCooldown();
    StartRoutine(DestroyObjects(thing));
}

void DraggableKiller::StartCooldown() {
    _isCooldown = true;
    CallLater(&DraggableKiller::StopCooldown, cooldownTime);
}

bool DraggableKiller::CheckIfDraggableCanBeDestroyed(const Draggable& draggable) const {
    const GameObject& object = draggable.GetGameObject();
    const auto isOnFurniture = [](const PlacementCollider& surface) {
        return surface.GetGameObject().GetLayer() == Layers::NonFloor;
    };
    if (Extensions::GetFirstComponentInParent<PlacementCollider>(draggable, isOnFurniture)) return false;
    if (object.GetComponentInChildren<Outfit>(Include::Inactive) ||
        object.GetComponentInChildren<DraggableTwins>(Include::Inactive) ||
        object.GetComponentInChildren<Shareable>(Include::Inactive))
        return false;
    auto* handler = object.GetComponent<DraggableSocketHandler>();
    if (!handler) return true;
    return !handler->InSocket() && handler->HasTag(ignoreDraggableWithTag.Get(), true);
}

Routine DraggableKiller::DestroyObjects(Ref<Draggable> draggable) {
    SetSuckPitch(*draggable);
    PlaySound();
    _onTheirWay.push_back(draggable);
    // The apple in the basket is not eaten with it.
    LetGoOfCarriedThings(draggable->GetGameObject());
    Transform& thing = draggable->GetTransform();
    thing.SetParent(nullptr);
    if (draggable->sortingGroup) draggable->sortingGroup->SetSortingOrder(0);
    for (float progress = 0; progress < 0.5f;) {
        progress += Time::Delta() * suckeSpeed;
        co_await EndOfFrame{};
        if (!draggable || std::ranges::find(_onTheirWay, draggable) == _onTheirWay.end()) co_return;
        if (GiveBack(*draggable)) {
            std::erase(_onTheirWay, draggable);
            co_return;
        }
        const Vector3 place = thing.GetPosition(), mouth = GetTransform().GetPosition() - Vector3(0, kMouthDepth, 0);
        thing.SetPosition(place + (mouth - place) * std::min(progress, 1.f));
        thing.SetLocalScale(Vector3::one * std::clamp(1 - 2 * progress, 0.f, 1.f));
    }
    std::erase(_onTheirWay, draggable);
    DestroyDraggable(*draggable);
}

bool DraggableKiller::GiveBack(Draggable& draggable) {
    if (!draggable.IsInHand() || !draggable.WasDragged()) return false;
    draggable.TransformScale(1, draggable.resetScaleAndRotationDuration);
    return true;
}

void DraggableKiller::SetSuckPitch(const Draggable& draggable) {
    if (!_suction || !draggable.draggableCollider) return;
    const Vector3 extents = draggable.draggableCollider->GetBounds().extents;
    const float length = Vector2(extents).Length();
    _suction->SetPitch(length < 0.00001f ? 0 : 3 * extents.x / length);
}

void DraggableKiller::PlaySound() {
    if (_suction) _suction->Play();
}

void DraggableKiller::DestroyDraggable(Draggable& draggable) {
    draggable.GetTransform().SetLocalScale(Vector3::one);
    // Had it landed again on its way in, it would come back right there.
    draggable.GetTransform().SetParent(nullptr);
    LetGoOfCarriedThings(draggable.GetGameObject());
    // What belongs nowhere would stay here for good, unseen.
    draggable.DestroyMe(!draggable.originalParent.HasIdentifier());
}

void DraggableKiller::ComeToRest() {
    for (const Ref<Draggable>& thing : Live(std::exchange(_onTheirWay, {})))
        if (!GiveBack(*thing)) DestroyDraggable(*thing);
}

}  // namespace Framework::Custom
