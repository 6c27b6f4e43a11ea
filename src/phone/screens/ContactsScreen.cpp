#include "phone/screens/ContactsScreen.h"

#include "phone/PhoneUI.h"

namespace Framework::Custom {

void ContactsScreen::SetupTaskButtons() {
    TaskSelectionScreen::SetupTaskButtons();
    ShowBackButton();
}

void ContactsScreen::Show(const std::string& taskId) {
    TaskSelectionScreen::Show(taskId);
    ShowBackButton();
}

void ContactsScreen::ManagerRunner_OnFocus() {
    DestroyTaskButtons();
    SetupTaskButtons();
    TaskSelectionScreen::ManagerRunner_OnFocus();
}

void ContactsScreen::ShowBackButton() {
    if (phoneUI && phoneUI->backButton) phoneUI->backButton->SetActive(true);
}

}  // namespace Framework::Custom
