#include "app/texts/LocalizedText.h"

#include "engine/ui/Canvas.h"
#include "framework/core/Debug.h"

namespace Framework::UI {

void LocalizedTextComponent::OnEnable() {
    if (Localization* settings = Localization::GetInstance()) {
        settings->Localize.Remove(this, &LocalizedTextComponent::OnLocalize);
        settings->Localize.Add(this, &LocalizedTextComponent::OnLocalize);
    }
    OnLocalize();
}

void LocalizedTextComponent::SetKey(const std::string& key) {
    _key = key;
    OnLocalize();
}

void LocalizedTextComponent::OnLocalize() {
    std::string text = _key.empty() ? _key : Localization::Get(_key);
    if (InLine) std::replace(text.begin(), text.end(), '\n', ' ');
    SetText(std::move(text));
}

void LocalizedTextComponent::LogMissingText(const char* kind) const {
    Debug::LogWarningFormat("Missing {0} component for {1}", kind, this);
}

void LocalizedText::SetText(std::string value) {
    if (!Text) return LogMissingText("Text");
    Text->text = std::move(value);
    if (auto* format = GetFormat()) format->Format(*Text);
}

void LocalizedTextMesh::SetText(std::string value) {
    if (!Text) return LogMissingText("TextMesh");
    Text->SetText(value);
    if (auto* format = GetFormat()) format->Format(*Text);
}

void LocalizedTitle::SetText(std::string value) {
    const bool isPicture = value == OriginalTitle;
    if (OriginalTitleImage) OriginalTitleImage->SetActive(isPicture);
    if (Canvas* canvas = Text ? Canvas::FindAbove(*Text) : nullptr) canvas->SetEnabled(!isPicture);
    if (!isPicture) LocalizedText::SetText(std::move(value));
}

// In some languages ---------------------------------------------------------------------------------------------------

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
