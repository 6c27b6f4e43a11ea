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

}  // namespace Framework::Custom
