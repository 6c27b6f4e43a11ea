#include "TestDisplay.h"
#include "TestFolder.h"
#include "app/GiftParts.h"
#include "app/services/RatingPopup.h"
#include "app/services/RatingPopupManager.h"
#include "app/ui/ResizeUiBasedOnRatio.h"
#include "app/ui/SplashAnimation.h"
#include "engine/device/DesktopDevice.h"
#include "engine/graphics/Screen.h"
#include "framework/managers/ManagerParts.h"
#include "rooms/RoomManager.h"

namespace Framework::UI {

TEST(SplashAnimation, EndsWithItsLastMovementThatEnds) {
    TestDisplay();
    TestFolder folder;
    DesktopDevice device(folder.path);
    TestWorld world;
    auto& camera = world.Spawn<Camera>("camera", {0, 0, -10});
    camera.GetGameObject().SetTag("MainCamera");
    GameObject& object = world.Spawn("splash");
    auto& movements = object.AddComponent<TweenAnimation>().movements;
    movements.resize(3);
    movements[0].loops = -1;
    movements[1].seconds = 0.2f;
    movements[1].kind = TweenAnimation::Kind::Rotation;
    movements[2].seconds = 0.5f;
    movements[2].kind = TweenAnimation::Kind::Scale;
    auto& splash = object.AddComponent<SplashAnimation>();
    splash._completedAnimation = object.GetComponent<TweenAnimation>();
    bool isOver = false;
    splash.FinishedAnimation.Add(&camera, [&] { isOver = true; });
    world.StepFrames(30);
    EXPECT_FALSE(splash.IsPlaying());
    EXPECT_FALSE(RoomManager::shouldWaitWithRooms.AnyTrue());

    splash.Play();
    splash.Play();
    EXPECT_TRUE(camera.target);
    world.StepFrames(10);
    EXPECT_TRUE(RoomManager::shouldWaitWithRooms.AnyTrue());
    EXPECT_FALSE(isOver);
    world.StepFrames(10);
    EXPECT_TRUE(isOver);
    EXPECT_FALSE(camera.target);
    EXPECT_FALSE(world.scenes.FindObject("splash"));
    EXPECT_FALSE(RoomManager::shouldWaitWithRooms.AnyTrue());
}

TEST(RatingPopup, AsksFromTheSecondGiftOn) {
    TestFolder folder;
    DesktopDevice device(folder.path);
    device.apiLevel = 30;
    TestWorld world;
    auto& gifts = DataAsset::Make<TestGifts>();
    SpawnRunner({&gifts});
    world.Spawn<Services::RatingPopupManager>();
    world.StepFrames(3);
    gifts.Collect();
    world.StepFrames(200);
    EXPECT_EQ(device.shownReviews, 0);
    gifts.Collect();
    world.StepFrames(130);
    EXPECT_EQ(device.shownReviews, 0) << "after a pause";
    world.StepFrames(30);
    EXPECT_EQ(device.shownReviews, 1);

    device.apiLevel = 21;
    gifts.Collect();
    world.StepFrames(200);
    EXPECT_EQ(device.shownReviews, 1);
}

TEST(ResizeUiBasedOnRatio, GrowsWithTheScreen) {
    TestWorld world;
    auto& widget = world.Spawn<RectTransform>();
    auto& resize = widget.GetGameObject().AddComponent<ResizeUiBasedOnRatio>();
    resize.minimumHeight = 100;
    resize.maximumHeight = 300;
    resize.transformToScale = &widget;
    const Screen before = Screen::Get();
    for (const auto& [width, height] : {std::pair(50, 100.f), {100, 100.f}, {300, 200.f}, {500, 300.f}, {700, 300.f}}) {
        Screen::Get().SetSize({width, 100});
        resize.ResizeElementHeight();
        EXPECT_EQ(widget.GetHeight(), height) << width;
    }
    Screen::Get() = before;
}

}  // namespace Framework::UI
