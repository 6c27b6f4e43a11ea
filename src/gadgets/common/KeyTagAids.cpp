#include "gadgets/common/KeyTagAids.h"

#include "touch/Draggable.h"

namespace Framework::Custom {

using Actions::DataHolderKeyTag;

void KeyTagDetector::OnStart() {
    if (auto* zone = GetComponent<Zone>()) zone->onDraggableEnter.Add(this, &KeyTagDetector::HandleEnter);
}

void KeyTagDetector::HandleEnter(ZoneEventData&, DraggableEventData& data) { StartRoutine(Look(data.draggable)); }

Routine KeyTagDetector::Look(Ref<Draggable> thing) {
    co_await EndOfFrame{};
    std::vector<DataHolderKeyTag*> holders;
    if (thing && checkInChildren) thing->GetGameObject().GetComponentsInChildren(holders);
    if (thing && !checkInChildren && thing->GetComponent<DataHolderKeyTag>())
        holders.push_back(thing->GetComponent<DataHolderKeyTag>());
    for (DataHolderKeyTag* holder : holders)
        if (holder->ValueExists(keyTag.Get())) {
            onKeyTagFound.Invoke(&holder->GetTransform());
            break;
        }
    onKeyTagNotFound.Invoke();
}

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
