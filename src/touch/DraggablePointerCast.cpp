#include "touch/DraggablePointerCast.h"

#include "touch/Draggable.h"

namespace Framework::Core {

void DraggablePointerCast::OnCreate() {
    draggable = GetComponent<Draggable>();
    if (draggable) draggable->zoneCastOverride.Add(this, &DraggablePointerCast::ZoneCastOvveride);
}

BlockerHits DraggablePointerCast::ZoneCastOvveride(Vector2 worldPosition, int, int, bool, Vector2, LayerMask layers) {
    return PointCastForBlockers(worldPosition, layers);
}

}  // namespace Framework::Core
