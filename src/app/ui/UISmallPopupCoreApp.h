#pragma once

#include <functional>

#include "app/ui/UIPopup.h"

namespace Framework::UI {

/// Tells that the hub app is there but does not answer.
class UISmallPopupCoreApp : public UIPopup {
public:
    Ref<Button> exitButton;

    void ShowMessage(const std::string& message, std::function<void()> cancelCallback);
};

}  // namespace Framework::UI
