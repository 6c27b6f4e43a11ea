#pragma once

#include <vector>

#include "engine/core/GameObject.h"
#include "framework/core/Tags.h"

namespace Framework::Core::Managers {
class SaveManager;
}

namespace Framework::Custom {

/// A shop that sells things to carry: it notes what a child has bought in play, and a truck brings it to the street
/// later, in this app or another one of the group. Who buys a thing twice gets two.
class DraggableBuyHandler : public Behaviour {
public:
    /// Without `autosave` it is noted by the next `SaveItems`.
    void UnlockItem(KeyTag& item, bool autosave = true);
    void SaveItems();
    /// Forgets all that was bought, delivered or not.
    void ResetItems();
    bool IsItemUnlocked(const KeyTag& item) const;
    /// The child has it.
    bool IsItemDelivered(const KeyTag& item) const;

    void OnCreate() override;

private:
    std::vector<Ref<KeyTag>> _keyTagsToUnlock;
    Ref<SaveManager> _saveManager;
};

}  // namespace Framework::Custom
