#include "online/texts/TranslatedText.h"

#include "engine/device/Device.h"
#include "framework/core/Debug.h"

namespace Services {

void TranslatedText::UpdateKey(const std::string& newKey) {
    _key = newKey;
    if (!newKey.empty()) ShowTranslation(this, newKey);
}

Task<> TranslatedText::ShowTranslation(Ref<TranslatedText> self, std::string key) {
    Translator* translator = Translator::GetInstance();
    if (!translator) {
        Debug::LogError("No translation system!", self.Get());
        co_return;
    }
    std::string text = co_await translator->GetTranslationAsync(Device::Get().GetLanguage(), key);
    if (!self || !self->_text || self->_key != key) co_return;  // another text was wanted meanwhile
    if (text.empty() && self->_showMissingKey) text = "MISSING_KEY:'" + key + "'";
    if (text.empty()) co_return;
    self->_text->text = text;
    self->OnTextSet(self.Get());
}

}  // namespace Services
