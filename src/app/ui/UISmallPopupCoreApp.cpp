#include "app/ui/UISmallPopupCoreApp.h"

namespace Framework::UI {

void UISmallPopupCoreApp::ShowMessage(const std::string& message, std::function<void()> cancelCallback) {
    Show();
    SetMessage(message);
    CloseOnClick(*exitButton, std::move(cancelCallback));
}

}  // namespace Framework::UI
