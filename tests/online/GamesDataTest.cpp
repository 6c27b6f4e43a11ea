#include "online/games/GamesData.h"

#include "TestDisplay.h"
#include "app/gate/ParentalGate.h"
#include "content/OpenTown.h"
#include "engine/reflection/Json.h"
#include "framework/managers/ManagerParts.h"
#include "online/FeatureDataProvider.h"
#include "online/FileClientFixture.h"
#include "online/games/AppStatusController.h"
#include "online/games/GameInfoExtensions.h"
#include "online/games/LocalizationGameNameKeyChanger.h"

using namespace Services;
using namespace Services::GameData;

class GamesDataTest : public FileClientFixture {
protected:
    const std::string config =
        R"({"PublicName":"Town","StringOptions":[{"Key":"click_url","Value":"https://shop.example/{TARGET_IDENTIFIER}"}],)"
        R"("Groups":[{"GroupKey":"other"},{"GroupKey":"street","Items":[{"GameInfoKey":"Games/a.json"},)"
        R"({"GameInfoKey":"Games/none.json"},{"GameInfoKey":"Games/b.json"}]}]})";

    void HostGames(const std::string& icon = "") {
        Host({{"AppStatus/android/Configs/karrow_street_data.json", config},
              {"CrossPromo/karrow.playroom.json", "{}"},  // which a whole town asks for, too
              {"AppStatus/Games/a.json",
               R"({"BundleIdentifier":"karrow.farm","StringOptions":[{"Key":"id","Value":"12"}],)"
               R"("AssetOptions":[{"Key":"game_icon","Value":"Icons/farm"}],)"
               R"("BooleanOptions":[{"Key":"is_published","Value":true}]})"},
              {"AppStatus/Icons/farm", icon},
              {"AppStatus/Games/b.json",
               R"({"BundleIdentifier":"karrow.ship","StringOptions":[{"Key":"id","Value":"x"}]})"}});
    }
    GamesData& Start() {
        Resources::Get().Load<ScriptableWebFileClient>("TownFiles")->_configFileUrl = server.GetAddress("/list.json");
        GamesData::Create();
        world.Run(5.1f);  // nobody tells an address from afar
        EXPECT_TRUE(world.TakeLog("Using default!"));
        return *GamesData::GetInstance();
    }
};

TEST_F(GamesDataTest, KnowsTheSiblingsThatCameWithTheApp) {
    GamesData::Create();
    world.StepFrames();
    GamesData& games = *GamesData::GetInstance();
    EXPECT_EQ(games.GetIdentifierFromGameId(2001), "karrow.hearthstead");
    EXPECT_EQ(games.GetGameIdFromIdentifier("karrow.hearthstead"), 2001);
    EXPECT_EQ(games.GetIdentifierFromGameId(77) + std::to_string(games.GetGameIdFromIdentifier("Karrow.Hearthstead")),
              "0");
    EXPECT_TRUE(games.IsActiveGame(2012) && games.IsActiveGame("karrow.playroom") && games.IsAppPublished(2001));
    EXPECT_FALSE(games.IsActiveGame(2001) || games.IsAppInstalled(2001) || games.OpenApp(2001));
    device.installedPackages = {"karrow.hearthstead"};
    EXPECT_FALSE(games.OpenApp(2001)) << "no desk can tell";
    device.platform = Platform::Android;
    EXPECT_TRUE(games.IsAppInstalled(2001) && games.OpenApp(2001));
    EXPECT_EQ(device.launches, std::vector<std::string>{"karrow.hearthstead"});
    games.ShowParentalControl(2001);
    EXPECT_TRUE(device.openedLinks.empty()) << "there is no gate here";
}

