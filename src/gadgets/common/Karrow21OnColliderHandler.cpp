#include "gadgets/common/Karrow21OnColliderHandler.h"

#include "engine/physics/Rigidbody2D.h"
#include "touch/Draggable.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Custom {

void Karrow21OnColliderHandler::OnTriggerEnter(Collider2D& other) {
    const auto* handler = other.GetComponentInParent<DraggableSocketHandler>(Include::Inactive);
    if (!handler || handler->InSocket()) return;
    auto* thing = handler->GetComponent<Draggable>();
    if (thing && std::find(_waiting.begin(), _waiting.end(), thing) == _waiting.end()) _waiting.push_back(thing);
    CallLater(&Karrow21OnColliderHandler::TakeAllDraggablesToScene, delay);
}

void Karrow21OnColliderHandler::TakeAllDraggablesToScene() {
    for (const Ref<Draggable>& thing : Live(std::exchange(_waiting, {}))) {
        if (!globalPositionToMoveObjects) continue;
        thing->GetTransform().SetParent(globalPositionToMoveObjects.Get());
        thing->GetTransform().SetLocalPosition({});
        if (thing->draggableRigidbody2D) thing->draggableRigidbody2D->SetBodyType(BodyType::Dynamic);
    }
}

}  // namespace Framework::Custom
