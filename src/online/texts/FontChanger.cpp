#include "online/texts/FontChanger.h"

#include "engine/device/Device.h"

namespace Services {

void FontChanger::ValidateFont() {
    for (const LanguageObject& font : _fonts) {
        if (!_text || font.language != Device::Get().GetLanguage()) continue;
        _text->font = font.fontAsset;
        _text->fontSize = static_cast<int>(std::lround(static_cast<float>(_text->fontSize) * font.fontSizeMultiplier));
    }
}

}  // namespace Services
