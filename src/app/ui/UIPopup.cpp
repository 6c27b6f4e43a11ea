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

void UIPopup::CloseOnClick(Button& exit, std::function<void()> then) {
    exit.OnClick.Clear();
    exit.OnClick.Add(this, [this, then = std::move(then)] {
        Hide();
        if (then) then();
    });
}

}  // namespace Framework::UI
