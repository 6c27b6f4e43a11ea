#include "engine/graphics/OrderByHeight.h"
#include "engine/physics/CircleCollider2D.h"
#include "touch/ColliderMaterial.h"
#include "touch/DraggablePointerTapOnColliderEventHandler.h"
#include "touch/StandsInFront.h"
#include "touch/TouchFixture.h"

namespace Framework::Core {
namespace {

class SurfaceTest : public TouchFixture {
protected:
    ColliderMaterialEntity& MakeWet(PlacementCollider& surface) {
        auto& entity = surface.GetGameObject().AddComponent<ColliderMaterialEntity>();
        entity.socketMaterial = &water;
        return entity;
    }
    /// How many effects lie beside the thing.
    static int CountSplashes(const Transform& place) {
        return static_cast<int>(std::count_if(place.GetChildren().begin(), place.GetChildren().end(), [](auto* child) {
            return child->GetName() == "splash (ColliderMaterialFX)";
        }));
    }

    ColliderMaterial& water = DataAsset::Make<ColliderMaterial>("water");
};

TEST_F(SurfaceTest, KeepsTheRightThingsInFront) {
    // Where things stand anywhere, the lower one is in front; on an edge the later one.
    auto& rug = world.Spawn<BoxCollider2D>("rug", {5, 2});
    rug.SetTrigger(true);
    auto& surface = rug.GetGameObject().AddComponent<PlacementCollider>();
    Draggable &low = SpawnThing("low", {5, 1.5f}), &high = SpawnThing("high", {5, 2.2f});
    surface.HoldMe(&low.GetGameObject());
    surface.HoldMe(&high.GetGameObject());
    EXPECT_GT(low.sortingGroup->GetSortingOrder(), high.sortingGroup->GetSortingOrder());
    low.GetTransform().SetY(-1);
    surface.UpdateOrder();
    EXPECT_EQ(low.sortingGroup->GetSortingOrder(), 31000);

    floor.HoldMe(&high.GetGameObject());
    floor.HoldMe(&low.GetGameObject());
    EXPECT_EQ(high.sortingGroup->GetSortingOrder(), 0);
    EXPECT_EQ(low.sortingGroup->GetSortingOrder(), 1);
}

TEST_F(SurfaceTest, NothingIsPutDownBehindWhatStandsInFront) {
    PlacementCollider& rug = SpawnTable("rug", {5, 2}, 6);
    rug.GetComponent<BoxCollider2D>()->SetSize({6, 2});
    GameObject& machine = world.Spawn("machine", {5, 1.5f});
    machine.AddComponent<OrderByHeight>();
    GameObject& front = GameObject::Create("front", &machine.GetTransform());
    front.SetLayer(Layers::Zone);
    auto& area = front.AddComponent<BoxCollider2D>();
    area.SetTrigger(true);
    area.SetOffset({0, 0.52f});  // begins a little above the machine's own place
    front.AddComponent<StandsInFront>();
    Draggable& teddy = SpawnThing("teddy", {0, 1}, &floor.GetTransform());
    for (const auto& [y, stays] : {std::pair(1.45f, true), {1.51f, false}, {1.8f, false}, {2.7f, true}}) {
        CarryAndDrop(teddy, {5, y});
        world.Run(1);
        EXPECT_EQ(std::abs(PlaceOf(teddy).y - y) < 0.01f, stays) << y << " " << PlaceOf(teddy).y;
    }
}

TEST_F(SurfaceTest, WhatIsLiftedOntoItsAreaIsAsFarBackAsItStands) {
    auto& rug = world.Spawn<BoxCollider2D>("rug", {5, 2});
    rug.SetTrigger(true);
    rug.GetGameObject().SetLayer(Layers::NonFloor);
    rug.GetGameObject().AddComponent<PlacementCollider>();
    Draggable& teddy = SpawnThing("teddy", {0, 1}, &floor.GetTransform());
    CarryAndDrop(teddy, {5, 1.43f});
    world.Run(1);
    ASSERT_EQ(teddy.GetTransform().GetParent(), &rug.GetTransform());
    EXPECT_EQ(teddy.sortingGroup->GetSortingOrder(), OrderByHeight::GetOrder(teddy.GetLowestPoint()));
}

TEST_F(SurfaceTest, WhatHangsByItsTopLiesWhereItsFootIsWhenTheRoomOpens) {
    auto& rug = world.Spawn<BoxCollider2D>("rug", {5, 2});
    rug.SetTrigger(true);
    rug.GetGameObject().AddComponent<PlacementCollider>();
    Draggable& hammer = SpawnThing("hammer", {5, 2}, &rug.GetTransform());
    hammer.supportCollider->SetOffset({0, -0.6f});
    hammer.GetGameObject().AddComponent<OrderByHeight>();  // a room creates it after its place
    world.StepFrames();
    EXPECT_EQ(hammer.sortingGroup->GetSortingOrder(), OrderByHeight::GetOrder(hammer.GetLowestPoint()));
}

TEST_F(SurfaceTest, CanRefuseThings) {
    PlacementCollider& table = SpawnTable("table", {4, 2}, 3);
    Draggable& cup = SpawnThing("cup", {0, 1}, &floor.GetTransform());
    table.canHoldCollider.Add(&table, [&](const Collider2D* foot) { return foot != cup.supportCollider.Get(); });
    world.StepFrames();
    CarryAndDrop(cup, {4, 2.05f});
    world.Run(1);
    EXPECT_EQ(cup.GetTransform().GetParent(), &floor.GetTransform());
}

TEST_F(SurfaceTest, AnswersWithAnEffectToWhatItIsMadeFor) {
    using Type = ColliderMaterialEntity::TriggerType;
    GameObject& splash = GameObject::CreateTemplate("splash");
    splash.AddComponent<SortingGroup>();
    water.gameObjects = {&splash};
    const struct {
        Type type;
        int dropped, placed;
    } cases[] = {{Type::DroppedAndPlaced, 1, 1}, {Type::Dropped, 1, 0}, {Type::Placed, 0, 1}};
    ColliderMaterialEntity& pond = MakeWet(floor);
    SpawnThing("swan", {0, 1}, &floor.GetTransform());
    Draggable& duck = SpawnThing("duck", {0, 1}, &floor.GetTransform());
    for (const auto& [type, dropped, placed] : cases) {
        water.triggerType = type;
        const int before = CountSplashes(floor.GetTransform());
        pond.TriggerDropped(duck.GetTransform(), &duck, 1);
        EXPECT_EQ(CountSplashes(floor.GetTransform()), before + dropped);
        pond.TriggerPlaced(duck.GetTransform(), &duck, 1);
        EXPECT_EQ(CountSplashes(floor.GetTransform()), before + dropped + placed);
        while (world.TakeLog("The SocketMaterial found on flooris empty!")) {
        }
    }
    Transform* effect = floor.GetTransform().GetChildren().back();
    EXPECT_EQ(effect->GetComponent<SortingGroup>()->GetSortingOrder(), 1);  // as the duck
    EXPECT_FALSE(effect->GetGameObject().IsSaved());

    pond.socketMaterial = nullptr;
    pond.TriggerDropped(duck.GetTransform(), &duck, 1);
    EXPECT_TRUE(world.TakeLog("The SocketMaterial found on floor is NULL!"));
}

TEST_F(SurfaceTest, ABallRestsBetweenTwoBoards) {
    SpawnTable("left board", {-1.25f, 3}, 2);
    SpawnTable("right board", {1.25f, 3}, 2);
    Draggable& ball = SpawnThing("ball", {0.05f, 4});
    ball.kinematicWhenDown = false;
    auto& round = ball.GetGameObject().AddComponent<CircleCollider2D>();
    round.SetRadius(0.36f);
    round.SetOffset({0, 0.36f});
    ball.BeginFall();
    world.Run(4);
    EXPECT_LT(ball.draggableRigidbody2D->GetVelocity().Length(), 0.05f);
    EXPECT_GT(PlaceOf(ball).y, 2.5f);
}

TEST_F(SurfaceTest, ABallLetGoBetweenTwoBoardsLiesOnTheUpperOne) {
    SpawnTable("jetty", {0, 3}, 4);
    const PlacementCollider& board = SpawnTable("board", {0, 3.14f}, 4);
    Draggable& ball = SpawnThing("ball", {0, 2.71f});
    ball.kinematicWhenDown = false;
    auto& round = ball.GetGameObject().AddComponent<CircleCollider2D>();
    round.SetRadius(0.36f);
    round.SetOffset({0, 0.36f});
    ball.BeginFall();
    world.Run(2);
    EXPECT_EQ(ball.GetTransform().GetParent(), &board.GetTransform());
    EXPECT_NEAR(ball.GetLowestPoint(), 3.14f, 0.05f);
}

TEST_F(SurfaceTest, ABallThatRollsAgainstALowBlockStaysOnTheFloor) {
    const PlacementCollider& block = SpawnEdge("block", {2, 1.25f}, 1);
    Draggable& ball = SpawnThing("ball", {0, 1.1f});
    ball.kinematicWhenDown = false;
    auto& round = ball.GetGameObject().AddComponent<CircleCollider2D>();
    round.SetRadius(0.36f);
    round.SetOffset({0, 0.36f});
    ball.BeginFall();
    world.Run(1);
    ball.draggableRigidbody2D->SetVelocity({3, 0});
    world.Run(2);
    EXPECT_LT(PlaceOf(ball).x, block.GetTransform().GetPosition().x - 0.5f);
    EXPECT_EQ(ball.GetTransform().GetParent(), &floor.GetTransform());
}

TEST_F(SurfaceTest, ATiltedThingThatTouchesItWithACornerIsPutOnIt) {
    SpawnTable("table", {0, 3}, 4);
    Draggable& basket = SpawnThing("basket", {0, 1}, &floor.GetTransform());
    for (const auto& [y, foot] : {std::pair(2.75f, 2.9f), {3.2f, 3.1f}}) {
        Carry(basket, {0, y});
        basket.GetTransform().SetAngle(40);
        Lift({0, y + 0.5f});
        world.Run(1);
        EXPECT_EQ(basket.GetTransform().GetParent()->GetName(), "table");
        EXPECT_NEAR(PlaceOf(basket).y + basket.supportCollider->GetOffset().y, foot, 0.01f);
    }
}

TEST_F(SurfaceTest, TellsTapsOnThingsThatLieOnItCompletely) {
    GameObject& mat = world.Spawn("mat", {5, 2});
    mat.SetLayer(Layers::NonFloor);
    auto& area = mat.AddComponent<BoxCollider2D>();
    area.SetTrigger(true);
    area.SetSize({3, 3});
    mat.AddComponent<PlacementCollider>();
    Draggable& dough = SpawnThing("dough", {0, 1}, &floor.GetTransform());
    auto& handler = dough.GetGameObject().AddComponent<DraggablePointerTapOnColliderEventHandler>();
    int taps = 0, leaves = 0;
    handler.OnTapped.Add(&handler, [&] { ++taps; });
    handler.OnLeftCollider.Add(&handler, [&] { ++leaves; });
    world.StepFrames();
    const struct {
        Vector2 place;
        int taps;
    } cases[] = {{{5, 1.5f}, 1}, {{6.2f, 1.5f}, 0}};
    for (const auto& [place, expected] : cases) {
        CarryAndDrop(dough, place);
        world.Run(0.3f);
        taps = 0;
        Down(place + Vector2(0, 0.5f));
        Lift(place + Vector2(0, 0.5f));
        EXPECT_EQ(taps, expected) << place.x;
        world.Run(0.3f);
    }
    EXPECT_EQ(leaves, 2);
}

}  // namespace
}  // namespace Framework::Core
