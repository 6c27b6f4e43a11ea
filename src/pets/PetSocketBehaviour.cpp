#include "pets/PetSocketBehaviour.h"

#include "framework/core/SocketTagValues.h"

namespace Framework::Custom {

PetSocketBehaviour::PetSocketBehaviour(PetBase& pet, DraggableSocketHandler* handler)
    : PetBehaviour(pet), socketHandler(handler) {
    if (!handler) return;
    using Over = std::function<void(SocketBase*, const ZoneEventData*, const DraggableEventData*)>;
    _subscriptions.push_back(handler->onReceivedBySocket.Add(
        std::function<void(Socket*)>([this](Socket* socket) { SocketHandler_OnReceivedBySocket(socket); })));
    _subscriptions.push_back(handler->onRemovedFromSocket.Add(
        std::function<void(Socket*)>([this](Socket* socket) { SocketHandler_OnRemovedFromSocket(socket); })));
    _subscriptions.push_back(handler->onOverSocketEnter.Add(
        Over([this](auto... happening) { SocketHandler_OnOverSocketEnter(happening...); })));
    _subscriptions.push_back(handler->onOverSocketExit.Add(
        Over([this](auto... happening) { SocketHandler_OnOverSocketExit(happening...); })));
}

bool PetSocketBehaviour::IsSittingSocket(const Socket& socket) const {
    return socket.HasTag(SocketTagValues::AREA_PET_SITTING()) ||
           socket.HasTag(SocketTagValues::AREA_CHARACTER_SITTING());
}

bool PetSocketBehaviour::IsSleepingSocket(const Socket& socket) const {
    return socket.HasTag(SocketTagValues::AREA_PET_SLEEPING());
}

bool PetSocketBehaviour::IsCharacterHandSocket(const Socket& socket) const {
    return socket.HasTag(SocketTagValues::CHARACTER_HAND_LEFT()) ||
           socket.HasTag(SocketTagValues::CHARACTER_HAND_RIGHT());
}

void PetSocketBehaviour::SocketHandler_OnReceivedBySocket(Socket* socket) {
    if (!socket) return;
    pet.ChangeState(IsSittingSocket(*socket)         ? StateType::Sitting
                    : IsCharacterHandSocket(*socket) ? StateType::Dragged
                    : IsSleepingSocket(*socket)      ? StateType::Sleeping
                                                     : StateType::Standing);
}

}  // namespace Framework::Custom
