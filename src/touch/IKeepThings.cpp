#include "touch/IKeepThings.h"

#include "touch/Draggable.h"

namespace Framework::Core {

bool IsOutOfReachBelow(const Transform& gadget, const Draggable& thing) {
    if (!thing.GetTransform().IsBelow(gadget)) return false;
    return (thing.draggableRigidbody2D && !thing.draggableRigidbody2D->IsSimulated()) ||
           (thing.draggableCollider && !thing.draggableCollider->IsEnabled());
}

}  // namespace Framework::Core
