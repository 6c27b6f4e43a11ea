/*
 * Gives conditions a flag by its place, and changes flags in bulk or singly.
 */
#include "rules/holders/DataHolderBool.h"

#include "rules/conditions/ConditionWord.h"

namespace Framework::Actions {

static const ConditionWord boolWord("dataholder_bool",
                                    [](DataHolderBool& holder, int32_t index) { return holder.GetValue(index); });

void DataHolderBool::SetOneRandomTrue() {
    if (values.empty()) return;
    const int32_t chosen = PickIndex();
    // The chosen flag may be the one that was true already; ValueChanged comes once, after the
    // whole list is set.
    for (size_t i = 0; i < values.size(); ++i) values[i] = static_cast<int32_t>(i) == chosen;
    ValueChanged.Invoke();
}

// With `all` the index is ignored.
void DataHolderBool::SwitchValue(int32_t index, bool all) {
    if (all)
        for (Flag& value : values) value = !value;
    else if (IsInside(index))
        values[index] = !values[index];
}

}  // namespace Framework::Actions
