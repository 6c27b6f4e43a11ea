#include "phone/games/PhoneJumpingNinjaPlatform.h"

#include "engine/tween/TransformTweens.h"
#include "phone/games/PhoneJumpingNinja.h"

namespace Framework::Custom {

constexpr float kBreakSeconds = 1, kBreakDegrees = 10;
constexpr int kBreakVibrations = 20;

void PhoneJumpingNinjaPlatform::OnCreate() { _phoneJumpingNinja = GetComponentInParent<PhoneJumpingNinja>(); }

PhoneJumpingNinjaPlatform::PlatformType PhoneJumpingNinjaPlatform::RandomizePlatform(bool cantBeProhibited) {
    currentPlatformType = static_cast<PlatformType>(World::Get().random.Integer(0, cantBeProhibited ? 2 : 3));
    ResetPlatform();
    ChangeToCurrentPlatformType();
    return currentPlatformType;
}

void PhoneJumpingNinjaPlatform::ForceChangeToNormal() {
    currentPlatformType = PlatformType::Normal;
    ResetPlatform();
    ChangeToCurrentPlatformType();
}

void PhoneJumpingNinjaPlatform::ResetPlatform() {
    KillTweens(GetTransform());
    GetTransform().SetLocalAngle(0);
    if (_currentParticleSystemEntity) _currentParticleSystemEntity->StopAndClear();
    if (_currentAudioControl) _currentAudioControl->Revert();
}

void PhoneJumpingNinjaPlatform::ChangeToCurrentPlatformType() {
    if (!_phoneJumpingNinja) return;  // nothing of the game is seen yet
    for (const auto& look : _phoneJumpingNinja->platforms)
        if (look.type == currentPlatformType && platformSpriteRenderer)
            platformSpriteRenderer->SetSprite(look.platformSprite);
    const auto index = static_cast<size_t>(currentPlatformType);
    _currentParticleSystemEntity = index < landingParticleEntitys.size() ? landingParticleEntitys[index] : nullptr;
    _currentAudioControl = index < landingAudioControls.size() ? landingAudioControls[index] : nullptr;
}

void PhoneJumpingNinjaPlatform::CharacterLandedOnMe() {
    if (!_phoneJumpingNinja) return;
    if (_currentParticleSystemEntity) _currentParticleSystemEntity->Play();
    if (_currentAudioControl) _currentAudioControl->Execute();
    if (currentPlatformType == PlatformType::Prohibited) return _phoneJumpingNinja->CharacterFell();
    if (currentPlatformType == PlatformType::Weak) {
        _phoneJumpingNinja->WillFallUnlessJumps();
        ShakeRotation(GetTransform(), {0, 0, kBreakDegrees}, kBreakSeconds, kBreakVibrations)
            .OnComplete(this, &PhoneJumpingNinjaPlatform::Break);
    }
    _phoneJumpingNinja->SetScore(_phoneJumpingNinja->GetScore() + 1);
    _phoneJumpingNinja->AddToTimeLeft(TIME_BONUS_CONST);
}

void PhoneJumpingNinjaPlatform::Break() {
    if (platformSpriteRenderer) platformSpriteRenderer->SetSprite(nullptr);
}

}  // namespace Framework::Custom
