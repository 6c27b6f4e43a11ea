#include "gifts/skins/LegacySkins.h"

#include <sstream>

#include "engine/device/Device.h"
#include "engine/reflection/Json.h"
#include "framework/core/Debug.h"
#include "gifts/skins/SkinRecords.h"
#include "gifts/skins/SkinsManagerData.h"
#include "rooms/saving/SaveManager.h"

namespace Framework::Custom {

void LegacySkins::TakeOver() {
    Preferences& preferences = Device::Get().GetPreferences();
    const bool hasLooks = preferences.Has(KEY_SKIN_RECEIVED), hasApps = preferences.Has(KEY_SKINTRUCK_COLLECTED);
    if (!hasLooks && !hasApps) return;
    // The file comes first: what is written below would otherwise replace it.
    _saves.LoadCommon();
    if (hasLooks) TakeOverLooks(preferences.GetText(KEY_SKIN_RECEIVED));
    if (hasApps) TakeOverApps(preferences.GetText(KEY_SKINTRUCK_COLLECTED));
    preferences.Delete(KEY_SKIN_RECEIVED);
    preferences.Delete(KEY_SKINTRUCK_COLLECTED);
}

void LegacySkins::TakeOverLooks(const std::string& text) {
    SkinSaveDataSet old;
    try {
        if (!text.empty()) Json::ReadOver(text, old);
    } catch (const Json::Error& error) {
        Debug::LogWarningCat("Looks from an older version can't be read: ", error.what());
    }
    SkinRecords records(_saves);
    std::vector<SkinStateInfo> states = records.GetSkinStateInfos();
    for (const SkinSaveData& thing : old.data) {
        SkinStateInfo state{thing.key, {}, 0};
        for (const int32_t index : thing.indexes)
            if (const SkinTag* tag = _data.GetSkinTagByIndex(index); tag && !state.HasTag(tag->GetName()))
                state.skinTags.push_back(tag->GetName());
        states.push_back(std::move(state));
    }
    records.SetSkinStateInfos(std::move(states));
}

void LegacySkins::TakeOverApps(const std::string& list) {
    std::istringstream apps(list);
    for (std::string app; std::getline(apps, app, ',');)
        if (!app.empty()) SkinRecords(_saves).AddBundleIdForReceivedGifts(app);
}

}  // namespace Framework::Custom
