#include "touch/ColliderMaterialEntity.h"

#include "engine/core/Copy.h"
#include "engine/core/World.h"
#include "engine/graphics/SortingGroup.h"
#include "engine/particles/ParticleSystem.h"
#include "framework/core/Debug.h"
#include "framework/sound/SoundManager.h"
#include "touch/ColliderMaterial.h"
#include "touch/Draggable.h"

namespace Framework::Core {

void ColliderMaterialEntity::TriggerDropped(Transform& target, Draggable* draggable, float volume) {
    currentDraggable = draggable;
    TriggerDropped(target, volume);
}

void ColliderMaterialEntity::TriggerPlaced(Transform& target, Draggable* draggable, float volume) {
    currentDraggable = draggable;
    TriggerPlaced(target, volume);
}

void ColliderMaterialEntity::React(TriggerType type, const FrameworkEvent& event, Transform& target, float volume) {
    if (!CheckMaterialAndTriggerType(type)) return;
    PostProcessing(Trigger(target, volume));
    event.Invoke();
}

GameObject* ColliderMaterialEntity::Trigger(Transform& target, float volume) {
    TriggerSound(target, volume);
    return TriggerSpawn(target);
}

bool ColliderMaterialEntity::CheckMaterialAndTriggerType(TriggerType type) const {
    if (!socketMaterial) {
        Debug::LogError("The SocketMaterial found on " + GetName() + " is NULL!", this);
        return false;
    }
    return socketMaterial->triggerType == TriggerType::DroppedAndPlaced || socketMaterial->triggerType == type;
}

void ColliderMaterialEntity::TriggerSound(Transform& target, float volume) const {
    const std::vector<Ref<AudioClip>>& clips = socketMaterial->audioClips;
    if (clips.empty()) {
        Debug::LogError("The SocketMaterial found on " + GetName() + "is empty!", this);
        return;
    }
    PlaySoundAt(target, World::Get().random.Pick(clips), volume);
}

GameObject* ColliderMaterialEntity::TriggerSpawn(Transform& target) const {
    const std::vector<Ref<GameObject>>& templates = socketMaterial->gameObjects;
    if (templates.empty()) return nullptr;
    const GameObject& chosen = *World::Get().random.Pick(templates);
    GameObject& effect = Copy(chosen, target.GetPosition(), Quaternion(), &GetTransform());
    effect.SetName(chosen.GetName() + " (ColliderMaterialFX)");
    effect.GetTransform().SetParent(target.GetParent());
    if (!socketMaterial->saveSpawnedObjects) effect.hideFlags = HideFlags::DontSave;
    return &effect;
}

void ColliderMaterialEntity::PostProcessing(GameObject* spawned) {
    if (!currentDraggable) return;
    if (socketMaterial->overrideDropSound) currentDraggable->muteNextDropsound = true;
    const SortingGroup* thing = currentDraggable->sortingGroup.Get();
    if (!spawned || !thing) return;
    auto drawLikeThing = [&](Sortable& effect) {
        effect.SetSortingLayerId(thing->GetSortingLayerId());
        effect.SetSortingOrder(thing->GetSortingOrder());
    };
    if (auto* group = spawned->GetComponent<SortingGroup>())
        drawLikeThing(*group);
    else
        for (ParticleSystem* particles : GetGameObject().GetComponentsInChildren<ParticleSystem>())
            drawLikeThing(*particles);
    currentDraggable = nullptr;
}

}  // namespace Framework::Core
