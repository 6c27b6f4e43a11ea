#pragma once

#include "app/ui/UIPopup.h"
#include "engine/ui/Button.h"

namespace Framework::UI {

/// Tells that the device is full.
class UIPopupNoSpace : public UIPopup {
public:
    Ref<Button> Exit;

    void Show() override;
};

}  // namespace Framework::UI
