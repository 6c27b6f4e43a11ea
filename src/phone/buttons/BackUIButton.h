#pragma once

#include "phone/buttons/PhoneSystemUIButton.h"

namespace Framework::Custom {

/// Leads one screen back, and from the first one out of the phone.
class BackUIButton final : public PhoneSystemUIButton {
public:
    void OnPointerClick(const PointerEvent& event) override;
};

}  // namespace Framework::Custom
