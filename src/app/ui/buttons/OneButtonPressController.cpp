#include "app/ui/buttons/OneButtonPressController.h"

namespace Framework::UI {

void OneButtonPressController::OnStart() {
    for (const Ref<ButtonBase>& button : Live(buttons))
        button->OnTap.Add(this, &OneButtonPressController::CancelOthers);
}

void OneButtonPressController::CancelOthers(ButtonBase* pressed) {
    if (std::exchange(_isPressed, true)) return;
    for (const Ref<ButtonBase>& button : Live(buttons))
        if (!(button == pressed)) button->CancelButtonPress(false);
    _isPressed = false;
}

}  // namespace Framework::UI
