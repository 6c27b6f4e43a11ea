#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/physics/Rigidbody2D.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// The puck of an air hockey table: it leaps off everything named "pusherCollider", and is kept away from everything with
/// "SideEffector" in its name.
class AirHokeyPuck : public Behaviour {
public:
    /// Any of them but the last is heard when a pusher hits it.
    std::vector<Ref<AudioClip>> audioClips;
    Ref<AudioSource> hitAudioSource, slideAudioSource;
    /// Its own one when none is given.
    UNSAVED Ref<Rigidbody2D> rigidbody2d;

    /// A unit long, from the other one to the puck; none where they are in one place.
    Vector2 GetDirection(const Transform& other) const;
    void PlayRandomSound();
    /// The faster it slides, the louder.
    void CalculateSoundVolumeByVelocity();
    void SetSlideVolume(float value);
    WIRED void PlaySlideSound();
    WIRED void StopSlideSound();

    void OnStart() override;
    void OnUpdate() override;
    void OnCollisionEnter(const Collision2D& collision) override;
    void OnCollisionStay(const Collision2D& collision) override;
};

}  // namespace Framework::Custom
