/*
 * Shows two numbers and takes the first unforgiven tap as the answer to their sum. Taps and the
 * close button only record state, which ShowAsync reads through GetAnswer once a frame until there
 * is an answer, the object goes or the token is cancelled. The sum is drawn in OnCreate and stays
 * the same for the life of the object.
 */
#include "app/gate/ParentalGate.h"

#include "engine/core/World.h"
#include "engine/ui/Image.h"
#include "engine/ui/WidgetTweens.h"

namespace Framework::Custom {

constexpr int kLargestSum = 9;
constexpr float kFlashSeconds = 0.5f;
constexpr Color kWrongNumber(1, 0, 0, 1);

void ParentalGate::OnCreate() {
    for (size_t i = 0; i < _buttons.size(); ++i)
        if (_buttons[i]) _buttons[i]->OnClick.Add(this, [this, i] { ClickedNumber(static_cast<int>(i)); });
    if (_closeButton) _closeButton->OnClick.Add(this, &ParentalGate::CloseParentalGate);
    _flashes.resize(_buttons.size());
    _sum = MathOperation();
}

void ParentalGate::OnDestroy() {
    if (_cancellationTokenSource) _cancellationTokenSource->Cancel();
}

int ParentalGate::MathOperation() {
    Random& random = World::Get().random;
    // The second bound is 10 - a, so a large first number leaves a small second one: a = 6 gives
    // the bounds 1 and 4.
    const int a = random.Integer(1, kLargestSum), b = random.Integer(1, kLargestSum + 1 - a);
    const std::array numbers = {a, b};
    for (size_t i = 0; i < std::min(_numberTexts.size(), numbers.size()); ++i)
        if (_numberTexts[i]) _numberTexts[i]->text = std::to_string(numbers[i]);
    return a + b;
}

void ParentalGate::ClickedNumber(int index) {
    if (auto* animator = _buttons[static_cast<size_t>(index)]->GetComponent<Animator>()) animator->SetTrigger("Tapped");
    _numbers.push_back(index + 1);
    // With a sum of 7 and one allowed mistake, a 3 is erased and leaves 0 mistakes; a 4 after it
    // stays in front, and GetAnswer says no.
    if (_numbers.front() == _sum || allowedMistakes < 1) return;
    std::erase(_numbers, index + 1);
    SubtractTry(index);
}

void ParentalGate::SubtractTry(int index) {
    --allowedMistakes;
    auto* image = _buttons[static_cast<size_t>(index)]->GetComponent<Image>();
    if (!image) return;
    Tween& flash = _flashes[static_cast<size_t>(index)];
    // A tween still running from an earlier tap would go on changing the colour.
    flash.Kill();
    image->color = kWrongNumber;
    flash = TweenColor(*image, Color::white, kFlashSeconds).SetEase(Ease::Linear);
}

void ParentalGate::CloseParentalGate() {
    _numbers.clear();
    _isClosed = true;
}

std::optional<bool> ParentalGate::GetAnswer() const {
    // Comes first, so a number tapped after closing can't turn the answer into a yes.
    if (_isClosed) return false;
    if (_numbers.empty()) return {};
    return _numbers.front() == _sum;
}

Task<bool> ParentalGate::ShowAsync(CancellationToken cancellationToken) {
    if (_cancellationTokenSource) _cancellationTokenSource->Cancel();
    const CancellationToken token = _cancellationTokenSource.emplace({cancellationToken}).GetToken();
    const Ref<ParentalGate> self = this;
    while (self && !GetAnswer()) {
        token.ThrowIfCancelled();
        co_await NextFrame{};
    }
    // The object may go between two frames; GetAnswer below would then touch a dead one.
    if (!self) throw TaskCancelled();
    // Read before the delay, so that taps during the animation don't change it.
    const bool isPassed = *GetAnswer();
    if (_leavingSeconds > 0) {
        if (_parentalAnimator) _parentalAnimator->SetTrigger(isPassed ? "StartOpening" : "StartClosing");
        co_await Delay(_leavingSeconds, token);
    }
    co_return isPassed;
}

}  // namespace Framework::Custom
