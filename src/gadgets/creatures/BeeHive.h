#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/math/Color.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics/Collider2D.h"
#include "engine/tween/Tween.h"
#include "framework/core/ComeToRest.h"
#include "framework/sound/AudioController.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

class CharacterController;

/// A tap on it lets the bees out: they fly to the nearest face, which turns red, and home again. Whoever is carried away
/// in time leaves them confused.
class BeeHive final : public Behaviour, public IComeToRest {
public:
    /// What flies.
    Ref<Transform> beeTransform;
    /// Of a stung face. One that has any of its shares already stays as it is.
    Color color;
    Ref<ParticleSystem> beeParticleSystem, questionbeeParticleSystem;
    Ref<AudioClip> beesSound;

    void OnStart() override;
    /// The bees are at home, and the next tap counts.
    void ComeToRest() override;

private:
    void Clickable_onPointerTap();
    CharacterController* GetClosestCharacter(const std::vector<CharacterController*>& characters) const;
    void BeeHive_onPointerMoved();
    void HandleComplete();
    void ColorChangedCompleted();
    void ResetHive();
    void ForgetCharacter();
    /// Steadily.
    Tween FlyTo(Vector2 place);

    Ref<Collider2D> _clickCollider;
    Ref<CharacterController> _characterController;
    Ref<AudioController> _beesAudioController;
    bool _isOut = false;
    Tween _sting;
};

}  // namespace Framework::Custom
