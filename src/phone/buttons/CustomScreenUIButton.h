#pragma once

#include "phone/buttons/PhoneSystemUIButton.h"
#include "phone/screens/PhoneScreen.h"

namespace Framework::Custom {

/// Leads to another screen.
class CustomScreenUIButton : public PhoneSystemUIButton {
public:
    Ref<PhoneScreen> screenInfo;

    void OnPointerClick(const PointerEvent& event) override;
};

/// Leads to the screen that the phone opens with.
class HomeUIButton final : public PhoneSystemUIButton {
public:
    void OnPointerClick(const PointerEvent& event) override;
};

/// Leads one screen back, and from the first one out of the phone.
class BackUIButton final : public PhoneSystemUIButton {
public:
    void OnPointerClick(const PointerEvent& event) override;
};

}  // namespace Framework::Custom
