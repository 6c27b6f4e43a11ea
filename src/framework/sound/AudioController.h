#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/core/Component.h"
#include "framework/Namespaces.h"

namespace Framework::Core {

/// Plays the sounds that the sound manager hands out: starts them later, fades them, tells when they are over.
class AudioController : public Behaviour {
public:
    /// Tells the controller.
    using Delegate = Event<AudioController*>;

    static constexpr float DESTROY_GAME_OBJECT_DELAY = 0.5f;
    static constexpr float MAX_DISTANCE = 500;
    static constexpr float SPREAD_DEGREES = 360;

    /// A play was asked for; a delayed one may still be silent.
    Delegate OnSoundStart;
    /// The clip's length, and the delay before it, have passed since a play began.
    Delegate OnSoundEnd;
    /// Destroys the object when its sound is over.
    bool DestroyWhenFinished = false;

    WIRED void Play() { Play(0.f); }
    void Play(float delay);
    void Play(AudioClip* clip, float delay = 0);
    WIRED void Stop();
    // Both start the sound if it is not playing yet. The first begins at the volume that is set.
    void FadeIn(float duration = 1);
    void FadeOut(float duration = 1);
    /// To be started as a routine of the controller.
    Routine FadeOutWithDelay(float delay, float duration = 1);

    /// The source that it drives, on the same object, or none.
    AudioSource* GetSource() const;

    // Settings of the source --------------------------------------------------------------------------------------

    bool GetLoop() const;
    void SetLoop(bool loop);
    bool IsPlaying() const;
    float GetPitch() const;
    void SetPitch(float pitch);
    /// 0 to 1.
    float GetVolume() const { return _volume; }
    void SetVolume(float volume);

    /// Whether the sound comes from where the object stands.
    bool Is3D() const;
    void Set3D(bool is3D);
    /// Moves the controller's object to the middle of another one. None is ignored.
    Transform* GetParent() const { return GetTransform().GetParent(); }
    void SetParent(Transform* parent);
    /// 1 logarithmic, 2 linear, anything else custom.
    int GetRolloff() const;
    void SetRolloff(int rolloff);
    // Between 0 and MAX_DISTANCE; any other value gives the smallest 1, or the largest.
    float GetMinDistance() const;
    void SetMinDistance(float distance);
    float GetMaxDistance() const;
    void SetMaxDistance(float distance);
    /// In degrees.
    float GetSpread() const;
    /// As a share of the full circle; 0 for what lies outside of (0, 1].
    void SetSpread(float share);

    void OnCreate() override;

private:
    enum class Fade { In, Out };
    Routine YPlay(float delay);
    Routine YFade(Fade direction, float duration);
    void StartFade(Fade direction, float duration);
    void TellEnd() { OnSoundEnd(this); }
    void DestroyFinished();

    mutable Ref<AudioSource> _source;
    float _volume = 1;
    RoutineHandle _fade;
};

}  // namespace Framework::Core
