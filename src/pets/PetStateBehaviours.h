#pragma once

#include "pets/PetAnimator.h"
#include "pets/PetBehaviour.h"

namespace Framework::Custom {

/// How a pet's body looks in one of its states.
class PetBaseStateAnimationBehaviour : public IPetAnimationBehaviour {
public:
    PetBaseStateAnimationBehaviour(PetAnimator* animator, StateType state) : animator(animator), _state(state) {}

    StateType GetState() const { return _state; }
    void SetState(StateType state) { _state = state; }

    void Start() override {}
    void Stop() override {}
    bool IsExecuting() const override { return false; }

protected:
    Ref<PetAnimator> animator;

private:
    StateType _state;
};

class PetStandingStateAnimationBehaviour : public PetBaseStateAnimationBehaviour {
public:
    explicit PetStandingStateAnimationBehaviour(PetAnimator* animator)
        : PetBaseStateAnimationBehaviour(animator, StateType::Standing) {}
    void Start() override {
        if (animator) animator->SetToIdle();
    }
};

class PetSittingStateAnimationBehaviour : public PetBaseStateAnimationBehaviour {
public:
    explicit PetSittingStateAnimationBehaviour(PetAnimator* animator)
        : PetBaseStateAnimationBehaviour(animator, StateType::Sitting) {}
    void Start() override {
        if (animator) animator->StartSitAnimation();
    }
    void Stop() override {
        if (animator) animator->SetToIdle();
    }
};

class PetSleepingStateAnimationBehaviour : public PetBaseStateAnimationBehaviour {
public:
    explicit PetSleepingStateAnimationBehaviour(PetAnimator* animator)
        : PetBaseStateAnimationBehaviour(animator, StateType::Sleeping) {}
    void Start() override {
        if (animator) animator->StartSleepAnimation();
    }
    void Stop() override {
        if (animator) animator->SetToIdle();
    }
};

class PetDraggedStateAnimationBehaviour : public PetBaseStateAnimationBehaviour {
public:
    explicit PetDraggedStateAnimationBehaviour(PetAnimator* animator)
        : PetBaseStateAnimationBehaviour(animator, StateType::Dragged) {}
    void Start() override {
        if (animator) animator->StartDragAnimation();
    }
    void Stop() override {
        if (animator) animator->SetToIdle();
    }
};

/// Looks as its state says.
class PetStateBehaviour : public PetBehaviour, public IPetStateBehaviour {
public:
    using StateAnimations = std::vector<std::shared_ptr<PetBaseStateAnimationBehaviour>>;

    PetStateBehaviour(PetBase& pet, StateAnimations animations)
        : PetBehaviour(pet), _petStateAnimationBehaviours(std::move(animations)) {}

    void Update() override {
        const auto found = std::ranges::find(_petStateAnimationBehaviours, pet.GetCurrentState(),
                                             [](const auto& a) { return a->GetState(); });
        if (found != _petStateAnimationBehaviours.end()) (*found)->Start();
    }

private:
    StateAnimations _petStateAnimationBehaviours;
};

}  // namespace Framework::Custom
