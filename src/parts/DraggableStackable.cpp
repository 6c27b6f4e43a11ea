#include "parts/DraggableStackable.h"

#include "framework/core/Debug.h"
#include "lighting/FlatLightStatic.h"
#include "touch/PlacementCollider.h"
#include "touch/sockets/SocketPositionHandler.h"

namespace Framework::Custom {

static DraggableStackable* StackableOf(const ZoneEventData& zone) {
    return zone.Zone ? zone.Zone->GetComponent<DraggableStackable>() : nullptr;
}

// Life ----------------------------------------------------------------------------------------------------------------

void DraggableStackable::OnCreate() {
    const std::string type = GetType().name;
    _draggable = GetComponent<Draggable>();
    if (!_draggable) return Debug::LogError(type + " missing draggable on " + GetGameObject().ToText(), this);
    _sortingGroup = GetComponent<SortingGroup>();
    if (!_sortingGroup) return Debug::LogError(type + " missing SortingGroup on " + GetGameObject().ToText(), this);
    if (!KeyTag) {
        SetEnabled(false);
        return Debug::LogError(type + " needs a unique KeyTag: " + GetGameObject().ToText(), this);
    }
    _draggable->onZoneEnter.Add(this, &DraggableStackable::Draggable_OnZoneEnter);
    _draggable->onZoneExit.Add(this, &DraggableStackable::Draggable_OnZoneExit);
    _draggable->onZoneDrop.Add(this, &DraggableStackable::Draggable_OnZoneDrop);
    _draggable->onPointerUp.Add(this, &DraggableStackable::Draggable_onPointerUp);
    _draggable->onPointerDrag.Add(this, &DraggableStackable::Draggable_onPointerDrag);
    _draggable->OnBeginFall.Add(this, &DraggableStackable::Draggable_OnBeginFall);
    _draggable->onRespawned.Add(this, &DraggableStackable::Draggable_OnRespawned);
    _draggable->onDestroyed.Add(this, &DraggableStackable::Draggable_OnDestroyed);
    _handler = GetComponent<DraggableSocketHandler>();
    if (!_handler) return;
    _handler->onRemovedFromSocket.Add(this, &DraggableStackable::Handler_onRemovedFromSocket);
    _handler->shouldBeReceivedBySocket.Add(this, &DraggableStackable::Handler_ShouldBeReceived);
}

void DraggableStackable::OnStart() {
    if (std::exchange(firstStart, false) && _draggable && KeyTag) BuildEditorStack();
}

void DraggableStackable::BuildEditorStack() {
    Component* holder = GetComponentInParent<PlacementCollider>(Include::Inactive);
    if (!holder) holder = GetComponentInParent<Socket>(Include::Inactive);
    for (size_t i = editorStack.size(); i-- > 1;) {
        DraggableStackable *item = editorStack[i].Get(), *below = editorStack[i - 1].Get();
        if (!item || !below) continue;
        const Ref<AudioClip> sound = std::exchange(item->stackingSound, nullptr);  // nobody has just put it there
        item->AddToStack(*below);
        item->stackingSound = sound;
        if (Draggable* thing = holder ? item->GetComponent<Draggable>() : nullptr) thing->SetOriginalParent(holder);
    }
}

// The pile ------------------------------------------------------------------------------------------------------------

DraggableStackable* DraggableStackable::GetItemInStack() const {
    return stack ? stack->GetComponentInChildren<DraggableStackable>() : nullptr;
}

std::vector<DraggableStackable*> DraggableStackable::GetItemsInStackFromTop() const {
    std::vector<DraggableStackable*> items;
    GetGameObject().GetComponentsInParent(items, Include::Inactive);
    return items;
}

bool DraggableStackable::HasDraggablesInSockets() const {
    const auto sockets = GetGameObject().GetComponentsInChildren<Socket>();
    return std::any_of(sockets.begin(), sockets.end(), [](const Socket* socket) { return socket->GetCount() > 0; });
}

bool DraggableStackable::ShouldGoIntoStack(const DraggableStackable& top) const {
    if (stackLimit != -1 && static_cast<int>(top.GetItemsInStackFromTop().size()) >= stackLimit) return false;
    if (top.HasItemInStack() || !(top.KeyTag == KeyTag)) return false;
    if (!top.canStackOnTopOfThis || !canStack || HasDraggablesInSockets()) return false;
    const auto* dish = top.GetComponentInChildren<Socket>();
    return !dish || dish->GetCount() == 0;
}

void DraggableStackable::AddToStack(DraggableStackable& parent) {
    if (!IsEnabled()) return;
    if (Socket* socket = _handler ? _handler->GetCurrentSocket() : nullptr)
        socket->TryToRemove(_handler.Get(), false, false);
    _stackableParent = &parent;
    if (!parent.stack) {
        Transform* picture = parent.GetTransform().GetChild(0);
        parent.stack = &GameObject::Create("Stack", picture ? picture : &parent.GetTransform());
    }
    Transform& transform = GetTransform();
    transform.SetParent(&parent.stack->GetTransform());
    transform.SetLocalPosition({0, stackHeightOffset, 0});
    transform.SetLocalScale(Vector3::one);
    transform.SetLocalRotation({});
    if (_sortingGroup && parent._sortingGroup)
        _sortingGroup->SetSortingOrder(parent._sortingGroup->GetSortingOrder() + 1);
    if (Rigidbody2D* body = _draggable ? _draggable->draggableRigidbody2D.Get() : nullptr)
        body->SetBodyType(BodyType::Kinematic);
    parent._inStack = _inStack = true;
    parent.ChildReceived.Invoke(&transform);
    parent.OnChildReceived(this);
    ReceivedInStack.Invoke();
    OnReceivedInStack();
    parent.ToggleChildrenSockets(false);
    PlaySound();
}

void DraggableStackable::RemovedFirstChildFromStack(DraggableStackable& child) {
    ChildRemoved.Invoke(&child.GetTransform());
    OnChildRemoved(&child);
    if (GetItemsInStackFromTop().size() == 1) ResetProperties();
}

void DraggableStackable::ResetProperties() {
    _inStack = false;
    ToggleChildrenSockets(true);
}

void DraggableStackable::ToggleChildrenSockets(bool enabled) {
    for (Socket* socket : GetGameObject().GetComponentsInChildren<Socket>(Include::Inactive))
        socket->SetEnabled(enabled);
}

void DraggableStackable::PlaySound() { PlaySoundAt(*this, stackingSound); }

// Where it would land -------------------------------------------------------------------------------------------------

void DraggableStackable::TintSprite(Color color) {
    auto* picture = GetComponentInChildren<SpriteRenderer>();
    if (!picture) return;
    if (_tintCount++ == 0) _originalSpriteColor = FlatLight::GetDayColor(*picture);
    FlatLight::SetDayColor(*picture, color);
}

void DraggableStackable::ResetTint() {
    if (_tintCount == 0 || --_tintCount > 0) return;
    if (auto* picture = GetComponentInChildren<SpriteRenderer>(Include::Inactive))
        FlatLight::SetDayColor(*picture, _originalSpriteColor);
}

void DraggableStackable::ResetTints() {
    for (const Ref<DraggableStackable>& tinted : Live(std::exchange(_tintedStackable, {}))) tinted->ResetTint();
}

// What happens to the thing -------------------------------------------------------------------------------------------

void DraggableStackable::Draggable_OnZoneEnter(ZoneEventData& zone, DraggableEventData&) {
    DraggableStackable* top = StackableOf(zone);
    if (!IsEnabled() || !top || _inStack || !addTint || !top->addTint || !top->IsEnabled()) return;
    if (!ShouldGoIntoStack(*top)) return;
    if (std::find(_tintedStackable.begin(), _tintedStackable.end(), top) != _tintedStackable.end()) return;
    top->TintSprite(stackTopColor);
    _tintedStackable.push_back(top);
}

void DraggableStackable::Draggable_OnZoneExit(ZoneEventData& zone, DraggableEventData&) {
    if (StackableOf(zone)) ResetTints();
}

void DraggableStackable::Draggable_OnZoneDrop(ZoneEventData& zone, DraggableEventData&) {
    const DraggableStackable* touched = StackableOf(zone);
    if (!IsEnabled() || !touched || _inStack || (_handler && _handler->InSocket())) return;
    for (DraggableStackable* top : touched->GetGameObject().GetComponentsInChildren<DraggableStackable>()) {
        if (top == this || !ShouldGoIntoStack(*top)) continue;
        AddToStack(*top);
        _draggable->ignoreGravity = true;
    }
}

void DraggableStackable::Draggable_onPointerDrag(DragInputData) {
    if (!IsEnabled() || std::exchange(_dragStarted, true)) return;
    LeaveStack();
    _draggable->ignoreGravity = false;
}

void DraggableStackable::Draggable_OnBeginFall(DraggableBase*) {
    // What it lay on has broken or vanished, and has let go of it.
    if (IsEnabled() && _inStack && GetItemsInStackFromTop().size() == 1) LeaveStack();
}

void DraggableStackable::LeaveStack() {
    if (const Ref<DraggableStackable> below = std::exchange(_stackableParent, {})) {
        below->RemovedFirstChildFromStack(*this);
        RemovedFromStack.Invoke();
        OnRemovedFromStack();
    }
    if (GetGameObject().GetComponentsInChildren<DraggableStackable>().size() == 1) ResetProperties();
}

void DraggableStackable::Draggable_OnRespawned(Draggable*) {
    if (!IsEnabled() || HasItemInStack()) return;
    ResetProperties();
    const Transform* parent = GetTransform().GetParent();
    if (!parent) return;
    const auto around = parent->GetGameObject().GetComponentsInChildren<DraggableStackable>(Include::Inactive);
    for (DraggableStackable* top : around)
        if (top != this && ShouldGoIntoStack(*top)) return AddToStack(*top);
    if (around.size() > 1 || !_handler || !_handler->InSocket()) return;
    Socket* socket = _handler->GetCurrentSocket();
    GetTransform().SetLocalPosition(SocketPositionHandler::CalculateDraggablePositionInSocket(
        *_draggable, socket->receiveData, _handler->overrideSnappingOffset, nullptr, socket));
}

void DraggableStackable::Draggable_OnDestroyed(Draggable*) {
    Transform& root = GetTransform().GetRoot();
    if (&root != &GetTransform()) GetTransform().SetParent(&root);
}

void DraggableStackable::Handler_onRemovedFromSocket(Socket*) {
    if (_draggable) _draggable->ignoreGravity = false;
}

}  // namespace Framework::Custom
