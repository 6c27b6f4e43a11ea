#include "touch/modules/DraggableCameraMovementModule.h"

#include "engine/graphics/Camera.h"
#include "framework/extensions/ComponentExtensions.h"
#include "touch/Draggable.h"

namespace Framework::Core::DraggableModules {
namespace {
constexpr float kStep = 0.4f * 0.4f;
}

bool DraggableCameraMovementModule::MoveCamera() {
    const ManagerRunner* runner = GetManagerRunner();
    RoomManagerBase* rooms = runner ? runner->GetManager<RoomManagerBase>() : nullptr;
    const Camera* camera = rooms ? Camera::GetMain() : nullptr;
    if (!camera || rooms->IsCameraHeld()) return false;
    const Vector2 position = camera->GetTransform().GetPosition();
    const Rect view = CalculateMainCameraBounds();
    const float x = draggable.GetTransform().GetPosition().x, margin = draggable.cameraMovementTriggerOffset;

    if (!rooms->IsSlideDisabled() && (x + margin >= view.Max().x || x - margin <= view.x)) {
        const float step = x + margin >= view.Max().x ? kStep : -kStep;
        rooms->MoveCamera(position.x + step, position.y);
        return true;
    }
    // Rooms that are not higher than the picture stay where they are.
    float step = 0;
    if (draggable.GetHighestPoint() + margin >= view.Max().y * 0.5f)
        step = kStep;
    else if (draggable.GetLowestPoint() <= view.y)
        step = -kStep;
    if (step != 0) rooms->MoveCamera(position.x, position.y + step);
    return step != 0;
}

}  // namespace Framework::Core::DraggableModules
