#include "rooms/saving/SaveManager.h"

#include "engine/device/Device.h"

// The records of the town that `SaveManager` keeps for the gadgets.

namespace Framework::Core::Managers {
namespace {

/// The first entry whose member has the value; none where there is none.
template <class List, class Member, class Value>
auto* FindEntry(List& list, Member member, const Value& value) {
    const auto found = std::find_if(list.begin(), list.end(), [&](const auto& e) { return e.*member == value; });
    return found == list.end() ? nullptr : &*found;
}
template <class List, class Member, class Value>
void RemoveEntries(List& list, Member member, const Value& value) {
    std::erase_if(list, [&](const auto& e) { return e.*member == value; });
}

bool Contains(const std::vector<std::string>& list, const std::string& value) {
    return std::find(list.begin(), list.end(), value) != list.end();
}
void AddOnce(std::vector<std::string>& list, const std::string& value) {
    if (!Contains(list, value)) list.push_back(value);
}

}  // namespace

// Skins -------------------------------------------------------------------------------------------------------------

void SaveManager::SetSkinStateInfos(std::vector<SkinStateInfo> infos) {
    commonJson.skinStateInfos = std::move(infos);
    SaveCommon();
}
void SaveManager::SetBoughtSkins(std::vector<SkinBoughtInfo> skins) {
    commonJson.boughtSkins = std::move(skins);
    SaveCommon();
}
bool SaveManager::IsSkinBought(const std::string& tag) const {
    return FindEntry(commonJson.boughtSkins, &SkinBoughtInfo::skinTag, tag) ||
           std::any_of(commonJson.skinStateInfos.begin(), commonJson.skinStateInfos.end(),
                       [&](const SkinStateInfo& info) { return info.HasTag(tag); });
}
void SaveManager::BuySkin(const SkinBoughtInfo& skin) {
    if (IsSkinBought(skin)) return;
    commonJson.boughtSkins.push_back(skin);
    SaveCommon();
}
bool SaveManager::IsSkinDelivered(const SkinTag& skin) const {
    return std::any_of(commonJson.skinStateInfos.begin(), commonJson.skinStateInfos.end(),
                       [&](const SkinStateInfo& info) { return info.HasTag(skin.GetName()); });
}
void SaveManager::DeleteJsonSkin(const std::string& tag) {
    RemoveEntries(commonJson.boughtSkins, &SkinBoughtInfo::skinTag, tag);
    SaveCommon();
}
void SaveManager::ResetBoughtSkins() {
    SetBoughtSkins({});
    commonJson.gotSkinsFromGames.clear();
}
bool SaveManager::ReceivedSkinsFromGame(const std::string& bundleId) const {
    return Contains(commonJson.gotSkinsFromGames, bundleId);
}
bool SaveManager::ReceivedSkinsInRoom(const std::string& room) const {
    return Contains(commonJson.roomsWithSkins, room);
}
void SaveManager::AddBundleIdForReceivedGifts(const std::string& bundleId) {
    AddOnce(commonJson.gotSkinsFromGames, bundleId);
    SaveCommon();
}
void SaveManager::AddRoomNameForReceivedSkins(const std::string& room) {
    AddOnce(commonJson.roomsWithSkins, room);
    SaveCommon();
}
bool SaveManager::RemoveBundleIdForReceivedGifts(const std::string& bundleId) {
    return std::erase(commonJson.gotSkinsFromGames, bundleId) > 0;
}

// Light -------------------------------------------------------------------------------------------------------------

void SaveManager::SetJsonRoomAmbient(const FlatLightRoomAmbientInfo& info) {
    if (auto* known = FindEntry(commonJson.roomAmbients, &FlatLightRoomAmbientInfo::roomName, info.roomName))
        known->roomAmbient = info.roomAmbient;
    else
        commonJson.roomAmbients.push_back(info);
}
bool SaveManager::IsRoomAmbientInJson(const std::string& roomName) const {
    return FindEntry(commonJson.roomAmbients, &FlatLightRoomAmbientInfo::roomName, roomName);
}
void SaveManager::SetRoomAmbients(std::vector<FlatLightRoomAmbientInfo> ambients) {
    commonJson.roomAmbients = std::move(ambients);
}
void SaveManager::DeleteJsonRoomAmbient(const FlatLightRoomAmbientInfo& info) {
    RemoveEntries(commonJson.roomAmbients, &FlatLightRoomAmbientInfo::roomName, info.roomName);
}

// Things from the shop ----------------------------------------------------------------------------------------------

void SaveManager::UnlockDraggable(const KeyTag& tag) {
    commonJson.unlockedDraggablesStatus.push_back({Device::Get().GetPackage().identifier, tag.GetName(), false});
    SaveCommon();
}
void SaveManager::SetDeliveredStatus(const KeyTag& tag, bool delivered) {
    for (UnlockedDraggableStatus& status : commonJson.unlockedDraggablesStatus)
        if (status.keyTag == tag.GetName()) status.delivered = delivered;
    SaveCommon();
}
bool SaveManager::IsDraggableBought(const KeyTag& tag) const {
    return FindEntry(commonJson.unlockedDraggablesStatus, &UnlockedDraggableStatus::keyTag, tag.GetName());
}
bool SaveManager::IsDraggableDelivered(const KeyTag& tag) const {
    const auto* status =
        FindEntry(commonJson.unlockedDraggablesStatus, &UnlockedDraggableStatus::keyTag, tag.GetName());
    return status && status->delivered;
}
void SaveManager::ResetUnlockedDraggables() {
    commonJson.unlockedDraggablesStatus.clear();
    SaveCommon();
}

// The toy phone -----------------------------------------------------------------------------------------------------

void SaveManager::AddTaskToCalledList(const std::string& taskId) {
    AddOnce(commonJson.phoneTaskVehiclesCalled, taskId);
}
void SaveManager::RemoveTaskToCalledList(const std::string& taskId) {
    std::erase(commonJson.phoneTaskVehiclesCalled, taskId);
}
bool SaveManager::PhoneTaskWasCalledAtLeastOnce(const std::string& taskId) const {
    return Contains(commonJson.phoneTaskVehiclesCalled, taskId);
}
void SaveManager::RemoveVehicleTaskInfo(const std::string& taskId, const std::string&) {
    RemoveEntries(commonJson.shareableVehicleTasksInfos, &ShareableVehicleTaskInfo::taskId, taskId);
    SaveCommon();
}
bool SaveManager::PhoneTaskIsActive(const std::string& taskId) const {
    return FindEntry(commonJson.shareableVehicleTasksInfos, &ShareableVehicleTaskInfo::taskId, taskId);
}
bool SaveManager::PhoneTaskExistsInJson(const std::string& taskId) const {
    return FindEntry(commonJson.savedPhoneTaskInfos, &ShareableVehicleTaskInfoJSON::taskId, taskId);
}
bool SaveManager::TrySavePhoneTaskInternal(const std::string& taskId, const std::string& bundleId,
                                           ScreenType screenType, bool showIntermediaryScreen,
                                           std::vector<ShareableVehicleTaskInfoJSON>& list) {
    if (FindEntry(list, &ShareableVehicleTaskInfoJSON::taskId, taskId)) return false;
    list.push_back({taskId, bundleId, screenType, showIntermediaryScreen});
    return true;
}
void SaveManager::RemovePhoneTask(const PhoneTaskInfo& task) {
    RemoveEntries(commonJson.savedPhoneTaskInfos, &ShareableVehicleTaskInfoJSON::taskId, task.taskId);
}
void SaveManager::SetMiniGameHighScore(const std::string& taskId, int32_t highscore) {
    if (auto* known = FindEntry(commonJson.phoneMiniGameHighscoresInfo, &PhoneMiniGameHighscoresInfo::taskId, taskId))
        known->highscore = highscore;
    else
        commonJson.phoneMiniGameHighscoresInfo.push_back({taskId, highscore});
    SaveCommon();
}
int32_t SaveManager::GetMiniGameHighScore(const std::string& taskId) const {
    const auto* known = FindEntry(commonJson.phoneMiniGameHighscoresInfo, &PhoneMiniGameHighscoresInfo::taskId, taskId);
    return known ? known->highscore : 0;
}

// What the child has won --------------------------------------------------------------------------------------------

void SaveManager::AddPowerUp(PowerupType type, int32_t value) {
    auto& counts = freemiumFeatureJsonData.powerupCount;
    counts[type] = counts.Contains(type) ? std::max(counts[type] + value, 0) : value;
    SaveFreemiumFeatureJson();
}
int32_t SaveManager::GetPowerupCount(PowerupType type) const {
    const int32_t* count = freemiumFeatureJsonData.powerupCount.Find(type);
    return count ? *count : 0;
}
void SaveManager::SaveMiniGameProgress(const std::string& name, int32_t progress) {
    freemiumFeatureJsonData.miniGameProgresses[name] = progress;
    SaveFreemiumFeatureJson();
}
int32_t SaveManager::GetMiniGameProgress(const std::string& name) const {
    const int32_t* progress = freemiumFeatureJsonData.miniGameProgresses.Find(name);
    return progress ? *progress : 0;
}
void SaveManager::AddClaimedSkinTags(const std::vector<Ref<SkinTag>>& tags) {
    auto& claimed = freemiumFeatureJsonData.claimedSkinTags;
    claimed.insert(claimed.end(), tags.begin(), tags.end());
    SaveFreemiumFeatureJson();
}
void SaveManager::RemoveClaimedSkinTag(const SkinTag& tag) {
    auto& claimed = freemiumFeatureJsonData.claimedSkinTags;
    const auto found = std::find(claimed.begin(), claimed.end(), Ref<SkinTag>(const_cast<SkinTag*>(&tag)));
    if (found != claimed.end()) claimed.erase(found);
    SaveFreemiumFeatureJson();
}

}  // namespace Framework::Core::Managers
