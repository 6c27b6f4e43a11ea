#include <gtest/gtest.h>

#include "TestDisplay.h"
#include "TestFolder.h"
#include "ads/AdNetworksConfiguration.h"
#include "ads/Advertisement.h"
#include "ads/HomeAdNetworks.h"
#include "ads/RemoteAdsPriority.h"
#include "app/ads/FreemiumAds.h"
#include "app/gate/ParentalGate.h"
#include "content/OpenTown.h"
#include "engine/audio/AudioListener.h"
#include "engine/device/DesktopDevice.h"
#include "engine/ui/Canvas.h"
#include "gadgets/paint/CheckSignature.h"
#include "gifts/DailyGiftManager.h"
#include "menus/MenuManager.h"
#include "online/remote/RemoteConfigHandler.h"
#include "phone/PhoneSystemManager.h"
#include "rooms/navigation/RoomNavigator.h"

using namespace Framework::Core;
using namespace Framework::Custom;
using Framework::AdSystem;
using Framework::FreemiumAds;

/// The real town, with advertisements.
class TownAdsTest : public testing::Test {
protected:
    TownAdsTest() {
        TestDisplay();
        networks.delay = 0;
        networks.Enter();
        RoomNavigator::NavigationHasBeenMade = false;
        OpenTown(world, "Kitchen");
        world.Run(1);
        rooms = FindManager<RoomManager>();
    }
    /// To and fro between two rooms.
    void GoThroughDoors(int count) {
        for (int i = 0; i < count; ++i) {
            EXPECT_FALSE(FindPicture()) << "after " << i;
            GoTo(rooms->GetCurrentRoomName() == "Kitchen" ? "Bedroom" : "Kitchen");
        }
    }
    void GoTo(const char* room, bool isThroughADoor = true) {
        RoomNavigator::NavigationHasBeenMade = isThroughADoor;
        rooms->SaveUnloadAndGoToRoom(room, -1);
        world.StepFrames(2);
        WaitForRoom(world);
        world.Run(0.5f);
    }
    /// The one that fills the screen, or none.
    Advertisement* FindPicture() const {
        for (auto* shown : world.scenes.FindAll<Advertisement>())
            if (shown->cross) return shown;
        return nullptr;
    }
    bool ClosePicture() {
        Advertisement* picture = FindPicture();
        if (picture) picture->cross->Click();
        world.Run(0.5f);
        return picture;
    }

    TestFolder folder;
    DesktopDevice device{folder.path};
    HomeAdNetworks networks;
    TestWorld world;
    RoomManager* rooms = nullptr;
};

TEST_F(TownAdsTest, TheBannerMakesWayForWhatWantsToBeSeenAlone) {
    const auto getTop = [&] {
        return FindManager<MenuManager>()->GetMenuMain()->GetComponent<RectTransform>()->GetAnchoredPosition().y;
    };
    ASSERT_TRUE(FreemiumAds::IsBannerVisible());
    const float low = getTop();
    // So do the buttons in the other corner; their units are smaller on narrow screens.
    const auto* corner = static_cast<RectTransform*>(ManagerRunner::FindManagerRunner()->GetRightUpperButtonsParent());
    EXPECT_EQ(corner->GetAnchoredPosition().y, -127);
    auto* phone = FindManager<PhoneSystemManager>();
    phone->ShowPhoneUI();
    world.Run(0.5f);
    EXPECT_FALSE(FreemiumAds::IsBannerVisible());
    EXPECT_EQ(getTop(), low + 95);
    EXPECT_EQ(corner->GetAnchoredPosition().y, 0);
    phone->HidePhoneUI();
    world.Run(1);
    EXPECT_TRUE(FreemiumAds::IsBannerVisible());

    rooms->SaveUnloadAndGoToRoom("MainMenu", -1);
    world.StepFrames(2);
    EXPECT_FALSE(FreemiumAds::IsBannerVisible()) << "the loading screen";
    WaitForRoom(world);
    world.Run(0.5f);
    EXPECT_FALSE(FreemiumAds::IsBannerVisible());
    GoTo("Bedroom");
    EXPECT_TRUE(FreemiumAds::IsBannerVisible());
    FindManager<DailyGiftManager>()->ShowGiftWindow(0);
    world.StepFrames(3);
    EXPECT_FALSE(FreemiumAds::IsBannerVisible());
}

TEST_F(TownAdsTest, NothingHangsOverThePeopleInTheDrawer) {
    auto* drawer = FindManager<MenuManager>()->GetMenuCharacter();
    const auto open = [&](int page) {
        drawer->Show(page, false);
        world.Run(2);
        EXPECT_TRUE(drawer->isOpen);
        EXPECT_FALSE(FreemiumAds::IsBannerVisible());
    };
    open(0);
    std::string heard;
    const Subscription subscription =
        FreemiumAds::BannerVisibilityChanged.Add([&](bool visible) { heard += visible ? "seen " : "hidden "; });
    open(1);
    EXPECT_EQ(heard, "") << "the menus stay where they are while the pages are turned";
    drawer->Show(1, false);
    world.Run(2);
    EXPECT_TRUE(FreemiumAds::IsBannerVisible());
}

