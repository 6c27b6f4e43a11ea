#include "touch/modules/DraggableRespawnModule.h"

#include "touch/Draggable.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Core::DraggableModules {

void DraggableRespawnModule::StartRespawnProcess(bool force) {
    StopWaiting();
    if (force) return TryToRespawn();
    // The runner waits: the thing itself is switched off.
    if (ManagerRunner* runner = GetManagerRunner())
        _waiting = runner->StartRoutine(TryLater(&draggable, draggable.respawnInterval));
}

Routine DraggableRespawnModule::TryLater(Ref<Draggable> owner, float seconds) {
    co_await Seconds{seconds};
    if (owner) TryToRespawn();
}

void DraggableRespawnModule::StopRespawnProcess() {
    draggable.isRespawning = false;
    StopWaiting();
    ToggleRespawnListeners(false);
}

void DraggableRespawnModule::StopWaiting() {
    if (ManagerRunner* runner = GetManagerRunner()) runner->StopRoutine(std::exchange(_waiting, {}));
}

void DraggableRespawnModule::TryToRespawn() {
    if (!draggable.IsAlive()) return;
    draggable.isRespawning = true;
    GameObject& object = draggable.GetGameObject();
    if (auto* handler = object.GetComponent<Sockets::DraggableSocketHandler>(); handler && handler->InSocket())
        handler->DiscardFromCurrentSocket(false);
    StopWaiting();

    Component* parent = draggable.FindHolder(draggable.originalParent);
    auto* holder = Cast<IHoldGameObject>(parent);
    if (holder && holder->IsHoldingMe(&object)) return draggable.RespawnInCurrentParent();
    if (PutInto(holder)) return draggable.RespawnInNewParent();
    const bool mayGoElsewhere = holder || !parent;
    if (mayGoElsewhere && PutIntoAlternateParent()) return draggable.RespawnInNewParent();
    ToggleRespawnListeners(true);
}

bool DraggableRespawnModule::PutInto(IHoldGameObject* holder) {
    GameObject& object = draggable.GetGameObject();
    if (!holder || !holder->CanHold(&object)) return false;
    object.GetTransform().SetParent(nullptr);  // from below a smaller one, it would be smaller there, too
    const auto setting = Sockets::ReceivingSetting::DisableTweens();
    holder->HoldMe(&object, &setting);
    return true;
}

bool DraggableRespawnModule::PutIntoAlternateParent() {
    for (RComponent& parent : draggable.alternateParentsIdentifiers)
        if (PutInto(Cast<IHoldGameObject>(draggable.FindHolder(parent)))) return true;
    return false;
}

void DraggableRespawnModule::ToggleRespawnListeners(bool add) {
    _listeners.clear();
    if (!add) return;
    auto listen = [this](RComponent& parent) {
        auto* socket = Cast<Sockets::Socket>(draggable.FindHolder(parent));
        if (socket)
            _listeners.push_back(socket->onRemovedHandlerBase.Add(
                [this](Sockets::SocketBase*, Sockets::SocketHandlerBase*) { RespawnInOriginalSocket(); }));
        return socket;
    };
    for (RComponent& parent : draggable.alternateParentsIdentifiers) listen(parent);
    if (Sockets::Socket* socket = listen(draggable.originalParent))
        _listeners.push_back(socket->OnEnabled.Add([this](Sockets::SocketBase*) { RespawnInOriginalSocket(); }));
}

void DraggableRespawnModule::RespawnInOriginalSocket() {
    if (!draggable.IsAlive()) return;
    auto hasRoom = [&](RComponent& parent) {
        auto* holder = Cast<IHoldGameObject>(draggable.FindHolder(parent));
        return holder && holder->CanHold(&draggable.GetGameObject());
    };
    std::vector<RComponent>& others = draggable.alternateParentsIdentifiers;
    if (!hasRoom(draggable.originalParent) && std::none_of(others.begin(), others.end(), hasRoom)) return;
    ToggleRespawnListeners(false);
    TryToRespawn();
}

}  // namespace Framework::Core::DraggableModules
