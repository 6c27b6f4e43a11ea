#include "app/texts/Localization.h"

#include "engine/content/Resources.h"
#include "engine/content/TextAsset.h"
#include "engine/device/Device.h"
#include "engine/reflection/Json.h"
#include "framework/core/Debug.h"

namespace Framework::UI {
namespace {

std::string NameOfLanguage(Language language) {
    return TypeOf<Language>().GetEnumeratorText(static_cast<int64_t>(language));
}

constexpr std::pair<Engine::Language, Language> kDeviceLanguages[] = {
    {Engine::Language::Arabic, Language::Arabic},
    {Engine::Language::Danish, Language::Danish},
    {Engine::Language::Dutch, Language::Dutch},
    {Engine::Language::English, Language::English},
    {Engine::Language::Finnish, Language::Finnish},
    {Engine::Language::French, Language::French},
    {Engine::Language::German, Language::German},
    {Engine::Language::Hebrew, Language::Hebrew},
    {Engine::Language::Indonesian, Language::Indonesian},
    {Engine::Language::Italian, Language::Italian},
    {Engine::Language::Japanese, Language::Japanese},
    {Engine::Language::Korean, Language::Korean},
    {Engine::Language::Norwegian, Language::Norwegian},
    {Engine::Language::Portuguese, Language::Portuguese},
    {Engine::Language::Romanian, Language::Romanian},
    {Engine::Language::Russian, Language::Russian},
    {Engine::Language::Spanish, Language::Spanish},
    {Engine::Language::Swedish, Language::Swedish},
    {Engine::Language::Turkish, Language::Turkish},
    {Engine::Language::ChineseSimplified, Language::SimplifiedChinese},
    {Engine::Language::ChineseTraditional, Language::TraditionalChinese},
};

}  // namespace

Localization* Localization::GetInstance() {
    auto* settings = Resources::Get().Load<Localization>("Localization");
    if (!settings) Debug::LogError("Could not load Localization Settings from Resources");
    return settings;
}

// Texts ---------------------------------------------------------------------------------------------------------------

std::string Localization::Get(const std::string& key) {
    Localization* settings = GetInstance();
    return settings ? settings->Get(key, settings->_selectedLanguage) : "[" + key + "]";
}

std::string Localization::Get(const std::string& key, Language language) {
    if (const std::string* text = FindTranslation(key, language)) return *text;
    const std::string* text = FindTranslation(key, _fallbackLanguage);
    if (!text) return "[" + key + "]";
    Debug::LogWarningFormat("Could not find key {0} for current language {1}. Falling back to {2} with {3}", key,
                            NameOfLanguage(language), NameOfLanguage(_fallbackLanguage), *text);
    return *text;
}

const std::string* Localization::FindTranslation(const std::string& key, Language language) {
    const Translations* translations = CheckImportLanguage(language);
    if (!translations) return nullptr;
    const auto found = translations->find(key);
    return found != translations->end() && !found->second.empty() ? &found->second : nullptr;
}

const Localization::Translations* Localization::CheckImportLanguage(Language language) {
    auto known = _languageObjects.find(language);
    if (known == _languageObjects.end()) {
        const auto file = std::find_if(_inputFiles.begin(), _inputFiles.end(),
                                       [=](const LocalizationAsset& f) { return f.Language == language; });
        if (file == _inputFiles.end()) return nullptr;
        known = _languageObjects.emplace(language, Import(*file)).first;
    }
    return known->second ? &*known->second : nullptr;
}

std::optional<Localization::Translations> Localization::Import(const LocalizationAsset& file) {
    if (!file.TextAssetPath.IsAssigned()) {
        Debug::LogError("Language asset for " + NameOfLanguage(file.Language) + " not assigned!");
        return {};
    }
    const auto* asset = file.TextAssetPath.LoadFromResources<TextAsset>();
    if (!asset) {
        Debug::LogError("Could not load text asset at path " + file.TextAssetPath.GetPath());
        return {};
    }
    try {
        Translations translations;
        if (auto texts = Json::Read<LanguageObject>(asset->text))
            for (LanguageObject::Entries& entry : texts->entries) translations[entry.key] = std::move(entry.value);
        return translations;
    } catch (const Json::Error& error) {
        Debug::LogError(file.TextAssetPath.GetPath() + ": " + error.what());
        return {};
    }
}

void Localization::CheckImportAllLanguage() {
    for (const LocalizationAsset& file : _inputFiles) CheckImportLanguage(file.Language);
}

void Localization::Refresh() {
    Debug::LogInfo("Refreshing localization...");
    _languageObjects.clear();
}

// The language --------------------------------------------------------------------------------------------------------

void Localization::SetSelectedLanguage(Language language) {
    if (std::exchange(_selectedLanguage, language) != language) Localize();
}

bool Localization::TrySelectLanguage(Language language) {
    if (!CheckImportLanguage(language)) {
        Debug::LogWarning(NameOfLanguage(language) + " is not a supported language.");
        return false;
    }
    SetSelectedLanguage(language);
    return true;
}

Language Localization::ConvertSystemLanguage(Engine::Language systemLanguage) const {
    for (const auto& [device, town] : kDeviceLanguages)
        if (device == systemLanguage) return town;
    return _selectedLanguage;
}

void LocalizationManager::Initialize() {
    if (Localization* settings = Localization::GetInstance())
        settings->TrySelectLanguage(settings->ConvertSystemLanguage(Device::Get().GetLanguage()));
}

}  // namespace Framework::UI
