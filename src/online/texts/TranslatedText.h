#pragma once

#include "engine/ui/Text.h"
#include "online/texts/Translator.h"

namespace Services {

/// Shows a text from the server in the device's language, once it is there.
class TranslatedText : public Behaviour {
public:
    std::string _key = "translation_key";
    Ref<Engine::Text> _text;
    /// Says so where there is no such text. Otherwise the widget keeps the one that it has.
    bool _showMissingKey = true;

    /// It has written something.
    Event<TranslatedText*> OnTextSet;

    /// Nothing happens for an empty key.
    void UpdateKey(const std::string& newKey);

    void OnStart() override { UpdateKey(_key); }

private:
    static Task<> ShowTranslation(Ref<TranslatedText> self, std::string key);
};

}  // namespace Services
