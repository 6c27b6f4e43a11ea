#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/core/DataAsset.h"
#include "engine/core/GameObject.h"
#include "touch/ColliderMaterialEntity.h"

namespace Framework::Core {

/// What surfaces of one kind sound and look like when something lands on them.
class ColliderMaterial : public DataAsset {
public:
    ColliderMaterialEntity::TriggerType triggerType = ColliderMaterialEntity::TriggerType::DroppedAndPlaced;
    /// The thing's own sound is left out.
    bool overrideDropSound = false;
    std::vector<Ref<AudioClip>> audioClips;
    bool saveSpawnedObjects = false;
    /// Templates of the effects.
    std::vector<Ref<GameObject>> gameObjects;
};

}  // namespace Framework::Core
