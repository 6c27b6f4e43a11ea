#include "gadgets/common/DraggableSocketExclusive.h"

#include "framework/core/Debug.h"

namespace Framework::Custom {

void DraggableSocketExclusive::OnCreate() {
    _handler = GetComponent<DraggableSocketHandler>();
    if (!_handler) {
        Debug::LogError(
            GetType().name + " needs a DraggableSocketHandler in order to function on <b> " + GetName() + "</b>!",
            this);
        return;
    }
    _handler->shouldBeReceivedBySocket.Add(this, &DraggableSocketExclusive::ShouldBeReceived);
    _handler->onBeforeRecevingTry.Add(this, &DraggableSocketExclusive::HandleBeforeTry);
    _handler->onAfterRecevingTry.Add(this, &DraggableSocketExclusive::HandleAfterTry);
    _handler->onReceivedBySocket.Add(this, &DraggableSocketExclusive::HandleReceived);
    _handler->onRemovedFromSocket.Add(this, &DraggableSocketExclusive::HandleRemoved);
}

bool DraggableSocketExclusive::CheckForKeyTags(const std::vector<Ref<KeyTag>>& tags) const {
    return std::any_of(tags.begin(), tags.end(), [this](const Ref<KeyTag>& tag) {
        return std::find(keyTags.begin(), keyTags.end(), tag) != keyTags.end();
    });
}

int DraggableSocketExclusive::CheckForExclusives(const Socket& socket) const {
    const auto& children = socket.GetTransform().GetChildren();
    return static_cast<int>(std::count_if(children.begin(), children.end(), [this](const Transform* child) {
        const auto* other = child->GetComponent<DraggableSocketExclusive>();
        return other && CheckForKeyTags(other->keyTags);
    }));
}

bool DraggableSocketExclusive::ShouldBeReceived(Socket* socket, const ZoneEventData*, const DraggableEventData*) {
    if (limit == 0) return false;
    if (!socket || limit < 0 || !socket->HasTag(socketTags)) return true;
    return CheckForExclusives(*socket) < limit && conditions.Check(&GetGameObject(), &socket->GetGameObject());
}

// Only touching -------------------------------------------------------------------------------------------------------

void DraggableSocketExclusive::HandleBeforeTry(Socket* socket) {
    if (!outOfSocket || !Concerns(socket)) return;
    HandleAfterTry(nullptr);
    _lifted = socket;
    _overridenSocketMax = socket->maxAcceptedItems;
    socket->maxAcceptedItems = -1;
    // A thing that may only hover is turned away without the second event.
    if (_handler->OnlyHoverAndDontReceive(socket)) HandleAfterTry(socket);
}

void DraggableSocketExclusive::HandleAfterTry(Socket*) {
    if (_lifted) _lifted->maxAcceptedItems = _overridenSocketMax;
    _lifted = nullptr;
}

void DraggableSocketExclusive::HandleReceived(Socket* socket) {
    if (!Concerns(socket)) return;
    if (outOfSocket) socket->TryToRemove(_handler.Get(), false, true);
    onReceived(this, socket);
    Received.Invoke(&socket->GetTransform());
}

void DraggableSocketExclusive::HandleRemoved(Socket* socket) {
    if (!Concerns(socket)) return;
    onRemoved(this, socket);
    Removed.Invoke(&socket->GetTransform());
}

}  // namespace Framework::Custom
