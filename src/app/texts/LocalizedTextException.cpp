#include "app/texts/LocalizedTextException.h"

namespace Framework::UI {

const LocalizedTextException::FormatException* LocalizedTextException::Find() const {
    const Localization* settings = Localization::GetInstance();
    for (const FormatException& format : Languages)
        if (settings && format.Language == settings->GetSelectedLanguage()) return &format;
    return nullptr;
}

void LocalizedTextException::Place(Component& text, const FormatException& format) {
    if (auto* rect = text.GetComponent<RectTransform>())
        rect->SetAnchoredPosition(format.TextPosition);
    else
        text.GetTransform().SetPosition(format.TextPosition);
}

void LocalizedTextException::Format(Text& text) const {
    const FormatException* format = Find();
    if (!format) return;
    Place(text, *format);
    text.fontSize = format->FontSize;
    text.lineSpacing = format->FontSpacing;
}

void LocalizedTextException::Format(TextMesh& text) const {
    const FormatException* format = Find();
    if (!format) return;
    Place(text, *format);
    text.SetFontSize(format->FontSize);
    text.SetLineSpacing(format->FontSpacing);
}

}  // namespace Framework::UI
