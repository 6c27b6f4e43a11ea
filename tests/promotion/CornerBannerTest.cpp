#include "promotion/CornerBanner.h"

#include "TestDisplay.h"
#include "app/gate/ParentalGate.h"
#include "engine/ui/Image.h"
#include "promotion/PromotionFixture.h"
#include "promotion/VariantLoader.h"

using namespace Services;

/// The town's own postcard, without the town.
class CornerBannerTest : public PromotionFixture {
protected:
    using System = BannerSystem<CornerBanner>;

    CornerBannerTest() {
        TestDisplay();
        for (const char* town : {"farm", "beach"}) AddTown(town, {300, 300});
        AddTown("castle", {600, 300});
        files["karrow.playroom.json"] = Configuration(Group("corner", {"farm", "beach"}));
    }
    ~CornerBannerTest() override {
        if (system) system->Dispose();
    }
    void Show() {
        Begin();
        system = std::make_shared<System>(
            services, Resources::Get().Load<Framework::Custom::PrefabProvider>("CornerBannerProvider"));
        system->SetShow(true);
        StepUntil(world, [&] { return system->GetScreen() != nullptr; });
        system->GetScreen()->_changeDisplayedGameDelay = 1;
    }
    /// The picture that is on top, or none.
    Texture* GetPicture() const {
        CornerBanner* banner = system->GetScreen();
        for (const CornerBanner::AnimationEntry& entry : banner ? banner->_entries : decltype(banner->_entries)())
            if (entry.picture && entry.Image->color.a > 0.9f) return entry.picture.get();
        return nullptr;
    }
    void WaitForPicture() {
        for (int i = 0; i < 30000 && !GetPicture(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            world.StepFrames();
        }
        ASSERT_TRUE(GetPicture());
    }
    static size_t CountPictures() {
        size_t count = 0;
        for (const Texture2D* texture : Object::FindEverywhere<Texture2D>())
            count += texture->GetWidth() >= 300 && texture->GetHeight() == 300;
        return count;
    }

    std::shared_ptr<System> system;
};

TEST_F(CornerBannerTest, TownsTakeTurnsAndAreReportedOnce) {
    Show();
    WaitForPicture();
    const Texture* first = GetPicture();
    StepUntil(world, [&] { return GetPicture() && GetPicture() != first; });
    world.Run(10);
    EXPECT_LE(CountPictures(), 2u);
    EXPECT_EQ(events->reports, std::vector<std::string>{"cornerbanner fa:-1;be:-1"});
    system->SetShow(false);
    world.StepFrames(3);
    EXPECT_EQ(CountPictures(), 0u);
    EXPECT_FALSE(system->GetScreen()->_animator->GetGameObject().IsActiveSelf());
}

TEST_F(CornerBannerTest, TheCardTakesOnTheShapeOfItsPicture) {
    files["karrow.playroom.json"] = Configuration(Group("corner", {"castle"}));
    Show();
    WaitForPicture();
    world.Run(2);
    const Rect& card = system->GetScreen()->_rectToScale->GetRect();
    EXPECT_NEAR(card.width, 400, 0.5f) << "twice as wide would reach the play button";
    EXPECT_NEAR(card.height, 264, 0.5f);
}

TEST_F(CornerBannerTest, HiddenWhileAPictureIsOnItsWayItStaysHidden) {
    Show();
    StepUntil(world, [&] { return system->GetScreen() && system->GetScreen()->_animator->IsActiveAndEnabled(); });
    system->SetShow(false);
    const size_t before = CountPictures();
    for (int i = 0; i < 100; ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        world.StepFrames();
    }
    EXPECT_EQ(CountPictures(), before);
    EXPECT_EQ(system->GetScreen()->_entries[0].picture || system->GetScreen()->_entries[1].picture, false);
    system->SetShow(true);
    WaitForPicture();
}

TEST_F(CornerBannerTest, EachCardThatIsMadeIsTold) {
    Show();
    std::vector<CornerBanner*> told;
    const Subscription subscription = system->Loaded.Add([&](CornerBanner& banner) { told.push_back(&banner); });
    system->SetShow(false);
    system->SetShow(true);
    world.StepFrames(3);
    EXPECT_TRUE(told.empty()) << "it is still the same";
    system->SetLoadBanner(false);
    system->SetLoadBanner(true);
    StepUntil(world, [&] { return system->GetScreen() != nullptr; });
    EXPECT_EQ(told, std::vector<CornerBanner*>{system->GetScreen()});

    const Subscription refusal = system->Loaded.Add([&](CornerBanner&) { system->SetLoadBanner(false); });
    system->SetLoadBanner(false);
    system->SetLoadBanner(true);
    StepUntil(world, [&] { return told.size() == 2; });
    world.StepFrames(3);
    EXPECT_EQ(system->GetScreen(), nullptr);
}

TEST_F(CornerBannerTest, OnlyGrownUpsFollowIt) {
    Show();
    std::vector<std::string> followed;
    WaitForPicture();
    system->GetScreen()->ClickedGame.Add(system->GetScreen(),
                                         [&](const GroupPointer&, const ResolvedGameInfo& game, const Customizer&) {
                                             followed.push_back(game.Info->PublicName);
                                         });
    const auto tap = [&] {
        system->GetScreen()->_bufferOneButton->Click();
        StepUntil(world, [&] { return services.ParentalViewSystem->IsVisible(); });
        world.StepFrames(10);
    };
    tap();
    services.ParentalViewSystem->Dispose(true);
    world.StepFrames(10);
    EXPECT_TRUE(device.openedLinks.empty() && followed.empty());

    tap();
    for (auto* gate : Object::FindEverywhere<Framework::Custom::ParentalGate>()) {
        if (!gate->IsActiveAndEnabled()) continue;
        const int sum = std::stoi(gate->_numberTexts[0]->text) + std::stoi(gate->_numberTexts[1]->text);
        gate->_buttons[static_cast<size_t>(sum - 1)]->Click();
    }
    StepUntil(world, [&] { return !device.openedLinks.empty(); });
    ASSERT_EQ(followed.size(), 1u);
    EXPECT_EQ(device.openedLinks[0], "https://towns.example/karrow." + followed[0] + "?from=cornerbanner");
    EXPECT_TRUE(world.TakeLog("Failed to connect to file service!"));
}

TEST_F(CornerBannerTest, ABrokenPictureHidesTheCardAndIsFetchedOnceAMinute) {
    struct Case {
        std::string town, broken, line;
    };
    for (const auto& [town, broken, line] :
         {Case{"farm", "<html>Sign in</html>", "farm.png holds no picture"},
          {"beach", MakePicture({3000, 1500}), "beach.png is too large: 3000 x 1500"}}) {
        SCOPED_TRACE(town);
        files["karrow.playroom.json"] = Configuration(Group("corner", {town}));
        files[town + ".png"] = broken;
        const std::string path = "/f/CrossPromo/" + town + ".png";
        const size_t before = CountRequests(path);
        Show();
        WaitForLog(line);
        StepUntil(world, [&] { return system->GetScreen()->GetShownGames().size() == 1; });
        world.Run(50);
        EXPECT_EQ(CountRequests(path), before + 1);
        CornerBanner& banner = *system->GetScreen();
        EXPECT_LT(banner._animator->GetComponent<Engine::Image>()->color.a, 0.1f);
        EXPECT_FALSE(banner._entries[0].Image->IsEnabled() || banner._entries[1].Image->IsEnabled());
        banner.Clicked();
        EXPECT_FALSE(services.ParentalViewSystem->IsVisible());

        files[town + ".png"] = MakePicture({300, 300});
        HostTowns();
        const Task<> again = services.FileClientCore->GetFileClient().InitializeAsync(true);
        StepUntil(world, [&] { return again.IsDone(); });
        world.Run(12);
        WaitForPicture();
        system->Dispose();
        End();
    }
}

TEST_F(CornerBannerTest, AGoodPictureStaysUntilThereIsAnother) {
    files["karrow.playroom.json"] = Configuration(Group("corner", {"farm"}));
    Show();
    WaitForPicture();
    files["farm.png"] = MakePicture({3000, 1500});
    HostTowns();
    const Task<> again = services.FileClientCore->GetFileClient().InitializeAsync(true);
    StepUntil(world, [&] { return CountRequests("/f/CrossPromo/farm.png") == 2; });
    WaitForLog("farm.png is too large");
    world.Run(50);
    WaitForPicture();
    EXPECT_EQ(GetPicture()->GetWidth(), 300);
    EXPECT_EQ(CountRequests("/f/CrossPromo/farm.png"), 2u) << "the new one is asked for once a minute";
}

TEST_F(CornerBannerTest, TownsWithoutAPictureInThisLanguageAreLeftOut) {
    files["farm.json"] = R"({"BundleIdentifier":"karrow.farm","PublicName":"farm","ABAssetOptions":[)"
                         R"({"Key":"corner_icon_German","Values":[{"Weight":1,"Value":"farm.png"}]}]})";
    for (const auto& [language, count] : {std::pair(Language::German, 2u), std::pair(Language::French, 1u)}) {
        device.language = language;
        Show();
        WaitForPicture();
        EXPECT_EQ(system->GetScreen()->GetShownGames().size(), count);
        system->Dispose();
        End();
    }
    EXPECT_TRUE(world.TakeLog("Game farm have no corner_icon or corner_icon_French"));
}

TEST_F(CornerBannerTest, AGroupWithoutTownsShowsNothing) {
    files["karrow.playroom.json"] = Configuration(Group("corner", {}));
    Show();
    std::vector<bool> displays;
    const Subscription listening = system->Display.Add([&](bool isShown) { displays.push_back(isShown); });
    StepUntil(world, [&] { return !displays.empty(); });
    EXPECT_EQ(displays, std::vector<bool>{false});
    EXPECT_FALSE(system->GetScreen()->_animator->GetGameObject().IsActiveSelf());
}

TEST_F(CornerBannerTest, SettingsFromAfarChooseItsLook) {
    const auto makeLook = [&](const std::string& name) {
        auto& provider = DataAsset::Make<PrefabProvider>(name);
        provider._fallbackSetup.ResourcesKey = "corner-banner";
        return &provider;
    };
    auto& looks = DataAsset::Make<PrefabVariantsScriptable>();
    EXPECT_FALSE(looks.GetDefaultCornerBanner());
    looks._items = {{"plain", makeLook("plain")}, {"gold", makeLook("gold")}};
    for (const auto& [name, changes] : {std::pair("gold", true), std::pair("silver", false)}) {
        files["karrow.playroom.json"] = Configuration(
            Group("corner", {"farm"}), R"(,{"Key":"corner_variant","Value":")" + std::string(name) + R"("})");
        Begin();
        system = std::make_shared<System>(services, looks.GetDefaultCornerBanner());
        VariantLoader loader(system, &looks, "corner_variant");
        system->SetShow(true);
        StepUntil(world, [&] { return system->GetScreen() != nullptr; });
        const Ref<CornerBanner> first = system->GetScreen();
        WaitForPicture();
        EXPECT_EQ(first == system->GetScreen(), !changes);
        loader.Dispose();
        world.StepFrames(2);
        EXPECT_FALSE(system->GetScreen());
        End();
    }
}

TEST_F(CornerBannerTest, WithoutItsTemplateThereIsNoBanner) {
    Begin();
    auto& provider = DataAsset::Make<PrefabProvider>();
    system = std::make_shared<System>(services, nullptr);
    system->SetShow(true);
    provider._fallbackSetup.ResourcesKey = "nothing";
    system->SetProvider(&provider);
    WaitForLog("Could not load corner banner prefab!");
    EXPECT_TRUE(world.TakeLog("Could not load nothing from resources!"));
    auto& other = DataAsset::Make<PrefabProvider>();
    other._fallbackSetup.ResourcesKey = "popup";
    system->SetProvider(&other);
    WaitForLog("does not have a T on it!");
    EXPECT_FALSE(system->GetScreen());
    EXPECT_THROW(System({}, nullptr), std::invalid_argument);
}
