#include "promotion/screens/PromotionScreen.h"

#include "promotion/NewsViewFixture.h"

using namespace Services;

class PromotionScreenTest : public NewsViewFixture {
protected:
    ~PromotionScreenTest() override {
        if (system) system->Dispose();
    }
    static std::string Shown(const std::string& key, const std::vector<std::string>& towns,
                             const std::string& more = "") {
        return Group(key, towns, R"(,"BooleanOptions":[)" + Switch("show_in_promotion_screen", true) + more + "]");
    }
    PromotionScreen& Open(const std::function<void()>& breakServer = [] {}) {
        Begin();
        breakServer();
        StepUntil(world, [&] { return services.CrossPromoCore->GetConfiguration() != nullptr; });
        system =
            std::make_shared<PromotionScreenSystem<PromotionScreen>>(services, FindProvider("PromotionScreenProvider"));
        return Show();
    }
    PromotionScreen& Show() {
        system->ShowAsync();
        StepUntil(world, [&] { return world.scenes.FindFirst<PromotionScreen>() != nullptr; });
        world.StepFrames();
        return *world.scenes.FindFirst<PromotionScreen>();
    }
    std::vector<PromotionScreenGameElement*> WaitForSigns(const PromotionScreen& screen) {
        const auto isBusy = [](const PromotionScreenGameElement* sign) { return sign->IsWorking(); };
        std::vector<PromotionScreenGameElement*> signs;
        StepUntil(world, [&] {
            signs = screen.GetGameObject().GetComponentsInChildren<PromotionScreenGameElement>();
            return std::none_of(signs.begin(), signs.end(), isBusy);
        });
        return signs;
    }

    std::shared_ptr<PromotionScreenSystem<PromotionScreen>> system;
};

TEST_F(PromotionScreenTest, EachBookThatIsMadeIsTold) {
    files["karrow.playroom.json"] = Configuration("");
    Open().Close();
    StepUntil(world, [&] { return !system->IsVisible(); });
    std::vector<PromotionScreen*> told;
    const Subscription subscription = system->Loaded.Add([&](PromotionScreen& screen) { told.push_back(&screen); });
    PromotionScreen& screen = Show();
    EXPECT_EQ(told, std::vector<PromotionScreen*>{&screen});
}

TEST_F(PromotionScreenTest, ShowsTheGroupsThatAreInTheBookInTheirOrder) {
    files["karrow.playroom.json"] =
        Configuration(Shown("A", {"farm"}, "," + Switch("isLarge", true)) + "," + Group("B", {"farm"}) + "," +
                      Shown("PromotionScreenHeader", {"beach", "castle"}) + "," + Shown("D", {"farm", "castle"}));
    PromotionScreen& screen = Open();
    const auto& groups = screen._groupsParent->GetChildren();
    ASSERT_EQ(groups.size(), 3u);
    const auto* first = groups[0]->GetComponent<PromotionScreenGroupElement>();
    auto* header = groups[1]->GetComponent<PromotionScreenHeader>();
    ASSERT_TRUE(first && header && groups[2]->GetComponent<PromotionScreenGroupElement>());
    EXPECT_EQ(first->_titleText->text, "MISSING_TRANSLATION_KEY");
    EXPECT_NEAR(first->_itemsParent->GetHeight(), 40 + 230 + 40, 0.1f);

    header->_changeDisplayedGameDelay = 0.5f;
    const auto isShown = [&](const char* town) {
        const ResolvedGameInfo* game = header->GetActiveGame();
        return game && game->Info->PublicName == town;
    };
    for (const char* town : {"beach", "castle", "beach"}) StepUntil(world, [&] { return isShown(town); });
    header->_button->Click();
    EXPECT_EQ(FollowAsGrownUp(),
              std::vector<std::string>{"https://towns.example/karrow.beach?from=promotionscreen.header"});

    const auto signs = WaitForSigns(screen);
    ASSERT_EQ(signs.size(), 3u);
    signs[2]->_button->Click();
    EXPECT_EQ(FollowAsGrownUp(),
              std::vector<std::string>{"https://towns.example/karrow.castle?from=promotionscreen.gridelement"});
}

TEST_F(PromotionScreenTest, AListWithoutEndFreezesNothing) {
    std::string groups = Shown("A", {"farm"});
    for (int i = 0; i < 500; ++i) groups += "," + Shown("B", {});
    files["karrow.playroom.json"] = Configuration(groups);
    WaitForSigns(Open());
    EXPECT_TRUE(world.TakeLog("The book of towns is cut short"));
}

