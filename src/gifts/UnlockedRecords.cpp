#include "gifts/UnlockedRecords.h"

#include "engine/device/Device.h"
#include "rooms/saving/SaveManager.h"

namespace Framework::Core::Managers {

void UnlockedRecords::UnlockDraggable(const KeyTag& tag) {
    Common().unlockedDraggablesStatus.push_back({Device::Get().GetPackage().identifier, tag.GetName(), false});
    _saves.SaveCommon();
}
void UnlockedRecords::SetDeliveredStatus(const std::string& tag, bool delivered) {
    for (UnlockedDraggableStatus& status : Common().unlockedDraggablesStatus)
        if (status.keyTag == tag) status.delivered = delivered;
}
bool UnlockedRecords::IsDraggableBought(const KeyTag& tag) const {
    return FindEntry(Common().unlockedDraggablesStatus, &UnlockedDraggableStatus::keyTag, tag.GetName());
}
bool UnlockedRecords::IsDraggableDelivered(const KeyTag& tag) const {
    const auto* status = FindEntry(Common().unlockedDraggablesStatus, &UnlockedDraggableStatus::keyTag, tag.GetName());
    return status && status->delivered;
}
void UnlockedRecords::ResetUnlockedDraggables() {
    Common().unlockedDraggablesStatus.clear();
    _saves.SaveCommon();
}

}  // namespace Framework::Core::Managers
