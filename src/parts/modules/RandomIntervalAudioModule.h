#pragma once

#include "engine/core/Routine.h"
#include "framework/events/FrameworkEvent.h"
#include "framework/managers/ManagerRunner.h"
#include "framework/sound/AudioController.h"

namespace Framework::Custom {

/// Plays a sound now and then: somebody snores, a parrot chatters. It goes on while its owner is switched off, and ends
/// with it.
struct RECORD RandomIntervalAudioModule {
    Event<> OnExecuteStarted, OnExecuteEnded;
    FrameworkEvent ExecuteStarted, ExecuteEnded;
    /// How often of a hundred times the sound comes when its time is there.
    float playPercentage = 50;
    /// In seconds.
    float playSoundInterval = 5;

    UNSAVED Ref<AudioClip> audioClip;
    UNSAVED Ref<Transform> target;
    UNSAVED Ref<AudioController> audioController;
    UNSAVED Ref<ManagerRunner> managerRunner;

    RandomIntervalAudioModule() = default;
    virtual ~RandomIntervalAudioModule();
    /// Takes over what is stored. Who listens stays.
    RandomIntervalAudioModule& operator=(const RandomIntervalAudioModule& other);

    /// The sound comes from where the target is. To be called first.
    void Setup(AudioClip* audioClip, Transform* target);
    virtual void StartPlaying();
    virtual void StopPlaying();
    virtual void PlaySound();
    virtual void StopSound();

private:
    Routine PlayNowAndThen();
    void EndSound();

    RoutineHandle _routine;
    Subscription _end;
};

}  // namespace Framework::Custom
