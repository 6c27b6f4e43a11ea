/*
 * Hooks the three socket events to Transmit, which checks the wiring and the tags, points the
 * wired action at the item and then invokes the event. Without a socket, OnStart logs an error and
 * nothing is hooked up.
 */
#include "rules/events/SocketActionTransmiter.h"

#include "framework/core/Debug.h"
#include "rules/ActionBase.h"

namespace Framework::Actions {

void SocketActionTransmiter::OnStart() {
    if (!socket) socket = GetComponent<Socket>();
    if (!socket) return Debug::LogError(GetType().fullName + " required socket missing from " + GetName(), this);
    socket->onReceivingHandlerBase.Add(this, &SocketActionTransmiter::Receiving);
    socket->onReceivedHandlerBase.Add(this, &SocketActionTransmiter::Received);
    socket->onRemovedHandlerBase.Add(this, &SocketActionTransmiter::Removed);
}

void SocketActionTransmiter::Receiving(SocketBase*, SocketHandlerBase* item, ReceiveData*) {
    Transmit(OnSocketReceiving, *item);
}
void SocketActionTransmiter::Received(SocketBase*, SocketHandlerBase* item) { Transmit(OnSocketReceived, *item); }
void SocketActionTransmiter::Removed(SocketBase*, SocketHandlerBase* item) { Transmit(OnSocketRemoved, *item); }

void SocketActionTransmiter::Transmit(const FrameworkEvent& event, const SocketHandlerBase& item) {
    // Without a wired action the event isn't invoked at all, even if something else listens to it.
    ActionBase* action = IsEnabled() ? ActionBase::FindWired(event) : nullptr;
    if (!action) return;
    const auto& own = socket->tags;
    // The socket's own tags are compared, not the item's; a single one in common is enough.
    if (!tags.empty() && std::none_of(own.begin(), own.end(), [&](const Ref<SocketTag>& tag) {
            return std::find(tags.begin(), tags.end(), tag) != tags.end();
        }))
        return;
    // Has to come before the invocation, or the action would run on its former target.
    action->target = &item.GetTransform();
    event.Invoke();
}

}  // namespace Framework::Actions
