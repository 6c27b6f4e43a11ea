#include "rules/actions/ActionMath.h"

#include "engine/core/World.h"
#include "framework/core/Debug.h"

namespace Framework::Actions {

void ActionMath::Execute() {
    ActionBase::Execute();
    Compute();
    Round();
    OnExecuted.Invoke();
}

void ActionMath::Revert() {
    ActionBase::Revert();
    _result = 0;
    OnReverted.Invoke();
}

void ActionMath::Compute() {
    const bool isDivision = operation == MathOperation::Divide || operation == MathOperation::Mod;
    if (isDivision && _secondValue == 0) {
        Debug::LogWarning(GetType().fullName + (operation == MathOperation::Mod ? " Mod" : " Division") +
                              " by zero, result will be zero!",
                          this);
        _result = 0;
        return;
    }
    switch (operation) {
        case MathOperation::Add:
            _result = _firstValue + _secondValue;
            return;
        case MathOperation::Substract:
            _result = _firstValue - _secondValue;
            return;
        case MathOperation::Multiply:
            _result = _firstValue * _secondValue;
            return;
        case MathOperation::Divide:
            _result = _firstValue / _secondValue;
            return;
        case MathOperation::Mod:
            _result = std::fmod(_firstValue, _secondValue);
            return;
    }
    Debug::LogWarning(
        GetType().fullName + " Operation " + std::to_string(static_cast<int>(operation)) + " not defined!", this);
}

void ActionMath::Round() {
    if (rounding == ResultRounding::Floor) _result = std::floor(_result);
    if (rounding == ResultRounding::Ceil) _result = std::ceil(_result);
}

int32_t ActionMath::GetRandom(int32_t min, int32_t max) {
    if (!checkWhenGeneratingRandom || min == max) return World::Get().random.Integer(min, max);
    if (!_randomizer) _randomizer.emplace(min, max);
    if (_randomizer->GetNumbersLeft() <= 0) _randomizer->Reset();
    return _randomizer->GetRandom();
}

}  // namespace Framework::Actions
