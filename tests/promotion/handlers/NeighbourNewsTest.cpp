#include "TestDisplay.h"
#include "content/OpenTown.h"
#include "online/FileClientFixture.h"
#include "online/RecordingServices.h"
#include "promotion/NeighbourFiles.h"
#include "promotion/handlers/CrossPromoCornerBannerHandlerBehaviour.h"
#include "promotion/handlers/CrossPromoVerticalBannerHandlerBehaviour.h"

using namespace Services;

/// The real town, with the files that are served at home.
class NeighbourNewsTest : public FileClientFixture {
protected:
    using RoomManager = Framework::Core::Managers::RoomManager;

    NeighbourNewsTest() {
        TestDisplay();
        Resources::Get().Load<ScriptableWebFileClient>("TownFiles")->_configFileUrl = server.GetAddress("/list.json");
        files["AppStatus/android/Configs/karrow_street_data.json"] = "{}";  // which a whole town asks for, too
        Host(files);
    }
    void GoTo(const std::string& room) {
        Framework::Core::FindManager<RoomManager>()->SaveUnloadAndGoToRoom(room, -1);
        world.StepFrames(30);
        WaitForRoom(world);
    }
    template <class Banner>
    size_t CountShown() {
        size_t count = 0;
        for (const Banner* banner : world.scenes.FindAll<Banner>())
            count += banner->CanShow() && !banner->GetShownGames().empty();
        return count;
    }
    bool AreBothShown() { return CountShown<CornerBanner>() == 1 && CountShown<VerticalBanner>() == 1; }
    void WaitForBanners() {
        StepUntil(world, [&] {
            return AreBothShown() && !world.scenes.FindFirst<VerticalBanner>()->_parent->GetChildren().empty();
        });
    }

    std::map<std::string, std::string> files = ReadNeighbourFiles();
};

TEST_F(NeighbourNewsTest, TheListNamesAllFilesThatAreServedAtHome) {
    const auto list =
        Files::ReadText((ContentFiles::DefaultFolder().parent_path() / "neighbours/hosting.json").string());
    files.erase("AppStatus/android/Configs/karrow_street_data.json");
    size_t count = 0;
    for (size_t at = 0; (at = list.find("\"Key\"", at)) != std::string::npos; ++at) ++count;
    EXPECT_EQ(count, files.size());
    for (const auto& [key, text] : files) EXPECT_NE(list.find('"' + key + '"'), std::string::npos) << key;
}

TEST_F(NeighbourNewsTest, IsSeenInTheMainMenuAndNowhereElse) {
    RecordingServices services;
    OpenTown(world, "Entrance");
    StepUntil(world, [&] { return world.scenes.FindFirst<CrossPromoCoreBehaviour>()->GetConfiguration() != nullptr; });
    world.Run(1);
    EXPECT_EQ(CountShown<CornerBanner>() + CountShown<VerticalBanner>(), 0u);
    GoTo("MainMenu");
    WaitForBanners();

    VerticalBanner& panel = *world.scenes.FindFirst<VerticalBanner>();
    panel.ClickedOnWebViewElement();
    StepUntil(world, [&] { return world.scenes.FindFirst<PromotionScreen>() != nullptr; });
    GoTo("Kitchen");  // as other apps may ask for
    EXPECT_EQ(CountShown<CornerBanner>() + CountShown<VerticalBanner>(), 0u);
    EXPECT_FALSE(world.scenes.FindFirst<PromotionScreen>());
    GoTo("Attic");
    const std::string state =
        "cross_promo_state corner_banner=visible vertical_banner=visible internet_state=available";
    EXPECT_EQ(std::count(services.events.begin(), services.events.end(), state), 1)
        << testing::PrintToString(services.events);
}

TEST_F(NeighbourNewsTest, AGameThatStartsAnewTakesItsBannersAlong) {
    OpenTown(world, "MainMenu");
    WaitForBanners();
    world.scenes.FindFirst<VerticalBanner>()->ClickedOnWebViewElement();
    StepUntil(world, [&] { return world.scenes.FindFirst<PromotionScreen>() != nullptr; });
    const Ref<VerticalBanner> old = world.scenes.FindFirst<VerticalBanner>();
    Framework::Core::ManagerRunner::FindManagerRunner()->ReloadGame();
    StepUntil(world, [&] { return !old; });
    WaitForBanners();
    world.StepFrames(5);
    EXPECT_EQ(world.scenes.FindAll<VerticalBanner>().size(), 1u);
    EXPECT_FALSE(world.scenes.FindFirst<PromotionScreen>());
}

TEST_F(NeighbourNewsTest, OneWhoHidesThemIsEnoughForThePostcardOnly) {
    OpenTown(world, "MainMenu");
    WaitForBanners();
    auto* corner = world.scenes.FindFirst<CrossPromoCornerBannerHandlerBehaviour>()->_hideHandle.Get();
    auto* vertical = world.scenes.FindFirst<CrossPromoVerticalBannerHandlerBehaviour>()->_hideHandle.Get();
    const auto isShown = [&] { return std::pair(CountShown<CornerBanner>() == 1, CountShown<VerticalBanner>() == 1); };
    {
        const auto first = corner->GetHandle(), other = vertical->GetHandle();
        EXPECT_EQ(isShown(), std::pair(false, true));
        {
            const auto second = vertical->GetHandle();
            EXPECT_EQ(isShown(), std::pair(false, false));
        }
        EXPECT_EQ(isShown(), std::pair(false, false)) << "hidden, it waits for the last one";
    }
    EXPECT_TRUE(AreBothShown());
}

TEST_F(NeighbourNewsTest, WithoutAServerTheMenuIsAsItWas) {
    Resources::Get().Load<ScriptableWebFileClient>("TownFiles")->_configFileUrl = "";
    OpenTown(world, "MainMenu");
    world.Run(10);
    for (const VerticalBanner* banner : world.scenes.FindAll<VerticalBanner>())
        EXPECT_FALSE(banner->_parent->GetGameObject().IsActiveSelf());
}
