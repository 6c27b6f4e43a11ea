/*
 * Gives conditions a colour by its place, and looks colours up with Compare instead of plain
 * equality. HoldsValue goes through ValueExists, so it follows the same rule.
 */
#include "rules/holders/DataHolderColor.h"

#include "framework/extensions/ValueExtensions.h"
#include "rules/conditions/ConditionWord.h"

namespace Framework::Actions {

static const ConditionWord colorWord("dataholder_color",
                                     [](DataHolderColor& holder, int32_t index) { return holder.GetValue(index); });

bool DataHolderColor::ValueExists(Color value) {
    return std::any_of(values.begin(), values.end(), [&](Color held) { return Compare(held, value); });
}

}  // namespace Framework::Actions
