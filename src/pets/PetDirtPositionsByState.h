#pragma once

#include "engine/core/GameObject.h"
#include "framework/Namespaces.h"
#include "pets/PetAbilities.h"

namespace Framework::Custom {

/// Where a pet's dirt is while it stands, sits or sleeps.
struct RECORD PetDirtPositionsByState {
    struct RECORD DirtGameObjects {
        Ref<GameObject> gameObject;
        Vector2 localPosition;
        float localRotation = 0;  // degrees
    };
    StateType petState = StateType::Standing;
    std::vector<DirtGameObjects> dirtGameObjects;

    void Show() const { SetActive(true); }
    void Hide() const { SetActive(false); }
    /// Puts those that are seen where they belong.
    void UpdatePositions() const;

private:
    void SetActive(bool active) const;
};

}  // namespace Framework::Custom
