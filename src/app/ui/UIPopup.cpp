#include "app/ui/UIPopup.h"

#include "app/texts/LocalizedText.h"

namespace Framework::UI {

void UIPopup::SetMessage(const std::string& message) {
    if (!Message) return;
    if (auto* localized = Message->GetComponent<LocalizedText>())
        localized->SetKey(message);
    else
        Message->text = message;
}

void UIPopupNoSpace::Show() {
    UIPopup::Show();
    if (!Exit) return;
    Exit->OnClick.Clear();
    Exit->OnClick.Add(this, &UIPopupNoSpace::Hide);
}

}  // namespace Framework::UI
