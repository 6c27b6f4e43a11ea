#pragma once

#include "phone/buttons/PhoneSystemUIButton.h"

namespace Framework::Custom {

/// Leads to the screen that the phone opens with.
class HomeUIButton final : public PhoneSystemUIButton {
public:
    void OnPointerClick(const PointerEvent& event) override;
};

}  // namespace Framework::Custom
