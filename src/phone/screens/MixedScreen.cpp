#include "phone/screens/MixedScreen.h"

#include "engine/core/Copy.h"
#include "phone/PhoneSystemManager.h"
#include "phone/PhoneUI.h"
#include "phone/buttons/ContactsButton.h"

namespace Framework::Custom {

void MixedScreen::SetupTaskButtons() {
    TaskSelectionScreen::SetupTaskButtons();
    if (!phoneUI) return;
    const auto tasks = phoneSystemManager->GetJsonTasks();
    const bool hasContacts = std::any_of(tasks.begin(), tasks.end(),
                                         [](const auto& task) { return task.gotoScreenType == ScreenType::Contacts; });
    if (phoneUI->showContactsButton && contactsScreenReference && hasContacts) {
        _gotoContactsButton = Copy(*contactsScreenReference, GetButtonParent()).GetComponent<ContactsButton>();
        if (_gotoContactsButton) _gotoContactsButton->SetContactsScreenReference();
    }
    if (phoneUI->showSantaButton && santaButtonPrefab) _santaButton = &Copy(*santaButtonPrefab, GetButtonParent());
}

void MixedScreen::ManagerRunner_OnFocus() {
    DestroyTaskButtons();
    if (_gotoContactsButton) Object::DestroyNow(&_gotoContactsButton->GetGameObject());
    if (_santaButton) Object::DestroyNow(_santaButton.Get());
    SetupTaskButtons();
    TaskSelectionScreen::ManagerRunner_OnFocus();
}

void MixedScreen::Show(const std::string& taskId) {
    TaskSelectionScreen::Show(taskId);
    SetContactsButtonActive(true);
}
void MixedScreen::Hide() {
    TaskSelectionScreen::Hide();
    SetContactsButtonActive(false);
}
void MixedScreen::SetContactsButtonActive(bool active) {
    if (_gotoContactsButton) _gotoContactsButton->GetGameObject().SetActive(active);
}

}  // namespace Framework::Custom
