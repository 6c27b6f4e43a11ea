#pragma once

#include "phone/buttons/CustomScreenUIButton.h"

namespace Framework::Custom {

/// Leads to the contacts. It has a dot while one of them has.
class ContactsButton final : public CustomScreenUIButton {
public:
    /// Finds the contacts among the phone's screens, and follows them.
    void SetContactsScreenReference();
    bool ShouldHaveNotificationActive() const;

    void OnPointerClick(const PointerEvent& event) override;

private:
    void UpdateNotification();
};

}  // namespace Framework::Custom
