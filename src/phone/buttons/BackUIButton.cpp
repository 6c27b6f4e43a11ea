#include "phone/buttons/BackUIButton.h"

#include "phone/PhoneUI.h"
#include "phone/screens/PhoneScreen.h"

namespace Framework::Custom {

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
