#pragma once

#include "engine/device/Language.h"
#include "engine/ui/Text.h"
#include "framework/Namespaces.h"

namespace Services {

using namespace Framework;

/// Gives a text another font on devices in certain languages.
class FontChanger : public Behaviour {
public:
    struct RECORD LanguageObject {
        Engine::Language language = Engine::Language::English;
        Ref<Font> fontAsset;
        float fontSizeMultiplier = 1;
    };
    Ref<Engine::Text> _text;
    std::vector<LanguageObject> _fonts;

    void ValidateFont();
    void OnCreate() override { ValidateFont(); }
};

}  // namespace Services
