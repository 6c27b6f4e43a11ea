/*
 * Reads and changes the winnings inside the save manager's data, without a copy of its own. Each
 * operation that changes something saves at once, and asking for a number that was never stored
 * gives 0.
 */
#include "minigames/PrizeRecords.h"

#include "rooms/saving/SaveManager.h"

namespace Framework::Core::Managers {

FreemiumFeatureData& PrizeRecords::Data() const { return _saves.freemiumFeatureJsonData; }

void PrizeRecords::AddPowerUp(PowerupType type, int32_t value) {
    auto& counts = Data().powerupCount;
    // A count that is already there stops at zero: 2 with -5 added gives 0, not -3.
    counts[type] = counts.Contains(type) ? std::max(counts[type] + value, 0) : value;
    _saves.SaveFreemiumFeatureJson();
}
int32_t PrizeRecords::GetPowerupCount(PowerupType type) const {
    const int32_t* count = Data().powerupCount.Find(type);
    return count ? *count : 0;
}
void PrizeRecords::SaveMiniGameProgress(const std::string& name, int32_t progress) {
    Data().miniGameProgresses[name] = progress;
    _saves.SaveFreemiumFeatureJson();
}
int32_t PrizeRecords::GetMiniGameProgress(const std::string& name) const {
    const int32_t* progress = Data().miniGameProgresses.Find(name);
    return progress ? *progress : 0;
}
void PrizeRecords::AddClaimedSkinTags(const std::vector<Ref<SkinTag>>& tags) {
    auto& claimed = Data().claimedSkinTags;
    // Tags are added without a look at those already there, so one can be in the list several
    // times.
    claimed.insert(claimed.end(), tags.begin(), tags.end());
    _saves.SaveFreemiumFeatureJson();
}
void PrizeRecords::RemoveClaimedSkinTag(const SkinTag& tag) {
    auto& claimed = Data().claimedSkinTags;
    const auto found = std::find(claimed.begin(), claimed.end(), Ref<SkinTag>(const_cast<SkinTag*>(&tag)));
    // Takes out one entry only; further ones of the same tag stay claimed.
    if (found != claimed.end()) claimed.erase(found);
    _saves.SaveFreemiumFeatureJson();
}

}  // namespace Framework::Core::Managers