TEST_F(GamesDataTest, ASignShowsTheNameOfItsApp) {
    using namespace Framework::UI;
    GamesData::Create();
    world.StepFrames();
    auto& apps = DataAsset::Make<Framework::Core::App::AppInfo>();
    apps.appInfo = {{"reset", {}, {}, 2001}, {"greeting_hello", {}, {}, 2012}, {"reset", {}, {}, 77}};
    auto& sign = world.Spawn<Text>();
    auto& board = world.Spawn<TextMesh>();
    auto& written = sign.GetGameObject().AddComponent<LocalizedText>();
    auto& painted = board.GetGameObject().AddComponent<LocalizedTextMesh>();
    written.Text = &sign;
    painted.Text = &board;
    auto& both = world.Spawn("both");
    both.SetActive(false);
    sign.GetTransform().SetParent(&both.GetTransform());
    board.GetTransform().SetParent(&both.GetTransform());
    both.AddComponent<LocalizationGameNameKeyChanger>().appInfo = &apps;
    both.SetActive(true);
    EXPECT_EQ(written.GetKey() + "|" + painted.GetKey(), "greeting_hello|greeting_hello");
    EXPECT_EQ(sign.text, "Hello!");
}

TEST_F(GamesDataTest, ADoorKnowsItsAppAndFetchesItsIcon) {
    using namespace Framework::Core;
    ASSERT_TRUE((Pixels{{2, 1}, {{255, 0, 0, 255}, {0, 0, 0, 0}}}.SavePng(folder / "icon.png")));
    const auto bytes = Files::Read(folder / "icon.png");
    HostGames(std::string(bytes.begin(), bytes.end()));
    GamesData& games = Start();
    StepUntil(world, [&] { return games.FindAppById(12) != nullptr; });
    EXPECT_TRUE(world.TakeLog("Could not get game info! Games/none.json"));
    SpawnRunner({&DataAsset::Make<AppManager>()});
    auto& apps = DataAsset::Make<App::AppInfo>();
    apps.appInfo = {{"app_name_farm", {}, {}, 12}};
    auto& door = world.Spawn<App::AppStatusController>("door");
    door.appInfoData = &apps;
    EXPECT_EQ(door.GetBundleId(), "karrow.farm");
    EXPECT_TRUE(door.IsAppPublished() && !door.IsAppInstalled());
    door.OpenApp();
    EXPECT_TRUE(world.TakeLog("AppStatusController can not open karrow.farm. App not installed!"));

    const Sprite* icon = ResultOf(world, door.LoadIconAsync(App::IconProperty{1, 1, {0.5f, 0}, 2}));
    ASSERT_TRUE(icon);
    EXPECT_EQ(icon->GetName(), "12");
    EXPECT_EQ(icon->GetSize(), Vector2(0.5f, 0.5f));
    icon = ResultOf(world, door.LoadIconAsync(App::IconProperty{9, 9, {}, 1}));
    ASSERT_TRUE(icon);
    EXPECT_EQ(icon->GetSize(), Vector2(2, 1)) << "there is no more of it";
    const auto first = door.LoadIconAsync(), second = door.LoadIconAsync();
    EXPECT_FALSE(ResultOf(world, first)) << "only the newest one counts";
    EXPECT_TRUE(ResultOf(world, second));
    door.currentSelectedIndex = 5;
    EXPECT_EQ(door.GetBundleId() + std::to_string(door.GetGameId()), "0");
    EXPECT_FALSE(ResultOf(world, door.LoadIconAsync()));
}

TEST_F(GamesDataTest, TakesTheServersListAsSoonAsItCan) {
    device.network = Network::None;
    HostGames();
    GamesData& games = Start();
    StepUntil(world, [&] { return world.GetLog().size() == 2; });
    EXPECT_TRUE(world.TakeLog("Internet not reachable"));
    EXPECT_TRUE(world.TakeLog("Services.GameData.GamesData GamesData Result was null"));
    EXPECT_TRUE(games.FindAppById(2012));
    device.network = Network::Local;
    world.Run(2);
    StepUntil(world, [&] { return games.FindAppById(12) != nullptr; });
    EXPECT_TRUE(world.TakeLog("Could not get game info! Games/none.json"));
    EXPECT_EQ(games.GetGameInfos().size(), 2u);
    EXPECT_TRUE(games.IsAppPublished(12));
    EXPECT_EQ(games.GetGameIdFromIdentifier("karrow.ship"), 0);
    EXPECT_FALSE(games.FindAppById(2012));
    const size_t count = server.GetRequests().size();
    world.Run(5);
    EXPECT_EQ(server.GetRequests().size(), count) << "once is enough";
}

