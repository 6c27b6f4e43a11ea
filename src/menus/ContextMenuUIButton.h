#pragma once

#include "engine/ui/Button.h"
#include "menus/ContextMenuBase.h"

namespace Framework::Custom {

/// A button on a canvas, beside its `Button`.
class ContextMenuUIButton : public ContextMenuBase, public IPointerDownHandler {
public:
    /// After a tap it takes no other for so many seconds.
    float coolDown = 0;
    Ref<Button> button;

    void SetActive(bool active) override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnCreate() override;

private:
    void EndCoolDown() { SetActive(true); }
};

}  // namespace Framework::Custom
