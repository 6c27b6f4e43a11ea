/*
 * Empties or hides the inner sockets of a thing that comes to the socket beside this component,
 * and undoes that when the thing leaves. The context picks which socket event starts it; Receive
 * then looks for a fitting rule for each inner socket, and Apply notes in affectedModules which
 * rule was carried out. Remove reverts by those notes alone. Saving a room and returning to the
 * app go through the same notes and rules.
 */
#include "touch/sockets/SocketElementsHandler.h"

#include <algorithm>

#include "framework/core/Debug.h"
#include "framework/managers/ManagerRunner.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Core::Sockets {

void SocketElementsHandlerModule::Execute(Socket& inner) const {
    if (effectType == EffectType::Discard)
        inner.TryToRemoveAll(true, false);
    else
        inner.DeactivateAllElements();
    if (disableSocket) inner.SetEnabled(false);
}

void SocketElementsHandlerModule::Revert(Socket& inner) const {
    // Discard has nothing to bring back, so with disableSocket set its revert just turns the empty
    // socket on again.
    if (effectType == EffectType::Hide) inner.ActivateAllElements();
    if (disableSocket) inner.SetEnabled(true);
}

void SocketElementsHandler::OnCreate() {
    _socket = GetComponent<Socket>();
    if (!_socket) {
        Debug::LogError(GetType().fullName + " needs to be put next to a Socket to function: " + GetName() + "!", this);
        SetEnabled(false);
        return;
    }
    _socket->onEnteringOverSocket.Add(this, &SocketElementsHandler::Socket_Entering);
    _socket->onExitingFromSocket.Add(this, &SocketElementsHandler::Socket_Exiting);
    _socket->onReceivingHandlerBase.Add(this, &SocketElementsHandler::Socket_Receiving);
    _socket->onReceivedHandlerBase.Add(this, &SocketElementsHandler::Socket_Received);
    _socket->onRemovedHandlerBase.Add(this, &SocketElementsHandler::Socket_Removed);
    _roomManager = FindManager<RoomManagerBase>();
    // The room manager comes last because it is optional: without one, the socket events still
    // work, but nothing is done around saving and focus.
    if (!_roomManager) return;
    _roomManager->OnBeforeSave.Add(this, &SocketElementsHandler::RoomManager_OnRoomBeforeSave);
    _roomManager->OnSimpleUnfocusFocus.Add(this, &SocketElementsHandler::ActivateModules);
}

void SocketElementsHandler::OnStart() { ActivateModules(); }

void SocketElementsHandler::Socket_Entering(SocketBase* from, SocketHandlerBase* item, const ZoneEventData*,
                                            const DraggableEventData*) {
    if (context == ContextType::OnEnter) Receive(from, item);
}

void SocketElementsHandler::Socket_Exiting(SocketBase*, SocketHandlerBase* item, const ZoneEventData*,
                                           const DraggableEventData*) {
    if (context == ContextType::OnEnter) Remove(item);
}

void SocketElementsHandler::Socket_Receiving(SocketBase* from, SocketHandlerBase* item, ReceiveData*) {
    if (context == ContextType::OnReceiving) Receive(from, item);
}

void SocketElementsHandler::Socket_Received(SocketBase* from, SocketHandlerBase* item) {
    if (context == ContextType::OnReceived) Receive(from, item);
}

void SocketElementsHandler::Socket_Removed(SocketBase*, SocketHandlerBase* item) {
    // OnReceiving and OnReceived are both undone by the removal. OnEnter is left out, since
    // Socket_Exiting undoes it.
    if (context != ContextType::OnEnter) Remove(item);
}

bool SocketElementsHandler::Concerns(SocketHandlerBase* item) const {
    // The listeners stay added while this component is disabled, so each path has to ask here
    // whether it is enabled.
    return IsEnabled() && Cast<DraggableSocketHandler>(item) && item->HasTag(activatingTags);
}

void SocketElementsHandler::Apply(Socket& inner) {
    const auto rule = std::find_if(modules.begin(), modules.end(), [&](const SocketElementsHandlerModule& module) {
        return module.HasValidTags(inner);
    });
    if (rule == modules.end()) return;
    // The rule is noted by value, so Revert undoes what was really done even if modules is edited
    // while the thing is here.
    const SocketElementsHandlerModule applied = *rule;
    affectedModules[&inner] = applied;
    applied.Execute(inner);
}

void SocketElementsHandler::Receive(SocketBase* from, SocketHandlerBase* item) {
    if (!Concerns(item)) return;
    for (Socket* inner : item->GetGameObject().GetComponentsInChildren<Socket>())
        if (inner != from) Apply(*inner);
}

void SocketElementsHandler::Remove(SocketHandlerBase* item) {
    if (!Concerns(item)) return;
    // Taking the note out makes a second call do nothing, and inner sockets that no rule fitted
    // are left alone.
    for (Socket* inner : item->GetGameObject().GetComponentsInChildren<Socket>())
        if (const auto record = affectedModules.extract(inner)) record.mapped().Revert(*inner);
}

/// For what was held already when the room was loaded or the app came back.
void SocketElementsHandler::ActivateModules() {
    auto* item = GetComponentInChildren<DraggableSocketHandler>();
    if (!Concerns(item)) return;
    for (Socket* inner : item->GetGameObject().GetComponentsInChildren<Socket>(Include::Inactive)) Apply(*inner);
}

/// The room is saved with the inner sockets as they were.
void SocketElementsHandler::RoomManager_OnRoomBeforeSave() {
    auto* item = GetComponentInChildren<DraggableSocketHandler>();
    if (!Concerns(item)) return;
    // The notes stay in place, unlike in Remove, so the sockets are still reverted when the thing
    // leaves later. ActivateModules carries the rules out again on the focus event.
    for (Socket* inner : item->GetGameObject().GetComponentsInChildren<Socket>(Include::Inactive))
        if (const auto record = affectedModules.find(inner); record != affectedModules.end())
            record->second.Revert(*inner);
}

}  // namespace Framework::Core::Sockets
