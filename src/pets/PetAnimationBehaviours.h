#pragma once

#include "engine/tween/Tween.h"
#include "pets/PetAnimator.h"
#include "pets/PetBehaviour.h"
#include "rules/animators/ActionBaseAnimator.h"

namespace Framework::Custom {

/// Moves the legs while the pet goes somewhere.
class PetFourLegsMovementAnimationBehaviour : public PetBehaviour, public IPetAnimationBehaviour {
public:
    PetFourLegsMovementAnimationBehaviour(PetBase& pet, PetAnimator* animator)
        : PetBehaviour(pet), _animator(animator) {}

    void Start() override;
    void Stop() override;
    bool IsExecuting() const override { return _isExecuting; }

private:
    Ref<PetAnimator> _animator;
    bool _isExecuting = false;
};

/// Moves the mouth up and down: it eats, or says something.
class PetMouthAnimationBehaviour : public PetBehaviour, public IPetAnimationBehaviour {
public:
    PetMouthAnimationBehaviour(PetBase& pet, GameObject* mouth);

    void Start() override;
    /// From now on so far, and in so many seconds.
    void Start(float moveBy, float duration);
    void Stop() override;
    bool IsExecuting() const override { return _movement.IsPlaying(); }

private:
    Ref<GameObject> _gameObject;
    Vector2 _initialLocalPosition;
    float _moveBy = -0.1f, _moveDuration = 0.2f;
    Tween _movement;
};

/// Wags a tail that is a row of pictures: at once, and then now and then.
class PetTailWiggleAnimationBehaviour : public PetBehaviour, public IPetAnimationBehaviour {
public:
    // Seconds.
    static constexpr float MIN_TAIL_ANIMATION_INTERVAL = 5, MAX_TAIL_ANIMATION_INTERVAL = 10;
    static constexpr float MIN_TAIL_TAIL_ANIMATION_DURATION = 3, MAX_TAIL_TAIL_ANIMATION_DURATION = 6;

    PetTailWiggleAnimationBehaviour(PetBase& pet, ActionBaseAnimator* animator)
        : PetBehaviour(pet), _animator(animator) {}

    void SetShouldTryToRandomStart(bool should) { _shouldTryToRandomStart = should; }

    void Start() override;
    void Stop() override;
    bool IsExecuting() const override { return _animator && _animator->IsOn(); }

private:
    Routine Wiggle();
    void Rest() const;

    Ref<ActionBaseAnimator> _animator;
    bool _shouldTryToRandomStart = true;
    RoutineHandle _wiggling;
};

class PetPlayTapSoundBehaviour : public PetBehaviour, public IPetAnimationBehaviour {
public:
    explicit PetPlayTapSoundBehaviour(PetBase& pet) : PetBehaviour(pet) {}

    void Start() override { pet.PlayTapSound(); }
    void Stop() override { pet.StopTapSound(); }
    bool IsExecuting() const override { return false; }
};

}  // namespace Framework::Custom
