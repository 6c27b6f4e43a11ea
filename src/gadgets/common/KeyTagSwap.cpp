#include "gadgets/common/KeyTagSwap.h"

#include "rules/holders/DataHolderBase.h"
#include "rules/holders/DataHolderKeyTag.h"

namespace Framework::Custom {

using Actions::DataHolderKeyTag;

static std::vector<DataHolderKeyTag*> TagHoldersOf(const Transform* transform) {
    std::vector<DataHolderKeyTag*> holders;
    if (transform) transform->GetGameObject().GetComponents(holders);
    return holders;
}

void KeyTagSwap::SwapKeyTag(Transform* transform) {
    const auto holders = TagHoldersOf(transform);
    if (!holders.empty()) holders.back()->SetValue(swapKeyTag.Get(), 0, true);
}

void KeyTagSwap::SwapKeyTagByDefaultKeyTag(Transform* transform) {
    if (!defaultKeyTag) return;
    for (DataHolderKeyTag* holder : TagHoldersOf(transform)) {
        const auto found = std::find(holder->values.begin(), holder->values.end(), defaultKeyTag);
        if (found != holder->values.end())
            holder->SetValue(swapKeyTag.Get(), static_cast<int32_t>(found - holder->values.begin()), false);
    }
}

}  // namespace Framework::Custom
