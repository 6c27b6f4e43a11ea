#include "parts/CarriedThings.h"

#include "parts/DraggableStackable.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Custom {

static void CollectCarried(const Transform& carrier, std::vector<Draggable*>& things) {
    for (Transform* child : carrier.GetChildren()) {
        if (auto* thing = child->GetComponent<Draggable>())
            things.push_back(thing);
        else
            CollectCarried(*child, things);
    }
}

std::vector<Draggable*> GetCarriedThings(const GameObject& carrier) {
    std::vector<Draggable*> things;
    CollectCarried(carrier.GetTransform(), things);
    return things;
}

void LetGoOfCarriedThings(const GameObject& carrier) {
    for (Draggable* thing : GetCarriedThings(carrier)) LetFall(*thing);
}

void LetFall(Draggable& thing) {
    if (auto* handler = thing.GetComponent<DraggableSocketHandler>()) handler->DiscardFromCurrentSocket(false);
    thing.GetTransform().SetParent(nullptr);
    thing.GetGameObject().SetActive(true);
    thing.ignoreGravity = false;
    if (Rigidbody2D* body = thing.draggableRigidbody2D.Get()) body->SetSimulated(true);
    thing.BeginFall();
}

bool IsHeld(const GameObject& object) {
    const auto* handler = object.GetComponent<SocketHandlerBase>();
    const auto* stackable = object.GetComponent<DraggableStackable>();
    return (handler && handler->InSocket()) || (stackable && stackable->IsInStack());
}

Draggable* GetLandedThing(const Collision2D& collision) {
    return collision.gameObject ? collision.gameObject->GetComponent<Draggable>() : nullptr;
}

}  // namespace Framework::Custom
