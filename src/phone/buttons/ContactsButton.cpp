#include "phone/buttons/ContactsButton.h"

#include "phone/PhoneRecords.h"
#include "phone/PhoneUI.h"
#include "phone/buttons/TaskSelectUIButton.h"
#include "phone/screens/ContactsScreen.h"
#include "rooms/saving/SaveManager.h"

namespace Framework::Custom {

void ContactsButton::SetContactsScreenReference() {
    const PhoneUI* phone = GetPhone();
    if (!phone) return;
    ContactsScreen* contacts = nullptr;
    for (const Ref<PhoneScreen>& screen : Live(phone->GetPhoneScreens()))
        if (screen->screenType == ScreenType::Contacts) contacts = Cast<ContactsScreen>(screen.Get());
    screenInfo = contacts;
    if (!contacts) return;
    contacts->OnButtonsCreated.Add(this, &ContactsButton::UpdateNotification);
    UpdateNotification();
}

void ContactsButton::UpdateNotification() {
    if (ShouldHaveNotificationActive())
        EnableNotificationIcon();
    else
        DisableNotificationIcon();
}

bool ContactsButton::ShouldHaveNotificationActive() const {
    const PhoneUI* phone = GetPhone();
    const auto* contacts = Cast<ContactsScreen>(screenInfo.Get());
    if (!phone || !contacts) return false;
    const PhoneRecords records(GetManager<SaveManager>());
    const auto& news = phone->notificationTaskIds;
    return std::any_of(news.begin(), news.end(), [&](const std::string& taskId) {
        return contacts->TaskHasAlreadyAButton(taskId) && !records.PhoneTaskWasCalledAtLeastOnce(taskId);
    });
}

void ContactsButton::OnPointerClick(const PointerEvent& event) {
    CustomScreenUIButton::OnPointerClick(event);
    DisableNotificationIcon();
}

}  // namespace Framework::Custom
