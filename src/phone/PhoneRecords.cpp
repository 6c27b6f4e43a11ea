#include "phone/PhoneRecords.h"

#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "rooms/RoomFiles.h"
#include "rooms/saving/SaveManager.h"
#include "rooms/sharing/ShareableFiles.h"

namespace Framework::Core::Managers {

void PhoneRecords::SetShowMainMenuPhoneNotification(bool show) {
    _saves.uniqueJson.showMainMenuPhoneNotification = show;
    _saves.SaveUnique();
}
const std::string& PhoneRecords::GetQueuedTaskId() const { return _saves.uniqueJson.queuedTaskId; }
void PhoneRecords::SetQueuedTaskId(const std::string& taskId) {
    _saves.uniqueJson.queuedTaskId = taskId;
    _saves.SaveUnique();
}

void PhoneRecords::SaveVehicleTaskInfo(const std::string& taskId, const std::string& bundleId) {
    Common().shareableVehicleTasksInfos.push_back({taskId, bundleId});
    AddTaskToCalledList(taskId);
    _saves.SaveCommon();
}
std::vector<ShareableVehicleTaskInfo> PhoneRecords::GetShareableVehicleTasksInfos() const {
    std::vector<ShareableVehicleTaskInfo> infos = Common().shareableVehicleTasksInfos;
    const std::string own = Device::Get().GetPackage().identifier;
    std::erase_if(infos, [&](const auto& info) { return info.bundleId != own; });
    return infos;
}
std::optional<ShareableVehicleTaskInfo> PhoneRecords::GetNextTaskForCurrentGame() const {
    const auto infos = GetShareableVehicleTasksInfos();
    return infos.empty() ? std::nullopt : std::optional(infos.front());
}
bool PhoneRecords::IsTaskUnderWay(const std::string& taskId) const {
    return FindEntry(Common().shareableVehicleTasksInfos, &ShareableVehicleTaskInfo::taskId, taskId) != nullptr;
}
void PhoneRecords::EndShareableTask(const std::string& taskId, const std::string& bundleId) {
    std::erase_if(Common().shareableVehicleTasksInfos,
                  [&](const auto& info) { return info.taskId == taskId && info.bundleId == bundleId; });
    _saves.SaveCommon();
}
void PhoneRecords::RemoveVehicleTaskInfo(const std::string& taskId) {
    RemoveEntries(Common().shareableVehicleTasksInfos, &ShareableVehicleTaskInfo::taskId, taskId);
    _saves.SaveCommon();
}

bool PhoneRecords::PhoneTaskExistsOnDisk(const std::string& taskId) const {
    return Sharing::ShareableFiles::IsFileName(taskId) &&
           Rooms::Store().FileExists(
               Files::Join({_saves.GetSharablesPath(), taskId + SaveManager::ShareableTasksExtension}));
}
bool PhoneRecords::PhoneTaskExistsInJson(const std::string& taskId) const {
    return FindEntry(Common().savedPhoneTaskInfos, &ShareableVehicleTaskInfoJSON::taskId, taskId) != nullptr;
}
void PhoneRecords::SavePhoneTask(const std::string& taskId, const std::string& bundleId, ScreenType screenType,
                                 bool showIntermediaryScreen, bool limitToTargetGame) {
    auto& list = limitToTargetGame ? _saves.uniqueJson.savedPhoneTaskInfos : Common().savedPhoneTaskInfos;
    if (FindEntry(list, &ShareableVehicleTaskInfoJSON::taskId, taskId)) return;
    list.push_back({taskId, bundleId, screenType, showIntermediaryScreen});
    if (limitToTargetGame)
        _saves.SaveUnique();
    else
        _saves.SaveCommon();
}
std::vector<ShareableVehicleTaskInfoJSON> PhoneRecords::GetPhoneTasks() const {
    std::vector<ShareableVehicleTaskInfoJSON> tasks = Common().savedPhoneTaskInfos;
    const auto& own = _saves.uniqueJson.savedPhoneTaskInfos;
    tasks.insert(tasks.end(), own.begin(), own.end());
    return tasks;
}
void PhoneRecords::RemovePhoneTask(const PhoneTaskInfo& task) {
    RemoveEntries(Common().savedPhoneTaskInfos, &ShareableVehicleTaskInfoJSON::taskId, task.taskId);
}
void PhoneRecords::DeletePhoneTasks() {
    Common().savedPhoneTaskInfos.clear();
    Common().shareableVehicleTasksInfos.clear();
    _saves.SaveCommon();
    _saves.uniqueJson.savedPhoneTaskInfos.clear();
    _saves.SaveUnique();
}

void PhoneRecords::AddTaskToCalledList(const std::string& taskId) { AddOnce(Common().phoneTaskVehiclesCalled, taskId); }
void PhoneRecords::RemoveTaskToCalledList(const std::string& taskId) {
    std::erase(Common().phoneTaskVehiclesCalled, taskId);
}
bool PhoneRecords::PhoneTaskWasCalledAtLeastOnce(const std::string& taskId) const {
    return Contains(Common().phoneTaskVehiclesCalled, taskId);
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

}  // namespace Framework::Core::Managers
