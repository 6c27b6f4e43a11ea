#include "rooms/MainCameraController.h"

#include "engine/graphics/Screen.h"
#include "rooms/TestTown.h"

using namespace Framework::Core;
using Camera = Engine::Camera;

/// A room from 0 to 30, and a view that is 20 wide.
class MainCameraControllerTest : public testing::Test {
protected:
    MainCameraControllerTest() {
        camera.GetGameObject().SetTag("MainCamera");
        camera.orthographicSize = 5;
        Screen::Get().SetSize({2000, 1000});
        controller.OnCameraMoved.Add(&camera, [this](float x) { told = x; });
    }
    ~MainCameraControllerTest() override { Screen::Get().SetSize({1366, 768}); }

    TestFolder folder;
    TestTown town{folder.path};
    Camera& camera = town.world.Spawn<Camera>("camera", {0, 5, -10});
    MainCameraController& controller = town.rooms->GetGameCameraController();
    using Events = MainCameraController::Events;
    float told = 0;
};

TEST_F(MainCameraControllerTest, StaysInTheRoom) {
    controller.MoveCamera(100, Events::Send);
    EXPECT_EQ(controller.GetWorldPosition(), Vector2(20, 5));
    EXPECT_EQ(told, 20);
    controller.MoveCameraToInitialPosition(town.street, 0);
    EXPECT_EQ(controller.GetWorldPosition(), Vector2(10, 5));
    controller.MoveCameraToInitialPosition(town.street, -1);
    EXPECT_EQ(controller.GetWorldPosition(), Vector2(15, 5));
}

TEST_F(MainCameraControllerTest, StaysInTheRoomWhenTheScreenGetsWider) {
    controller.FollowScreen();
    controller.MoveCameraToInitialPosition(town.street, 1);
    EXPECT_EQ(controller.GetWorldPosition().x, 20);
    Screen::Get().SetSize({2400, 1000});
    controller.FollowScreen();
    EXPECT_EQ(controller.GetWorldPosition().x, 18);
}

TEST_F(MainCameraControllerTest, StaysInTheRoomWhenTheScreenGetsWiderWhileItTravels) {
    controller.FollowScreen();
    controller.TweenCamera(100, Events::Send, 1);
    Screen::Get().SetSize({2400, 1000});
    for (int i = 0; i < 12; ++i) {
        controller.FollowScreen();
        town.world.Run(0.1f);
    }
    EXPECT_EQ(controller.GetWorldPosition().x, 18);
}

TEST_F(MainCameraControllerTest, AnOpenMenuLiftsTheViewOnce) {
    controller.CameraMovementOffset = {0, 2};
    for (int i = 0; i < 3; ++i) town.rooms->MoveCamera(12, controller.GetWorldPosition().y);
    EXPECT_EQ(controller.GetWorldPosition(), Vector2(12, 7));
    controller.CameraMovementOffset = {};
    controller.MoveCamera(13);
    EXPECT_EQ(controller.GetWorldPosition(), Vector2(13, 5));
}

TEST_F(MainCameraControllerTest, ANarrowRoomStandsBetweenBorders) {
    town.pond->RightLimit = 10;
    MainCameraController::RecalculateAspectForRoom(&camera, town.pond);
    EXPECT_EQ(camera.viewport.x, 0.25f);
    EXPECT_EQ(camera.viewport.width, 0.5f);
    MainCameraController::RecalculateAspectForRoom(&camera, town.street);
    EXPECT_EQ(camera.viewport.width, 1);
}

TEST_F(MainCameraControllerTest, TravelsAndCanBeStopped) {
    int ended = 0;
    controller.OnCameraTweenEnded.Add(&camera, [&] { ++ended; });
    controller.TweenCamera(100, Events::Send, 1);
    EXPECT_TRUE(controller.IsCameraTweening());
    town.world.Run(1.1f);
    EXPECT_EQ(controller.GetWorldPosition().x, 20);
    EXPECT_FALSE(controller.IsCameraTweening());
    EXPECT_EQ(ended, 1);
    controller.TweenCamera(10, Events::Send, 1);
    town.world.Run(0.5f);
    controller.StopTweenCamera();
    EXPECT_EQ(ended, 2);
    controller.TweenCamera(100, Events::Silent, 0.5f, MainCameraController::Limits::Ignore);
    town.world.Run(0.6f);
    EXPECT_EQ(controller.GetWorldPosition().x, 100);
    const float x = controller.GetWorldPosition().x;
    town.world.Run(1);
    EXPECT_EQ(controller.GetWorldPosition().x, x);
    EXPECT_EQ(ended, 2);
}

TEST_F(MainCameraControllerTest, ATravelThatIsStoppedHalfwayKeepsItsHeight) {
    controller.CameraMovementOffset = {0, 2};
    for (float x : {20.f, 10.f, 20.f}) {
        controller.TweenCamera(x, Events::Send, 1);
        town.world.Run(0.4f);
        controller.StopTweenCamera();
    }
    controller.CameraMovementOffset = {};
    controller.MoveCamera(13);
    EXPECT_NEAR(controller.GetWorldPosition().y, 5, 1e-3f);
}

TEST_F(MainCameraControllerTest, AnOlderTravelEndsWithoutTheNewerOne) {
    controller.TweenCamera(20, Events::Silent, 0.4f);
    town.world.Run(0.2f);
    controller.TweenCamera(10, Events::Silent, 1);
    town.world.Run(0.4f);
    EXPECT_TRUE(controller.IsCameraTweening());
    // Stopped, the view stands still, whatever else has moved it.
    controller.TweenCamera(20, Events::Silent, 0.4f);
    controller.StopTweenCamera();
    controller.MoveCamera(12);
    town.world.Run(1);
    EXPECT_EQ(controller.GetWorldPosition().x, 12);
}
