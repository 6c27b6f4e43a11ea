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

/// Base of what shows a text of the town in the selected language, by its key. From the moment when it is first
/// enabled it follows every change.
class LocalizedTextComponent : public Behaviour {
public:
    /// Line breaks become blanks.
    bool InLine = false;

    const std::string& GetKey() const { return _key; }
    WIRED void SetKey(const std::string& key);

    void OnLocalize();
    void OnEnable() override;

protected:
    virtual void SetText(std::string value) = 0;
    /// None where every language looks alike.
    const LocalizedTextException* GetFormat() const { return GetComponent<LocalizedTextException>(); }
    void LogMissingText(const char* kind) const;

private:
    SAVED std::string _key;
};

/// On a widget.
class LocalizedText : public LocalizedTextComponent {
public:
    Ref<Engine::Text> Text;

protected:
    void SetText(std::string value) override;
};

/// In the world.
class LocalizedTextMesh : public LocalizedTextComponent {
public:
    Ref<TextMesh> Text;

protected:
    void SetText(std::string value) override;
};

/// A title that is drawn in its own language and written in all others.
class LocalizedTitle : public LocalizedText {
public:
    Ref<GameObject> OriginalTitleImage;
    /// The text whose picture that is.
    std::string OriginalTitle;

protected:
    void SetText(std::string value) override;
};

}  // namespace Framework::UI
