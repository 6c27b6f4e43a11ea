#pragma once

#include "rooms/saving/TownRecords.h"

namespace Framework::Core::Managers {

/// Things that play has unlocked, and whether they have been delivered.
class UnlockedRecords : public TownRecords {
public:
    using TownRecords::TownRecords;

    void UnlockDraggable(const KeyTag& tag);  // writes
    /// With the next write: whatever was delivered must be saved with it.
    void SetDeliveredStatus(const std::string& tag, bool delivered);
    bool IsDraggableBought(const KeyTag& tag) const;
    bool IsDraggableDelivered(const KeyTag& tag) const;
    std::vector<UnlockedDraggableStatus>& GetDraggableGifts() { return Common().unlockedDraggablesStatus; }
    void ResetUnlockedDraggables();  // writes
};

}  // namespace Framework::Core::Managers
