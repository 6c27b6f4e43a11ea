#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMixerGroup.h"
#include "engine/core/Component.h"

namespace Engine {

/// How a positional sound fades between its minimum and maximum distance.
enum class AudioRolloff {
    Logarithmic,  // halves with each doubling of the distance, and stays as it is behind the maximum
    Linear,       // down to silence at the maximum
    Custom,       // as linear
};

/// Plays one clip at a time. It answers alike with and without a sound device: what is playing, and where in the clip,
/// follows from the world's real time.
class AudioSource : public Behaviour {
public:
    /// From the start; what still sounds from the last time rings out. Does nothing without a clip, while switched off
    /// and on an inactive object.
    WIRED void Play();
    /// The same from a later moment. A clip that loops may have gone round many times by then.
    void PlayFrom(double seconds);
    /// What is heard from both sides, as music and rain are, fades away; anything else is silent at once.
    WIRED void Stop();
    /// False after the end of a clip that does not loop.
    bool IsPlaying() const;
    /// Samples of each channel from the start of the clip.
    int GetSamplePosition() const;

    DESIGNED Ref<AudioClip> GetClip() const { return _clip; }
    /// Another clip stops the one that is playing.
    WIRED void SetClip(Ref<AudioClip> clip);
    /// 0 to 1.
    DESIGNED float GetVolume() const { return _volume; }
    WIRED void SetVolume(float volume);
    DESIGNED bool GetLoop() const { return _loop; }
    WIRED void SetLoop(bool loop);
    /// Speed and height together, 0 to 3; at 0 the sound stands still.
    DESIGNED float GetPitch() const { return _pitch; }
    WIRED void SetPitch(float pitch);

    DESIGNED bool mute = false;
    /// Plays each time the source comes to be enabled and active.
    DESIGNED bool playOnWake = false;
    /// The pitch of this time: a clip may be a little higher or lower each time.
    float GetHeardPitch() const { return _pitch * _variation; }
    /// The group whose volume counts too.
    DESIGNED Ref<AudioMixerGroup> outputMixerGroup;

    /// From 0, heard everywhere alike, to 1, heard from where the object stands.
    DESIGNED float spatialBlend = 0;
    /// Up to the minimum distance a positional sound is at its loudest. Depth does not count, so the listener may sit
    /// on the camera.
    DESIGNED float minDistance = 1;
    DESIGNED float maxDistance = 500;
    DESIGNED AudioRolloff rolloffMode = AudioRolloff::Logarithmic;
    /// How wide a positional sound is, from 0, a point at its side, to 360 degrees, all around the listener.
    DESIGNED float spread = 0;
    /// -1 left to 1 right, as far as the sound is not positional.
    DESIGNED float stereoPan = 0;

    // Kept for content and saves; without effect.
    DESIGNED bool bypassEffects = false;
    DESIGNED bool bypassListenerEffects = false;
    DESIGNED bool bypassReverbZones = false;
    DESIGNED int priority = 128;
    DESIGNED float reverbZoneMix = 1;
    DESIGNED float dopplerLevel = 1;

    void OnEnable() override;
    void OnDisable() override;

private:
    /// Samples played since the start, not wrapped.
    double GetProgress() const;
    /// Counts from here on with new settings.
    void Rebase();

    Ref<AudioClip> _clip;
    float _volume = 1;
    float _pitch = 1;
    float _variation = 1;  // of this time's pitch
    bool _loop = false;

    bool _isStarted = false;
    double _progress = 0;  // samples played at that time
    double _since = 0;     // real time of the world
};

}  // namespace Engine
