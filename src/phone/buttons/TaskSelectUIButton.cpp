#include "phone/buttons/TaskSelectUIButton.h"

#include "app/hub/CoreAppConnectionHandler.h"
#include "online/games/AppManager.h"
#include "phone/PhoneRecords.h"
#include "phone/PhoneSystemManager.h"
#include "phone/PhoneUI.h"
#include "rooms/saving/SaveManager.h"

namespace Framework::Custom {

constexpr float kTaskDelay = 0.25f;

int32_t TaskSelectUIButton::GetGameId() const {
    const auto* apps = FindManager<AppManager>();
    return apps ? apps->GetGameIdFromIdentifier(_shareableVehicleTaskInfoJSON.bundleId) : 0;
}

void TaskSelectUIButton::SetTaskInfo(const ShareableVehicleTaskInfoJSON& info) {
    _shareableVehicleTaskInfoJSON = info;
    SetStateBasedOnDiskStatus();
}

void TaskSelectUIButton::SetStateBasedOnDiskStatus() {
    const auto* manager = FindManager<PhoneSystemManager>();
    if (!manager) return;
    SetIconsBasedOnInstallStatus(GetGameId());
    if (manager->IsTaskActiveInJson(_shareableVehicleTaskInfoJSON.taskId))
        Disable();
    else if (manager->IsTaskOnDisk(_shareableVehicleTaskInfoJSON.taskId))
        Enable();
}

bool TaskSelectUIButton::ShouldBeDisabled() const {
    const auto* manager = FindManager<PhoneSystemManager>();
    return IsPhoneBusy() || (manager && manager->IsTaskActiveInJson(_shareableVehicleTaskInfoJSON.taskId));
}

void TaskSelectUIButton::OnPointerClick(const PointerEvent&) {
    const auto* apps = FindManager<AppManager>();
    const int32_t gameId = GetGameId();
    if (apps && gameId != 0 && !apps->IsActiveGame(gameId) && apps->IsAppPublished(gameId)) {
        if (!apps->IsAppInstalled(gameId)) return apps->ShowParentalControl(gameId);
        // Only with the hub app do vehicles find their way.
        if (App::CoreAppConnectionHandler::MustAskForCoreApp()) return;
    }
    if (ShouldBeDisabled()) return Disable();
    if (!isEnabled) return;
    PhoneRecords records(GetManager<SaveManager>());
    if (!records.PhoneTaskWasCalledAtLeastOnce(_shareableVehicleTaskInfoJSON.taskId)) {
        DisableNotificationIcon();
        if (PhoneUI* phone = GetPhone()) phone->DispatchNotificationEvents();
        records.AddTaskToCalledList(_shareableVehicleTaskInfoJSON.taskId);
    }
    CallAnew(&TaskSelectUIButton::RunTask, kTaskDelay);
}

void TaskSelectUIButton::RunTask() {
    const auto* manager = FindManager<PhoneSystemManager>();
    PhoneUI* phone = GetPhone();
    if (!phone || !CanStartTask()) return;
    const ShareableVehicleTaskInfoJSON task = _shareableVehicleTaskInfoJSON;
    if (!manager->IsTaskOnDisk(task.taskId)) {
        // Its app has not published it here yet.
        const auto* apps = FindManager<AppManager>();
        if (const int32_t gameId = GetGameId(); apps && gameId != 0 && apps->IsAppPublished(gameId))
            apps->OpenApp(gameId);
        return;
    }
    phone->SetCurrentTaskId(task.taskId);
    if (task.showIntermediaryScreen) {
        phone->ShowCustomScreen(task.gotoScreenType);
    } else {
        phone->Hide();
        phone->RunCurrentTask("", this);
        phone->HideOnSceneNavigationUI();
        if (task.gotoScreenType != ScreenType::None) phone->ShowCustomScreen(task.gotoScreenType);
    }
    Disable();
}

}  // namespace Framework::Custom
