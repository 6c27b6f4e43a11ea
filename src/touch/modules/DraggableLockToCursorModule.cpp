#include "touch/modules/DraggableLockToCursorModule.h"

#include "engine/core/Time.h"
#include "engine/graphics/Screen.h"
#include "framework/extensions/ComponentExtensions.h"
#include "touch/Draggable.h"

namespace Framework::Core::DraggableModules {

void DraggableLockToCursorModule::HandlePositionLockPointerDown(Vector2 position, int) {
    draggable.pointerDownOffset = Vector2(draggable.GetTransform().GetPosition()) - position;
    Vector2 offset;
    if (draggable.yOffsetInHand != 0) {
        // The whole thing goes above the finger.
        const Bounds bounds = GetPhysicsBounds(draggable, [](const Collider2D& collider) {
            return collider.GetGameObject().GetLayer() != Layers::ObjectWithSelf;
        });
        offset.y = std::min(position.y - bounds.Min().y, 100.f);
    }
    const Screen& screen = Screen::Get();
    const float unitsPerInch = 2 / (screen.size.y / screen.dotsPerInch);
    draggable.pointerHoldOffset = offset + Vector2(draggable.xOffsetInHand, draggable.yOffsetInHand) * unitsPerInch;
}

void DraggableLockToCursorModule::HandlePositionLockPointerHold(Vector2 position, int pointerIndex) {
    float& progress = draggable.offsetAnimationProgress;
    if (!draggable.WasDragged() || !draggable.shouldFollowPointer.AllTrue(position, pointerIndex)) {
        progress = 0;
        return;
    }
    Vector2 place = position + draggable.pointerDownOffset;
    if (draggable.xOffsetInHand != 0 || draggable.yOffsetInHand != 0) {
        place += draggable.pointerHoldOffset * progress;
        progress = std::min(progress + 10 * Time::Delta(), 1.f);
    }
    draggable.GetTransform().SetPosition(place);
}

void DraggableLockToCursorModule::HandlePositionLocPointerkUp() {
    draggable.offsetAnimationProgress = 0;
    draggable.pointerDownOffset = {};
}

}  // namespace Framework::Core::DraggableModules
