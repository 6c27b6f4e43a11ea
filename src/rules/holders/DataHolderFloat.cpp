/*
 * Lets conditions read a float by its place; such a reading also moves `currentIndex` and tells
 * ValueRequested.
 */
#include "rules/holders/DataHolderFloat.h"

#include "rules/conditions/ConditionWord.h"

namespace Framework::Actions {

static const ConditionWord floatWord("dataholder_float",
                                     [](DataHolderFloat& holder, int32_t index) { return holder.GetValue(index); });

}  // namespace Framework::Actions