TEST_F(GamesDataTest, APageOpensForGrownUpsOnceItIsKnown) {
    TestDisplay();
    const auto ask = [&](int mistake) {
        GamesData::GetInstance()->ShowParentalControl("karrow.farm");
        GamesData::GetInstance()->ShowParentalControl("karrow.hearthstead");
        world.StepFrames(5);
        for (auto* gate : Engine::Object::FindEverywhere<Framework::Custom::ParentalGate>()) {
            if (!gate->IsActiveAndEnabled()) continue;
            const int sum = std::stoi(gate->_numberTexts[0]->text) + std::stoi(gate->_numberTexts[1]->text);
            gate->allowedMistakes = 0;
            gate->_buttons[static_cast<size_t>((sum - 1 + mistake) % 9)]->Click();
        }
        world.StepFrames(60);
        return device.openedLinks;
    };
    HostGames();
    OpenTown(world, "Kitchen");
    EXPECT_TRUE(ask(0).empty()) << "nobody knows yet where its page is";
    Resources::Get().Load<ScriptableWebFileClient>("TownFiles")->_configFileUrl = server.GetAddress("/list.json");
    world.Run(8);
    StepUntil(world, [&] { return GamesData::GetInstance()->FindAppById(12) != nullptr; });
    EXPECT_TRUE(ask(1).empty());
    EXPECT_EQ(ask(0), std::vector<std::string>{"https://shop.example/karrow.farm"});
}

TEST_F(GamesDataTest, WithoutTheFilesOfItsGamesAListChangesNothing) {
    Host({{"AppStatus/android/Configs/karrow_street_data.json", config}});
    GamesData& games = Start();
    StepUntil(world, [&] { return games.GetGamesGroup() != nullptr; });
    world.StepFrames(10);
    EXPECT_TRUE(games.FindAppById(2012));
}

TEST_F(GamesDataTest, AFileThatFailsHidesNoOtherApp) {
    HostGames();
    server.SetAnswer("/f/AppStatus/Games/a.json", {TestServer::Page("500 Internal Server Error", "")});
    GamesData& games = Start();
    StepUntil(world, [&] { return games.FindAppByIdentifier("karrow.ship") != nullptr; });
    EXPECT_TRUE(world.TakeLog("Could not get game info! Games/a.json: HTTP status 500"));
    EXPECT_TRUE(world.TakeLog("Could not get game info! Games/none.json"));
    EXPECT_EQ(games.GetGameInfos().size(), 1u);
}

TEST_F(GamesDataTest, LinksNameBothApps) {
    device.package.identifier = "a.b.c";
    CrossPromoConfiguration configuration;
    configuration.PublicName = "Town";
    GamesGroup group;
    group.GroupKey = "street";
    GameInfo game;
    game.BundleIdentifier = "d.e";
    const AppRedirectHandler handler("click_url");
    handler.Redirect(configuration, group, game, {});
    EXPECT_TRUE(world.TakeLog("Group street and app config Town is missing property: click_url"));

    StringDynamicProperty link, store;
    link.Key = "click_url";
    link.Value = "x?from={APPLICATION_IDENTIFIER_URL_SAFE}&to={TARGET_IDENTIFIER}&id={IOS_APP_ID}{SENDER}";
    store.Key = "{IOS_APP_ID}";
    store.Value = "42";
    game.StringOptions = {store};
    configuration.StringOptions = {link};
    EXPECT_EQ(handler.GetLink(configuration, group, game, {}), "x?from=abc&to=d.e&id=42");
    handler.Redirect(configuration, group, game, {});
    EXPECT_TRUE(world.TakeLog("no address that the app may open"));
    link.Value = "https://shop.example/{TARGET_IDENTIFIER}";
    group.StringOptions = {link};
    handler.Redirect(configuration, group, game, {});
    EXPECT_EQ(device.openedLinks, std::vector<std::string>{"https://shop.example/d.e"});
}

