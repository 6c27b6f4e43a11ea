#include "gifts/DraggableBuyHandler.h"

#include "gifts/UnlockedRecords.h"
#include "rooms/saving/SaveManager.h"

namespace Framework::Custom {

void DraggableBuyHandler::OnCreate() { _saveManager = FindManager<SaveManager>(); }

void DraggableBuyHandler::UnlockItem(KeyTag& item, bool autosave) {
    _keyTagsToUnlock.push_back(&item);
    if (autosave) SaveItems();
}
void DraggableBuyHandler::SaveItems() {
    for (const Ref<KeyTag>& tag : std::exchange(_keyTagsToUnlock, {}))
        UnlockedRecords(*_saveManager).UnlockDraggable(*tag);
}
void DraggableBuyHandler::ResetItems() {
    _keyTagsToUnlock.clear();
    UnlockedRecords(*_saveManager).ResetUnlockedDraggables();
}
bool DraggableBuyHandler::IsItemUnlocked(const KeyTag& item) const {
    return UnlockedRecords(*_saveManager).IsDraggableBought(item);
}
bool DraggableBuyHandler::IsItemDelivered(const KeyTag& item) const {
    return UnlockedRecords(*_saveManager).IsDraggableDelivered(item);
}

}  // namespace Framework::Custom
