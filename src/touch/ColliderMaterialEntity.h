#pragma once

#include "engine/core/Component.h"
#include "framework/events/FrameworkEvent.h"

namespace Framework::Core {

class Draggable;
class ColliderMaterial;

/// Lets a surface or a socket answer to what lands on it: with a sound, and with an effect such as a splash.
class ColliderMaterialEntity : public Behaviour {
public:
    /// What it answers to: things that fell, things that were put there, or both.
    enum class TriggerType { DroppedAndPlaced, Dropped, Placed };

    Ref<ColliderMaterial> socketMaterial;
    // After it has answered.
    FrameworkEvent Dropped, Placed;
    /// What has just landed.
    Ref<Draggable> currentDraggable;

    void TriggerDropped(Transform& target, Draggable* draggable, float volume);
    void TriggerPlaced(Transform& target, Draggable* draggable, float volume);
    void TriggerDropped(Transform& target, float volume) { React(TriggerType::Dropped, Dropped, target, volume); }
    void TriggerPlaced(Transform& target, float volume) { React(TriggerType::Placed, Placed, target, volume); }
    /// Sound and effect alone. Answers the effect, or none.
    GameObject* Trigger(Transform& target, float volume);

private:
    void React(TriggerType type, const FrameworkEvent& event, Transform& target, float volume);
    bool CheckMaterialAndTriggerType(TriggerType type) const;
    void TriggerSound(Transform& target, float volume) const;
    GameObject* TriggerSpawn(Transform& target) const;
    /// Draws the effect where the thing is drawn.
    void PostProcessing(GameObject* spawned);
};

}  // namespace Framework::Core
