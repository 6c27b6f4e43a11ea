#include <gtest/gtest.h>

#include "TestWorld.h"
#include "app/ads/TestAds.h"
#include "menus/BlackBorderBehaviour.h"
#include "menus/BlackBorderTriggerZone.h"
#include "menus/BlackBorderUiBehaviour.h"
#include "touch/TouchFixture.h"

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

using BlackBorderZoneTest = Framework::Core::TouchFixture;

TEST_F(BlackBorderZoneTest, WhatEachFingerHoldsStaysBelowTheBand) {
    auto& left = SpawnThing("left", {-2, 1});
    auto& right = SpawnThing("right", {2, 1});
    GameObject& band = world.Spawn("band");
    band.SetActive(false);
    auto& border = band.AddComponent<BlackBorderTriggerZone>();
    border.zone = &SpawnZone("under the band", {0, 6}, {20, 2});
    border.minLimit = &world.Spawn("lowest place", {-6, 0});
    border.maxLimit = &world.Spawn("highest place", {6, 6});
    band.SetActive(true);
    Carry(left, {-2, 5.5f}, 0);
    Carry(right, {2, 5.5f}, 1);
    EXPECT_NEAR(PlaceOf(left).y, 5, 0.01);
    EXPECT_NEAR(PlaceOf(right).y, 5, 0.01);
    EXPECT_NEAR(PlaceOf(left).x, -2, 0.1);
}
