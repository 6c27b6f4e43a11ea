#include "promotion/banners/VerticalBanner.h"

#include "promotion/NewsViewFixture.h"
#include "promotion/banners/VerticalBannerSystem.h"
#include "promotion/screens/PromotionScreen.h"

using namespace Services;

class VerticalBannerTest : public NewsViewFixture {
protected:
    VerticalBannerTest() {
        files["book.png"] = MakePicture({7, 7});
        files["karrow.playroom.json"] = Configuration(Group("vertical", {"farm", "beach", "castle"}, book));
    }
    ~VerticalBannerTest() override {
        if (system) system->Dispose();
        if (screen) screen->Dispose();
    }
    VerticalBanner& Show() {
        Begin();
        screen =
            std::make_shared<PromotionScreenSystem<PromotionScreen>>(services, FindProvider("PromotionScreenProvider"));
        system = std::make_shared<VerticalBannerSystem>(services, screen, FindProvider("VerticalBannerProvider"));
        system->SetShow(true);
        StepUntil(world, [&] { return system->GetScreen() && !GetPanel().GetChildren().empty(); });
        return *system->GetScreen();
    }
    RectTransform& GetPanel() const { return *system->GetScreen()->_parent; }
    std::vector<VerticalBannerElement*> GetSigns() const {
        return GetPanel().GetGameObject().GetComponentsInChildren<VerticalBannerElement>();
    }
    VerticalBannerWebViewElement& GetBook() const {
        return *GetPanel().GetGameObject().GetComponentInChildren<VerticalBannerWebViewElement>();
    }

    const std::string book = R"(,"AssetOptions":[{"Key":"web_icon","Value":"book.png"}])";
    std::shared_ptr<PromotionScreenSystemBase> screen;
    std::shared_ptr<VerticalBannerSystem> system;
};

TEST_F(VerticalBannerTest, GrowsABitTooFarThenShowsItsSigns) {
    VerticalBanner& banner = Show();
    float most = 0;
    for (int i = 0; i < 60; ++i) {
        world.StepFrames();
        most = std::max(most, GetPanel().GetHeight());
    }
    // Distances, the book, and three signs.
    const float height = 30 + 116 + 3 * (20 + 110) + 30;
    EXPECT_NEAR(GetPanel().GetHeight(), height, 0.1f);
    EXPECT_NEAR(most, height * 16 / 15, 0.1f);
    const auto signs = GetSigns();
    ASSERT_EQ(signs.size(), 3u);
    EXPECT_NEAR(signs[2]->GetRectTransform().GetAnchoredPosition().y, -30 - 116 - 2 * 130 - 20, 0.1f);
    StepUntil(world, [&] {
        return std::all_of(signs.begin(), signs.end(),
                           [](auto* sign) { return sign->_rawTexture->texture != nullptr; });
    });

    system->SetShow(false);
    EXPECT_FALSE(signs[0]->_rawTexture->texture);
    system->SetShow(true);
    EXPECT_EQ(GetSigns(), signs) << "none is made anew";
    banner.SetEnabled(false);
    banner.SetEnabled(true);
    EXPECT_EQ(GetSigns().size(), 3u);
    device.SendPause(true);
    ASSERT_EQ(events->reports.size(), 1u);
    for (const char* part : {"verticalbanner.element ", "fa:-1", "be:-1", "ca:-1"})
        EXPECT_NE(events->reports[0].find(part), std::string::npos) << part << " in " << events->reports[0];
}

TEST_F(VerticalBannerTest, NeedsAPictureForItsBook) {
    files["karrow.playroom.json"] = Configuration(Group("vertical", {"farm"}));
    Begin();
    system = std::make_shared<VerticalBannerSystem>(services, nullptr, FindProvider("VerticalBannerProvider"));
    system->SetShow(true);
    WaitForLog("You should define web_icon on your side banner!");
    EXPECT_FALSE(GetPanel().GetGameObject().IsActiveSelf());
}

TEST_F(VerticalBannerTest, TheBookHasThePictureOfTheLastGroup) {
    files["old.png"] = MakePicture({5, 5});
    files["karrow.playroom.json"] =
        Configuration(Group("vertical", {}, R"(,"AssetOptions":[{"Key":"web_icon","Value":"old.png"}])") + "," +
                      Group("vertical", {"farm"}, book));
    Show();
    StepUntil(world, [&] { return GetBook()._rawTexture->texture && GetSigns().size() == 1; });
    EXPECT_EQ(GetBook()._rawTexture->texture->GetWidth(), 7);
    world.StepFrames(3);
    for (const Texture2D* texture : Object::FindEverywhere<Texture2D>()) EXPECT_NE(texture->GetWidth(), 5);
}

TEST_F(VerticalBannerTest, ItsBookOpensOnceAndSignsLeadOut) {
    Show();
    world.Run(2);
    GetSigns()[1]->_button->Click();
    EXPECT_EQ(FollowAsGrownUp(),
              std::vector<std::string>{"https://towns.example/karrow.beach?from=verticalbanner.element"});
    for (int i = 0; i < 2; ++i) {
        GetBook()._button->Click();
        StepUntil(world, [&] { return world.scenes.FindFirst<PromotionScreen>() != nullptr; });
        EXPECT_TRUE(screen->IsVisible() && !services.ParentalViewSystem->IsVisible());
    }
    EXPECT_EQ(world.scenes.FindAll<PromotionScreen>().size(), 1u);
}
