/*
 * Reports its own object as kept while the collider of that draggable is disabled.
 */
#include "gifts/DailyGiftDraggable.h"

#include "touch/Draggable.h"

namespace Framework::Custom {

bool DailyGiftDraggable::IsKeeping(const Draggable& thing) const {
    return &thing.GetGameObject() == &GetGameObject() && thing.draggableCollider &&
           !thing.draggableCollider->IsEnabled();
}

}  // namespace Framework::Custom
