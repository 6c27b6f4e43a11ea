#pragma once

#include "app/ui/UIClickable.h"
#include "app/ui/UIObject.h"

namespace Framework::UI {

class UICloseButton : public UIClickable {
public:
    /// What it closes.
    Ref<UIObject> Target;

    void OnPointerClick(const PointerEvent& eventData) override;
};

}  // namespace Framework::UI
