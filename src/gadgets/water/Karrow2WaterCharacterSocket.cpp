/*
 * Finds the person that a handed object belongs to and offers that person's socket handler to the
 * socket.
 */
#include "gadgets/water/Karrow2WaterCharacterSocket.h"

#include "characters/CharacterController.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Custom {

GameObject* Karrow2WaterCharacterSocket::GetCharacterGameObject(const GameObject* characterGameObject) {
    const auto* person =
        characterGameObject ? characterGameObject->GetComponentInParent<CharacterController>() : nullptr;
    return person ? &person->GetGameObject() : nullptr;
}

void Karrow2WaterCharacterSocket::TryToSetCharacterInSocket(GameObject* target) {
    GameObject* person = GetCharacterGameObject(target);
    const auto* body = person ? person->GetComponent<Rigidbody2D>() : nullptr;
    // A person without a body, or whose body is not being simulated at the moment, is not offered
    // to the socket.
    if (!socket || !body || !body->IsSimulated()) return;
    if (auto* handler = person->GetComponent<DraggableSocketHandler>())
        socket->TryToReceive(handler, nullptr, nullptr, nullptr);
}

}  // namespace Framework::Custom
