/*
 * Gives conditions the name of the tag at a place, or nothing when no tag is there.
 */
#include "rules/holders/DataHolderKeyTag.h"

#include "rules/conditions/ConditionWord.h"

namespace Framework::Actions {

static const ConditionWord keyTagWord("dataholder_keytag", [](DataHolderKeyTag& holder, int32_t index) {
    const KeyTag* tag = holder.GetValue(index);
    return tag ? std::optional(tag->GetName()) : std::nullopt;
});

}  // namespace Framework::Actions
