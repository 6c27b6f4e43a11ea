#include "gadgets/water/Karrow15FishMovement.h"

#include "engine/core/Copy.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/physics/Layers.h"
#include "gadgets/water/Karrow15FishHandler.h"
#include "rooms/TestTown.h"
#include "rules/holders/DataHolderInt.h"
#include "rules/holders/DataHolderKeyTag.h"
#include "touch/Clickable.h"
#include "touch/Draggable.h"
#include "touch/sockets/DraggableSocketHandler.h"

using namespace Framework::Actions;
using namespace Framework::Core;
using namespace Framework::Custom;

/// A sea from -4 to 4, 2 units deep, with a group of fish.
class Karrow15FishMovementTest : public testing::Test {
protected:
    Karrow15FishMovementTest() {
        auto& water = sea.GetGameObject().AddComponent<BoxCollider2D>();
        water.SetTrigger(true);
        water.SetSize({8, 2});
        socket.tags = {&waterTag};
        socket.receiveData.snapTransform = &socket.GetTransform();  // they stay where they come in
        sea.fishesParent = &socket.GetTransform();
        sea.waterCollider = &water;
        sea.flipOnTap = true;
        handler.fishKeyTag = &fishTag;
        handler.fishMovement = &sea;
        world.StepFrames();
    }
    GameObject& SpawnFish(int kind, Vector2 place) {
        GameObject& fish = GameObject::Create("fish", &sea.GetTransform());
        fish.SetActive(false);
        fish.GetTransform().SetPosition(place);
        fish.AddComponent<BoxCollider2D>().SetTrigger(true);
        fish.AddComponent<SpriteRenderer>();
        fish.AddComponent<Draggable>().OnReset();
        auto& fits = fish.AddComponent<DraggableSocketHandler>();
        fits.draggable = fish.GetComponent<Draggable>();
        fits.tagData = {{&waterTag}};
        fish.AddComponent<DataHolderInt>().values = {kind};
        fish.AddComponent<DataHolderKeyTag>().values = {&fishTag};
        GameObject& touch = GameObject::Create("touch", &fish.GetTransform());
        auto& area = touch.AddComponent<BoxCollider2D>();
        area.SetTrigger(true);
        touch.AddComponent<Clickable>().clickableCollider = &area;
        fish.SetActive(true);
        return fish;
    }
    GameObject& SpawnSwimmer(int kind, Vector2 place) {
        GameObject& fish = SpawnFish(kind, place);
        EXPECT_TRUE(socket.TryToReceive(&fish));
        world.Run(0.3f);
        return fish;
    }

    TestFolder folder;
    TestTown town{folder.path};
    TestWorld& world = town.world;
    SocketTag& waterTag = DataAsset::Make<SocketTag>("water");
    KeyTag& fishTag = DataAsset::Make<KeyTag>("fish");
    Karrow15FishHandler& handler = world.Spawn<Karrow15FishHandler>("kinds");
    Karrow15FishMovement& sea = world.Spawn<Karrow15FishMovement>("sea");
    Socket& socket = world.Spawn<Socket>("group");
};

TEST_F(Karrow15FishMovementTest, WhoComesIntoTheWaterSwimsFromWallToWallAndNeverUpsideDown) {
    GameObject& fish = SpawnSwimmer(1, {0, 0.5f});
    ASSERT_EQ(sea.individualFishes.size(), 1u);
    EXPECT_FALSE(fish.GetComponent<Draggable>()->IsEnabled());
    EXPECT_EQ(fish.GetLayer(), Layers::ObjectWithSelf);
    float left = 0, right = 0;
    for (int frame = 0; frame < 600; ++frame) {
        const float before = fish.GetTransform().GetPosition().x;
        world.StepFrames();
        const float now = fish.GetTransform().GetPosition().x;
        left = std::min(left, now);
        right = std::max(right, now);
        if (std::abs(now - before) > 0.01f && std::abs(now) < 3) {
            EXPECT_EQ(fish.GetComponent<SpriteRenderer>()->IsFlippedY(), now < before);
        }
    }
    const float half = fish.GetComponent<Draggable>()->draggableCollider->GetBounds().extents.x;
    EXPECT_NEAR(left, half - 4, 0.01f);
    EXPECT_NEAR(right, 4 - half, 0.01f);
    EXPECT_NEAR(fish.GetTransform().GetPosition().y, 0.5f, 0.01f);
}

