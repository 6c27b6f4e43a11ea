#include "touch/sockets/DraggableSocketHandler.h"

#include "engine/physics/BoxCollider2D.h"
#include "engine/physics/CircleCollider2D.h"
#include "engine/physics/Rigidbody2D.h"
#include "engine/tween/TransformTweens.h"
#include "framework/managers/ManagerRunner.h"
#include "touch/ColliderMaterialEntity.h"
#include "touch/Draggable.h"
#include "touch/DraggableSnap.h"
#include "touch/ZoneEventData.h"
#include "touch/ZoneSocketDistributor.h"
#include "touch/sockets/SocketPositionHandler.h"

namespace Framework::Core::Sockets {

using Effect = SocketHandlerReceiveEffectModule::Type;

DraggableSocketHandler::DraggableSocketHandler() : _snapper(std::make_unique<DraggableSnap>()) {}
DraggableSocketHandler::~DraggableSocketHandler() = default;

// Life ------------------------------------------------------------------------------------------------------------

void DraggableSocketHandler::OnCreate() {
    draggable = GetComponent<Draggable>();
    if (draggable) {
        draggable->onPointerDrag.Add(this, &DraggableSocketHandler::Draggable_OnPointerDrag);
        draggable->shouldTryToDoPlacement.Add(this, &DraggableSocketHandler::ShouldTryToDoPlacement);
        draggable->onDestroyed.Add(this, &DraggableSocketHandler::Draggable_OnDestroyed);
        if (originalDraggableColliderSize.x < 0.01f) RememberColliders();
    }
    _snapper->OnLockEnd.Add(this, &DraggableSocketHandler::Snapper_OnLockEnd);
    _snapper->OnUnlock.Add(this, &DraggableSocketHandler::Snapper_OnUnlock);

    // The first child holds the pictures.
    Transform* pictures = GetTransform().GetChild(0);
    const auto isPictures = [=](const SnapModule& module) { return module.transform == pictures; };
    if (pictures && std::none_of(snapModules.begin(), snapModules.end(), isPictures)) snapModules.push_back({pictures});
}

void DraggableSocketHandler::OnStart() {
    _roomManager = FindManager<RoomManagerBase>();
    if (_roomManager) _roomManager->OnBeforeSave.Add(this, &DraggableSocketHandler::RoomManager_OnRoomBeforeSave);
}

void DraggableSocketHandler::OnDestroy() { DiscardFromCurrentSocket(false); }

void DraggableSocketHandler::Draggable_OnDestroyed(Draggable*) { DiscardFromCurrentSocket(false); }

void DraggableSocketHandler::RoomManager_OnRoomBeforeSave() {
    // The room is saved with the thing in its place, not on the way there.
    if (draggable) draggable->CompleteTransforms();
    if (!_draggableIsTweening) return;
    for (const Tween& tween : std::exchange(_receiveTweens, {})) tween.Kill(KillMode::Complete);
}

// Does it fit? --------------------------------------------------------------------------------------------------------

bool DraggableSocketHandler::OnlyHoverAndDontReceive(Socket* socket) {
    const SocketHandlerTagData* data = socket ? HasTag(socket->tags) : nullptr;
    return data && data->hoverOnly;
}

bool DraggableSocketHandler::ShouldBeReceivedBySocket(SocketBase* base, const ZoneEventData* zoneData,
                                                      const DraggableEventData* draggableData) {
    auto* socket = Cast<Socket>(base);
    const auto fits = [=](const SocketHandlerTagData& data) { return data.enabled && socket->HasTag(data.tag.Get()); };
    if (!socket || std::none_of(tagData.begin(), tagData.end(), fits)) return false;
    const SocketHandlerTagData& data = *GetTagData(socket);

    if (const auto ignore = data.GetEffectValue(Effect::IgnoreDetection)) {
        if (ignore->x < 0.5f && socket->IsFull()) return false;
        if (ignore->x > 0.5f && !socket->IsFull()) return false;
    }
    if (zoneData) {
        const auto eligible = SocketPositionHandler::GetEligibleColliders(*socket, zoneData->OverlapingColliders);
        if (eligible.empty() || !draggable) return false;
        if (!SocketPositionHandler::PassesRestrictions(*socket, *draggable, eligible)) return false;
        const auto diameter = data.GetEffectValue(Effect::DetectionRadius);
        if (diameter && socket->receiveData.snapTransform) {
            const Vector3 position = GetTransform().GetPosition();
            const Vector2 offset = data.GetEffectValue(Effect::DetectionOffset).value_or(Vector2());
            if (!SocketPositionHandler::IsDetected(Vector2(position.x, position.y) + offset, diameter->x / 2, eligible))
                return false;
        }
    }
    return SocketHandlerBase::ShouldBeReceivedBySocket(socket, zoneData, draggableData);
}

void DraggableSocketHandler::ReCheckIfCanReceiveInCurrentSocket() {
    if (!InSocket()) return;
    const DraggableEventData data = DraggableEventData::CreateDraggableEventData(draggable.Get());
    if (!ShouldBeReceivedBySocket(GetCurrentSocket(), _zoneEventData ? &*_zoneEventData : nullptr, &data))
        DiscardFromCurrentSocket(true);
}

// Coming in -----------------------------------------------------------------------------------------------------------

void DraggableSocketHandler::ReceivedBySocket(SocketBase* base, const ZoneEventData* zoneData,
                                              ReceiveData* animationData) {
    auto* socket = Cast<Socket>(base);
    if (!IsEnabled() || !socket) return;
    _socket = socket;
    _zoneEventData = zoneData ? std::optional(*zoneData) : std::nullopt;
    _receiveData.reset();
    if (!draggable) draggable = GetComponent<Draggable>();
    if (!draggable) return;

    Transform& transform = GetTransform();
    transform.SetLocalScale(Vector3::one);
    if (Rigidbody2D* body = draggable->draggableRigidbody2D.Get()) {
        body->SetBodyType(BodyType::Kinematic);
        body->SetVelocity({});
    }
    const SocketHandlerTagData* data = GetTagData(socket);
    if (!data) return;
    CalculateDraggableCollidersSize(data, true);

    ReceiveData copy;
    if (!animationData) animationData = &(copy = socket->receiveData.Duplicate());
    Vector2 offset = data->GetEffectValue(Effect::Offset).value_or(Vector2());
    const bool hasSnapPoint = static_cast<bool>(animationData->snapTransform);
    if (hasSnapPoint) {
        animationData->snapOffset = SocketPositionHandler::CalculateDraggablePositionInSocket(
            *draggable, *animationData, overrideSnappingOffset, FindReceivingCollider(*socket), socket);
        offset += animationData->snapOffset;
    }
    _receiveData = *animationData;

    const auto rotation = data->GetEffectValue(Effect::Rotation);
    const auto scale = data->GetEffectValue(Effect::Scale);
    if (hasSnapPoint && animationData->snapDuration > 0) {
        const float seconds =
            data->GetEffectValue(Effect::ReceiveDuration).value_or(Vector2(animationData->snapDuration, 0)).x;
        const AnimationCurve& curve = animationData->easeCurve;
        _receiveTweens.clear();
        if (rotation) _receiveTweens.push_back(draggable->TransformRotate(rotation->x, seconds, 0, &curve));
        if (scale) _receiveTweens.push_back(draggable->TransformScale({scale->x, scale->y, 1}, seconds, 0, &curve));
        _receiveTweens.push_back(draggable->TransformOffset(offset, seconds, 0, &curve)
                                     .OnComplete(this, &DraggableSocketHandler::ReceivedBySocketEnd));
        _draggableIsTweening = true;
        transform.SetParent(&socket->GetTransform());
    } else {
        draggable->CancelReceivingTransforms();  // it was on its way to its own size
        transform.SetParent(&socket->GetTransform());
        transform.SetLocalPosition({offset.x, offset.y, 0});
        if (rotation) transform.SetAngle(rotation->x);
        if (scale) transform.SetLocalScale({scale->x, scale->y, 1});
        ReceivedBySocketEnd();
    }
    if (auto* material = socket->GetComponent<ColliderMaterialEntity>())
        material->TriggerPlaced(transform, draggable.Get(), 0.3f);
}

Collider2D* DraggableSocketHandler::FindReceivingCollider(const Socket& socket) const {
    if (_zoneEventData) return SocketPositionHandler::GetReceivingCollider(socket, *_zoneEventData);
    if (!socket.colliders.empty()) return socket.colliders[0].Get();
    return socket.zone ? socket.zone->zoneCollider.Get() : nullptr;
}

void DraggableSocketHandler::ReceivedBySocketEnd() {
    Socket* socket = _socket.Get();
    if (!socket || !_receiveData) return;
    _draggableIsTweening = false;
    snapDisabled = true;
    const ReceiveData& sounds = socket->receiveData;
    draggable->PlayDropSound(&socket->GetTransform(), sounds.receiveVolume, sounds.receiveSound.Get(),
                             static_cast<bool>(sounds.receiveSound));
    if (_receiveData->snapRotation) TweenLocalRotation(GetTransform(), {}, 0.2f);
    SetCurrentSocket(socket);
    SocketHandlerBase::ReceivedBySocket(socket, nullptr, nullptr);
    // The thing itself is named: the socket may have accepted another one while this one was on its way.
    socket->DispatchReceivedEvent(this);
}

// Colliders -----------------------------------------------------------------------------------------------------------

void DraggableSocketHandler::RememberColliders() {
    if (const Collider2D* area = draggable->draggableCollider.Get()) {
        const auto* circle = Cast<CircleCollider2D>(area);
        originalColliderIsCircle = circle != nullptr;
        if (circle)
            originalDraggableColliderSize = {circle->GetRadius(), 0};
        else if (const auto* box = Cast<BoxCollider2D>(area))
            originalDraggableColliderSize = box->GetSize();
        originalDraggableColliderOffset = area->GetOffset();
    }
    if (const Collider2D* foot = draggable->supportCollider.Get()) originalSupportColliderOffset = foot->GetOffset();
}

void DraggableSocketHandler::CalculateDraggableCollidersSize(const SocketHandlerTagData* data, bool active) {
    if (!data || !draggable) return;
    originalColliderChanged = active;
    const auto value = [&](Effect effect, Vector2 original) {
        const auto changed = data->GetEffectValue(effect);
        return changed && !active ? std::optional(original) : changed;
    };
    if (Collider2D* area = draggable->draggableCollider.Get()) {
        if (const auto size = value(Effect::ColliderSize, originalDraggableColliderSize)) {
            if (auto* circle = Cast<CircleCollider2D>(area))
                circle->SetRadius(size->x);
            else if (auto* box = Cast<BoxCollider2D>(area))
                box->SetSize(*size);
        }
        if (const auto offset = value(Effect::ColliderOffset, originalDraggableColliderOffset))
            area->SetOffset(*offset);
    }
    if (Collider2D* foot = draggable->supportCollider.Get())
        if (const auto offset = value(Effect::SupportOffset, originalSupportColliderOffset)) foot->SetOffset(*offset);
}

// Going out -----------------------------------------------------------------------------------------------------------

void DraggableSocketHandler::Draggable_OnPointerDrag(DragInputData) {
    if (!InSocket() || !GetCurrentSocket()->TryToRemove(this, false, false)) return;
    // Leaving has stopped the way back to its own angle and size.
    draggable->TransformRotate(0, 0.1f);
    if (draggable->resetScaleAndRotationOnDrag) draggable->TransformScale(1, draggable->resetScaleAndRotationDuration);
}

void DraggableSocketHandler::RemovingFromSocket(Socket*) {
    _draggableIsTweening = false;
    if (draggable) draggable->CancelReceivingTransforms();
}

void DraggableSocketHandler::RemovedFromSocket(SocketBase* socket, bool setNullParent) {
    if (setNullParent) GetTransform().SetParent(nullptr);
    CalculateDraggableCollidersSize(GetTagData(Cast<Socket>(socket)), false);
    SocketHandlerBase::RemovedFromSocket(socket, setNullParent);
    _socket = nullptr;
    _receiveData.reset();
}

bool DraggableSocketHandler::DiscardFromCurrentSocket(bool drop) {
    Socket* socket = GetCurrentSocket();
    if (!socket) return true;
    Zone* zone = socket->zone.Get();
    if (!socket->TryToRemove(this, false, true)) return false;
    if (drop) DropInFront(zone);
    SetCurrentSocket(nullptr);
    return true;
}

void DraggableSocketHandler::DropInFront(Zone* zone) {
    if (!draggable) return;
    draggable->CancelReceivingTransforms();
    GetTransform().SetAngle(0);
    GetTransform().SetLocalScale(Vector3::one);
    draggable->BeginFall(draggable->GetCollidersToIgnore(zone, 5, "L_FLOOR"));
}

bool DraggableSocketHandler::ShouldTryToDoPlacement(Vector2, int, bool) { return !InSocket(); }

// Preview -------------------------------------------------------------------------------------------------------------

bool DraggableSocketHandler::HasSocketDistributor(const Socket* socket) {
    return socket && socket->zone && socket->zone->GetComponent<ZoneSocketDistributor>();
}

bool DraggableSocketHandler::ShouldSnapOnEnter(ReceiveData::SnapAxisMode mode) {
    using Mode = ReceiveData::SnapAxisMode;
    return mode != Mode::None && mode != Mode::InsideCollider && mode != Mode::BaseInsideCollider;
}

void DraggableSocketHandler::OnOverSocketEnter(SocketBase* base, const ZoneEventData* zoneData,
                                               const DraggableEventData* draggableData) {
    auto* socket = Cast<Socket>(base);
    if (InSocket() && !OnlyHoverAndDontReceive(socket)) return;
    Preview(socket, zoneData);
    SocketHandlerBase::OnOverSocketEnter(base, zoneData, draggableData);
}

void DraggableSocketHandler::Preview(Socket* over, const ZoneEventData* zoneData) {
    if (!over || !draggable || !draggable->WasDragged() || snapDisabled || _snapper->IsLocked()) return;
    if (HasSocketDistributor(over)) return;
    Socket& socket = *over;
    const SocketHandlerTagData* data = GetTagData(&socket);
    const auto place = data ? data->GetEffectValue(Effect::SnapOverride) : std::nullopt;
    if (!place && !(allowSnapPreview && socket.allowSnapPreview)) return;
    const ReceiveData& receiveData = socket.receiveData;
    _snapper->snapX = ShouldSnapOnEnter(receiveData.snapAxisX);
    _snapper->snapY = ShouldSnapOnEnter(receiveData.snapAxisY);
    if (!(_snapper->snapX || _snapper->snapY) || !receiveData.snapTransform) return;

    if (data && data->GetEffectValue(Effect::InstantSnap)) _snapper->nextSnapIsInstant = true;
    Vector2 target;
    if (place) {
        target = *place;
    } else {
        // Exactly where it will be received: in the socket's own frame, which may be turned.
        target = SocketPositionHandler::CalculateDraggablePositionInSocket(
            *draggable, receiveData, overrideSnappingOffset,
            zoneData ? SocketPositionHandler::GetReceivingCollider(socket, *zoneData) : nullptr, &socket);
        if (data) target += data->GetEffectValue(Effect::Offset).value_or(Vector2());
        target = Vector2(socket.GetTransform().TransformPoint(target) - receiveData.snapTransform->GetPosition());
    }
    _snapper->Lock(snapModules, receiveData.snapTransform.Get(), nullptr, target * -1);
}

void DraggableSocketHandler::OnOverSocketExit(SocketBase* socket, const ZoneEventData* zoneData,
                                              const DraggableEventData* draggableData) {
    snapDisabled = false;
    _snapper->Unlock();
    SocketHandlerBase::OnOverSocketExit(socket, zoneData, draggableData);
}

void DraggableSocketHandler::ComeToRest() { _snapper->GoHome(); }

void DraggableSocketHandler::OnOverSocketStay(SocketBase* socket, const ZoneEventData* zoneData,
                                              const DraggableEventData* draggableData) {
    // It may have lain over the socket when a finger took it.
    if (!InSocket()) Preview(Cast<Socket>(socket), zoneData);
    _snapper->Update();
    SocketHandlerBase::OnOverSocketStay(socket, zoneData, draggableData);
}

void DraggableSocketHandler::Snapper_OnLockEnd(const std::vector<SnapModule>&, Transform* anchor) {
    snappedToSocket.Invoke();
    onSnappedToSocket(anchor);
    if (auto* socket = anchor ? anchor->GetComponent<Socket>() : nullptr)
        socket->SendSnapPreviewTarget.Invoke(&GetTransform());
}

void DraggableSocketHandler::Snapper_OnUnlock(const std::vector<SnapModule>&, Transform* anchor) {
    unsnappedFromSocket.Invoke();
    onUnsnappedFromSocket(anchor);
}

}  // namespace Framework::Core::Sockets