TEST_F(GamesDataTest, GapsAreFilledInTheOrderOfTheirNames) {
    SimpleVarReplacer replacer;
    replacer.AddEntry("A", "first");
    replacer.AddEntry("B", "{A}{C}");
    replacer.AddEntry("C", "3");
    replacer.AddEntry("A", "1");
    EXPECT_EQ(replacer.Replace("{A}{B}{A}{a}"), "1{A}31{a}");
}

TEST_F(GamesDataTest, GapsThatHoldEachOtherDontFillTheMemory) {
    SimpleVarReplacer replacer;
    for (int i = 0; i < 50; ++i) {
        const std::string next = "{" + std::to_string(i + 1) + "}";
        replacer.AddEntry(std::to_string(i), next + next);
    }
    EXPECT_EQ(replacer.Replace("{0}"), "");
    EXPECT_TRUE(world.TakeLog("grows without end"));
}

TEST_F(GamesDataTest, ADeviceAlwaysSeesTheSamePicture) {
    const auto game = Json::Read<GameInfo>(
        R"({"ABAssetOptions":[{"Key":"game_icon","Offset":0.1,"Values":[{"Weight":1,"Value":"a"},{"Weight":1,"Value":"b"}]}]})");
    const double identifier = CrossPromoUtils::GetABIdentifier();
    EXPECT_EQ(CrossPromoUtils::GetABIdentifier(), identifier);
    EXPECT_EQ(device.GetPreferences().GetInt("CrossPromoABIdentifier") / 2147483647.0, identifier);
    const auto icon = TryGetIcon(*game);
    ASSERT_TRUE(icon && icon->hasVariants);
    EXPECT_EQ(icon->assetKey, icon->index ? "b" : "a");
    EXPECT_FALSE(TryGetGameBanner(*game));

    Customizer view{
        "verticalbanner", {}, std::make_shared<Customizer>(Customizer{"element", {{"icon", "b", 1, true}}, {}})};
    EXPECT_EQ(view.FullPath(), "verticalbanner.element");
    EXPECT_EQ(CrossPromoUtils::GetABIndex(view.GetFullCustomizations(), view.FullPath()), 1);
    EXPECT_EQ(CrossPromoUtils::GetABIndex(view.GetFullCustomizations(), "verticalbanner"), -1);
}

TEST_F(GamesDataTest, FeaturesHaveDocumentsOfTheirOwn) {
    Host({{"features/town/Google/karrow.playroom/dev_banner.json", R"({"PublicName":"own"})"},
          {"features/town/Google/General/release_banner.json", R"({"PublicName":"shared"})"}});
    auto* client = Resources::Get().Load<ScriptableWebFileClient>("TownFiles");
    world.Run(0.1f);
    const auto unknown = FeatureDataProvider::GetFeatureData<GameInfo>("features", "town", "banner");
    world.Run(5.1f);
    EXPECT_EQ(ResultOf(world, unknown).PublicName, "") << "no server: silent and empty";
    world.TakeLog("Cache directory was deleted");  // the client of an earlier test may close only now
    EXPECT_TRUE(world.GetLog().empty());
    client->_configFileUrl = server.GetAddress("/list.json");
    EXPECT_EQ(ResultOf(world, FeatureDataProvider::GetFeatureData<GameInfo>("features", "town", "banner")).PublicName,
              "own");
    device.package.isDevelopmentBuild = false;
    EXPECT_EQ(
        ResultOf(world, FeatureDataProvider::GetFeatureDataGeneral<GameInfo>("features", "town", "banner")).PublicName,
        "shared");
    FeatureDataProvider::GetInstance()->releaseFileClient = nullptr;
    EXPECT_EQ(
        ResultOf(world, FeatureDataProvider::GetFeatureDataGeneral<GameInfo>("features", "town", "banner")).PublicName,
        "");
    EXPECT_TRUE(world.TakeLog("no live object"));
}
