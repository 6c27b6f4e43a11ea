#include "gadgets/common/PlacementAids.h"

#include "engine/core/Copy.h"
#include "engine/tween/TransformTweens.h"
#include "lighting/FlatLightStatic.h"
#include "rules/holders/DataHolders.h"

namespace Framework::Custom {

// DraggableFitOnCollider ----------------------------------------------------------------------------------------------

void DraggableFitOnCollider::OnStart() { _mainCollider = GetComponent<Collider2D>(); }

void DraggableFitOnCollider::OnCollisionEnter(const Collision2D& collision) {
    if (auto* thing = collision.gameObject ? collision.gameObject->GetComponent<Draggable>() : nullptr)
        Fit(*thing, false);
}

void DraggableFitOnCollider::OnTriggerEnter(Collider2D& other) {
    auto* thing = other.GetComponent<Draggable>();
    if (thing && thing->GetTransform().GetParent() == &GetTransform()) Fit(*thing, true);
}

float DraggableFitOnCollider::GetWayInside(const Draggable& thing) const {
    const Bounds board = _mainCollider->GetBounds(), own = thing.draggableCollider->GetBounds();
    if (own.Max().x > board.Max().x) return board.Max().x - own.Max().x;
    return std::max(board.Min().x - own.Min().x, 0.f);
}

void DraggableFitOnCollider::Fit(Draggable& thing, bool isOnTrigger) {
    if (!_mainCollider || !thing.draggableCollider) return;
    if (thing.draggableCollider->GetBounds().extents.x > _mainCollider->GetBounds().extents.x)
        StartRoutine(Drop(&thing));
    else if (_mainCollider->IsTrigger() == isOnTrigger && GetWayInside(thing) != 0)
        StartRoutine(PlaceInside(&thing));
}

Routine DraggableFitOnCollider::Drop(Ref<Draggable> thing) {
    co_await EndOfFrame{};
    if (!thing) co_return;
    thing->GetTransform().SetLocalY(thing->GetTransform().GetLocalPosition().y - 0.2f);
    thing->BeginFall({_mainCollider.Get()});
}

Routine DraggableFitOnCollider::PlaceInside(Ref<Draggable> thing) {
    co_await EndOfFrame{};
    if (!thing || thing->IsInHand()) co_return;
    Transform& place = thing->GetTransform();
    place.SetLocalX(place.GetLocalPosition().x + GetWayInside(*thing));
}

// DraggableZoneFlip ---------------------------------------------------------------------------------------------------

void DraggableZoneFlip::OnStart() {
    auto* zone = GetComponent<Zone>();
    if (!zone) return;
    zone->onDraggableEnter.Add(this, &DraggableZoneFlip::HandleEnter);
    zone->onDraggableDrag.Add(this, &DraggableZoneFlip::HandleDrag);
    zone->onDraggableExit.Add(this, &DraggableZoneFlip::HandleExit);
}

void DraggableZoneFlip::HandleEnter(ZoneEventData& zone, DraggableEventData& data) {
    Draggable* thing = data.draggable.Get();
    if (!thing || !draggableKeyTag) return;
    auto* tags = thing->GetComponent<Actions::DataHolderKeyTag>();
    if (!(thing->keyTag == draggableKeyTag) && !(tags && tags->ValueExists(draggableKeyTag.Get()))) return;
    HandleExit(zone, data);
    _tracked.push_back({thing, thing->GetTransform().GetPosition().x});
}

void DraggableZoneFlip::HandleExit(ZoneEventData&, DraggableEventData& data) {
    std::erase_if(_tracked, [&](const Tracked& tracked) { return !tracked.thing || tracked.thing == data.draggable; });
}

void DraggableZoneFlip::HandleDrag(ZoneEventData&, DraggableEventData& data) {
    for (Tracked& tracked : _tracked) {
        if (!(tracked.thing == data.draggable)) continue;
        Transform& transform = tracked.thing->GetTransform();
        const float x = transform.GetPosition().x, way = x - std::exchange(tracked.x, x);
        const Vector3 scale = transform.GetLocalScale();
        if (way * scale.x < 0) transform.SetLocalScale({way > 0 ? 1.f : -1.f, scale.y, scale.z});
    }
}

// SocketLiquidItemOffset ----------------------------------------------------------------------------------------------

void SocketLiquidItemOffset::OnStart() {
    if (auto* socket = GetComponent<Socket>())
        socket->onReceivedHandlerBase.Add(this, &SocketLiquidItemOffset::HandleReceived);
}

void SocketLiquidItemOffset::HandleReceived(SocketBase* socket, SocketHandlerBase* item) {
    const auto* inner = item->GetComponentInChildren<Socket>();
    if (!inner || !item->GetComponent<Draggable>()) return;
    Transform& place = item->GetTransform();
    place.SetX(place.GetPosition().x + socket->GetTransform().GetPosition().x - inner->GetTransform().GetPosition().x);
}

// BeforeDestroyHandler ------------------------------------------------------------------------------------------------

void BeforeDestroyHandler::OnStart() {
    if (auto* socket = GetComponent<Socket>())
        socket->onReceivedHandlerBase.Add(this, &BeforeDestroyHandler::HandleReceived);
}

void BeforeDestroyHandler::HandleReceived(SocketBase*, SocketHandlerBase* item) {
    _tweener.Kill();
    _draggable = item->GetComponent<Draggable>();
    if (!_draggable) return;
    _draggable->onBeforeRespawned.RemoveOwner(this);
    _draggable->onBeforeRespawned.Add(this, &BeforeDestroyHandler::HandleRespawned);
    const Vector3 place = _draggable->GetTransform().GetPosition();
    GameObject* puff = psGo ? &Copy(*psGo, place, {}) : nullptr;
    if (auto* system = puff ? puff->GetComponent<ParticleSystem>() : nullptr) {
        puff->hideFlags = HideFlags::DontSave;
        if (auto* group = puff->GetComponent<SortingGroup>(); group && _draggable->sortingGroup) {
            group->SetSortingLayerId(_draggable->sortingGroup->GetSortingLayerId());
            group->SetSortingOrder(_draggable->sortingGroup->GetSortingOrder() + 1);
        }
        system->Play();
        CallLater(&BeforeDestroyHandler::StopAndDeleteParticleSystem, Ref<ParticleSystem>(system), 1);
    }
    _tweener = TweenScale(_draggable->GetTransform(), 0.3f, scaleTime)
                   .SetEase(Ease::BounceIn)
                   .OnComplete(this, &BeforeDestroyHandler::Darken);
}

void BeforeDestroyHandler::StopAndDeleteParticleSystem(Ref<ParticleSystem> puff) {
    if (puff) Destroy(&puff->GetGameObject());
}

void BeforeDestroyHandler::Darken() {
    if (!_draggable) return;
    for (SpriteRenderer* renderer : _draggable->GetGameObject().GetComponentsInChildren<SpriteRenderer>()) {
        _looks.push_back({renderer, FlatLight::GetDayColor(*renderer)});
        _tweener = FlatLight::TweenDayColor(*renderer, Color::black, 0.1f);
    }
}

void BeforeDestroyHandler::HandleRespawned(Draggable* thing) {
    thing->onBeforeRespawned.RemoveOwner(this);
    Restore(thing);
}

void BeforeDestroyHandler::Restore(const Draggable* thing) {
    std::erase_if(_looks, [=](const Look& look) {
        if (!look.renderer) return true;
        if (thing && !look.renderer->GetTransform().IsBelow(thing->GetTransform())) return false;
        KillTweens(*look.renderer);
        FlatLight::SetDayColor(*look.renderer, look.color);
        return true;
    });
}

void BeforeDestroyHandler::ComeToRest() {
    _tweener.Kill();
    Restore(nullptr);
}

}  // namespace Framework::Custom
