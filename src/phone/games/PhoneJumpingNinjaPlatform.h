#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "parts/ParticleSystemEntity.h"
#include "rules/actions/ActionAudioControl.h"

namespace Framework::Custom {

class PhoneJumpingNinja;

/// Where the frog can land.
class PhoneJumpingNinjaPlatform final : public Behaviour {
public:
    /// Carries, breaks a moment later, throws the frog off. The numbers are stored.
    enum class PlatformType { Normal = 0, Weak = 1, Prohibited = 2 };

    static constexpr float TIME_BONUS_CONST = 0.3f;  // seconds, for each safe landing

    PlatformType currentPlatformType = PlatformType::Normal;
    Ref<SpriteRenderer> platformSpriteRenderer;
    // What a landing looks and sounds like, for each type.
    std::vector<Ref<ParticleSystemEntity>> landingParticleEntitys;
    std::vector<Ref<Actions::ActionAudioControl>> landingAudioControls;

    PlatformType RandomizePlatform(bool cantBeProhibited);
    void ForceChangeToNormal();
    void CharacterLandedOnMe();

    void OnCreate() override;

private:
    void ResetPlatform();
    void ChangeToCurrentPlatformType();
    void Break();

    Ref<ParticleSystemEntity> _currentParticleSystemEntity;
    Ref<Actions::ActionAudioControl> _currentAudioControl;
    Ref<PhoneJumpingNinja> _phoneJumpingNinja;
};

}  // namespace Framework::Custom
