#pragma once

#include "phone/buttons/PhoneSystemUIButton.h"
#include "rooms/saving/SaveRecords.h"

namespace Framework::Custom {

/// Calls a vehicle or opens a game; or leads to a screen where the child chooses what it brings.
class TaskSelectUIButton : public PhoneSystemUIButton {
public:
    /// It does not come on again by itself.
    UNSAVED bool EnableLocked = false;

    const ShareableVehicleTaskInfoJSON& GetTaskInfo() const { return _shareableVehicleTaskInfoJSON; }
    void SetTaskInfo(const ShareableVehicleTaskInfoJSON& info);
    /// Off while its vehicle is on the way here, and not seen where its app is missing.
    void SetStateBasedOnDiskStatus();
    bool ShouldBeDisabled() const;
    void RunTask();

    void OnPointerClick(const PointerEvent& event) override;

private:
    int32_t GetGameId() const;

    ShareableVehicleTaskInfoJSON _shareableVehicleTaskInfoJSON;
};

}  // namespace Framework::Custom
