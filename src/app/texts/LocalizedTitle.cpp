#include "app/texts/LocalizedTitle.h"

#include "engine/ui/Canvas.h"

namespace Framework::UI {

void LocalizedTitle::SetText(std::string value) {
    const bool isPicture = value == OriginalTitle;
    if (OriginalTitleImage) OriginalTitleImage->SetActive(isPicture);
    if (Canvas* canvas = Text ? Canvas::FindAbove(*Text) : nullptr) canvas->SetEnabled(!isPicture);
    if (!isPicture) LocalizedText::SetText(std::move(value));
}

}  // namespace Framework::UI
