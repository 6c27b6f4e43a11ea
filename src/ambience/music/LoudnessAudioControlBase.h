#pragma once

#include "framework/events/FrameworkEvent.h"
#include "framework/sound/AudioController.h"

namespace Framework::Custom {

/// Plays a piece of music and tells how loud it is at the moment: as a band between its quietest and its loudest
/// moments, or as silence. Lights and dancers follow that.
class LoudnessAudioControlBase : public Behaviour {
public:
    struct RECORD LoudnessInterval {
        FrameworkEvent LoudnessReachedInterval;
        /// From x to y. Follows from the clip.
        Vector2 intervalLimit;
    };

    /// How many values are measured at a time.
    static constexpr int CONST_sampleDataLength = 1024;

    /// Seconds from one measurement to the next.
    float coolDown = 0.1f;
    /// The bands, the quietest first.
    std::vector<LoudnessInterval> loudnessIntervals;
    Ref<AudioClip> audioClip;

    // How it is played. Changes count from the next start of the room.
    float volume = 0;  // without effect: music is as loud as it was made
    bool loop = false;
    bool is3D = false;
    /// From where it sounds; from here unless another is given.
    Ref<Transform> sourceParent;

    Event<> OnSoundStart, OnSoundStop, OnSilentSound;
    /// Tells which band.
    Event<int> OnLoudnessReachedInterval;
    FrameworkEvent Started, Stopped, SilentSound;

    /// It plays. A room that was left in the middle of the music begins it anew.
    bool isOn = false;
    // Of the clip's quietest and loudest moments.
    float minLoudness = 0, maxLoudness = 0;

    /// The sound that comes next.
    WIRED void SetAudioClip(AudioClip* clip);
    WIRED virtual void StartSound();
    WIRED virtual void StopSound();

    /// The mean of what is heard from that sample on.
    float GetLoudness(int timeSample);
    /// Of what is heard now.
    float GetLoudness();
    void SortLoudnessToInterval(float loudness);

    void OnStart() override;

protected:
    virtual void LoudnessSorted(int index);
    virtual void LoudnessIsZero();

private:
    AudioSource* GetSource() const { return audioController ? audioController->GetSource() : nullptr; }
    /// Finds the bands as soon as the clip has been measured. False until then.
    bool FindBands();
    void SetMinMaxLoudness();
    void CalculateIntervals();
    void SoundStopped();
    Routine SoundPlaying();

    Ref<AudioController> audioController;
    bool _hasBands = false;
};

}  // namespace Framework::Custom
