#pragma once

#include <vector>

#include "framework/core/Tags.h"
#include "rooms/saving/SaveRecords.h"

namespace Framework::Core::Managers {
class SaveManager;
}

namespace Framework::Custom {

/// A shop that sells new looks for furniture, as `DraggableBuyHandler` sells things. Each is sold once: one that
/// something in the town has already counts as bought.
class SkinBuyHandler : public Behaviour {
public:
    /// The room is where the furniture stands that takes it.
    void UnlockItem(SkinTag& item, const std::string& goToRoomName, bool autosave = true);
    void SaveItems();
    /// Also forgets which sibling apps have given theirs.
    void ResetItems();
    bool IsItemUnlocked(const SkinTag& item) const;
    bool IsItemDelivered(const SkinTag& item) const;

    void OnCreate() override;

private:
    std::vector<SkinBoughtInfo> _skinInfos;
    Ref<SaveManager> _saveManager;
};

}  // namespace Framework::Custom
