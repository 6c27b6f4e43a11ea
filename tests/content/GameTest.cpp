#include <gtest/gtest.h>

#include "TestFolder.h"
#include "TestWorld.h"
#include "content/OpenTown.h"
#include "engine/device/DesktopDevice.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "framework/managers/CurrencyManager.h"
#include "framework/managers/ManagerRunner.h"
#include "framework/sound/SoundManager.h"
#include "gadgets/common/TriggerZone.h"
#include "touch/Clickable.h"

using namespace Framework::Core;

/// The game as the program opens it.
class GameTest : public testing::Test {
protected:
    GameTest() { OpenTown(world, "Kitchen"); }
    static Vector2 OnScreen(Vector3 place) { return Vector2(Camera::GetMain()->WorldToScreenPoint(place)); }

    TestFolder folder;
    DesktopDevice device{folder.path};
    TestWorld world;
};

TEST_F(GameTest, ABellMadeOfContentRingsSwitchesTheLampAndAddsAStar) {
    const ManagerRunner* runner = ManagerRunner::FindManagerRunner();
    ASSERT_TRUE(runner && runner->GetRightUpperButtonsParent());
    const CurrencyManager& earned = *runner->GetManager<CurrencyManager>();
    const int32_t before = earned.GetStars();
    const GameObject* bell = world.scenes.FindObject("bell");
    const GameObject& shine = world.scenes.FindObject("lamp")->GetTransform().FindChild("shine")->GetGameObject();
    ASSERT_TRUE(bell);
    EXPECT_TRUE(shine.IsActiveSelf());

    const Vector2 place = OnScreen(bell->GetTransform().GetPosition() - Vector3(0, 0.4f, 0));
    Input::Get().PutFingerDown(1, place);
    world.StepFrames(2);
    Input::Get().LiftFinger(1, place);
    world.Run(0.4f);
    const auto* sound = bell->GetComponentInChildren<AudioController>();
    EXPECT_TRUE(sound && sound->IsPlaying());
    EXPECT_FALSE(shine.IsActiveSelf());
    EXPECT_EQ(earned.GetStars(), before + 1);
}

TEST_F(GameTest, AFingerOnTheWallPansTheRoomAndItRunsOut) {
    // The second time in a game that has started anew, with the same managers.
    for (int game = 0; game < 2; ++game) {
        const Ref<Transform> camera = &Camera::GetMain()->GetTransform();
        const Vector2 wall = OnScreen({1.6f, 7.2f, 0});
        Input::Get().PutFingerDown(1, wall);
        for (int i = 1; i < 10; ++i) {
            world.StepFrames();
            Input::Get().MoveFinger(1, wall - Vector2(20.f * static_cast<float>(i), 0));
        }
        world.StepFrames();
        Input::Get().LiftFinger(1, wall);
        const float dragged = camera->GetPosition().x;
        EXPECT_GT(dragged, 0.5f);
        world.Run(0.5f);
        EXPECT_GT(camera->GetPosition().x, dragged + 0.5f);
        world.Run(5);
        const float end = camera->GetPosition().x;
        world.Run(1);
        EXPECT_EQ(camera->GetPosition().x, end);

        ManagerRunner::FindManagerRunner()->ReloadGame();
        WaitForRoom(world);
        EXPECT_FALSE(camera);
    }
}

TEST(Town, ARoomOnItsWayDoesNotOpenBesideANewGame) {
    TestFolder folder;
    DesktopDevice device{folder.path};
    TestWorld world;
    OpenTown(world, "Kitchen");
    for (int frames = 0; frames < 12; ++frames) {
        FindManager<RoomManager>()->SaveUnloadAndGoToRoom("Bedroom", -1);
        world.StepFrames(frames);
        ManagerRunner::FindManagerRunner()->ReloadGame();
        world.Run(1);
        WaitForRoom(world);
        EXPECT_EQ(FindManager<RoomManager>()->GetCurrentRoomName(), "Kitchen");
        EXPECT_FALSE(world.scenes.FindObject("bookcase")) << "after " << frames;
    }
}

TEST(Fan, StandsStillAfterTheTabletHasDiedUnderTheFinger) {
    TestFolder folder;
    for (int game = 0; game < 2; ++game) {
        DesktopDevice device{folder.path};
        TestWorld world;
        OpenTown(world, "Bedroom");
        const GameObject* fan = world.scenes.FindObject("fan");
        ASSERT_TRUE(fan);
        const auto* wind = fan->GetComponentInChildren<Framework::Custom::TriggerZone>();
        ASSERT_TRUE(wind);
        EXPECT_FALSE(wind->IsEnabled());
        fan->GetComponent<Clickable>()->PointerDown({}, 1, 0);
        EXPECT_TRUE(wind->IsEnabled());
        device.SendFocus(false);
        device.SendPause(true);
    }
}
