/*
 * Gives conditions a text by its place, and searches inside the held texts without regard to case.
 * The inherited ValueExists with one argument still wants an equal text.
 */
#include "rules/holders/DataHolderString.h"

#include "engine/core/Text.h"
#include "rules/conditions/ConditionWord.h"

namespace Framework::Actions {

static const ConditionWord stringWord("dataholder_string",
                                      [](DataHolderString& holder, int32_t index) { return holder.GetValue(index); });

bool DataHolderString::ValueExists(std::string value, bool) {
    return std::any_of(values.begin(), values.end(),
                       [&](const std::string& held) { return ContainsIgnoringCase(held, value); });
}

}  // namespace Framework::Actions
