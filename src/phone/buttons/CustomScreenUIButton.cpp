#include "phone/buttons/CustomScreenUIButton.h"

#include "framework/core/Debug.h"
#include "phone/PhoneUI.h"

namespace Framework::Custom {

void CustomScreenUIButton::OnPointerClick(const PointerEvent& event) {
    PhoneSystemUIButton::OnPointerClick(event);
    if (!screenInfo) return Debug::LogWarning("Custom screen button has no screen defined!", &GetGameObject());
    if (PhoneUI* phone = GetPhone()) phone->ShowCustomScreen(screenInfo->screenType);
}

}  // namespace Framework::Custom
