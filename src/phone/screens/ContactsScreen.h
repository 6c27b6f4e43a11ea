#pragma once

#include "phone/screens/TaskSelectionScreen.h"

namespace Framework::Custom {

/// The faces of those who can be called.
class ContactsScreen final : public TaskSelectionScreen {
public:
    /// Below it stand the buttons.
    Ref<GameObject> iconsParent;
    Ref<GameObject> contactsButtonPrefab;

    void Show(const std::string& taskId) override;

protected:
    void ManagerRunner_OnFocus() override;
    void SetupTaskButtons() override;
    GameObject* GetButtonTemplate() const override { return contactsButtonPrefab.Get(); }
    Transform& GetButtonParent() override { return iconsParent ? iconsParent->GetTransform() : GetTransform(); }

private:
    void ShowBackButton();
};

}  // namespace Framework::Custom
