#pragma once

#include <map>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/core/DataAsset.h"
#include "engine/core/Event.h"
#include "engine/device/Language.h"
#include "framework/core/ObjectPath.h"

namespace Framework::UI {

/// The languages of the town's texts. The numbers are stored.
enum class Language {
    English = 0,
    German = 1,
    Spanish = 2,
    Russian = 3,
    Japanese = 4,
    Korean = 5,
    SimplifiedChinese = 6,
    TraditionalChinese = 7,
    Arabic = 8,
    Danish = 9,
    Dutch = 10,
    Finnish = 11,
    French = 12,
    Hebrew = 13,
    Indonesian = 14,
    Italian = 15,
    Norwegian = 16,
    Portuguese = 17,
    Romanian = 18,
    Swedish = 19,
    Turkish = 20,
};

/// Where the texts of a language are: a file in texts/.
struct RECORD LocalizationAsset {
    UI::Language Language = UI::Language::English;
    Utility::ObjectPath TextAssetPath;
};

/// What such a file holds.
struct RECORD LanguageObject {
    struct RECORD Entries {
        std::string key, value;
    };
    std::string languageName;
    std::vector<Entries> entries;
};

/// The town's texts, by key. There is one, the data asset of the class's own name; a language's file is read when its
/// first text is needed. Words on widgets come from a `LocalizedText`.
class Localization : public DataAsset {
public:
    Language _selectedLanguage = Language::English;
    /// For keys that the selected one lacks.
    Language _fallbackLanguage = Language::English;
    std::vector<LocalizationAsset> _inputFiles;

    /// Another language was selected.
    Event<> Localize;

    /// None, and a line in the log, where content lacks it.
    static Localization* GetInstance();

    /// The text in the selected language. The key in brackets where there is none.
    static std::string Get(const std::string& key);
    std::string Get(const std::string& key, Language language);

    Language GetSelectedLanguage() const { return _selectedLanguage; }
    void SetSelectedLanguage(Language language);
    /// False, and no change, for a language without texts.
    bool TrySelectLanguage(Language language);
    /// The town's language for one of the device; the selected one where the town doesn't speak it.
    Language ConvertSystemLanguage(Engine::Language systemLanguage) const;

    /// None where the language lacks it. Empty texts are missing ones.
    const std::string* FindTranslation(const std::string& key, Language language);
    /// Reads the files of all languages now, not when their first text is needed.
    void CheckImportAllLanguage();
    /// Every file is read anew.
    void Refresh();

private:
    using Translations = std::unordered_map<std::string, std::string>;
    /// None where the language has no texts. A file that can't be read is tried once.
    const Translations* CheckImportLanguage(Language language);
    static std::optional<Translations> Import(const LocalizationAsset& file);

    std::map<Language, std::optional<Translations>> _languageObjects;
};

namespace LocalizationManager {
/// The town speaks the device's language. Once, when the program starts.
void Initialize();
}  // namespace LocalizationManager

}  // namespace Framework::UI
