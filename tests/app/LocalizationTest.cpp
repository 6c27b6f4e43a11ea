#include "TestFolder.h"
#include "TestWorld.h"
#include "app/texts/LocalizedTitle.h"
#include "engine/content/Resources.h"
#include "engine/content/TextAsset.h"
#include "engine/core/Copy.h"
#include "engine/device/DesktopDevice.h"
#include "engine/reflection/Json.h"
#include "engine/ui/Canvas.h"

namespace Framework::UI {

class LocalizationTest : public testing::Test {
protected:
    LocalizationTest() : device(folder.path) {}
    void AddFile(Language language, const std::string& name, const std::string& entries) {
        auto* asset = Engine::Object::Create<TextAsset>();
        asset->SetName(name);
        asset->text = R"({"languageName": "", "entries": [)" + entries + "]}";
        Resources::Get().Add(*asset);
        AddPath(language, "Resources/" + name);
    }
    void AddPath(Language language, const std::string& path) {
        LocalizationAsset file{language, {}};
        file.TextAssetPath.Parse(path);
        settings->_inputFiles.push_back(file);
    }

    TestFolder folder;
    DesktopDevice device;
    TestWorld world;
    Localization* settings = Localization::GetInstance();
};

TEST_F(LocalizationTest, EveryLanguageHasEveryText) {
    EXPECT_EQ(settings->_inputFiles.size(), 21u);
    const auto english = Json::Read<LanguageObject>(Resources::Get().Load<TextAsset>("English")->text);
    for (const LocalizationAsset& file : settings->_inputFiles)
        for (const LanguageObject::Entries& entry : english->entries)
            EXPECT_TRUE(settings->FindTranslation(entry.key, file.Language))
                << file.TextAssetPath.GetPath() << " lacks " << entry.key;
}

TEST_F(LocalizationTest, EveryTextHasRoomInEveryLanguage) {
    const std::map<std::string, std::vector<std::string>> windows{
        {"popup",
         {"error_messages_no_internet", "error_messages_no_space", "popup_core_app_install", "popup_core_app_silent"}},
        {"parental-gate-year", {"parental_gate_birth_year"}}};
    auto& canvas = world.Spawn<Canvas>("canvas");
    for (const auto& [window, keys] : windows) {
        const auto* pattern = Resources::Get().Load<GameObject>(window);
        const GameObject& copy = Copy(*pattern, {}, {}, &canvas.GetTransform());
        auto& words = *copy.GetComponentInChildren<LocalizedText>(Include::Inactive)->GetComponent<Text>();
        const Vector2 room = words.GetRectTransform().GetSizeDelta();
        for (const std::string& key : keys)
            for (const LocalizationAsset& file : settings->_inputFiles) {
                words.text = *settings->FindTranslation(key, file.Language);
                EXPECT_LE(words.GetTextSize().y, room.y) << window << ": " << words.text;
                EXPECT_LE(words.GetTextSize().x, room.x) << window << ": " << words.text;
            }
    }
}

TEST_F(LocalizationTest, MissingTextsFallBack) {
    settings->_inputFiles.clear();
    AddFile(Language::English, "few words", R"({"key": "yes", "value": "Yes"}, {"key": "no", "value": "No"})");
    AddFile(Language::Danish, "fewer words", R"({"key": "yes", "value": "Ja"}, {"key": "no", "value": ""})");
    AddPath(Language::Finnish, "");
    AddPath(Language::Dutch, "Resources/nowhere");
    EXPECT_EQ(settings->Get("yes", Language::Danish), "Ja");
    EXPECT_EQ(settings->Get("no", Language::Danish), "No");
    EXPECT_TRUE(world.TakeLog("Could not find key no for current language Danish. Falling back to English with No"));
    EXPECT_EQ(settings->Get("maybe", Language::Danish), "[maybe]");

    EXPECT_FALSE(settings->TrySelectLanguage(Language::Finnish));
    EXPECT_TRUE(world.TakeLog("Language asset for Finnish not assigned!"));
    EXPECT_TRUE(world.TakeLog("Finnish is not a supported language."));
    EXPECT_FALSE(settings->TrySelectLanguage(Language::Dutch));
    EXPECT_TRUE(world.TakeLog("Could not load text asset at path Resources/nowhere"));
    EXPECT_TRUE(world.TakeLog("Dutch is not a supported language."));
    settings->Get("yes", Language::Dutch);
    EXPECT_FALSE(world.TakeLog("Could not load text asset")) << "a file that can't be read is tried once";
    EXPECT_EQ(settings->GetSelectedLanguage(), Language::English);
}

TEST_F(LocalizationTest, AllLanguagesCanBeReadAtOnce) {
    settings->_inputFiles.clear();
    AddPath(Language::Danish, "Resources/nowhere");
    AddPath(Language::Dutch, "Resources/never");
    settings->CheckImportAllLanguage();
    EXPECT_TRUE(world.TakeLog("Could not load text asset at path Resources/nowhere"));
    EXPECT_TRUE(world.TakeLog("Could not load text asset at path Resources/never"));
}

TEST_F(LocalizationTest, TheTownSpeaksTheDevicesLanguage) {
    auto& label = world.Spawn<Text>();
    auto& localized = label.GetGameObject().AddComponent<LocalizedText>();
    localized.Text = &label;
    localized.SetKey("greeting_hello");
    EXPECT_EQ(label.text, "Hello!");
    struct Case {
        Engine::Language device;
        const char* greeting;
    };
    for (const Case& c : {Case{Engine::Language::German, "Hallo!"},
                          {Engine::Language::Polish, "Hallo!"},
                          {Engine::Language::ChineseSimplified, "你好！"},
                          {Engine::Language::Arabic, "مرحبًا!"}}) {
        device.language = c.device;
        LocalizationManager::Initialize();
        EXPECT_EQ(label.text, c.greeting);
    }
    // It follows while it is switched off too, and once for each change.
    localized.SetEnabled(false);
    localized.SetEnabled(true);
    localized.SetEnabled(false);
    settings->TrySelectLanguage(Language::French);
    EXPECT_EQ(label.text, "Salut !");
}

TEST_F(LocalizationTest, ATitleIsAPictureInItsOwnLanguage) {
    GameObject& picture = world.Spawn("picture");
    auto& canvas = world.Spawn<Canvas>("canvas");
    auto& label = world.Spawn<Text>("title", {}, &canvas.GetTransform());
    auto& title = label.GetGameObject().AddComponent<LocalizedTitle>();
    title.Text = &label;
    title.OriginalTitleImage = &picture;
    title.OriginalTitle = "Hello!";
    title.SetKey("greeting_hello");
    EXPECT_TRUE(picture.IsActiveSelf() && !canvas.IsEnabled());
    settings->TrySelectLanguage(Language::German);
    EXPECT_TRUE(!picture.IsActiveSelf() && canvas.IsEnabled());
    EXPECT_EQ(label.text, "Hallo!");
}

}  // namespace Framework::UI
