#pragma once

#include "phone/screens/PhoneScreen.h"

namespace Framework::Custom {

/// The phone says something.
class TooltipsScreen final : public PhoneScreen {
public:
    void ShowTooltip(const std::string& tooltipText);
};

}  // namespace Framework::Custom
