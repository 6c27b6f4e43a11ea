#include "rules/holders/DataHolderInt.h"

#include "rules/conditions/ConditionWord.h"

namespace Framework::Actions {

static const ConditionWord intWord("dataholder_int",
                                   [](DataHolderInt& holder, int32_t index) { return holder.GetValue(index); });

void DataHolderInt::IncrementValue(int32_t index, int32_t increment) {
    if (!IsInside(index) || !increment) return;
    values[index] += increment;
    ValueChanged.Invoke();
}

void DataHolderInt::IncrementAndClampValue(int32_t index, int32_t increment, int32_t clampMin, int32_t clampMax,
                                           ClampType clampType) {
    if (!IsInside(index) || !increment) return;
    const auto [min, max] = std::minmax(clampMin, clampMax);
    if (min == max) values[index] = min;
    IncrementValue(index, increment);
    if (!IsInside(index)) return;  // whoever was told may have removed it
    int32_t& value = values[index];
    switch (clampType) {
        case ClampType::Clamp:
            value = std::clamp(value, min, max);
            break;
        case ClampType::Loop:
            if (value > max) value = min;
            if (value < min) value = max;
            break;
        case ClampType::PingPong:
            // A number that has gone too far walks back by as much as it was beyond, which leads to the end it crossed.
            if (value >= min && value <= max) break;
            direction = value > max ? -1 : 1;
            value = std::clamp(value, min, max);
            break;
    }
}

}  // namespace Framework::Actions
