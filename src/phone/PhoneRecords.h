#pragma once

#include <optional>

#include "rooms/saving/TownRecords.h"

namespace Framework::Core::Managers {

/// The tasks and games of the toy phone.
class PhoneRecords : public TownRecords {
public:
    using TownRecords::TownRecords;

    // The dot on the phone button, and the task that waits for the child to come to the street.
    void SetShowMainMenuPhoneNotification(bool show);  // writes
    const std::string& GetQueuedTaskId() const;
    void SetQueuedTaskId(const std::string& taskId);  // writes
    void RemoveQueuedTaskId() { SetQueuedTaskId(""); }

    // Vehicles that are on their way from one app to another.
    void SaveVehicleTaskInfo(const std::string& taskId, const std::string& bundleId);  // writes
    std::vector<ShareableVehicleTaskInfo> GetShareableVehicleTasksInfos() const;       // those to this app
    std::optional<ShareableVehicleTaskInfo> GetNextTaskForCurrentGame() const;
    bool IsTaskUnderWay(const std::string& taskId) const;                           // to any app
    void EndShareableTask(const std::string& taskId, const std::string& bundleId);  // writes
    void RemoveVehicleTaskInfo(const std::string& taskId);                          // writes; to any app

    // Tasks that apps have published.
    bool PhoneTaskExistsOnDisk(const std::string& taskId) const;
    bool PhoneTaskExistsInJson(const std::string& taskId) const;  // for all apps
    /// Writes if the task was not known yet.
    void SavePhoneTask(const std::string& taskId, const std::string& bundleId, ScreenType screenType,
                       bool showIntermediaryScreen, bool limitToTargetGame);
    std::vector<ShareableVehicleTaskInfoJSON> GetPhoneTasks() const;
    void RemovePhoneTask(const PhoneTaskInfo& task);  // for all apps
    void DeletePhoneTasks();                          // writes

    void AddTaskToCalledList(const std::string& taskId);
    void RemoveTaskToCalledList(const std::string& taskId);
    bool PhoneTaskWasCalledAtLeastOnce(const std::string& taskId) const;
    void SetMiniGameHighScore(const std::string& taskId, int32_t highscore);  // writes
    int32_t GetMiniGameHighScore(const std::string& taskId) const;
};

}  // namespace Framework::Core::Managers