TEST_F(PromotionScreenTest, ALargePictureTakesLittleMemory) {
    AddTown("farm", {1100, 600});
    files["karrow.playroom.json"] = Configuration(Shown("A", {"farm"}));
    EXPECT_EQ(WaitForSigns(Open()).at(0)->_rawImage->texture->GetWidth(), 512);
}

TEST_F(PromotionScreenTest, AHeaderWithoutTownsClosesItsGap) {
    for (const bool isFirst : {true, false}) {
        const std::string header = Shown("PromotionScreenHeader", {"none"}), group = Shown("A", {"farm"});
        files["karrow.playroom.json"] = Configuration(isFirst ? header + "," + group : group + "," + header);
        PromotionScreen& screen = Open();
        WaitForLog("Could not get game info! none.json");
        WaitForSigns(screen);
        ASSERT_EQ(screen._groupsParent->GetChildren().size(), 1u);
        const auto* rest = Cast<RectTransform>(screen._groupsParent->GetChildren()[0]);
        EXPECT_NEAR(rest->GetAnchoredPosition().y + rest->GetHeight() / 2, -36, 0.1f);
        EXPECT_NEAR(screen._groupsParent->GetHeight(), 36 + rest->GetHeight() + 60, 0.1f);
        system->Dispose();
        world.StepFrames(2);
        End();
    }
}

TEST_F(PromotionScreenTest, ASignWithoutItsFileSaysSoAndOurOwnMakesWay) {
    AddTown("playroom");
    files["karrow.playroom.json"] = Configuration(Shown("A", {"playroom", "none", "farm", "beach"}));
    PromotionScreen& screen = Open();
    auto signs = screen.GetGameObject().GetComponentsInChildren<PromotionScreenGameElement>();
    ASSERT_EQ(signs.size(), 4u);
    const Vector2 firstPlace = Cast<RectTransform>(&signs[0]->GetTransform())->GetAnchoredPosition();
    signs = WaitForSigns(screen);
    ASSERT_EQ(signs.size(), 3u);
    EXPECT_TRUE(world.TakeLog("You have this game karrow.playroom in promotion screen, please remove it!"));
    EXPECT_TRUE(world.TakeLog("Could not get game info! none.json"));
    EXPECT_TRUE(signs[0]->_noInternetGameObject->IsActiveSelf() && !signs[1]->_noInternetGameObject->IsActiveSelf());
    EXPECT_EQ(Cast<RectTransform>(&signs[2]->GetTransform())->GetAnchoredPosition(), firstPlace);
    signs[0]->_button->Click();
    EXPECT_FALSE(services.ParentalViewSystem->IsVisible());
}

TEST_F(PromotionScreenTest, ASignWhoseFileTheServerCannotSendIsNotBusyForEver) {
    files["karrow.playroom.json"] = Configuration(Shown("A", {"farm"}));
    PromotionScreen& screen =
        Open([&] { server.SetAnswer("/f/CrossPromo/farm.json", {TestServer::Page("500 Internal Server Error", "")}); });
    const auto signs = WaitForSigns(screen);
    EXPECT_TRUE(world.TakeLog("Could not get game info! farm.json: HTTP status 500"));
    EXPECT_TRUE(signs.at(0)->_noInternetGameObject->IsActiveSelf());
    HostTowns();
}

TEST_F(PromotionScreenTest, ThereIsOneAtATimeAndItWorksFromTheCache) {
    files["karrow.playroom.json"] = Configuration(Shown("A", {"farm"}));
    Ref<PromotionScreen> screen = &Open();
    const Task<> again = system->ShowAsync();
    WaitForSigns(*screen);
    EXPECT_EQ(world.scenes.FindAll<PromotionScreen>().size(), 1u);
    screen->_closeButton->Click();
    StepUntil(world, [&] { return again.IsDone(); });
    EXPECT_FALSE(screen || system->IsVisible());

    device.network = Network::None;
    screen = &Show();
    const auto signs = WaitForSigns(*screen);
    ASSERT_EQ(signs.size(), 1u);
    EXPECT_TRUE(signs[0]->_rawImage->texture);
    system->Dispose();
    system->Dispose();
    world.StepFrames(2);
    EXPECT_FALSE(screen || system->IsVisible());
}
