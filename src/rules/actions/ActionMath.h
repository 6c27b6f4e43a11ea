#pragma once

#include <optional>

#include "framework/core/Randomizer.h"
#include "framework/events/FrameworkEvent.h"
#include "rules/ActionBase.h"

namespace Framework::Actions {

/// Works with two numbers. Others ask for the result.
class ActionMath final : public ActionBase {
public:
    // The numbers of both are stored.
    enum class MathOperation { Add = 0, Substract = 1, Multiply = 2, Divide = 3, Mod = 4 };
    enum class ResultRounding { None = 0, Floor = 1, Ceil = 2 };

    MathOperation operation = MathOperation::Add;
    ResultRounding rounding = ResultRounding::None;
    /// Draws no number twice before all have come.
    bool checkWhenGeneratingRandom = false;
    FrameworkEvent OnExecuted, OnReverted;

    void Execute() override;
    /// The result becomes 0.
    void Revert() override;
    WIRED void SetOperationIndex(int32_t index) { operation = static_cast<MathOperation>(index); }
    WIRED void SetFirstValue(float value) { _firstValue = value; }
    WIRED void SetSecondValue(float value) { _secondValue = value; }
    WIRED float GetLastResult() { return _result; }
    /// Without rounding it, and without a word.
    WIRED void Compute();
    WIRED void Round();
    /// Up to, but without, the maximum; with the check the maximum too. The first bounds of such a series hold for all of
    /// it.
    WIRED int32_t GetRandom(int32_t min, int32_t max);

private:
    float _firstValue = 0, _secondValue = 0, _result = 0;
    std::optional<Utility::Randomizer> _randomizer;
};

}  // namespace Framework::Actions
