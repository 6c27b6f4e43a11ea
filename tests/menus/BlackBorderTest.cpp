#include <gtest/gtest.h>

#include "TestWorld.h"
#include "app/ads/TestAds.h"
#include "menus/BlackBorderBehaviour.h"
#include "menus/BlackBorderUiBehaviour.h"

using namespace Framework::Custom;

TEST(BlackBorder, MenusMakeRoomForABanner) {
    TestWorld world;
    auto& menu = world.Spawn<RectTransform>("menu");
    menu.SetAnchoredPosition({30, 0});
    GameObject& band = world.Spawn("band");
    auto& layout = world.Spawn<BlackBorderUiBehaviour>();
    layout.mainMenuHolder = &menu;
    layout.blackBorderHolder = &band;
    GameObject& object = world.Spawn("border");
    object.SetActive(false);
    object.AddComponent<BlackBorderBehaviour>().blackBorderUi = &layout;
    object.SetActive(true);
    EXPECT_EQ(menu.GetAnchoredPosition(), Vector2(30, -50));
    EXPECT_FALSE(band.IsActiveSelf());

    Framework::StartTestNetwork(world, {std::make_shared<Framework::TestBanner>()});
    Framework::FreemiumAds::ShowBannerAd();
    EXPECT_EQ(menu.GetAnchoredPosition(), Vector2(30, -145));
    EXPECT_TRUE(band.IsActiveSelf());
    menu.SetAnchoredPosition({10, 10});
    layout.SetBannerVisible(true);
    EXPECT_EQ(menu.GetAnchoredPosition(), Vector2(10, 10)) << "nothing has changed";
    layout.RefreshLayout();
    EXPECT_EQ(menu.GetAnchoredPosition(), Vector2(10, -145));

    object.SetActive(false);
    EXPECT_EQ(menu.GetAnchoredPosition(), Vector2(10, -50));
}
