#include "pets/DefaultPet.h"

#include "engine/core/World.h"
#include "framework/core/Debug.h"
#include "pets/PetAnimationBehaviours.h"
#include "pets/PetBlinkBehaviour.h"
#include "pets/PetDirtBehaviour.h"
#include "pets/PetDraggableBehaviour.h"
#include "pets/PetLeftRightMovementBehaviour.h"
#include "pets/PetSocketBehaviour.h"
#include "pets/PetStateBehaviours.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

void DefaultPet::OnCreate() {
    petAnimator = GetComponent<PetAnimator>();
    Pet::OnCreate();
}

void DefaultPet::OnDestroy() {
    Pet::OnDestroy();
    if (petTailWiggleAnimationBehaviour) petTailWiggleAnimationBehaviour->Stop();
}

// What it is made of --------------------------------------------------------------------------------------------------

std::unique_ptr<IPetMovementBehaviour> DefaultPet::GetMovementBehaviour() {
    const float speed = currentMovementMode == MovementMode::Running   ? runningSpeed
                        : currentMovementMode == MovementMode::Walking ? walkingSpeed
                                                                       : 0;
    return std::make_unique<PetLeftRightMovementBehaviour>(*this, speed);
}

std::unique_ptr<IPetAnimationBehaviour> DefaultPet::GetMovementAnimationBehaviour() {
    return std::make_unique<PetFourLegsMovementAnimationBehaviour>(*this, petAnimator.Get());
}

std::unique_ptr<IPetStateBehaviour> DefaultPet::GetStateBehaviour() {
    PetAnimator* animator = petAnimator.Get();
    auto sleeping = std::make_shared<PetSleepingStateAnimationBehaviour>(animator);
    auto sitting = std::make_shared<PetSittingStateAnimationBehaviour>(animator);
    allAnimationReferences.insert(allAnimationReferences.end(), {sleeping, sitting});
    return std::make_unique<PetStateBehaviour>(
        *this,
        PetStateBehaviour::StateAnimations{std::make_shared<PetStandingStateAnimationBehaviour>(animator), sleeping,
                                           sitting, std::make_shared<PetDraggedStateAnimationBehaviour>(animator)});
}

std::unique_ptr<IPetDirtBehaviour> DefaultPet::GetDirtBehaviour() { return std::make_unique<PetDirtBehaviour>(*this); }

std::unique_ptr<IPetBlinkBehaviour> DefaultPet::GetBlinkBehaviour() {
    return std::make_unique<PetBlinkBehaviour>(*this);
}

std::unique_ptr<IPetAnimationBehaviour> DefaultPet::GetMouthAnimationBehaviour() {
    return std::make_unique<PetMouthAnimationBehaviour>(*this, mouth.Get());
}

std::unique_ptr<IPetTricksBehaviour> DefaultPet::GetTricksBehaviour() {
    jumpTrick = std::make_shared<PetJumpTrick>(petAnimator.Get());
    allAnimationReferences.push_back(jumpTrick);
    return std::make_unique<PetSimpleTricksBehaviour>(*this, PetSimpleTricksBehaviour::Tricks{jumpTrick});
}

std::unique_ptr<IPetSocketBehaviour> DefaultPet::GetSocketBehaviour() {
    return std::make_unique<PetSocketBehaviour>(*this, socketHandler.Get());
}

std::unique_ptr<IPetDraggableBehaviour> DefaultPet::GetDraggableBehaviour() {
    return std::make_unique<PetFlipInAirDraggableBehaviour>(
        *this, socketHandler ? socketHandler->draggable.Get() : nullptr,
        dynamic_cast<PetLeftRightMovementBehaviour*>(petMovementBehaviour.get()));
}

bool DefaultPet::HasAnimator() const {
    if (!petAnimator)
        Debug::LogError(GetType().fullName + " Requires a pet animator controller component on it!", this);
    return bool(petAnimator);
}

void DefaultPet::CreateSpecificBehaviours() {
    if (HasAnimator()) CreatePlaySoundBehaviour();
}

void DefaultPet::CreatePlaySoundBehaviour() {
    allAnimationReferences.push_back(std::make_shared<PetPlayTapSoundBehaviour>(*this));
}

// What it does --------------------------------------------------------------------------------------------------------

void DefaultPet::StartMovement() {
    auto* movement = dynamic_cast<PetLeftRightMovementBehaviour*>(petMovementBehaviour.get());
    const bool walks = World::Get().random.Integer(0, 2) == 1;
    if (petMovementBehaviour) petMovementBehaviour->SetMoveSpeedValue(walks ? walkingSpeed : runningSpeed);
    currentMovementMode = walks ? MovementMode::Walking : MovementMode::Running;
    if (walks)
        PlayWalkSound();
    else
        PlayRunSound();
    if (!movement) {
        if (petMovementBehaviour) petMovementBehaviour->Move();
    } else if (auto* surface = petDraggableBehaviour ? petDraggableBehaviour->GetCurrentPlacement() : nullptr) {
        movement->Move(surface);
    } else if (auto* ground = petDraggableBehaviour ? petDraggableBehaviour->GetCurrentCollision() : nullptr) {
        movement->Move(*ground);
    } else {
        Debug::LogWarning(GetType().fullName + " no polygon or edge collider to move on!", &GetGameObject());
    }
}

void DefaultPet::PlayRandomAnimation() {
    if (allAnimationReferences.empty()) return;
    IPetAnimationBehaviour& chosen = *World::Get().random.Pick(allAnimationReferences);
    if (dynamic_cast<PetSittingStateAnimationBehaviour*>(&chosen))
        SetToSittingState();
    else if (dynamic_cast<PetSleepingStateAnimationBehaviour*>(&chosen))
        SetToSleepingState();
    else
        chosen.Start();
}

void DefaultPet::PlayJumpTrick() {
    if (currentState == StateType::Standing) {
        PlayTrick(PetTrickType::Jump);
        PlayJumpSound();
    }
    if (petTailWiggleAnimationBehaviour) petTailWiggleAnimationBehaviour->Start();
}

}  // namespace Framework::Custom
