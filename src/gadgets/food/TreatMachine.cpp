/*
 * A tap on the button shakes the direct children of one parent and, half a second later, makes a
 * spawner give out one item.
 */
#include "gadgets/food/TreatMachine.h"

#include "engine/tween/TransformTweens.h"

namespace Framework::Custom {

constexpr float kShakeSeconds = 1;
constexpr Vector3 kShakeDistance{0.05f, 0.05f, 0};
constexpr Vector3 kShakeAngle{0, 0, 40};
constexpr float kTreatDelay = 0.5f;

void TreatMachine::OnStart() {
    if (buttonClickable) buttonClickable->onPointerTap.Add(this, &TreatMachine::Tapped);
}

void TreatMachine::Tapped(UpInputData) {
    AnimateTransforms();
    CallLater(&TreatMachine::SpawnTreat, kTreatDelay);
}

void TreatMachine::AnimateTransforms() {
    if (!animatedTransformsParent) return;
    for (Transform* part : animatedTransformsParent->GetChildren()) {
        ShakePosition(*part, kShakeDistance, kShakeSeconds);
        ShakeRotation(*part, kShakeAngle, kShakeSeconds);
    }
}

void TreatMachine::SpawnTreat() {
    // The spawner is looked up at each call, not kept from the start. While its object can't be
    // found, the machine still shakes and nothing comes out.
    GameObject* object = spawnerGuidReference.GetGameObject();
    if (auto* spawner = object ? object->GetComponent<SimpleSpawner>() : nullptr) spawner->SpawnItem();
}

}  // namespace Framework::Custom
