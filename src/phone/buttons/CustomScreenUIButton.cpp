#include "phone/buttons/CustomScreenUIButton.h"

#include "framework/core/Debug.h"
#include "phone/PhoneUI.h"

namespace Framework::Custom {

void CustomScreenUIButton::OnPointerClick(const PointerEvent& event) {
    PhoneSystemUIButton::OnPointerClick(event);
    if (!screenInfo) return Debug::LogWarning("Custom screen button has no screen defined!", &GetGameObject());
    if (PhoneUI* phone = GetPhone()) phone->ShowCustomScreen(screenInfo->screenType);
}

void HomeUIButton::OnPointerClick(const PointerEvent& event) {
    PhoneSystemUIButton::OnPointerClick(event);
    if (PhoneUI* phone = GetPhone()) phone->ShowDefaultScreen();
}

void BackUIButton::OnPointerClick(const PointerEvent& event) {
    PhoneSystemUIButton::OnPointerClick(event);
    PhoneUI* phone = GetPhone();
    if (!phone) return;
    const PhoneScreen* screen = phone->GetActiveScreen();
    if (screen && (screen->isDefaultScreen || screen->screenType == ScreenType::InstalledGames))
        phone->Hide();
    else if (IsPhoneBusy())
        phone->ShowCustomScreen(ScreenType::InstalledGames);
    else
        phone->ShowDefaultScreen();
}

}  // namespace Framework::Custom
