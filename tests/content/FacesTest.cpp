#include <gtest/gtest.h>

#include "TestFolder.h"
#include "content/OpenTown.h"
#include "engine/device/DesktopDevice.h"
#include "engine/graphics/Camera.h"
#include "framework/extensions/SceneExtensions.h"
#include "rooms/MainCameraController.h"
#include "touch/Clickable.h"

using namespace Framework::Core;

/// Children tap everything that looks at them.
class FacesTest : public testing::TestWithParam<std::pair<const char*, std::vector<const char*>>> {};

TEST_P(FacesTest, AnswerAFinger) {
    const auto& [room, names] = GetParam();
    const TestFolder folder;
    DesktopDevice device(folder.path);
    TestWorld world;
    OpenTown(world, room);
    world.Run(1);
    const auto* input = FindManager<InputManager>();
    for (const char* name : names) {
        bool isFound = false, isHeard = false;
        for (Clickable* face : world.scenes.FindAll<Clickable>()) {
            if (face->GetName() != name || !face->clickableCollider) continue;
            const Vector3 middle = face->clickableCollider->GetBounds().center;
            isFound = true;
            IInput* touched = input->GetObjectAtPosition(middle);
            if (touched != face) continue;  // another one may be free
            touched->PointerDown(middle, 0, 0);
            world.StepFrames(2);
            isHeard |= face->AudioController && face->AudioController->IsPlaying();
            touched->PointerUp(middle, 0, 0, false);
        }
        EXPECT_TRUE(isFound) << room << " has no " << name;
        EXPECT_TRUE(isHeard) << name << " says nothing";
    }
}

INSTANTIATE_TEST_SUITE_P(
    Town, FacesTest,
    testing::Values(
        std::pair("MainMenu", std::vector{"girl's glass", "man's glass", "dog's glass", "sun", "look"}),
        std::pair("Entrance", std::vector{"sun", "look", "tree", "machine"}),
        std::pair("Playground", std::vector{"sun", "tree", "slide"}), std::pair("Attic", std::vector{"telescope"}),
        std::pair("Party", std::vector{"left loudspeaker", "whale"}), std::pair("Kitchen", std::vector{"bin"}),
        std::pair("Shop", std::vector{"screen", "frog", "till"}),
        std::pair("ShopUpstairs", std::vector{"coin-machine", "gum-machine"}),
        std::pair("Laundry", std::vector{"washer", "elephant"}), std::pair("Salon", std::vector{"octopus", "ladybird"}),
        std::pair("GamesHall", std::vector{"kicker"}), std::pair("GamesLoft", std::vector{"left door", "right door"}),
        std::pair("Underwater", std::vector{"sea-whale"}), std::pair("Beach", std::vector{"sun"}),
        std::pair("Garden", std::vector{"sun", "apple tree", "recycler"}), std::pair("Helipad", std::vector{"sun"}),
        std::pair("Square", std::vector{"sun", "tree"})),
    [](const auto& play) { return play.param.first; });
