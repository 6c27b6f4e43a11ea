#pragma once

#include "app/texts/Localization.h"
#include "engine/text/TextMesh.h"
#include "engine/ui/Text.h"

namespace Framework::UI {

/// How a text differs in some languages: where it stands, how large it is. Beside the component that shows it.
class LocalizedTextException : public Behaviour {
public:
    struct RECORD FormatException {
        UI::Language Language = UI::Language::English;
        Vector3 TextPosition;
        int32_t FontSize = 0;
        float FontSpacing = 1;
    };
    std::vector<FormatException> Languages;

    void Format(Text& text) const;
    void Format(TextMesh& text) const;

private:
    /// None where the selected language needs none.
    const FormatException* Find() const;
    static void Place(Component& text, const FormatException& format);
};

}  // namespace Framework::UI
