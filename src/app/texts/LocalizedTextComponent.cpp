#include "app/texts/LocalizedTextComponent.h"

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

}  // namespace Framework::UI
