#include "phone/buttons/PizzaSelectUIButton.h"

#include "phone/PhoneUI.h"

namespace Framework::Custom {

void PizzaSelectUIButton::OnPointerClick(const PointerEvent& event) {
    PhoneSystemUIButton::OnPointerClick(event);
    PhoneUI* phone = GetPhone();
    if (!phone || !CanStartTask()) return;
    phone->SetCurrentTaskId(PIZZA_TASK_ID);
    phone->RunCurrentTask("", this);
    phone->ShowDefaultScreen();
    phone->Hide();
}

}  // namespace Framework::Custom
