#pragma once

#include "pets/Pet.h"
#include "pets/PetAnimator.h"
#include "pets/PetTricks.h"

namespace Framework::Custom {

/// What all kinds of pets in the town are: they walk or run to and fro, blink, jump, and answer taps with their voice.
class DefaultPet : public Pet {
public:
    // At 30 frames a second, in units a frame.
    float walkingSpeed = 0.02f;
    float runningSpeed = 0.04f;

    /// Jumps, if it stands.
    WIRED void PlayJumpTrick();

    /// Walks or runs, as it likes.
    void StartMovement() override;
    void PlayRandomAnimation() override;

    void OnCreate() override;
    void OnDestroy() override;

protected:
    std::unique_ptr<IPetMovementBehaviour> GetMovementBehaviour() override;
    std::unique_ptr<IPetAnimationBehaviour> GetMovementAnimationBehaviour() override;
    std::unique_ptr<IPetStateBehaviour> GetStateBehaviour() override;
    std::unique_ptr<IPetDirtBehaviour> GetDirtBehaviour() override;
    std::unique_ptr<IPetBlinkBehaviour> GetBlinkBehaviour() override;
    std::unique_ptr<IPetAnimationBehaviour> GetMouthAnimationBehaviour() override;
    std::unique_ptr<IPetTricksBehaviour> GetTricksBehaviour() override;
    std::unique_ptr<IPetSocketBehaviour> GetSocketBehaviour() override;
    std::unique_ptr<IPetDraggableBehaviour> GetDraggableBehaviour() override;
    void CreateSpecificBehaviours() override;
    void CreatePlaySoundBehaviour();
    /// False, with an error, where its body can't be moved.
    bool HasAnimator() const;

    /// For kinds of pets that have one.
    std::unique_ptr<IPetAnimationBehaviour> petTailWiggleAnimationBehaviour;
    std::shared_ptr<PetJumpTrick> jumpTrick;
    /// What it may do by itself.
    std::vector<std::shared_ptr<IPetAnimationBehaviour>> allAnimationReferences;
    Ref<PetAnimator> petAnimator;
};

}  // namespace Framework::Custom
