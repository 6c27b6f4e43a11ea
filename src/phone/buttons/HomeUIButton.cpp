#include "phone/buttons/HomeUIButton.h"

#include "phone/PhoneUI.h"

namespace Framework::Custom {

void HomeUIButton::OnPointerClick(const PointerEvent& event) {
    PhoneSystemUIButton::OnPointerClick(event);
    if (PhoneUI* phone = GetPhone()) phone->ShowDefaultScreen();
}

}  // namespace Framework::Custom
