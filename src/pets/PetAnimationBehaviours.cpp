/*
 * Plays what is seen of a pet's legs, mouth and tail behind the same Start and Stop. Legs are led
 * by animator triggers, the mouth by an endless tween, and the tail by a routine that alternates
 * wagging and rest.
 */
#include "pets/PetAnimationBehaviours.h"

#include "engine/tween/TransformTweens.h"

namespace Framework::Custom {

void PetFourLegsMovementAnimationBehaviour::Start() {
    _isExecuting = true;
    if (!_animator) return;
    // Read once, at the start; a mode other than Walking, None included, runs.
    if (pet.GetCurrentMovementMode() == MovementMode::Walking)
        _animator->StartWalkAnimation();
    else
        _animator->StartRunAnimation();
}

void PetFourLegsMovementAnimationBehaviour::Stop() {
    _isExecuting = false;
    if (_animator) _animator->SetToIdle();
}

PetMouthAnimationBehaviour::PetMouthAnimationBehaviour(PetBase& pet, GameObject* mouth)
    : PetBehaviour(pet), _gameObject(mouth) {
    if (mouth) _initialLocalPosition = mouth->GetTransform().GetLocalPosition();
}

void PetMouthAnimationBehaviour::Start() {
    if (!_gameObject) return;
    // Ends an earlier tween, so two never pull at the mouth together. The target counts from the
    // stored place and can't drift: 0.5 with the default -0.1 gives 0.4 at each start.
    _movement.Kill();
    _movement = TweenLocalY(_gameObject->GetTransform(), _initialLocalPosition.y + _moveBy, _moveDuration)
                    .SetLoops(Tween::kEndless, LoopMode::BackAndForth);
}

// The new values stay for later calls of Start() without arguments.
void PetMouthAnimationBehaviour::Start(float moveBy, float duration) {
    _moveBy = moveBy;
    _moveDuration = duration;
    Start();
}

void PetMouthAnimationBehaviour::Stop() {
    _movement.Kill();
    if (_gameObject) _gameObject->GetTransform().SetLocalPosition(_initialLocalPosition);
}

void PetTailWiggleAnimationBehaviour::Start() {
    if (_animator) _animator->Execute();
    if (_shouldTryToRandomStart) StartRoutine(_wiggling, Wiggle());
}

Routine PetTailWiggleAnimationBehaviour::Wiggle() {
    Random& random = World::Get().random;
    while (_shouldTryToRandomStart) {
        // Start has already set the tail going, so the first Rest comes 8 to 16 seconds later.
        co_await Seconds{random.Between(MIN_TAIL_ANIMATION_INTERVAL, MAX_TAIL_ANIMATION_INTERVAL)};
        if (_animator) _animator->Execute();
        co_await Seconds{random.Between(MIN_TAIL_TAIL_ANIMATION_DURATION, MAX_TAIL_TAIL_ANIMATION_DURATION)};
        Rest();
    }
}

void PetTailWiggleAnimationBehaviour::Rest() const {
    if (!_animator) return;
    _animator->Pause();
    _animator->Display(0, 1);
}

void PetTailWiggleAnimationBehaviour::Stop() {
    Rest();
    _shouldTryToRandomStart = false;
    StopRoutine(_wiggling);
}

}  // namespace Framework::Custom
