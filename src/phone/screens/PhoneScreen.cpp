#include "phone/screens/PhoneScreen.h"

#include "phone/PhoneSystemManager.h"
#include "phone/PhoneUI.h"

namespace Framework::Custom {

void PhoneScreen::Init(PhoneUI* phone, PhoneSystemManager* manager) {
    phoneUI = phone;
    phoneSystemManager = manager;
}

void PhoneScreen::Show(const std::string&) {
    GetGameObject().SetActive(true);
    OnShow();
}

void PhoneScreen::Hide() {
    GetGameObject().SetActive(false);
    OnHide();
}

}  // namespace Framework::Custom
