#pragma once

#include <optional>

#include "app/gate/IParentalGate.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

namespace Framework::Custom {

/// Asks for the year of one's birth. It never says no by itself: a wrong year can be typed anew.
class ParentalGateBirthYear : public Behaviour, public IParentalGate, public ICustomAudioMixer {
public:
    /// One digit of the year.
    struct RECORD AnswerObject {
        Ref<Text> answerText;
        /// "StartFlicker" while it waits for its digit, then "Reset".
        Ref<Animator> answerAnimation;
    };

    /// "StartWrong", "Reset" and, when it leaves, "StartClosing".
    Ref<Animator> _parentalAnimator;
    Ref<Button> _clearButton;
    Ref<Button> _closeButton;
    /// For the digits from 0 to 9.
    std::vector<Ref<Button>> _clickableButtons;
    std::vector<AnswerObject> _answerObjects;
    std::string _startFlicker = "StartFlicker";
    std::string _startClosing = "StartClosing";
    std::string _resetAnimation = "Reset";
    std::string _startWrongAnimation = "StartWrong";
    // When it is shown, for a digit, for a digit taken back, for a wrong year, when it is closed. Each may be missing.
    Ref<AudioSource> _mainAudioSource, _clickAudioSource, _deleteAudioSource, _errorAudioSource, _closeAudioSource;

    Task<bool> ShowAsync(CancellationToken cancellationToken) override;
    void SetCustomAudioMixerGroup(AudioMixerGroup* mixerGroup) override;

    void OnCreate() override;
    void OnDestroy() override;

private:
    void ClickedNumber(int digit);
    void ClearLastEnteredNumber();
    void CloseParentalGate();
    /// The year that was typed, or 0 while digits are missing.
    int GetAge() const;
    void MathOperation();
    void SubtractTry();
    void BeginAnew();
    void ChangeButtonsState(bool isOn);
    void Pass() { _answeredCorrectly = true; }
    void Leave();

    void ShowDigit(const std::string& digit);
    void Flicker();

    size_t _answerCurrentPosition = 0;
    bool _answeredCorrectly = false, _isLeaving = false;
    std::optional<CancellationSource> _cancellationTokenSource;
};

}  // namespace Framework::Custom
