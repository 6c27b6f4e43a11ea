#include "promotion/GroupLoader.h"

#include "promotion/NamingLoader.h"
#include "promotion/PromotionFixture.h"
#include "promotion/RequiredPropertiesList.h"

using namespace Services;

class GroupLoaderTest : public PromotionFixture {
protected:
    NamingLoader& Follow(const std::string& key) {
        GameObject& object = world.Spawn(key);
        object.SetActive(false);
        auto& loader = object.AddComponent<NamingLoader>();
        loader._groupKey = key;
        static_cast<CrossPromoServices&>(loader) = services;
        object.SetActive(true);
        return loader;
    }
    using Names = std::vector<std::string>;
};

TEST_F(GroupLoaderTest, WhoeverComesLateIsToldAtOnceAndOnce) {
    files["karrow.playroom.json"] = Configuration(Group("a", {}) + "," + Group("b", {"farm"}));
    AddTown("farm");
    Begin();
    std::vector<std::string> told;
    const auto tell = [&](const std::string& who) {
        return [&told, who](GroupPointer group) { told.push_back(who + group->GroupKey); };
    };
    CrossPromoCoreBehaviour& core = *services.CrossPromoCore;
    const Subscription early = core.SubscribeGroupChange(tell("early "), "b");
    const Subscription other = core.SubscribeGroupChange(tell("other "), "c");
    core.ConfigurationChanged.Add(&core, [&](ConfigurationPointer) { told.emplace_back("all"); });
    EXPECT_FALSE(core.GetConfiguration());
    StepUntil(world, [&] { return told.size() == 2; });
    const Subscription late = core.SubscribeGroupChange(tell("late "), "b");
    EXPECT_EQ(told, (Names{"early b", "all", "late b"}));
    EXPECT_THROW((void)core.SubscribeGroupChange({}, "b"), std::invalid_argument);
    device.platform = Platform::Android;
    EXPECT_EQ(core.GetConfigurationKey(), "android/karrow.playroom.json");
}

TEST_F(GroupLoaderTest, NewGamesComeFirstAndOwnOnesNever) {
    const auto item = [](const std::string& name, bool isNew) {
        return R"({"GameInfoKey":")" + name + R"(.json","BooleanOptions":[)" + Switch("new_game", isNew) + "]}";
    };
    const std::string isNew = R"(,"BooleanOptions":[)" + Switch("new_game", true) + "]";
    for (const char* name : {"P", "Q", "S"}) AddTown(name);
    AddTown("playroom");
    AddTown("T", {4, 4}, isNew);
    AddTown("Old", {4, 4}, isNew);
    const std::string order = R"(,"BooleanOptions":[)" + Switch("order_new", true) + "]";
    files["karrow.playroom.json"] =
        Configuration(Group("new", {"P", "Q", item("R", true), "S", "T"}, order) + "," +
                      Group("few", {"playroom", "none", "P", item("Old", false), "Q", "S", "T"}) + "," +
                      Group("off", {"P"}, R"(,"BooleanOptions":[)" + Switch("enabled", false) + "]"));
    AddTown("R");
    Begin();
    NamingLoader &sorted = Follow("new"), &few = Follow("few"), &off = Follow("off");
    sorted._shownGamesNumber = 5;
    StepUntil(world, [&] { return sorted.uses && few.uses && off.GetGroup(); });
    EXPECT_EQ(sorted.GetNames(), (Names{"R", "T", "P", "S", "Q"}));
    EXPECT_EQ(few.GetNames(), (Names{"P", "Old", "Q", "S"}));
    EXPECT_TRUE(world.TakeLog("Could not get game info! none.json"));
    EXPECT_EQ(off.uses, 0);
    EXPECT_TRUE(world.TakeLog("Won t show off group because its disabled"));
}

