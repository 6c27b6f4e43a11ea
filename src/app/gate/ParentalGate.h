#pragma once

#include <optional>

#include "app/gate/IParentalGate.h"
#include "engine/animation/Animator.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

namespace Framework::Custom {

/// Asks for the sum of two numbers. Whoever can add passes.
class ParentalGate : public Behaviour, public IParentalGate {
public:
    /// For the numbers from 1 on. Each has an image and may have an animator.
    std::vector<Ref<Button>> _buttons;
    /// Show the two numbers.
    std::vector<Ref<Text>> _numberTexts;
    Ref<Button> _closeButton;
    /// So many wrong numbers turn red and are forgiven; the next one closes the gate.
    int32_t allowedMistakes = 0;

    /// Plays "StartOpening" for a grown-up and "StartClosing" for everyone else.
    Ref<Animator> _parentalAnimator;
    /// The answer waits so long for that.
    float _leavingSeconds = 0;

    Task<bool> ShowAsync(CancellationToken cancellationToken) override;

    void OnCreate() override;
    void OnDestroy() override;

private:
    /// Answers the sum of the numbers that it shows.
    int MathOperation();
    void ClickedNumber(int index);
    void SubtractTry(int index);
    void CloseParentalGate();
    /// Whether a grown-up has passed, once that is known.
    std::optional<bool> GetAnswer() const;

    int _sum = 0;
    std::vector<int> _numbers;  // picked and not forgiven: the first one counts
    bool _isClosed = false;
    std::vector<Tween> _flashes;
    std::optional<CancellationSource> _cancellationTokenSource;
};

}  // namespace Framework::Custom
