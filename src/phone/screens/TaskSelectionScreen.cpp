#include "phone/screens/TaskSelectionScreen.h"

#include "engine/core/Copy.h"
#include "framework/managers/ManagerRunner.h"
#include "online/games/AppManager.h"
#include "phone/PhoneRecords.h"
#include "phone/PhoneSystemManager.h"
#include "phone/PhoneUI.h"
#include "phone/buttons/TaskSelectUIButton.h"
#include "rooms/saving/SaveManager.h"

namespace Framework::Custom {

void TaskSelectionScreen::Init(PhoneUI* phone, PhoneSystemManager* manager) {
    PhoneScreen::Init(phone, manager);
    auto* runner = ManagerRunner::FindManagerRunner();
    if (!manager || !runner) return;
    runner->OnFocus.Add(this, &TaskSelectionScreen::ManagerRunner_OnFocus);
    SetupTaskButtons();
}

// The buttons ---------------------------------------------------------------------------------------------------------

void TaskSelectionScreen::SetupTaskButtons() {
    InstantiateDataButtons();
    InstantiateJsonButtons();
    OnButtonsCreated();
}

void TaskSelectionScreen::InstantiateDataButtons() {
    const auto* apps = FindManager<AppManager>();
    for (const PhoneTaskInfo& task : phoneSystemManager->GetDataTasks()) {
        const bool isElsewhere =
            task.targetGameId != 0 && task.limitToTargetGame && apps && !apps->IsActiveGame(task.targetGameId);
        if (task.screenType != screenType || isElsewhere) continue;
        AddButton({task.taskId, apps ? apps->GetIdentifierFromGameId(task.targetGameId) : "", task.gotoScreenType,
                   task.showIntermediaryScreen});
    }
}

/// Records of others name the screen that the button belongs to.
void TaskSelectionScreen::InstantiateJsonButtons() {
    for (const ShareableVehicleTaskInfoJSON& task : phoneSystemManager->GetJsonTasks())
        if (task.gotoScreenType == screenType && !TaskHasAlreadyAButton(task.taskId)) AddButton(task);
}

void TaskSelectionScreen::AddButton(const ShareableVehicleTaskInfoJSON& task) {
    GameObject* prefab = GetButtonTemplate();
    if (!prefab) return;
    auto* button = Copy(*prefab, GetButtonParent()).GetComponent<TaskSelectUIButton>();
    if (!button) return;
    button->GetGameObject().SetName(task.taskId + "-button");
    button->SetTaskInfo(task);
    button->SetIconSprite(phoneSystemManager->LoadTaskSprite(task.taskId));
    _taskButtons.push_back(button);
}

GameObject* TaskSelectionScreen::GetButtonTemplate() const {
    return phoneUI ? phoneUI->taskButtonPrefab.Get() : nullptr;
}

void TaskSelectionScreen::DestroyTaskButtons() {
    for (const auto& button : Live(_taskButtons)) Object::DestroyNow(&button->GetGameObject());
    _taskButtons.clear();
}

bool TaskSelectionScreen::TaskHasAlreadyAButton(const std::string& taskId) const {
    return std::any_of(_taskButtons.begin(), _taskButtons.end(),
                       [&](const auto& button) { return button && button->GetTaskInfo().taskId == taskId; });
}

// What they show ------------------------------------------------------------------------------------------------------

void TaskSelectionScreen::Show(const std::string& taskId) {
    PhoneScreen::Show(taskId);
    InstantiateJsonButtons();  // what other apps have published meanwhile
    for (const auto& button : Live(_taskButtons)) {
        button->GetGameObject().SetActive(true);
        button->SetStateBasedOnDiskStatus();
    }
}

void TaskSelectionScreen::Hide() {
    PhoneScreen::Hide();
    for (const auto& button : Live(_taskButtons)) {
        button->SetStateBasedOnDiskStatus();
        button->GetGameObject().SetActive(false);
    }
}

void TaskSelectionScreen::ManagerRunner_OnFocus() {
    for (const auto& button : Live(_taskButtons)) button->SetStateBasedOnDiskStatus();
    if (phoneUI) ShowNotifications(phoneUI->notificationTaskIds);
}

void TaskSelectionScreen::ShowNotifications(const std::vector<std::string>& notificationsIds) {
    auto* saves = FindManager<SaveManager>();
    if (!saves) return;
    for (const auto& button : _taskButtons)
        for (const std::string& id : notificationsIds)
            if (button && button->GetTaskInfo().taskId == id && !PhoneRecords(*saves).PhoneTaskWasCalledAtLeastOnce(id))
                button->EnableNotificationIcon();
}

void TaskSelectionScreen::EnableButtons() {
    for (const auto& button : Live(_taskButtons))
        if (!button->EnableLocked) button->Enable();
}

void TaskSelectionScreen::EnableButton(const std::string& taskId) {
    for (const auto& button : Live(_taskButtons))
        if (button->GetTaskInfo().taskId == taskId) button->Enable();
}

}  // namespace Framework::Custom
