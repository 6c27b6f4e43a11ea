#pragma once

#include "characters/CharacterEmotions.h"
#include "characters/CharacterHair.h"
#include "engine/audio/AudioClip.h"
#include "engine/graphics/SpriteRenderer.h"
#include "framework/events/FrameworkEvent.h"

namespace Framework::Custom {

class CharacterController;

/// The face below a person's head: it laughs and cries, blinks now and then, and wears make-up.
class CharacterFace final : public Behaviour {
public:
    enum class EyesType { Default = 0, Closed = 1, Laughing = 2 };

    // In seconds: from one blink to the next, and how long the eyes stay shut.
    static constexpr float BLINK_PAUSE_MIN = 2, BLINK_PAUSE_MAX = 6;
    static constexpr float BLINK_TIME_MIN = 0.1f, BLINK_TIME_MAX = 0.3f;

    struct RECORD Emotion {
        CharacterEmotionType type = CharacterEmotionType::Laugh;
        Ref<Sprite> eyebrows, mouthInner, mouthOuter;
        /// Not played: the voice is that of the person's data.
        Ref<AudioClip> audio;
    };
    struct RECORD VisualData {
        Color eyebrowsColor{0.5f, 0.5f, 0.5f, 1};
        Color eyesMakeupColor, cheeksMakeupColor;
        Ref<CharacterHair> hair;
        Ref<SpriteRenderer> eyes, eyebrows, nose, eyesMakeup, cheeksMakeup;
        /// How high they sit.
        float eyebrowsPosition = 0;
        Ref<Transform> mouth;
        Ref<SpriteRenderer> mouthInner, mouthOuter;
        Color mouthColor{1, 0, 0, 1};
        Ref<Sprite> eyesOpen, eyesClose, eyesLaugh;
    };

    FrameworkEvent blink;
    Event<> OnBlink;
    VisualData visualData;
    /// Seen while the person cries.
    Ref<SpriteRenderer> tears;
    /// The place in `emotions` of the one that is shown.
    int32_t currentEmotion = -1;
    /// In the order of their types.
    std::vector<Emotion> emotions;

    bool IsSleeping() const;
    bool IsCrying() const { return currentEmotion == static_cast<int32_t>(CharacterEmotionType::Cry); }

    /// By its place in the list; others are ignored. Silent ones come without the voice.
    WIRED void ChangeEmotion(int32_t emotionIndex, bool silent);
    /// All of that type, one after another.
    void ChangeEmotion(CharacterEmotionType emotionType, bool silent);
    void ChangeEmotion(const Emotion& emotion, bool silent);
    /// Says it without showing it.
    void PlayVoice(CharacterEmotionType type);
    /// Voices sound that much higher.
    void SetEmotionPitchOffset(float offset) { _emotionSoundPitchOffset = offset; }

    // Eyes -----------------------------------------------------------------------------------------------------------

    /// As the emotion and the hour want them.
    void ChangeEyes();
    void ChangeEyes(EyesType type);
    WIRED void StartBlinking();
    WIRED void StopBlinking();
    WIRED void Blink();
    WIRED void CloseEyes() { ChangeEyes(EyesType::Closed); }
    WIRED void OpenEyes() { ChangeEyes(EyesType::Default); }

    // Colours. A colour that can't be seen fades from and to the skin's. -----------------------------------------------

    WIRED void SetHairColor(Color color, bool alsoEyebrows);
    WIRED void ResetHairColor(bool alsoEyebrows);
    WIRED void SetMouthColor(Color color) { SetColor(visualData.mouthOuter, color); }
    WIRED void ResetMouthColor() { SetMouthColor(visualData.mouthColor); }
    WIRED void SetEyesMakeupColor(Color color) { SetColor(visualData.eyesMakeup, ColorProofMakeup(color)); }
    WIRED void ResetEyesMakeupColor() { SetEyesMakeupColor({}); }
    WIRED void SetCheeksMakeupColor(Color color) { SetColor(visualData.cheeksMakeup, ColorProofMakeup(color)); }
    WIRED void ResetCheeksMakeupColor() { SetCheeksMakeupColor({}); }
    WIRED void ResetFaceColors();
    Color ColorProofMakeup(Color color) const;
    static void SetColor(const Ref<SpriteRenderer>& renderer, Color color);

    void OnCreate() override;

private:
    Ref<CharacterController> _characterController;
    float _emotionSoundPitchOffset = 0;
};

}  // namespace Framework::Custom
