#include "online/texts/Translator.h"

#include "engine/content/Resources.h"
#include "online/FileClientFixture.h"
#include "online/texts/FontChanger.h"
#include "online/texts/TranslatedText.h"

using namespace Services;

class TranslatorTest : public FileClientFixture {
protected:
    TranslatorTest() {
        translator = &DataAsset::Make<Translator>("Translator");
        translator->DefaultTranslationFile = "Default.json";
        OpenClient();
        Resources::Get().SetFolder(folder.path);
        Resources::Get().Add(*translator);
        device.language = Language::German;
    }
    void OpenClient() {
        auto& client = DataAsset::Make<ScriptableWebFileClient>();
        client._configFileUrl = server.GetAddress("/list.json");
        translator->DevelopmentFileClient = &client;
    }
    static std::string Write(const std::map<std::string, std::string>& texts) {
        TranslationData data;
        for (const auto& [key, text] : texts) data.Entries.push_back({key, text});
        return Json::Write(data);
    }
    std::string Translate(const std::string& key, Language language = Language::German) {
        return ResultOf(world, translator->GetTranslationAsync(language, key));
    }

    Translator* translator;
};

TEST_F(TranslatorTest, ALanguageGoesOverTheTextsForAll) {
    Host({{"Translations/Default.json", Write({{"A", "a1"}, {"B", "b1"}, {"long", std::string(499, 'x') + "ééé"}})},
          {"Translations/German.json", Write({{"B", "b2"}, {"E", "e2"}})},
          {"Translations/more/German.json", Write({{"E", "e3"}})},
          {"Translations/French.json", "<html>Sign in</html>"}});
    const auto first = translator->GetTranslationAsync(Language::German, "A");
    const auto second = translator->GetTranslationAsync(Language::German, "B");
    EXPECT_EQ(ResultOf(world, first) + ResultOf(world, second) + Translate("E") + Translate("D"), "a1b2e3");
    EXPECT_EQ(Translate("long"), std::string(499, 'x') + "é");
    EXPECT_EQ(Translate("B", Language::French), "b1");
    EXPECT_TRUE(world.TakeLog("Failed to parse json"));
    for (const char* file : {"Default", "German", "French"})
        EXPECT_EQ(CountRequests("/f/Translations/" + std::string(file) + ".json"), 1u) << file;
}

TEST_F(TranslatorTest, AFileThatTheServerHasLostCostsOnlyItsOwnTexts) {
    const std::string texts = Write({{"A", "a1"}});
    Host({{"Translations/Default.json", texts}, {"Translations/German.json", Write({{"B", "b2"}})}});
    server.SetAnswer("/f/Translations/Default.json", {TestServer::Page("404 Not Found", "")});
    EXPECT_EQ(Translate("A") + Translate("B"), "b2");
    EXPECT_TRUE(world.TakeLog("The texts in Translations/Default.json can't be had"));
    server.SetAnswer("/f/Translations/Default.json", {TestServer::Page("200 OK", texts)});
    EXPECT_EQ(Translate("A"), "a1") << "it is back";
}

TEST_F(TranslatorTest, BehindALoginPageTheLastTextsServe) {
    Host({{"Translations/German.json", Write({{"A", "a2"}})}});
    EXPECT_EQ(Translate("A"), "a2");
    world.Run(1.1f);
    StepUntil(world, [&] { return Files::Exists(device.filesFolder + "/WebFileClient/CacheFilesV2/CacheFile.json"); });
    SetList("<html>Welcome to our hotel</html>");
    translator = &DataAsset::Make<Translator>();
    OpenClient();
    EXPECT_EQ(Translate("A"), "a2");
    EXPECT_TRUE(world.TakeLog("Failed to get hosting config") && world.TakeLog("The text breaks off"));
}

TEST_F(TranslatorTest, AWidgetShowsItsTextOnceItIsThere) {
    Host({{"Translations/Default.json", Write({{"A", "a1"}})}});
    auto& widget = world.Spawn<Engine::Text>();
    widget.text = "old";
    auto& text = widget.GetGameObject().AddComponent<TranslatedText>();
    text._text = &widget;
    text._key = "";
    world.StepFrames(3);
    EXPECT_EQ(widget.text, "old");
    text.UpdateKey("A");
    StepUntil(world, [&] { return widget.text == "a1"; });
    text._showMissingKey = false;
    text.UpdateKey("D");
    world.StepFrames(3);
    EXPECT_EQ(widget.text, "a1");
    text._showMissingKey = true;
    text.UpdateKey("D");
    StepUntil(world, [&] { return widget.text == "MISSING_KEY:'D'"; });
}

TEST_F(TranslatorTest, AFontForOneLanguage) {
    auto& widget = world.Spawn<Engine::Text>();
    widget.fontSize = 20;
    GameObject& object = world.Spawn();
    object.SetActive(false);
    auto& changer = object.AddComponent<FontChanger>();
    changer._text = &widget;
    changer._fonts = {{Language::English, {}, 0.9f}, {Language::German, {}, 0.8f}};
    object.SetActive(true);
    EXPECT_EQ(widget.fontSize, 16);
}