TEST_F(Karrow15FishMovementTest, LooksWhereItGoes) {
    GameObject& fish = SpawnSwimmer(1, {0, 0});
    const struct {
        float angle;
        bool flipped;
    } cases[] = {{0, false}, {78.5f, false}, {79.5f, true}, {180, true}, {268.5f, true}, {270, false}, {350, false}};
    for (const auto [angle, flipped] : cases) {
        const float radians = angle / 57.29578f;
        const Vector2 here = fish.GetTransform().GetPosition();
        sea.FishGoTo(&fish.GetTransform(), here + Vector2(std::cos(radians), std::sin(radians)));
        EXPECT_EQ(fish.GetComponent<SpriteRenderer>()->IsFlippedY(), flipped) << angle;
    }
}

TEST_F(Karrow15FishMovementTest, GoesWhereItIsSentAndIsAThingLikeAnyOtherOnceItIsCaught) {
    sea.speedInterval = {2, 2};
    GameObject& fish = SpawnSwimmer(1, {0, 0});
    auto* touch = fish.GetComponentInChildren<Clickable>();
    EXPECT_TRUE(touch->clickableCollider->IsEnabled());
    const Vector2 hook{1.5f, 0.6f};
    sea.FishGoTo(&fish.GetTransform(), hook);
    float nearest = 9;
    for (int frame = 0; frame < 90; ++frame) {
        world.StepFrames();
        nearest = std::min(nearest, Distance(Vector2(fish.GetTransform().GetPosition()), hook));
    }
    EXPECT_LT(nearest, 0.07f);

    fish.GetComponent<DraggableSocketHandler>()->DiscardFromCurrentSocket(false);
    EXPECT_TRUE(sea.individualFishes.empty());
    EXPECT_TRUE(fish.GetComponent<Draggable>()->IsEnabled());
    EXPECT_FALSE(touch->clickableCollider->IsEnabled());
    EXPECT_FLOAT_EQ(fish.GetTransform().GetLocalEulerAngles().z, 0);
    const Vector3 caught = fish.GetTransform().GetPosition();
    world.Run(0.5f);
    EXPECT_EQ(fish.GetTransform().GetPosition(), caught);

    // Back in the water it swims on.
    EXPECT_TRUE(handler.ReturnToWater(&fish));
    world.Run(0.5f);
    EXPECT_EQ(sea.individualFishes.size(), 1u);
    EXPECT_NE(fish.GetTransform().GetPosition(), caught);
}

TEST_F(Karrow15FishMovementTest, ATapTurnsItRound) {
    GameObject& fish = SpawnSwimmer(1, {0, 0});
    const bool before = fish.GetComponent<SpriteRenderer>()->IsFlippedY();
    auto* touch = fish.GetComponentInChildren<Clickable>();
    UpInputData tap;
    tap.target = touch;
    touch->onPointerTap(tap);
    EXPECT_NE(fish.GetComponent<SpriteRenderer>()->IsFlippedY(), before);
}

TEST_F(Karrow15FishMovementTest, AtEachVisitOneOfEveryMissingKindIsThere) {
    GameObject& tang = SpawnFish(1, {9, 0});
    GameObject& clown = SpawnFish(2, {9, 0});
    handler.fishGameObjects = {&CopyAsTemplate(tang), &CopyAsTemplate(clown), nullptr};
    handler.fishGameObjects.push_back(handler.fishGameObjects[1]);
    Object::DestroyNow(&tang);
    Object::DestroyNow(&clown);
    SpawnSwimmer(1, {0, 0});
    for (int visit = 0; visit < 2; ++visit) {
        town.rooms->OnRoomLoaded(town.pond);
        world.Run(0.5f);
        EXPECT_EQ(sea.individualFishes.size(), 2u);
        for (const auto& fish : sea.individualFishes)
            EXPECT_TRUE(sea.waterCollider->ContainsPoint(fish.transform->GetPosition()));
    }
}
