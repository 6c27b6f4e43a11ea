#include "gadgets/water/FishMovement.h"

#include <gtest/gtest.h>

#include "TestWorld.h"
#include "engine/physics/BoxCollider2D.h"
#include "gadgets/water/MovementFollowTargetReceiver.h"
#include "touch/sockets/DraggableSocketHandler.h"

using namespace Framework::Core;
using namespace Framework::Custom;

/// Water from -4 to 4, and from -2 to 2, with a fish that can be scared.
class FishMovementTest : public testing::Test {
protected:
    FishMovementTest() { water.SetSize({8, 4}); }

    FishMovement& SpawnFish(Vector2 place) {
        auto& fish = world.Spawn<FishMovement>("fish", place, &water.GetTransform());
        auto& body = fish.GetGameObject().AddComponent<BoxCollider2D>();
        body.SetSize({0.1f, 0.4f});
        fish.myColliders = {&body};
        fish.moveOnStart = true;
        fish.moveDistanceInterval = {1, 3};
        fish.stopDurationInterval = {0, 0.2f};
        fish.scareDurationInterval = {1, 1};
        fish.scareSpeedInterval = {3, 3};
        auto& touch = world.Spawn("touch", place, &fish.GetTransform());
        touch.AddComponent<PolygonCollider2D>();
        fish.scareClickable = &touch.AddComponent<Clickable>();
        world.StepFrames();
        return fish;
    }
    static void Tap(FishMovement& fish, Vector2 place) {
        UpInputData tap;
        tap.worldPosition = place;
        fish.scareClickable->onPointerTap(tap);
    }
    static Vector2 PlaceOf(const Component& component) { return component.GetTransform().GetPosition(); }

    TestWorld world;
    BoxCollider2D& water = world.Spawn<BoxCollider2D>("water");
};

TEST_F(FishMovementTest, StaysInItsWaterAndFindsBackIntoIt) {
    FishMovement& inside = SpawnFish({0, 0});
    FishMovement& stranded = SpawnFish({7, 1});
    // Only its head is in the water, and no longer when it turns.
    FishMovement& atTheEdge = SpawnFish({0, -2.15f});
    world.Run(8);
    for (int second = 0; second < 60; ++second) {
        world.Run(1);
        for (const FishMovement* fish : {&inside, &stranded, &atTheEdge}) {
            const Vector2 place = PlaceOf(*fish);
            EXPECT_TRUE(std::abs(place.x) < 4.3f && std::abs(place.y) < 2.3f) << place.x << " " << place.y;
        }
    }
}

TEST_F(FishMovementTest, FleesFromATapButNotTwiceInTwoSeconds) {
    FishMovement& fish = SpawnFish({-3, 0});
    auto* area = fish.scareClickable->GetComponent<PolygonCollider2D>();
    const Vector2 before = PlaceOf(fish);
    Tap(fish, before - Vector2(0.1f, 0));
    EXPECT_FALSE(area->IsEnabled());
    world.Run(0.9f);
    EXPECT_NEAR(PlaceOf(fish).x, before.x + 2.7f, 0.2f);
    EXPECT_NEAR(PlaceOf(fish).y, before.y, 0.01f);

    world.Run(0.5f);
    area->SetEnabled(true);
    Tap(fish, PlaceOf(fish));
    EXPECT_TRUE(area->IsEnabled());
    world.Run(2);
    Tap(fish, PlaceOf(fish));
    EXPECT_FALSE(area->IsEnabled());
}

TEST_F(FishMovementTest, OneThatRestsTakesNoNoticeOfATap) {
    FishMovement& fish = SpawnFish({0, 0});
    fish.StopMove();
    const Vector2 before = PlaceOf(fish);
    Tap(fish, before - Vector2(0.1f, 0));
    world.Run(1);
    EXPECT_EQ(PlaceOf(fish), before);
    EXPECT_TRUE(fish.scareClickable->GetComponent<PolygonCollider2D>()->IsEnabled());
}

TEST_F(FishMovementTest, ComesToWhatIsCarriedThroughTheWater) {
    FishMovement& fish = SpawnFish({-3, -1});
    auto& lure = world.Spawn<MovementFollowTargetReceiver>("lure");
    auto& socket = lure.GetGameObject().AddComponent<Socket>();
    auto& pearl = world.Spawn<DraggableSocketHandler>("pearl", {2, 1});
    lure.items = {&fish, nullptr};
    lure.repeatFollowOrder = true;
    world.StepFrames();
    socket.onEnteringOverSocket(&socket, &pearl, nullptr, nullptr);
    world.Run(7);
    EXPECT_LT(Distance(PlaceOf(fish), Vector2(2, 1)), 0.6f);
    pearl.GetTransform().SetPosition({-2, 1});
    world.Run(5);
    EXPECT_LT(Distance(PlaceOf(fish), Vector2(-2, 1)), 0.6f);
    socket.onExitingFromSocket(&socket, &pearl, nullptr, nullptr);
    pearl.GetTransform().SetPosition({3, -1});
    float nearest = 9;
    for (int i = 0; i < 20; ++i) {
        world.Run(0.1f);
        nearest = std::min(nearest, Distance(PlaceOf(fish), Vector2(3, -1)));
    }
    EXPECT_GT(nearest, 2);
}
