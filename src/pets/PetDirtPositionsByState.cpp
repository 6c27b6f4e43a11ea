#include "pets/PetDirtPositionsByState.h"

#include "engine/core/Transform.h"

namespace Framework::Custom {

void PetDirtPositionsByState::SetActive(bool active) const {
    for (const DirtGameObjects& dirt : dirtGameObjects)
        if (dirt.gameObject) dirt.gameObject->SetActive(active);
}

void PetDirtPositionsByState::UpdatePositions() const {
    for (const DirtGameObjects& dirt : dirtGameObjects) {
        if (!dirt.gameObject || !dirt.gameObject->IsActiveInHierarchy()) continue;
        Transform& transform = dirt.gameObject->GetTransform();
        transform.SetLocalPosition(dirt.localPosition);
        transform.SetLocalAngle(dirt.localRotation);
    }
}

}  // namespace Framework::Custom
