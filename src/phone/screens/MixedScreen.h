#pragma once

#include "phone/screens/TaskSelectionScreen.h"

namespace Framework::Custom {

class ContactsButton;

/// Tasks, and behind them the ways to the contacts and to the sleigh.
class MixedScreen final : public TaskSelectionScreen {
public:
    Ref<Transform> buttonsParent;
    /// A `ContactsButton`. There is one while somebody can be called.
    Ref<GameObject> contactsScreenReference;
    Ref<GameObject> santaButtonPrefab;

    void Show(const std::string& taskId) override;
    void Hide() override;

protected:
    void ManagerRunner_OnFocus() override;
    void SetupTaskButtons() override;
    Transform& GetButtonParent() override { return buttonsParent ? *buttonsParent : GetTransform(); }

private:
    void SetContactsButtonActive(bool active);

    Ref<ContactsButton> _gotoContactsButton;
    Ref<GameObject> _santaButton;
};

}  // namespace Framework::Custom
