#include "characters/CharacterSoundModules.h"

#include "characters/CharacterController.h"
#include "engine/core/World.h"

namespace Framework::Custom {

void CharacterSnoringModule::Setup(CharacterController& characterController) {
    _characterController = &characterController;
    RandomIntervalAudioModule::Setup(nullptr, &characterController.GetTransform());
}

SoundManager::SnoringSoundType CharacterSnoringModule::GetSnoringSoundType() const {
    using Type = SoundManager::SnoringSoundType;
    const CharacterAge age = _characterController->GetAge();
    if (age == CharacterAge::Baby) return Type::Babies;
    return static_cast<Type>(static_cast<int>(age) * 2 + static_cast<int>(_characterController->GetGender()));
}

AudioClip* CharacterSnoringModule::GetRandomAudioClip(const SoundManager& soundManager) const {
    const auto snores = soundManager.GetSnoreSoundData(GetSnoringSoundType());
    if (snores.empty()) return nullptr;
    return snores[World::Get().random.Integer(0, static_cast<int>(snores.size()) - 1)].clip.Get();
}

void CharacterSnoringModule::PlaySound() {
    const auto* sounds = FindManager<SoundManager>();
    if (sounds && _characterController) audioClip = GetRandomAudioClip(*sounds);
    RandomIntervalAudioModule::PlaySound();
}

void CharacterFartingModule::Setup(CharacterController& characterController) {
    RandomIntervalAudioModule::Setup(nullptr, &characterController.GetTransform());
}

void CharacterFartingModule::PlaySound() {
    if (const auto* sounds = FindManager<SoundManager>()) audioClip = sounds->GetFartingSoundData().audioClip;
    RandomIntervalAudioModule::PlaySound();
}

}  // namespace Framework::Custom
