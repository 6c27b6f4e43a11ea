#pragma once

#include "rooms/saving/TownRecords.h"

namespace Framework::Core::Managers {

/// What the child has won, in a file of its own. The lists without operations are `freemiumFeatureJsonData`.
class PrizeRecords : public TownRecords {
public:
    using TownRecords::TownRecords;

    void AddPowerUp(PowerupType type, int32_t value);  // writes
    int32_t GetPowerupCount(PowerupType type) const;
    void SaveMiniGameProgress(const std::string& name, int32_t progress);  // writes
    int32_t GetMiniGameProgress(const std::string& name) const;
    void AddClaimedSkinTags(const std::vector<Ref<SkinTag>>& tags);  // writes
    void RemoveClaimedSkinTag(const SkinTag& tag);                   // writes

private:
    FreemiumFeatureData& Data() const;
};

}  // namespace Framework::Core::Managers