TEST_F(GroupLoaderTest, OfTwoGroupsWithOneNameTheLastCounts) {
    AddTown("farm");
    AddTown("beach");
    files["karrow.playroom.json"] = Configuration(Group("a", {"farm", "beach"}) + "," + Group("a", {"beach"}));
    Begin();
    NamingLoader& loader = Follow("a");
    StepUntil(world, [&] { return loader.uses && loader.GetNames() == Names{"beach"}; });
    for (int i = 0; i < 20; ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        world.StepFrames();
    }
    EXPECT_EQ(loader.GetNames(), Names{"beach"}) << "the first one came late";
}

TEST_F(GroupLoaderTest, InstalledTownsAreNoNews) {
    AddTown("farm");
    AddTown("beach");
    files["android/karrow.playroom.json"] = Configuration(Group("a", {"farm", "beach"}));
    device.platform = Platform::Android;
    device.installedPackages = {"karrow.farm"};
    Begin();
    NamingLoader &news = Follow("a"), &all = Follow("a");
    all._showInstalledApps = true;
    StepUntil(world, [&] { return news.uses && all.uses; });
    EXPECT_EQ(news.GetNames(), Names{"beach"});
    EXPECT_EQ(all.GetNames(), (Names{"farm", "beach"}));
}

TEST_F(GroupLoaderTest, AGoodConfigurationStaysUntilThereIsAnother) {
    files["karrow.playroom.json"] = Configuration(Group("a", {}));
    Begin();
    StepUntil(world, [&] { return services.CrossPromoCore->GetConfiguration() != nullptr; });
    for (const std::string& broken : {std::string("<html>Sign in</html>"), std::string("{\"Groups\":[{")}) {
        files["karrow.playroom.json"] = broken;
        HostTowns();
        auto* client = Cast<ScriptableWebFileClient>(services.FileClientCore->_developmentClient.Get());
        const Task<> again = client->InitializeAsync(true);
        StepUntil(world, [&] { return again.IsDone(); });
        GameObject& next = world.Spawn("next");
        next.SetActive(false);
        auto& core = next.AddComponent<CrossPromoCoreBehaviour>();
        core._fileClientCore = services.FileClientCore;
        core.FallbackConfigurationKey = "{0}.json";
        next.SetActive(true);
        StepUntil(world, [&] { return core.GetConfiguration() != nullptr; });
        EXPECT_TRUE(core.GetConfiguration()->TryGetGroup("a"));
        EXPECT_TRUE(world.TakeLog("Failed to parse json"));
    }
}

TEST_F(GroupLoaderTest, WithoutAConfigurationThereIsOneErrorAndNoView) {
    Begin();
    NamingLoader& loader = Follow("a");
    WaitForLog("Failed to get cross promo config karrow.playroom.json");
    EXPECT_EQ(loader.uses, 0);
}

TEST_F(GroupLoaderTest, AHundredGamesOfAGroupCount) {
    std::string items;
    for (int i = 0; i < 120; ++i) items += std::string(i ? "," : "") + R"({"GameInfoKey":"farm.json"})";
    const auto group = Json::Read<GamesGroup>(R"({"GroupKey":"long","Items":[)" + items + "]}");
    EXPECT_EQ(group->Items.size(), 100u);
    EXPECT_TRUE(world.TakeLog("The group long of 120 games is cut short"));
}

TEST(RequiredPropertiesListTest, TellsWhatAGroupLacks) {
    const auto group = Json::Read<GamesGroup>(
        R"({"BooleanOptions":[{"Key":"enabled","Value":false}],"StringOptions":[{"Key":"title","Value":"New"}]})");
    RequiredPropertiesList list;
    std::string missing;
    list.Add<BooleanDynamicProperty>("enabled");
    list.AddUntyped("title");
    EXPECT_TRUE(list.HaveRequiredProperties(*group, missing)) << missing;
    list.Add<BooleanDynamicProperty>("title");
    list.AddUntyped("picture");
    EXPECT_FALSE(list.HaveRequiredProperties(*group, missing));
    EXPECT_EQ(missing, "title") << "it is no switch";
}
