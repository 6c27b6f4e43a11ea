#pragma once

#include "rooms/saving/TownRecords.h"

namespace Framework::Core::Managers {

/// The tasks and games of the toy phone.
class PhoneRecords : public TownRecords {
public:
    using TownRecords::TownRecords;

    void AddTaskToCalledList(const std::string& taskId);
    void RemoveTaskToCalledList(const std::string& taskId);
    bool PhoneTaskWasCalledAtLeastOnce(const std::string& taskId) const;
    void RemoveVehicleTaskInfo(const std::string& taskId, const std::string& bundleId);  // writes
    bool PhoneTaskIsActive(const std::string& taskId) const;
    bool PhoneTaskExistsInJson(const std::string& taskId) const;
    /// False, and no change, where the list has the task.
    static bool TrySavePhoneTaskInternal(const std::string& taskId, const std::string& bundleId, ScreenType screenType,
                                         bool showIntermediaryScreen, std::vector<ShareableVehicleTaskInfoJSON>& list);
    void RemovePhoneTask(const PhoneTaskInfo& task);
    void SetMiniGameHighScore(const std::string& taskId, int32_t highscore);  // writes
    int32_t GetMiniGameHighScore(const std::string& taskId) const;
};

}  // namespace Framework::Core::Managers
