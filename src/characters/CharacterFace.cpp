#include "characters/CharacterFace.h"

#include "characters/CharacterController.h"
#include "engine/core/World.h"
#include "framework/core/Debug.h"
#include "framework/managers/ManagerRunner.h"
#include "framework/sound/SoundManager.h"
#include "lighting/FlatLightStatic.h"

namespace Framework::Custom {

constexpr float kWonderLift = 0.01f;

void CharacterFace::OnCreate() {
    _characterController = GetComponentInParent<CharacterController>(Include::Inactive);
    if (currentEmotion < 0) currentEmotion = static_cast<int32_t>(CharacterEmotionType::Normal);
    // Somebody new; later the colours may be others.
    if (visualData.hair && visualData.hair->firstStart) {
        SetColor(visualData.eyebrows, visualData.eyebrowsColor);
        ResetMouthColor();
    }
    ChangeEmotion(currentEmotion, true);
    const std::string owner = _characterController ? _characterController->GetName() : GetName();
    if (!visualData.eyesClose)
        Debug::LogError("Null sprite found for ClosedEyes on Character <b>" + owner + "</b>.", this);
    if (!visualData.eyesLaugh)
        Debug::LogError("Null sprite found for LaughingEyes on Character <b>" + owner + "</b>.", this);
}

bool CharacterFace::IsSleeping() const { return _characterController && _characterController->IsSleeping(); }

// Emotions ------------------------------------------------------------------------------------------------------------

void CharacterFace::ChangeEmotion(int32_t emotionIndex, bool silent) {
    if (emotionIndex >= 0 && emotionIndex < static_cast<int32_t>(emotions.size()))
        ChangeEmotion(emotions[emotionIndex], silent);
}

void CharacterFace::ChangeEmotion(CharacterEmotionType emotionType, bool silent) {
    for (size_t i = 0; i < emotions.size(); ++i)
        if (emotions[i].type == emotionType) ChangeEmotion(emotions[i], silent);
}

void CharacterFace::ChangeEmotion(const Emotion& emotion, bool silent) {
    for (size_t i = 0; i < emotions.size(); ++i)
        if (&emotions[i] == &emotion) currentEmotion = static_cast<int32_t>(i);
    const auto show = [](const Ref<SpriteRenderer>& renderer, const Ref<Sprite>& sprite) {
        if (renderer) renderer->SetSprite(sprite);
    };
    if (visualData.eyebrows) {
        const float lift = emotion.type == CharacterEmotionType::Wonder ? kWonderLift : 0;
        visualData.eyebrows->GetTransform().SetLocalPosition({0, visualData.eyebrowsPosition + lift, 0});
    }
    show(visualData.eyebrows, emotion.eyebrows);
    show(visualData.mouthInner, emotion.mouthInner);
    show(visualData.mouthOuter, emotion.mouthOuter);
    ChangeEyes();
    if (_characterController && !silent) PlayVoice(emotion.type);
}

void CharacterFace::PlayVoice(CharacterEmotionType type) {
    const CharacterData* data = _characterController->characterData.Get();
    const size_t number = static_cast<size_t>(type);
    AudioClip* voice = data && number < data->emotionsAudio.size() ? data->emotionsAudio[number].Get() : nullptr;
    if (!voice)
        return Debug::LogWarning("No audio assigned to emotion <b>" +
                                     TypeOf<CharacterEmotionType>().GetEnumeratorText(static_cast<int64_t>(type)) +
                                     "</b> for <b>" + (data ? data->GetName() : "") + "</b> on <b>" +
                                     _characterController->GetName() + "</b>",
                                 this);
    if (auto* player = PlaySoundAt(*this, voice)) player->SetPitch(1 + _emotionSoundPitchOffset);
}

// Eyes ----------------------------------------------------------------------------------------------------------------

void CharacterFace::ChangeEyes() {
    if (tears) tears->SetEnabled(IsCrying());
    StopBlinking();
    if (IsSleeping()) return CloseEyes();
    if (currentEmotion == static_cast<int32_t>(CharacterEmotionType::Laugh)) return ChangeEyes(EyesType::Laughing);
    OpenEyes();
    StartBlinking();
}

void CharacterFace::ChangeEyes(EyesType type) {
    if (!visualData.eyes) return;
    if (type == EyesType::Default) visualData.eyes->SetSprite(visualData.eyesOpen);
    if (type == EyesType::Closed) visualData.eyes->SetSprite(visualData.eyesClose);
    if (type == EyesType::Laughing) visualData.eyes->SetSprite(visualData.eyesLaugh);
}

void CharacterFace::StartBlinking() {
    StopBlinking();
    const float pause = World::Get().random.Between(BLINK_PAUSE_MIN, BLINK_PAUSE_MAX);
    CallRepeatedly(&CharacterFace::Blink, pause, pause);
}

void CharacterFace::StopBlinking() {
    CancelCalls(&CharacterFace::OpenEyes);
    CancelCalls(&CharacterFace::Blink);
}

void CharacterFace::Blink() {
    CloseEyes();
    CallLater(&CharacterFace::OpenEyes, World::Get().random.Between(BLINK_TIME_MIN, BLINK_TIME_MAX));
    OnBlink();
    blink.Invoke();
}

// Colours -------------------------------------------------------------------------------------------------------------

void CharacterFace::SetColor(const Ref<SpriteRenderer>& renderer, Color color) {
    if (renderer) SetDayColor(*renderer, color);
}

void CharacterFace::SetHairColor(Color color, bool alsoEyebrows) {
    if (visualData.hair) visualData.hair->SetColor(color, 1);
    if (alsoEyebrows) SetColor(visualData.eyebrows, color);
}

void CharacterFace::ResetHairColor(bool alsoEyebrows) {
    if (visualData.hair) visualData.hair->SetColor(visualData.hair->GetColor(), 1);
    if (alsoEyebrows) SetColor(visualData.eyebrows, visualData.eyebrowsColor);
}

void CharacterFace::ResetFaceColors() {
    ResetHairColor(true);
    ResetMouthColor();
    ResetEyesMakeupColor();
    ResetCheeksMakeupColor();
}

Color CharacterFace::ColorProofMakeup(Color color) const {
    const auto* person = GetComponentInParent<CharacterBase>(Include::Inactive);
    return person && std::abs(color.a) < 1e-5f ? person->skinColor.WithAlpha(0) : color;
}

}  // namespace Framework::Custom
