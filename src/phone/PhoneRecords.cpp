#include "phone/PhoneRecords.h"

#include "rooms/saving/SaveManager.h"

namespace Framework::Core::Managers {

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

}  // namespace Framework::Core::Managers
