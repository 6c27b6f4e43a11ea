#include "gadgets/toys/Bag.h"

#include "engine/math/Numbers.h"
#include "engine/physics/BoxCollider2D.h"
#include "engine/tween/TransformTweens.h"
#include "framework/core/Debug.h"
#include "framework/core/SocketTagValues.h"
#include "framework/extensions/ComponentExtensions.h"
#include "touch/Draggable.h"
#include "touch/sockets/SocketPositionHandler.h"

namespace Framework::Custom {

constexpr float kTurnedAngle = 90;
constexpr float kSecondsOfTurn = 0.1f;
constexpr float kJumpHeight = 0.2f;
constexpr int kJumps = 2;
constexpr float kSecondsOfJumps = 0.4f;

void Bag::OnStart() {
    _draggable = GetComponent<Draggable>();
    _socket = GetComponentInChildren<Socket>(Include::Inactive);
    if (!_draggable || !_socket) {
        Debug::LogError("You need a Draggable and a Socket for the Bag to function on " + GetName() + "!", this);
        return SetEnabled(false);
    }
    _socket->shouldReceiveSocketHandler.Add(this, &Bag::Socket_ShouldReceiveInterogation);
    _socket->onReceivingHandlerBase.Add(this, &Bag::Socket_OnReceiving);
    _socket->onReceivedHandlerBase.Add(this, &Bag::Socket_OnReceived);
    _socket->onRemovedHandlerBase.Add(this, &Bag::Socket_OnRemoved);
    if (_socket->zone) _socket->zone->onDraggableDrop.Add(this, &Bag::Zone_OnDraggableDrop);
    _draggable->onPointerTap.Add(this, &Bag::Draggable_OnPointerTap);
    _draggable->onPointerDrag.Add(this, &Bag::Draggable_OnPointerDrag);

    // A hidden socket doesn't know yet what was packed when the room was made.
    std::vector<SocketHandlerBase*> packed;
    for (const Transform* child : _socket->GetTransform().GetChildren())
        if (auto* item = child->GetComponent<SocketHandlerBase>()) packed.push_back(item);
    UpdateTrashTag(packed);
}

// The lid -------------------------------------------------------------------------------------------------------------

void Bag::SetOpen(bool isOpen) {
    if (lidOpen) lidOpen->SetActive(isOpen);
    if (lidClosed) lidClosed->SetActive(!isOpen);
    PlaySoundAt(*this, isOpen ? openSound : closeSound);
    if (!hideItemsWhenClosed || !_socket) return;
    if (!isOpen) ComeToRest();
    _socket->GetGameObject().SetActive(isOpen);
}

void Bag::Draggable_OnPointerTap(UpInputData) {
    if (IsOpen())
        CloseBag();
    else
        OpenBag();
}

void Bag::Draggable_OnPointerDrag(DragInputData) {
    if (autoCloseWhenMoved && IsOpen()) CloseBag();
}

// What goes in --------------------------------------------------------------------------------------------------------

/// Its size, and where its middle is, seen from its place.
static Rect Measure(const SocketHandlerBase& item) {
    Rect pictures = Extensions::CalculateBoundsFromRenderers(item);
    const Vector3 place = item.GetTransform().GetPosition();
    pictures.x -= place.x;
    pictures.y -= place.y;
    return pictures;
}

bool Bag::IsTurned(Vector2 size) const {
    return forceVerticalItems == ForceVerticalItem::Always ||
           (forceVerticalItems == ForceVerticalItem::Dynamic && size.x > size.y);
}

bool Bag::CheckForSize(Vector2 opening, Vector2 item) const {
    if (IsTurned(item)) std::swap(item.x, item.y);
    return item.x <= opening.x && item.y <= opening.y;
}

bool Bag::Socket_ShouldReceiveInterogation(SocketHandlerBase* item, const ZoneEventData* zoneData,
                                           const DraggableEventData*) {
    if (!IsOpen()) return false;
    // Nobody has carried it here: it belongs here.
    if (!zoneData || !ApproximatelyEqual(shrinkFactor, 0)) return true;
    const auto openings = SocketPositionHandler::GetEligibleColliders(*_socket, zoneData->OverlapingColliders);
    if (openings.empty()) return false;
    // Somebody may hold the bag at a slant.
    const auto* box = Cast<BoxCollider2D>(openings[0].Get());
    const Vector2 opening = box ? box->GetSize() : Vector2(openings[0]->GetBounds().Size());
    const Rect size = Measure(*item);
    return CheckForSize(opening, {size.width, size.height});
}

void Bag::Socket_OnReceiving(SocketBase*, SocketHandlerBase*, ReceiveData*) {
    if (!_socket->HasTag(socketTagsToDiscard)) return;
    const auto* inner = _socket->GetComponentInChildren<Bag>();
    if (auto* handler = inner ? inner->GetComponent<DraggableSocketHandler>() : nullptr)
        handler->DiscardFromCurrentSocket(true);
}

void Bag::Socket_OnReceived(SocketBase*, SocketHandlerBase* item) {
    const Rect size = Measure(*item);
    auto* thing = item->GetComponent<Draggable>();
    if (thing && IsTurned({size.width, size.height})) {
        // About its foot, so that it would hang out at the bottom.
        const Vector2 place = item->GetTransform().GetLocalPosition();
        const Vector2 shift(size.x + size.y, size.y - size.height / 2 - size.x + size.width / 2);
        thing->TransformRotate(kTurnedAngle, kSecondsOfTurn);
        _movements[item->GetInstanceId()] = thing->TransformOffset(place + shift, kSecondsOfTurn);
    }
    UpdateTrashTag(GetItems());
}

void Bag::Socket_OnRemoved(SocketBase*, SocketHandlerBase* item) {
    if (const auto movement = _movements.extract(item->GetInstanceId())) movement.mapped().Kill();
    UpdateTrashTag(GetItems());
}

std::vector<SocketHandlerBase*> Bag::GetItems() const {
    std::vector<SocketHandlerBase*> items;
    for (const Ref<SocketHandlerBase>& item : Live(_socket->GetElements())) items.push_back(item.Get());
    return items;
}

/// The bin takes the bag with all that is in it.
void Bag::UpdateTrashTag(const std::vector<SocketHandlerBase*>& items) {
    const SocketTag* trash = SocketTagValues::SANITARY_TRASHCAN();
    const bool isTrash = std::ranges::all_of(items, [&](auto* item) { return item->HasTag(trash, false) != nullptr; });
    auto* handler = GetComponent<DraggableSocketHandler>();
    if (!handler) return;
    for (SocketHandlerTagData& data : handler->tagData)
        if (data.tag == trash) data.enabled = isTrash;
}

// It is full ----------------------------------------------------------------------------------------------------------

void Bag::Zone_OnDraggableDrop(ZoneEventData&, DraggableEventData& dropped) {
    const auto* item = dropped.draggable ? dropped.draggable->GetComponent<SocketHandlerBase>() : nullptr;
    if (!_socket->IsFull() || _socket->HasElement(item)) return;
    DoLocalJumpAnimation();
    PlaySoundAt(*this, fullAudio);
}

void Bag::DoLocalJumpAnimation() {
    ComeToRest();
    for (const SocketHandlerBase* item : GetItems()) {
        Transform& place = item->GetTransform();
        _movements[item->GetInstanceId()] =
            TweenLocalJump(place, place.GetLocalPosition(), kJumpHeight, kJumps, kSecondsOfJumps);
    }
}

void Bag::ComeToRest() {
    for (const auto& [item, movement] : std::exchange(_movements, {})) movement.Kill(KillMode::Complete);
}

}  // namespace Framework::Custom
