#include "app/ui/UIPopup.h"

namespace Framework::UI {

void UIPopup::SetMessage(const std::string& message) {
    if (Message) Message->text = message;
}

void UIPopupNoSpace::Show() {
    UIPopup::Show();
    if (!Exit) return;
    Exit->OnClick.Clear();
    Exit->OnClick.Add(this, &UIPopupNoSpace::Hide);
}

}  // namespace Framework::UI
