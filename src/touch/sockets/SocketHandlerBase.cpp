/*
 * Gives the common part of an object that sockets can hold: it remembers the current socket, turns
 * the socket's calls into events, and searches the tag entries. Most steps first send the socket's
 * transform, then the code event, then the wired one. The current socket is set at the start of a
 * receive and cleared at the end of a removal. Searches return pointers into tagData, which are
 * valid only until that list is changed.
 */
#include "touch/sockets/SocketHandlerBase.h"

#include "engine/core/Text.h"

namespace Framework::Core::Sockets {

void SocketHandlerBase::SetCurrentSocket(Socket* socket) { _currentSocket = socket; }

// The hoverOnly flag of the tag entries isn't looked at here; a subclass that needs it has to
// override this.
bool SocketHandlerBase::OnlyHoverAndDontReceive(Socket*) { return false; }

bool SocketHandlerBase::ShouldBeReceivedBySocket(SocketBase* socket, const ZoneEventData* zoneData,
                                                 const DraggableEventData* draggableData) {
    return shouldBeReceivedBySocket.AllTrue(Cast<Socket>(socket), zoneData, draggableData);
}

bool SocketHandlerBase::ShouldBeRemovedFromSocket(Socket* socket) { return shouldBeRemovedFromSocket.AllTrue(socket); }

void SocketHandlerBase::ReceivingBySocket(SocketBase* socket, const ZoneEventData*, ReceiveData*) {
    auto* current = Cast<Socket>(socket);
    // Set before the events, so their listeners already find the new socket in GetCurrentSocket.
    // ReceivedBySocket relies on this and doesn't set it again.
    _currentSocket = current;
    SendReceiveRemoveTarget.Invoke(&socket->GetTransform());
    onReceivingBySocket(current);
    socketReceiving.Invoke(current);
}

void SocketHandlerBase::ReceivedBySocket(SocketBase* socket, const ZoneEventData*, ReceiveData*) {
    auto* current = Cast<Socket>(socket);
    SendReceiveRemoveTarget.Invoke(&socket->GetTransform());
    onReceivedBySocket(current);
    socketReceived.Invoke(current);
}

void SocketHandlerBase::SocketReceivingAction(SocketHandlerBase* other) { onSocketReceivingAction(other); }
void SocketHandlerBase::SocketReceivedAction(SocketHandlerBase* other) { onSocketReceivedAction(other); }
void SocketHandlerBase::SocketRemovingAction(SocketHandlerBase* other) { onSocketRemovingAction(other); }
void SocketHandlerBase::SocketRemovedAction(SocketHandlerBase* other) { onSocketRemovedAction(other); }

void SocketHandlerBase::RemovingFromSocket(Socket*) {}

// The flag for the parent is ignored here, and the transform's parent isn't touched; that is left
// to overrides.
void SocketHandlerBase::RemovedFromSocket(SocketBase* socket, bool) {
    auto* left = Cast<Socket>(socket);
    SendReceiveRemoveTarget.Invoke(&socket->GetTransform());
    onRemovedFromSocket(left);
    socketRemove.Invoke(left);
    // Cleared last, so listeners to the removal can still ask which socket it was.
    _currentSocket = nullptr;
}

void SocketHandlerBase::OnOverSocketEnter(SocketBase* socket, const ZoneEventData* zoneData,
                                          const DraggableEventData* draggableData) {
    SendEnterExitTarget.Invoke(&socket->GetTransform());
    onOverSocketEnter(socket, zoneData, draggableData);
    socketEnter.Invoke(Cast<Socket>(socket));
}

void SocketHandlerBase::OnOverSocketExit(SocketBase* socket, const ZoneEventData* zoneData,
                                         const DraggableEventData* draggableData) {
    SendEnterExitTarget.Invoke(&socket->GetTransform());
    onOverSocketExit(socket, zoneData, draggableData);
    socketExit.Invoke(Cast<Socket>(socket));
}

void SocketHandlerBase::OnOverSocketStay(SocketBase* socket, const ZoneEventData* zoneData,
                                         const DraggableEventData* draggableData) {
    onOverSocketStay(socket, zoneData, draggableData);
}

void SocketHandlerBase::OnOverSocketDrag(SocketBase* socket, const ZoneEventData* zoneData,
                                         const DraggableEventData* draggableData) {
    onOverSocketDrag(socket, zoneData, draggableData);
}

// Tag data --------------------------------------------------------------------------------------------------------

SocketHandlerTagData* SocketHandlerBase::GetTagData(const Socket* socket) {
    if (!socket) return nullptr;
    // The order of tagData decides here, whereas HasTag with a list goes by the order of the list.
    // With entries A, B and a list B, A, this gives A for a socket of both kinds, and HasTag gives
    // B.
    for (SocketHandlerTagData& data : tagData)
        if (socket->HasTag(data.tag.Get())) return &data;
    return nullptr;
}

SocketHandlerTagData* SocketHandlerBase::GetTagData(const SocketTag* tag) {
    for (SocketHandlerTagData& data : tagData)
        if (data.tag == tag) return &data;
    return nullptr;
}

SocketHandlerTagData* SocketHandlerBase::HasTag(const std::vector<Ref<SocketTag>>& tags) {
    for (const Ref<SocketTag>& tag : tags)
        if (SocketHandlerTagData* data = HasTag(tag.Get(), true)) return data;
    return nullptr;
}

SocketHandlerTagData* SocketHandlerBase::HasTag(const SocketTag* tag, bool includeDisabled) {
    // Without this, no tag would match an entry whose own tag isn't set.
    if (!tag) return nullptr;
    for (SocketHandlerTagData& data : tagData)
        if (data.tag == tag && (data.enabled || includeDisabled)) return &data;
    return nullptr;
}

SocketHandlerTagData* SocketHandlerBase::HasTag(std::string_view name, bool exact) {
    // An empty text is found in every name, so the loose search would return the first entry that
    // has a tag.
    if (name.empty()) return nullptr;
    for (SocketHandlerTagData& data : tagData)
        if (const SocketTag* tag = data.tag.Get())
            if (exact ? tag->GetName() == name : ToLower(tag->GetName()).find(name) != std::string::npos) return &data;
    return nullptr;
}

void SocketHandlerBase::SetActiveTagData(SocketTag* tag, bool active) {
    // Disabled entries must be searched too, or one could never be enabled again. Of several
    // entries for the tag, only the first changes.
    if (SocketHandlerTagData* data = HasTag(tag, true)) data->enabled = active;
}

}  // namespace Framework::Core::Sockets
