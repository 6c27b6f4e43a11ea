#include "promotion/banners/CarouselBannerSystem.h"

#include "promotion/NewsViewFixture.h"

using namespace Services;

class CarouselBannerTest : public NewsViewFixture {
protected:
    CarouselBannerTest() {
        for (const char* town : {"fair", "city"}) AddTown(town);
        files["karrow.playroom.json"] = Configuration(Group("carousel", {"farm", "beach", "castle", "fair", "city"}));
        files["BundleIdentifierShortner.json"] =
            R"({"_entries":[{"ShortIdentifier":"1","BundleIdentifier":"karrow.farm"},)"
            R"({"ShortIdentifier":"2","BundleIdentifier":"karrow.beach"},)"
            R"({"ShortIdentifier":"3","BundleIdentifier":"karrow.castle"},)"
            R"({"ShortIdentifier":"4","BundleIdentifier":"karrow.fair"}]})";
    }
    ~CarouselBannerTest() override {
        if (banners) banners->Dispose();
        if (screens) screens->Dispose();
    }
    /// Taps the postcard when it shows that town.
    CarouselScreen& OpenAt(const std::string& town) {
        Begin();
        screens = std::make_shared<CarouselScreenSystem>(services, FindProvider("CarouselScreenProvider"));
        banners = std::make_shared<CarouselBannerSystem>(services, screens, FindProvider("CarouselBannerProvider"));
        banners->SetShow(true);
        StepUntil(world, [&] { return banners->GetScreen() && !banners->GetScreen()->GetShownGames().empty(); });
        CarouselBanner& banner = *banners->GetScreen();
        banner._changeDisplayedGameDelay = 0.1f;
        std::string shown;
        banner.ClickedGame.Add(&banner, [&](const GroupPointer&, const ResolvedGameInfo& game, const Customizer&) {
            shown = game.Info->PublicName;
        });
        screens->SetConfigForScreen(banner.GetGroup(), nullptr, {});
        // Nobody may tap at the right moment, so the screen is opened as a tap does.
        for (const ResolvedGameInfo& game : banner.GetShownGames())
            if (game.Info->PublicName == town) banner.ClickedGame(banner.GetGroup(), game, {});
        StepUntil(world, [&] { return world.scenes.FindFirst<CarouselScreen>() != nullptr; });
        world.StepFrames();
        return *world.scenes.FindFirst<CarouselScreen>();
    }
    /// The town whose page is in the middle.
    std::string GetPage(const CarouselScreen& screen) const {
        for (Transform* page : screen._scrollRect->content->GetChildren())
            if (std::abs(page->GetPosition().x - screen._scrollRect->GetTransform().GetPosition().x) < 2)
                return page->GetName();
        return "";
    }
    std::vector<std::string> TakeReports() {
        device.SendPause(true);
        return std::exchange(events->reports, {});
    }

    std::shared_ptr<CarouselScreenSystem> screens;
    std::shared_ptr<CarouselBannerSystem> banners;
};

TEST_F(CarouselBannerTest, OpensAtThePageThatWasTapped) {
    CarouselScreen& screen = OpenAt("castle");
    EXPECT_EQ(GetPage(screen), "karrow.castle");
    EXPECT_EQ(screen._tabsParentTransform->GetChildren().size(), 4u) << "as many as the postcard shows";
    const auto* page = screen._scrollRect->content->GetChildren()[2]->GetComponent<CarouselScreenElement>();
    StepUntil(world, [&] { return page->_rawImage->texture != nullptr; });
    page->_button->Click();
    EXPECT_EQ(FollowAsGrownUp(),
              std::vector<std::string>{"https://towns.example/karrow.castle?from=carouselscreenelement"});
    screen._closeButton->Click();
    world.StepFrames(3);
    EXPECT_FALSE(screens->IsVisible());
}

TEST_F(CarouselBannerTest, AFarPageIsReachedPastAllOthers) {
    CarouselScreen& screen = OpenAt("farm");
    EXPECT_FALSE(screen._previous->interactable);
    TakeReports();
    const auto dots = screen._tabsParentTransform->GetGameObject().GetComponentsInChildren<CarouselTabItem>();
    dots[3]->_button->Click();
    world.Run(0.5f);
    EXPECT_EQ(GetPage(screen), "");
    world.Run(4);
    EXPECT_EQ(GetPage(screen), "karrow.fair");
    EXPECT_TRUE(dots[3]->_activeGameObject->IsActiveSelf() && !dots[0]->_activeGameObject->IsActiveSelf());
    EXPECT_FALSE(screen._next->interactable);
    screen._next->Click();
    screen._previous->Click();
    world.Run(2);
    EXPECT_EQ(GetPage(screen), "karrow.castle");
    const auto reports = TakeReports();
    EXPECT_NE(std::find(reports.begin(), reports.end(), "carouselscreenelement 2:-1;3:-1;4:-1"), reports.end())
        << testing::PrintToString(reports);
}

TEST_F(CarouselBannerTest, APageLetGoHalfwaySlidesIntoItsPlace) {
    CarouselScreen& screen = OpenAt("farm");
    RectTransform& book = *screen._scrollRect->content;
    world.StepFrames(3);
    book.SetAnchoredPosition(book.GetAnchoredPosition() -
                             Vector2(screen._scrollRect->GetRectTransform().GetWidth() * 0.6f, 0));
    world.Run(3);
    EXPECT_EQ(GetPage(screen), "karrow.beach");
}