TEST_F(TownAdsTest, NothingHangsOverASheetThatIsWrittenOn) {
    for (const char* room : {"ArtRoom", "Shop", "ArtRoom"}) {  // the last time from its save
        GoTo(room);
        EXPECT_TRUE(FreemiumAds::IsBannerVisible());
        const auto* writing = world.scenes.FindFirst<CheckSignature>(Include::Inactive);
        GameObject& sheet = writing->GetComponentInParent<Canvas>(Include::Inactive)->GetGameObject();
        sheet.SetActive(true);
        world.StepFrames(3);
        EXPECT_FALSE(FreemiumAds::IsBannerVisible()) << room;
        sheet.SetActive(false);
        world.StepFrames(3);
        EXPECT_TRUE(FreemiumAds::IsBannerVisible()) << room;
    }
}

TEST_F(TownAdsTest, APictureLiesBehindEveryFifthDoor) {
    auto* gifts = FindManager<DailyGiftManager>();
    GoTo("Bedroom", false);  // another app has called: that is no door
    GoThroughDoors(5);
    ASSERT_TRUE(FindPicture());
    EXPECT_FALSE(gifts->enableDailyGifts);
    // Only grown-ups get any further.
    FindPicture()->picture->Click();
    world.Run(0.5f);
    EXPECT_TRUE(world.scenes.FindFirst<ParentalGate>());
    EXPECT_TRUE(device.openedLinks.empty());
    EXPECT_TRUE(ClosePicture());
    EXPECT_FALSE(FindPicture());
    EXPECT_TRUE(gifts->enableDailyGifts);
}

TEST_F(TownAdsTest, APictureGoesAwayByOneTouchAlsoAfterTheGameHasStartedAnew) {
    for (int round = 0; round < 2; ++round) {
        GoThroughDoors(5);
        ASSERT_TRUE(FindPicture()) << round;
        ManagerRunner::FindManagerRunner()->ReloadGame();
        world.StepFrames(3);
        WaitForRoom(world);
        world.Run(1);
        rooms = FindManager<RoomManager>();
        EXPECT_EQ(AudioListener::GetVolume(), 0);
        EXPECT_TRUE(ClosePicture());
        EXPECT_FALSE(FindPicture());
        EXPECT_EQ(AudioListener::GetVolume(), 1);
        EXPECT_TRUE(FreemiumAds::IsBannerVisible());
    }
}

TEST_F(TownAdsTest, AGiftOnItsWayIsNotInterrupted) {
    auto* gifts = FindManager<DailyGiftManager>();
    gifts->unwrap.Add(gifts, [](DailyGiftBase&) { return true; });  // takes its time
    GoTo("Party", false);
    GoThroughDoors(4);
    gifts->GoToGift();
    RoomNavigator::NavigationHasBeenMade = true;
    world.StepFrames(2);
    WaitForRoom(world);
    world.Run(0.5f);
    EXPECT_TRUE(gifts->ShouldReceiveGift());
    EXPECT_FALSE(FindPicture());
    gifts->CancelCollection();
    GoThroughDoors(5);
    EXPECT_TRUE(FindPicture());
}

TEST_F(TownAdsTest, AGiftThatBecomesDueBehindAPictureComesAfterIt) {
    auto* gifts = FindManager<DailyGiftManager>();
    int windows = 0;
    gifts->OnWindowShow.Add(gifts, [&] { ++windows; });
    GoThroughDoors(5);
    ASSERT_TRUE(FindPicture());
    // On a tablet the town is put aside behind it.
    device.SendPause(true);
    device.SendFocus(false);
    world.StepFrames(2);
    device.SendPause(false);
    device.SendFocus(true);
    world.Run(130);
    EXPECT_EQ(windows, 0);
    EXPECT_TRUE(ClosePicture());
    world.Run(1);
    EXPECT_EQ(windows, 1);
}

TEST_F(TownAdsTest, NeighbourTownsHaveTheirTurnToo) {
    Resources::Get().Load<CustomAdPriority>("NeighbourTowns")->FromJson(R"({"forceCustomAd":1})");
    for (int turn = 1; turn <= 5; ++turn) {
        GoThroughDoors(5);
        ASSERT_TRUE(FindPicture()) << turn;
        EXPECT_EQ(FindPicture()->isScene, turn == 5);
        EXPECT_TRUE(ClosePicture());
        EXPECT_FALSE(FindPicture());
    }
}

TEST_F(TownAdsTest, SettingsFromAfarCountAlsoAfterTheGameHasStartedAnew) {
    auto& ads = AdSystem::GetInstance();
    const auto getFirst = [&] { return ads.Get<Framework::IBannerAd>().front()->NetworkName; };
    EXPECT_EQ(getFirst(), "mediation");
    ManagerRunner::FindManagerRunner()->ReloadGame();
    world.StepFrames(3);
    WaitForRoom(world);
    world.Run(1);
    EXPECT_TRUE(FreemiumAds::IsBannerVisible());
    auto* handler = Services::RemoteConfigHandler::GetInstance();
    ASSERT_TRUE(handler);
    Resources::Get().Load<RemoteAdsPriority>("RemoteBannerNetworks")->FromJson(R"({"info":[
        {"network":"mediation","priority":2,"enabled":true},{"network":"mediation","priority":0,"enabled":true},
        {"network":"kids","priority":1,"enabled":true},{"network":"kid-safe"}]})");
    handler->OnDataSet();
    EXPECT_EQ(getFirst(), "kid-safe") << "the first without a priority";
    EXPECT_EQ(ads.TryGetLoaded<Framework::IBannerAd>()->NetworkName, "kids") << "the other is switched off";
}
