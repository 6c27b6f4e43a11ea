#include "gifts/skins/SkinRecords.h"

#include "rooms/saving/SaveManager.h"

namespace Framework::Core::Managers {

void SkinRecords::SetSkinStateInfos(std::vector<SkinStateInfo> infos) {
    Common().skinStateInfos = std::move(infos);
    _saves.SaveCommon();
}
void SkinRecords::SetBoughtSkins(std::vector<SkinBoughtInfo> skins) {
    Common().boughtSkins = std::move(skins);
    _saves.SaveCommon();
}
bool SkinRecords::IsSkinBought(const std::string& tag) const {
    return FindEntry(Common().boughtSkins, &SkinBoughtInfo::skinTag, tag) ||
           std::any_of(Common().skinStateInfos.begin(), Common().skinStateInfos.end(),
                       [&](const SkinStateInfo& info) { return info.HasTag(tag); });
}
void SkinRecords::BuySkin(const SkinBoughtInfo& skin) {
    if (IsSkinBought(skin)) return;
    Common().boughtSkins.push_back(skin);
    _saves.SaveCommon();
}
bool SkinRecords::IsSkinDelivered(const SkinTag& skin) const {
    return std::any_of(Common().skinStateInfos.begin(), Common().skinStateInfos.end(),
                       [&](const SkinStateInfo& info) { return info.HasTag(skin.GetName()); });
}
void SkinRecords::DeleteJsonSkin(const std::string& tag) {
    RemoveEntries(Common().boughtSkins, &SkinBoughtInfo::skinTag, tag);
    _saves.SaveCommon();
}
void SkinRecords::ResetBoughtSkins() {
    SetBoughtSkins({});
    Common().gotSkinsFromGames.clear();
}
bool SkinRecords::ReceivedSkinsFromGame(const std::string& bundleId) const {
    return Contains(Common().gotSkinsFromGames, bundleId);
}
bool SkinRecords::ReceivedSkinsInRoom(const std::string& room) const { return Contains(Common().roomsWithSkins, room); }
void SkinRecords::AddBundleIdForReceivedGifts(const std::string& bundleId) {
    AddOnce(Common().gotSkinsFromGames, bundleId);
    _saves.SaveCommon();
}
void SkinRecords::AddRoomNameForReceivedSkins(const std::string& room) {
    AddOnce(Common().roomsWithSkins, room);
    _saves.SaveCommon();
}
bool SkinRecords::RemoveBundleIdForReceivedGifts(const std::string& bundleId) {
    return std::erase(Common().gotSkinsFromGames, bundleId) > 0;
}

}  // namespace Framework::Core::Managers
