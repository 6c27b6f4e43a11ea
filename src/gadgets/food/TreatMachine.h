#pragma once

#include "engine/content/Guid.h"
#include "gadgets/common/SimpleSpawner.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

/// Shakes at a tap, and a treat rolls out. What makes the treats may stand in another scene of the room.
class TreatMachine : public Behaviour {
public:
    /// All that stands right below it shakes.
    Ref<Transform> animatedTransformsParent;
    Ref<Clickable> buttonClickable;
    /// The object with the `SimpleSpawner`.
    GuidReference spawnerGuidReference;

    void OnStart() override;

private:
    void Tapped(UpInputData);
    void AnimateTransforms();
    void SpawnTreat();
};

}  // namespace Framework::Custom
