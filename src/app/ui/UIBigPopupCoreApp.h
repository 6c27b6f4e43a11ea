#pragma once

#include <functional>

#include "app/ui/UIPopup.h"

namespace Framework::UI {

/// Tells about the hub app, which holds the saves of the whole group, and leads to its page in the store. It can be
/// closed only after a moment, so that nobody taps it away unread.
class UIBigPopupCoreApp : public UIPopup {
public:
    Ref<Button> goToStoreButton;
    Ref<Button> exitButton;

    /// The store's button is there only when it leads somewhere. It leaves the popup open.
    void ShowMessage(bool isRedirectingToStore, const std::string& message, std::function<void()> cancelCallback,
                     std::function<void()> goToStoreCallback);

private:
    void EnableExitButton();
    void PulseStoreButton();
};

}  // namespace Framework::UI
