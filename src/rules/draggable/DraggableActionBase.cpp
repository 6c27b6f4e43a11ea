/*
 * Turns fingers, zones and sockets into calls of `Execute` and `Revert`. Each handler first
 * compares `triggerType`; the finger handlers then call directly, while those for zones and
 * sockets go through `Switch`, which asks the conditions. The handlers for an ending clear
 * `isActivated` whatever the trigger type is.
 */
#include "rules/draggable/DraggableActionBase.h"

#include "touch/Draggable.h"

namespace Framework::Actions {

// Found once and then kept in `target`, so a target set from outside wins. The first child is
// taken only if this component stands on the same object as its owner; without such a child it is
// its own transform.
Transform* DraggableActionBase::GetTarget() {
    if (target) return target.Get();
    const Draggable* owner = GetOwner();
    Transform* look = owner && &owner->GetTransform() == &GetTransform() ? GetTransform().GetChild(0) : nullptr;
    target = look ? look : &GetTransform();
    return target.Get();
}

// One shared tag is enough: with A wanted, a socket tagged B and A fits. An empty list fits
// everything, even no socket; otherwise no socket means no.
bool DraggableActionBase::FitsTags(const SocketBase* socket) const {
    return triggeringSocketTags.empty() ||
           (socket && std::any_of(socket->tags.begin(), socket->tags.end(), [&](const Ref<SocketTag>& tag) {
                return tag && std::find(triggeringSocketTags.begin(), triggeringSocketTags.end(), tag) !=
                                  triggeringSocketTags.end();
            }));
}

void DraggableActionBase::Switch(Component* met, bool on) {
    const Draggable* owner = GetOwner();
    GameObject* thing = owner ? &owner->GetGameObject() : nullptr;
    // Asked before `isActivated` is set, so a condition still sees the old value. If an exit fails
    // here, the action stays on.
    if (!rawConditions.Check(thing, met ? &met->GetGameObject() : nullptr)) return;
    if (on) isActivated = true;
    // Must come before the switch, so that listeners can prepare for what was met; it is sent for
    // exits too.
    SendDynamicTarget.Invoke(met ? &met->GetTransform() : nullptr);
    if (on)
        Execute();
    else
        Revert();
}

// Fingers. What `forceNextEvent` lets through to a disabled component ends here. ---------------------------------------

void DraggableActionBase::OnPointerDown(DownInputData) {
    if (!IsEnabled() || triggerType != TriggerType::PointerDownUp) return;
    isActivated = true;
    Execute();
}

void DraggableActionBase::OnPointerUp(UpInputData) {
    if (!IsEnabled()) return;
    isActivated = false;
    if (triggerType == TriggerType::PointerDownUp) Revert();
}

void DraggableActionBase::OnPointerTap(UpInputData data) {
    if (!IsEnabled()) return;
    isActivated = false;
    if (triggerType == TriggerType::SimpleTap) {
        if (data.isTap) Execute();
        // `Execute` has just set it. Cleared here, a simple tap never leaves the action on.
        isOn = false;
    } else if (triggerType == TriggerType::TapToggle && data.isTap) {
        if (isOn)
            Revert();
        else
            Execute();
    }
}

// Zones and sockets --------------------------------------------------------------------------------------------------

void DraggableActionBase::OnZoneEnter(ZoneEventData& zone, DraggableEventData&) {
    if (IsEnabled() && triggerType == TriggerType::ZoneEnterExit) Switch(zone.Zone.Get(), true);
}

void DraggableActionBase::OnZoneExit(ZoneEventData& zone, DraggableEventData&) {
    if (!IsEnabled()) return;
    // Cleared before the conditions are asked, so on the way out they see it as false.
    isActivated = false;
    if (triggerType == TriggerType::ZoneEnterExit) Switch(zone.Zone.Get(), false);
}

void DraggableActionBase::OnSocketEnter(SocketBase* socket, const ZoneEventData*, const DraggableEventData*) {
    if (IsEnabled() && triggerType == TriggerType::SocketEnterExit && FitsTags(socket)) Switch(socket, true);
}

void DraggableActionBase::OnSocketExit(SocketBase* socket, const ZoneEventData*, const DraggableEventData*) {
    if (!IsEnabled()) return;
    isActivated = false;
    // Snapping has no ending of its own here, so leaving the socket also reverts
    // `SocketSnapUnsnap`.
    const bool isMine = triggerType == TriggerType::SocketEnterExit || triggerType == TriggerType::SocketSnapUnsnap;
    if (isMine && FitsTags(socket)) Switch(socket, false);
}

void DraggableActionBase::OnSocketReceived(Socket* socket) {
    if (IsEnabled() && triggerType == TriggerType::SocketReceiveRemove && FitsTags(socket)) Switch(socket, true);
}

void DraggableActionBase::OnSocketRemove(Socket* socket) {
    if (!IsEnabled()) return;
    isActivated = false;
    if (triggerType == TriggerType::SocketReceiveRemove && FitsTags(socket)) Switch(socket, false);
}

void DraggableActionBase::OnSnappedToSocket(Transform* anchor) {
    if (!IsEnabled() || triggerType != TriggerType::SocketSnapUnsnap) return;
    const auto* socket = anchor ? anchor->GetComponent<Socket>() : nullptr;
    // An anchor without a socket has no tags to compare and passes. The conditions get the
    // anchor's object as their target.
    if (!socket || FitsTags(socket)) Switch(anchor, true);
}

}  // namespace Framework::Actions
