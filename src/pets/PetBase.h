#pragma once

#include "framework/events/FrameworkEvent.h"
#include "framework/sound/SoundManager.h"
#include "pets/PetAbilities.h"
#include "pets/PetDefaultBehaviourSequencer.h"
#include "pets/PetDirtPositionsByState.h"
#include "touch/sockets/ItemTraits.h"

namespace Framework::Custom {

/// What all pets have: a body, sounds, places for what they wear and carry, and an object for each ability.
class PetBase : public Behaviour, public IPet {
public:
    static constexpr int MIN_RANDOM_ANIMATIONS_INTERVAL = 5;
    static constexpr int MAX_RANDOM_ANIMATIONS_INTERVAL = 10;

    // What it tells, first in code and then to designers.
    Event<MovementMode> OnStartedMoving;
    Event<> OnStoppedMoving;
    Event<StateType> OnStateChanged;
    Event<> OnGotDirty, OnGotClean;
    Event<PetTrickType> OnTrickStarted;
    Event<> OnTrickEnded;
    FrameworkEvent StartedMoving, StoppedMoving, StateChanged, GotDirty, GotClean, TrickStarted, TrickEnded;

    /// Any of them answers a tap.
    std::vector<Ref<AudioClip>> tapSounds;
    // The first three go on and on.
    Ref<AudioClip> sleepAudioClip, runAudioClip, walkAudioClip, jumpAudioClip;
    /// In front of it, at the height of its feet: where it looks whether the ground goes on.
    Ref<Transform> collisionDetector;
    // Its body. The eyelids are shown while the eyes are shut; the mouth, its accessory and the neck hold sockets.
    Ref<GameObject> head, leftEyelid, rightEyelid, mouth, mouthAccessory, neck, tail, body;
    Ref<GameObject> backRightLeg, backLeftLeg, frontRightLeg, frontLefttLeg;
    std::vector<PetDirtPositionsByState> dirtGameObjects;

    StateType GetCurrentState() const { return currentState; }
    MovementMode GetCurrentMovementMode() const { return currentMovementMode; }
    Transform* GetCollisionDetector() const { return collisionDetector.Get(); }
    Socket* GetMouthSocket() const { return mouthSocket.Get(); }

    /// Leaves what it does, and does this.
    WIRED virtual void ChangeState(StateType newState) = 0;

    // What it can do ------------------------------------------------------------------------------------------------

    WIRED virtual void StartMovement() = 0;
    WIRED virtual void StopMovement() = 0;
    WIRED virtual void StartMovementAnimation() = 0;
    WIRED virtual void StopMovementAnimation() = 0;
    /// Something that it does of its own accord.
    WIRED virtual void PlayRandomAnimation() = 0;
    WIRED virtual void PlayTrick(PetTrickType trick);
    WIRED virtual void StopTrick();
    WIRED virtual void PlayMouthAnimation();
    WIRED virtual void StopMouthAnimation();
    /// Does what comes after what the last tap made it do.
    WIRED void PlayNextTapSequence();

    // How it looks --------------------------------------------------------------------------------------------------

    WIRED void OpenEyes() { ShowEyelids(false); }
    WIRED void CloseEyes() { ShowEyelids(true); }
    WIRED virtual void SetDirty();
    WIRED virtual void SetClean();
    /// Fits its touch area to its pictures.
    WIRED virtual void CalculateColliders() = 0;

    // What it wears and carries -------------------------------------------------------------------------------------

    /// Whether it takes things into its mouth.
    WIRED virtual void EnableMouth();
    WIRED virtual void DisableMouth();
    WIRED virtual void SetNeckAccessory(GameObject* object);
    WIRED virtual void SetMouthAccessory(GameObject* object);
    // Everything there falls down.
    WIRED virtual void RemoveNeckAccessory(GameObject* object);
    WIRED virtual void RemoveMouthAccessory(GameObject* object);

    // Its sounds ----------------------------------------------------------------------------------------------------

    WIRED void PlayTapSound();
    WIRED void PlaySleepSound() { PlayOwn(sleepSoundAudioController, sleepAudioClip, true); }
    WIRED void PlayWalkSound() { PlayOwn(walkSoundAudioController, walkAudioClip, true); }
    WIRED void PlayRunSound() { PlayOwn(runSoundAudioController, runAudioClip, true); }
    WIRED void PlayJumpSound() { PlayOwn(jumpSoundAudioController, jumpAudioClip, false); }
    WIRED void StopTapSound() { StopOwn(tapSoundAudioController); }
    WIRED void StopSleepSound() { StopOwn(sleepSoundAudioController); }
    WIRED void StopWalkSound() { StopOwn(walkSoundAudioController); }
    WIRED void StopRunSound() { StopOwn(runSoundAudioController); }
    WIRED void StopJumpSound() { StopOwn(jumpSoundAudioController); }
    /// All but the answer to a tap.
    WIRED void StopAllSounds();

    /// Bodies name their parts alike: "left eyelid", "front right leg", "detector".
    void OnReset() override;
    void OnCreate() override;
    /// A wind takes it along.
    void OnTriggerEnter(Collider2D& other) override;

protected:
    void FindSockets();

    std::unique_ptr<IPetMovementBehaviour> petMovementBehaviour;
    std::unique_ptr<IPetAnimationBehaviour> petMovementAnimationBehaviour, petMouthAnimationBehaviour;
    std::unique_ptr<IPetStateBehaviour> petStateBehaviour;
    std::unique_ptr<IPetBlinkBehaviour> petBlinkBehaviour;
    std::unique_ptr<IPetDirtBehaviour> petDirtBehaviour;
    std::unique_ptr<IPetTricksBehaviour> petTrickBehaviour;
    std::unique_ptr<IPetDraggableBehaviour> petDraggableBehaviour;
    std::unique_ptr<IPetSocketBehaviour> petSocketBehaviour;

    StateType currentState = StateType::Standing;
    MovementMode currentMovementMode = MovementMode::None;
    Ref<Socket> mouthSocket, mouthAccessorySocket, neckAccessorySocket;

private:
    void ShowEyelids(bool show);
    /// Gets a voice for that clip, if it has none yet, and sounds unless it does so already.
    void PlayOwn(Ref<AudioController>& controller, const Ref<AudioClip>& clip, bool loops);
    static void StopOwn(const Ref<AudioController>& controller);
    static void Wear(Socket* socket, GameObject* object);

    Ref<AudioController> tapSoundAudioController, sleepSoundAudioController, runSoundAudioController,
        jumpSoundAudioController, walkSoundAudioController;
    std::unique_ptr<PetDefaultBehaviourSequencer> petTapStateBehaviourSequencer;
};

}  // namespace Framework::Custom
