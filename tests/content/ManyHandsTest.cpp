#include <gtest/gtest.h>

#include "TestFolder.h"
#include "TestWorld.h"
#include "content/OpenTown.h"
#include "engine/device/DesktopDevice.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "rooms/navigation/RoomNavigator.h"
#include "touch/Draggable.h"

using namespace Framework::Core;

/// Several small children play with the kitchen at once, without a plan.
class ManyHandsTest : public testing::TestWithParam<int> {
protected:
    ManyHandsTest() {
        OpenTown(world, "Kitchen");
        // Nobody leaves the room.
        for (Rooms::RoomNavigator* door : world.scenes.FindAll<Rooms::RoomNavigator>())
            door->GetGameObject().SetActive(false);
        for (Canvas* menu : world.scenes.FindAll<Canvas>()) menu->GetGameObject().SetActive(false);
    }
    void Play(float seconds) {
        struct Finger {
            bool isDown = false;
            Vector2 place, goal;
        };
        std::array<Finger, 4> fingers;
        Random chance(GetParam());
        const Vector2Int size = Screen::Get().size;
        auto anywhere = [&] {
            return Vector2(chance.Between(0, static_cast<float>(size.x)),
                           chance.Between(0, static_cast<float>(size.y)));
        };
        for (float time = 0; time < seconds; time += 1.f / 30) {
            for (int i = 0; i < 4; ++i) {
                Finger& finger = fingers[i];
                if (!finger.isDown && chance.Share() < 0.1f) {
                    finger = {true, anywhere(), anywhere()};
                    Input::Get().PutFingerDown(i, finger.place);
                } else if (finger.isDown && chance.Share() < 0.04f) {
                    finger.isDown = false;
                    Input::Get().LiftFinger(i, finger.place);
                } else if (finger.isDown) {
                    finger.place += (finger.goal - finger.place) * 0.2f;
                    if (chance.Share() < 0.1f) finger.goal = anywhere();
                    Input::Get().MoveFinger(i, finger.place);
                }
            }
            if (chance.Share() < 0.002f) Input::Get().CancelTouches();
            world.StepFrames();
        }
        for (int i = 0; i < 4; ++i)
            if (fingers[i].isDown) Input::Get().LiftFinger(i, fingers[i].place);
        world.Run(4);
    }

    TestFolder folder;
    DesktopDevice device{folder.path};
    TestWorld world;
};

TEST_P(ManyHandsTest, LoseNothing) {
    const size_t before = world.scenes.FindAll<Draggable>(Include::Inactive).size();
    Play(120);
    const std::vector<Draggable*> things = world.scenes.FindAll<Draggable>(Include::Inactive);
    EXPECT_GT(before, 30u);
    EXPECT_GE(things.size(), before);
    for (const Draggable* thing : things) {
        if (!thing->GetGameObject().IsActiveInHierarchy()) continue;
        const Vector2 place = thing->draggableCollider->GetBounds().center;
        EXPECT_FALSE(thing->IsInHand()) << thing->GetName();
        EXPECT_TRUE(thing->draggableRigidbody2D->IsSimulated()) << thing->GetName();
        // What somebody holds may stand out of the room a little.
        EXPECT_TRUE(place.x > -11 && place.x < 13.6f && place.y > 0 && place.y < 7.68f)
            << thing->GetName() << " is at " << place.x << " " << place.y;
    }
}

INSTANTIATE_TEST_SUITE_P(Kitchen, ManyHandsTest, testing::Range(1, 6));
