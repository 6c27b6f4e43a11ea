#include "gadgets/creatures/Kr20InsectSpawner.h"

#include "engine/core/Copy.h"
#include "engine/core/World.h"

namespace Framework::Custom {

void Kr20InsectSpawner::OnStart() {
    if (std::exchange(firstStart, false)) availableInsects = insectsToSpawn;
    const auto listen = [this](auto& forward, auto& back) {
        (triggerOnExecute ? forward : back).Add(this, &Kr20InsectSpawner::SpawnInsect);
    };
    if (actionTransform) listen(actionTransform->m_transform.OnExecuteEnd, actionTransform->m_transform.OnRevertEnd);
    if (animator) listen(animator->OnAnimationExecuteEnd, animator->OnAnimationRevertEnd);
}

Kr20Insect* Kr20InsectSpawner::GetRandomInsect() const {
    return availableInsects.empty() ? nullptr : World::Get().random.Pick(availableInsects).Get();
}

void Kr20InsectSpawner::SpawnInsect() {
    Kr20Insect* kind = GetRandomInsect();
    if (!kind || !parentTransform) return;
    // Where the template stands, seen from the place that it comes out of.
    Kr20Insect& insect = Copy(*kind, *parentTransform);
    insect.GetTransform().SetRotation({});
    insect.prefab = kind;
    std::erase(availableInsects, kind);
    insect.InitializeInsect(*this);
}

}  // namespace Framework::Custom
