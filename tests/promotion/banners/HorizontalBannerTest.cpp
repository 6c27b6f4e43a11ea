#include "promotion/banners/HorizontalBanner.h"

#include "promotion/NewsViewFixture.h"
#include "promotion/handlers/CrossPromoHorizontalBannerHandlerBehaviour.h"

using namespace Services;

class HorizontalBannerTest : public NewsViewFixture {
protected:
    /// Switched off, like a template.
    HorizontalBanner& MakeBanner() {
        GameObject& object = world.Spawn("banner");
        object.SetActive(false);
        auto& made = object.AddComponent<HorizontalBanner>();
        made._groupKey = "wide";
        made._changeDisplayedGameDelay = 1;
        made.rawImageBanner = &world.Spawn<RawImage>("picture", {}, &object.GetTransform());
        made.backgroundImage = &world.Spawn<Engine::Image>("paper", {}, &object.GetTransform());
        return made;
    }
    HorizontalBanner& Show() {
        HorizontalBanner& shown = MakeBanner();
        static_cast<CrossPromoServices&>(shown) = services;
        shown.SetCanShow(true);
        shown.GetGameObject().SetActive(true);
        world.StepFrames();
        return shown;
    }
};

TEST_F(HorizontalBannerTest, TheFirstTownComesLast) {
    for (int i = 0; i < 3; ++i)
        files[std::vector{"farm", "beach", "castle"}[i] + std::string(".png")] = MakePicture({i + 1, 1});
    files["plain.json"] = R"({"BundleIdentifier":"karrow.plain","PublicName":"plain"})";
    files["karrow.playroom.json"] = Configuration(Group("wide", {"farm", "plain", "beach", "castle"}));
    Begin();
    HorizontalBanner& banner = Show();
    EXPECT_FALSE(banner.backgroundImage->GetGameObject().IsActiveSelf()) << "no empty paper";
    std::vector<int> widths;
    StepUntil(world, [&] {
        const Texture* picture = banner.rawImageBanner->texture.Get();
        if (picture && (widths.empty() || widths.back() != picture->GetWidth())) widths.push_back(picture->GetWidth());
        return widths.size() == 4;
    });
    EXPECT_EQ(widths, (std::vector<int>{2, 3, 1, 2}));
    EXPECT_TRUE(banner.backgroundImage->GetGameObject().IsActiveSelf());
    banner.SetEnabled(false);
    EXPECT_FALSE(banner.rawImageBanner->IsEnabled() || banner.backgroundImage->GetGameObject().IsActiveSelf());
}

TEST_F(HorizontalBannerTest, TellsOfATapBeforeTheGate) {
    files["karrow.playroom.json"] = Configuration(Group("wide", {"farm"}));
    Begin();
    HorizontalBanner& banner = Show();
    int taps = 0;
    banner.ClickedGame.Add(&banner, [&](const GroupPointer&, const ResolvedGameInfo&, const Customizer&) { ++taps; });
    StepUntil(world, [&] { return banner.rawImageBanner->texture != nullptr; });
    banner.Clicked();
    EXPECT_EQ(taps, 1);
    AnswerGate(false);
    world.StepFrames(10);
    EXPECT_TRUE(device.openedLinks.empty());
    banner.Clicked();
    EXPECT_EQ(FollowAsGrownUp(), std::vector<std::string>{"https://towns.example/karrow.farm?from=horizontalbanner"});
}

TEST_F(HorizontalBannerTest, ComesWhenItIsWantedAndGoesWithWhatBroughtIt) {
    files["karrow.playroom.json"] = Configuration(Group("wide", {"farm"}));
    Begin();
    Resources::Get().Add(MakeBanner().GetGameObject());
    GameObject& object = world.Spawn("wide news");
    object.SetActive(false);
    auto& news = object.AddComponent<CrossPromoHorizontalBannerHandlerBehaviour>();
    news._prefabProvider = &DataAsset::Make<PrefabProvider>();
    news._prefabProvider->_fallbackSetup.ResourcesKey = "banner";
    news._showHandle = &DataAsset::Make<ScriptableHandle>();
    news._hideHandle = &DataAsset::Make<ScriptableHandle>();
    news._coreBehaviour = services.CrossPromoCore;
    news._coreEvents = services.Events;
    object.SetActive(true);
    const auto find = [&] { return world.scenes.FindFirst<HorizontalBanner>(); };
    world.StepFrames(10);
    EXPECT_FALSE(find());
    const auto wanted = news._showHandle->GetHandle();
    StepUntil(world, [&] { return find() && find()->rawImageBanner->texture != nullptr; });
    Object::DestroyNow(&object);
    EXPECT_FALSE(find());
}
