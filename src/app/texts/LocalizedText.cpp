#include "app/texts/LocalizedText.h"

namespace Framework::UI {

void LocalizedText::SetText(std::string value) {
    if (!Text) return LogMissingText("Text");
    Text->text = std::move(value);
    if (auto* format = GetFormat()) format->Format(*Text);
}

// In some languages ---------------------------------------------------------------------------------------------------

}  // namespace Framework::UI
