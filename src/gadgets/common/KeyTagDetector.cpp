#include "gadgets/common/KeyTagDetector.h"

#include "rules/holders/DataHolderKeyTag.h"
#include "touch/Draggable.h"
#include "touch/Zone.h"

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

}  // namespace Framework::Custom
