#include "touch/DraggableTransformCast.h"

#include "touch/Draggable.h"

namespace Framework::Core {

void DraggableTransformCast::OnCreate() {
    draggable = GetComponent<Draggable>();
    if (draggable) draggable->zoneCastOverride.Add(this, &DraggableTransformCast::ZoneCastOvveride);
}

BlockerHits DraggableTransformCast::ZoneCastOvveride(Vector2, int, int, bool, Vector2, LayerMask layers) {
    return PointCastForBlockers((targetTransform ? *targetTransform : GetTransform()).GetPosition(), layers);
}

}  // namespace Framework::Core
