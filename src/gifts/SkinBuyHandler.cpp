#include "gifts/SkinBuyHandler.h"

#include "engine/device/Device.h"
#include "gifts/skins/SkinRecords.h"
#include "rooms/saving/SaveManager.h"

namespace Framework::Custom {

void SkinBuyHandler::OnCreate() { _saveManager = FindManager<SaveManager>(); }

void SkinBuyHandler::UnlockItem(SkinTag& item, const std::string& goToRoomName, bool autosave) {
    _skinInfos.push_back({item.GetName(), goToRoomName, Device::Get().GetPackage().identifier});
    if (autosave) SaveItems();
}
void SkinBuyHandler::SaveItems() {
    for (const SkinBoughtInfo& skin : std::exchange(_skinInfos, {})) SkinRecords(*_saveManager).BuySkin(skin);
}
void SkinBuyHandler::ResetItems() {
    _skinInfos.clear();
    SkinRecords(*_saveManager).ResetBoughtSkins();
}
bool SkinBuyHandler::IsItemUnlocked(const SkinTag& item) const { return SkinRecords(*_saveManager).IsSkinBought(item); }
bool SkinBuyHandler::IsItemDelivered(const SkinTag& item) const {
    return SkinRecords(*_saveManager).IsSkinDelivered(item);
}

}  // namespace Framework::Custom
