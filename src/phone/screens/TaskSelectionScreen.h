#pragma once

#include "phone/screens/PhoneScreen.h"

namespace Framework::Custom {

class TaskSelectUIButton;

/// A screen with a button for each task that belongs there: this app's own tasks first, then those that others have
/// published.
class TaskSelectionScreen : public PhoneScreen {
public:
    /// The buttons have been made, at first or anew.
    Event<> OnButtonsCreated;

    bool TaskHasAlreadyAButton(const std::string& taskId) const;

    void Init(PhoneUI* phone, PhoneSystemManager* manager) override;
    void Show(const std::string& taskId) override;
    void Hide() override;
    void ShowNotifications(const std::vector<std::string>& notificationsIds) override;
    void EnableButtons() override;
    void EnableButton(const std::string& taskId) override;

protected:
    /// The app is used again: others may have published something meanwhile.
    virtual void ManagerRunner_OnFocus();
    virtual void SetupTaskButtons();
    virtual GameObject* GetButtonTemplate() const;
    virtual Transform& GetButtonParent() { return GetTransform(); }
    void DestroyTaskButtons();

private:
    void InstantiateDataButtons();
    void InstantiateJsonButtons();
    void AddButton(const ShareableVehicleTaskInfoJSON& task);

    std::vector<Ref<TaskSelectUIButton>> _taskButtons;
};

}  // namespace Framework::Custom
