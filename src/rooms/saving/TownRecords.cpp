#include "rooms/saving/TownRecords.h"

#include "engine/device/Device.h"
#include "rooms/saving/SaveManager.h"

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

CommonData& TownRecords::Common() const { return _saves.commonJson; }
FreemiumFeatureData& PrizeRecords::Data() const { return _saves.freemiumFeatureJsonData; }

// Skins -------------------------------------------------------------------------------------------------------------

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

// Light -------------------------------------------------------------------------------------------------------------

void AmbientRecords::SetJsonRoomAmbient(const FlatLightRoomAmbientInfo& info) {
    if (auto* known = FindEntry(Common().roomAmbients, &FlatLightRoomAmbientInfo::roomName, info.roomName))
        known->roomAmbient = info.roomAmbient;
    else
        Common().roomAmbients.push_back(info);
}
bool AmbientRecords::IsRoomAmbientInJson(const std::string& roomName) const {
    return FindEntry(Common().roomAmbients, &FlatLightRoomAmbientInfo::roomName, roomName);
}
void AmbientRecords::SetRoomAmbients(std::vector<FlatLightRoomAmbientInfo> ambients) {
    Common().roomAmbients = std::move(ambients);
}
void AmbientRecords::DeleteJsonRoomAmbient(const FlatLightRoomAmbientInfo& info) {
    RemoveEntries(Common().roomAmbients, &FlatLightRoomAmbientInfo::roomName, info.roomName);
}

// Things from the shop ----------------------------------------------------------------------------------------------

void UnlockedRecords::UnlockDraggable(const KeyTag& tag) {
    Common().unlockedDraggablesStatus.push_back({Device::Get().GetPackage().identifier, tag.GetName(), false});
    _saves.SaveCommon();
}
void UnlockedRecords::SetDeliveredStatus(const KeyTag& tag, bool delivered) {
    for (UnlockedDraggableStatus& status : Common().unlockedDraggablesStatus)
        if (status.keyTag == tag.GetName()) status.delivered = delivered;
    _saves.SaveCommon();
}
bool UnlockedRecords::IsDraggableBought(const KeyTag& tag) const {
    return FindEntry(Common().unlockedDraggablesStatus, &UnlockedDraggableStatus::keyTag, tag.GetName());
}
bool UnlockedRecords::IsDraggableDelivered(const KeyTag& tag) const {
    const auto* status = FindEntry(Common().unlockedDraggablesStatus, &UnlockedDraggableStatus::keyTag, tag.GetName());
    return status && status->delivered;
}
void UnlockedRecords::ResetUnlockedDraggables() {
    Common().unlockedDraggablesStatus.clear();
    _saves.SaveCommon();
}

// The toy phone -----------------------------------------------------------------------------------------------------

void PhoneRecords::AddTaskToCalledList(const std::string& taskId) { AddOnce(Common().phoneTaskVehiclesCalled, taskId); }
void PhoneRecords::RemoveTaskToCalledList(const std::string& taskId) {
    std::erase(Common().phoneTaskVehiclesCalled, taskId);
}
bool PhoneRecords::PhoneTaskWasCalledAtLeastOnce(const std::string& taskId) const {
    return Contains(Common().phoneTaskVehiclesCalled, taskId);
}
void PhoneRecords::RemoveVehicleTaskInfo(const std::string& taskId, const std::string&) {
    RemoveEntries(Common().shareableVehicleTasksInfos, &ShareableVehicleTaskInfo::taskId, taskId);
    _saves.SaveCommon();
}
bool PhoneRecords::PhoneTaskIsActive(const std::string& taskId) const {
    return FindEntry(Common().shareableVehicleTasksInfos, &ShareableVehicleTaskInfo::taskId, taskId);
}
bool PhoneRecords::PhoneTaskExistsInJson(const std::string& taskId) const {
    return FindEntry(Common().savedPhoneTaskInfos, &ShareableVehicleTaskInfoJSON::taskId, taskId);
}
bool PhoneRecords::TrySavePhoneTaskInternal(const std::string& taskId, const std::string& bundleId,
                                            ScreenType screenType, bool showIntermediaryScreen,
                                            std::vector<ShareableVehicleTaskInfoJSON>& list) {
    if (FindEntry(list, &ShareableVehicleTaskInfoJSON::taskId, taskId)) return false;
    list.push_back({taskId, bundleId, screenType, showIntermediaryScreen});
    return true;
}
void PhoneRecords::RemovePhoneTask(const PhoneTaskInfo& task) {
    RemoveEntries(Common().savedPhoneTaskInfos, &ShareableVehicleTaskInfoJSON::taskId, task.taskId);
}
void PhoneRecords::SetMiniGameHighScore(const std::string& taskId, int32_t highscore) {
    if (auto* known = FindEntry(Common().phoneMiniGameHighscoresInfo, &PhoneMiniGameHighscoresInfo::taskId, taskId))
        known->highscore = highscore;
    else
        Common().phoneMiniGameHighscoresInfo.push_back({taskId, highscore});
    _saves.SaveCommon();
}
int32_t PhoneRecords::GetMiniGameHighScore(const std::string& taskId) const {
    const auto* known = FindEntry(Common().phoneMiniGameHighscoresInfo, &PhoneMiniGameHighscoresInfo::taskId, taskId);
    return known ? known->highscore : 0;
}

// What the child has won --------------------------------------------------------------------------------------------

void PrizeRecords::AddPowerUp(PowerupType type, int32_t value) {
    auto& counts = Data().powerupCount;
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
    claimed.insert(claimed.end(), tags.begin(), tags.end());
    _saves.SaveFreemiumFeatureJson();
}
void PrizeRecords::RemoveClaimedSkinTag(const SkinTag& tag) {
    auto& claimed = Data().claimedSkinTags;
    const auto found = std::find(claimed.begin(), claimed.end(), Ref<SkinTag>(const_cast<SkinTag*>(&tag)));
    if (found != claimed.end()) claimed.erase(found);
    _saves.SaveFreemiumFeatureJson();
}

}  // namespace Framework::Core::Managers
