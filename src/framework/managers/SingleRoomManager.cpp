#include "framework/managers/SingleRoomManager.h"

#include "engine/core/World.h"
#include "engine/graphics/Camera.h"

namespace Framework::Core::Managers {

void SingleRoomManager::HandleStart(ManagerRunner& runner) {
    ManagerBase::HandleStart(runner);
    SceneOperation loading = World::Get().scenes.LoadAdditive(room);
    loading.OnCompleted(this, [loading] {
        const std::vector<GameObject*> roots = loading.GetScene().GetRoots();
        for (GameObject* root : roots)
            if (root->GetComponent<Camera>()) Object::DestroyNow(root);
    });
}

void SingleRoomManager::MoveCamera(float worldXTarget, float) {
    const Camera* camera = Camera::GetMain();
    if (!camera) return;
    const float half = camera->orthographicSize * camera->GetAspect();
    // A room that is narrower than the screen stays in its middle.
    const float middle = (LeftLimit + RightLimit) / 2, way = std::max(0.f, (RightLimit - LeftLimit) / 2 - half);
    camera->GetTransform().SetX(std::clamp(worldXTarget, middle - way, middle + way));
}

}  // namespace Framework::Core::Managers
