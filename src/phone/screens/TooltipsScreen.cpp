#include "phone/screens/TooltipsScreen.h"

#include "engine/ui/Text.h"

namespace Framework::Custom {

void TooltipsScreen::ShowTooltip(const std::string& tooltipText) {
    if (auto* text = GetComponentInChildren<Text>()) text->text = tooltipText;
}

}  // namespace Framework::Custom
