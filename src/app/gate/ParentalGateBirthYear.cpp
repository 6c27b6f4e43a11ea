/*
 * Collects digits into slots, first to last, and checks the year as soon as the last slot is
 * filled. The slots' texts are the only store of what was typed: ShowDigit writes them and GetAge
 * reads them back. ShowAsync polls _answeredCorrectly, which Pass sets once the closing animation
 * has had its time. The close button destroys the object instead, and the wait ends as cancelled.
 * Both ways out set _isLeaving, which stops further typing.
 */
#include "app/gate/ParentalGateBirthYear.h"

#include "engine/device/Device.h"

namespace Framework::Custom {

constexpr int kGrownUp = 18, kOldest = 100;
constexpr float kLeavingSeconds = 0.9f, kWrongSeconds = 0.4f;
constexpr const char* kMissingDigit = "_";

void ParentalGateBirthYear::OnCreate() {
    if (_closeButton) _closeButton->OnClick.Add(this, &ParentalGateBirthYear::CloseParentalGate);
    if (_clearButton) _clearButton->OnClick.Add(this, &ParentalGateBirthYear::ClearLastEnteredNumber);
    // The index is the digit, so an empty entry still holds its place.
    for (size_t i = 0; i < _clickableButtons.size(); ++i)
        if (_clickableButtons[i])
            _clickableButtons[i]->OnClick.Add(this, [this, i] { ClickedNumber(static_cast<int>(i)); });
    if (_clearButton && !_clickableButtons.empty()) _clearButton->GetGameObject().SetActive(true);
}

void ParentalGateBirthYear::OnDestroy() {
    if (_cancellationTokenSource) _cancellationTokenSource->Cancel();
}

void ParentalGateBirthYear::SetCustomAudioMixerGroup(AudioMixerGroup* mixerGroup) {
    for (const auto* source :
         {&_mainAudioSource, &_clickAudioSource, &_closeAudioSource, &_deleteAudioSource, &_errorAudioSource})
        if (*source) (*source)->outputMixerGroup = mixerGroup;
}

Task<bool> ParentalGateBirthYear::ShowAsync(CancellationToken cancellationToken) {
    if (_mainAudioSource) _mainAudioSource->Play();
    if (_cancellationTokenSource) _cancellationTokenSource->Cancel();
    const CancellationToken token = _cancellationTokenSource.emplace({cancellationToken}).GetToken();
    const Ref<ParentalGateBirthYear> self = this;
    Flicker();
    while (self && !_answeredCorrectly) {
        token.ThrowIfCancelled();
        co_await NextFrame{};
    }
    if (!self) throw TaskCancelled();
    co_return true;
}

// Typing --------------------------------------------------------------------------------------------------------------

void ParentalGateBirthYear::ShowDigit(const std::string& digit) {
    if (_answerCurrentPosition >= _answerObjects.size()) return;
    const AnswerObject& slot = _answerObjects[_answerCurrentPosition];
    if (slot.answerAnimation) slot.answerAnimation->SetTrigger(_resetAnimation);
    if (slot.answerText) slot.answerText->text = digit;
}

void ParentalGateBirthYear::Flicker() {
    if (_answerCurrentPosition >= _answerObjects.size()) return;
    const AnswerObject& slot = _answerObjects[_answerCurrentPosition];
    if (slot.answerAnimation) slot.answerAnimation->SetTrigger(_startFlicker);
}

void ParentalGateBirthYear::ClickedNumber(int digit) {
    if (_isLeaving) return;
    ShowDigit(std::to_string(digit));
    // With four slots the fourth digit is typed at position 3, and the position stays there while
    // the year is checked.
    if (_answerCurrentPosition + 1 >= _answerObjects.size()) return MathOperation();
    if (_clickAudioSource) _clickAudioSource->Play();
    ++_answerCurrentPosition;
    Flicker();
}

void ParentalGateBirthYear::ClearLastEnteredNumber() {
    // Position 0 has nothing before it, and the unsigned position would wrap below it.
    if (_isLeaving || _answerCurrentPosition == 0) return;
    if (_deleteAudioSource) _deleteAudioSource->Play();
    // This slot is still empty; writing the mark again also sends the reset trigger that ends its
    // flicker.
    ShowDigit(kMissingDigit);
    --_answerCurrentPosition;
    ShowDigit(kMissingDigit);
    Flicker();
}

int ParentalGateBirthYear::GetAge() const {
    int year = 0;
    for (const AnswerObject& slot : _answerObjects) {
        const std::string digit = slot.answerText ? slot.answerText->text : kMissingDigit;
        // The mark for a missing digit is one character too, so the range test is what catches it.
        if (digit.size() != 1 || digit[0] < '0' || digit[0] > '9') return 0;
        year = year * 10 + (digit[0] - '0');
    }
    return year;
}

// What comes of it ----------------------------------------------------------------------------------------------------

void ParentalGateBirthYear::MathOperation() {
    // GetAge gives a year: in 2024 a typed 1990 makes 34 and passes, while 2010 makes 14 and
    // fails. Missing digits give 0, hence an age of 2024, which is over the limit.
    const int age = Device::Get().GetTime().GetYear() - GetAge();
    if (age < kGrownUp || age > kOldest) return SubtractTry();
    _isLeaving = true;
    if (_parentalAnimator) _parentalAnimator->SetTrigger(_startClosing);
    // The answer waits for the animation, because ParentalViewSystem destroys the gate once it has
    // it.
    CallLater(&ParentalGateBirthYear::Pass, kLeavingSeconds);
}

void ParentalGateBirthYear::SubtractTry() {
    ChangeButtonsState(false);
    if (_parentalAnimator) _parentalAnimator->SetTrigger(_startWrongAnimation);
    if (_errorAudioSource) _errorAudioSource->Play();
    CallLater(&ParentalGateBirthYear::BeginAnew, kWrongSeconds);
}

void ParentalGateBirthYear::BeginAnew() {
    // The gate may have been closed during the 0.4 seconds; a reset would then break into the
    // closing animation.
    if (_isLeaving) return;
    // The test comes before the decrement: four slots are emptied as 3, 2, 1, 0, then the position
    // wraps round to its largest value, hence the 0 below.
    for (_answerCurrentPosition = _answerObjects.size(); _answerCurrentPosition-- > 0;) ShowDigit(kMissingDigit);
    _answerCurrentPosition = 0;
    if (_parentalAnimator) _parentalAnimator->SetTrigger(_resetAnimation);
    Flicker();
    ChangeButtonsState(true);
}

void ParentalGateBirthYear::ChangeButtonsState(bool isOn) {
    for (const Ref<Button>& button : Live(_clickableButtons)) button->interactable = isOn;
    if (_clearButton) _clearButton->interactable = isOn;
}

void ParentalGateBirthYear::CloseParentalGate() {
    _isLeaving = true;
    if (_closeButton) _closeButton->interactable = false;
    if (_closeAudioSource) _closeAudioSource->Play();
    if (_parentalAnimator) _parentalAnimator->SetTrigger(_startClosing);
    CallLater(&ParentalGateBirthYear::Leave, kLeavingSeconds);
}

// Destruction runs OnDestroy, whose cancel ends ShowAsync; ParentalViewSystem::Show turns that
// into a no.
void ParentalGateBirthYear::Leave() { Object::Destroy(&GetGameObject()); }

}  // namespace Framework::Custom
