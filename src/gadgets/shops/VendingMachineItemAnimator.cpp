#include "gadgets/shops/VendingMachineItemAnimator.h"

#include "engine/core/Transform.h"
#include "engine/core/World.h"
#include "framework/core/Debug.h"
#include "rules/actions/ActionTransformCurves.h"
#include "rules/events/EventDelayer.h"

namespace Framework::Custom {

Transform* VendingMachineItemAnimator::GetActiveItemFromGroup(int groupIndex) const {
    if (groupIndex < 0 || groupIndex >= static_cast<int>(itemGroups.size())) return nullptr;
    for (const Ref<Transform>& item : Live(itemGroups[groupIndex].items))
        if (item->GetGameObject().IsActiveSelf() && std::find(_fallen.begin(), _fallen.end(), item) == _fallen.end())
            return item.Get();
    return nullptr;
}

void VendingMachineItemAnimator::StartItemDrop(Actions::DataHolderInt* groupId) {
    if (groupId) StartItemDrop(groupId->GetValue());
}

void VendingMachineItemAnimator::StartItemDrop(int32_t groupId) {
    Transform* item = GetActiveItemFromGroup(groupId);
    auto* fall = item ? item->GetComponent<Actions::ActionTransformCurves>() : nullptr;
    if (!fall) return;
    _fallen.push_back(item);
    fall->Execute();
    CallLater(&VendingMachineItemAnimator::RevertItemInitialState, Ref<Transform>(item), itemRevertPositionDelay);
}

void VendingMachineItemAnimator::RevertItemInitialState(Ref<Transform> item) {
    if (!item) return;
    item->GetGameObject().SetActive(false);
    if (auto* fall = item->GetComponent<Actions::ActionTransformCurves>()) fall->Revert();
    ShowItemDelayed(item);
}

void VendingMachineItemAnimator::ShowItemDelayed(Ref<Transform> item) {
    const auto* delayer = item->GetComponent<Actions::EventDelayer>();
    if (!delayer) return Debug::LogError("Please add an EventDelayer with at least 1 module", item.Get());
    if (delayer->modules.empty()) return Debug::LogError("No modules in EventDelayer", item.Get());
    // A delayer doesn't count on an object that is switched off, so it is counted here.
    const auto& module = delayer->modules[0];
    const float longest = std::max(module.minimumDelay, module.maximumDelay);
    CallLater(&VendingMachineItemAnimator::ShowItem, item, World::Get().random.Between(module.minimumDelay, longest));
}

void VendingMachineItemAnimator::ShowItem(Ref<Transform> item) {
    std::erase(_fallen, item);
    const auto* delayer = item ? item->GetComponent<Actions::EventDelayer>() : nullptr;
    if (delayer && !delayer->modules.empty()) delayer->modules[0].events.Invoke();
}

void VendingMachineItemAnimator::ComeToRest() {
    CancelCalls();
    for (const Ref<Transform>& item : Live(std::exchange(_fallen, {}))) {
        if (auto* fall = item->GetComponent<Actions::ActionTransformCurves>()) {
            if (fall->IsOn()) fall->Revert();
            fall->Halt(true);
        }
        ShowItem(item);
        item->GetGameObject().SetActive(true);
    }
}

}  // namespace Framework::Custom
