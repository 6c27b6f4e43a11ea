#include "TestFolder.h"
#include "engine/device/DesktopDevice.h"
#include "gadgets/common/ColliderGoToSocket.h"
#include "gadgets/common/ColliderSizeCheck.h"
#include "gadgets/common/DirtyGameObjectMarker.h"
#include "gadgets/common/DraggableFitOnCollider.h"
#include "gadgets/common/DraggableZoneFlip.h"
#include "gadgets/common/EventDelayerCopier.h"
#include "gadgets/common/Karrow21OnColliderHandler.h"
#include "gadgets/common/KinematicOnCollider.h"
#include "gadgets/common/LookClickRotation.h"
#include "gadgets/common/Magnets.h"
#include "gadgets/common/MaxItemColliderSuport.h"
#include "gadgets/common/MultiColliderData.h"
#include "gadgets/common/ObjectDrag.h"
#include "gadgets/common/Phisics2DOnCollisionEnter.h"
#include "gadgets/common/TriggerZone.h"
#include "gadgets/common/Vyx5SimpleDraggable.h"
#include "touch/TouchFixture.h"

using namespace Framework::Core;
using namespace Framework::Custom;

/// Small components beside colliders.
class AidsTest : public TouchFixture {
protected:
    void Land(Draggable& thing, Vector2 place) {
        CarryAndDrop(thing, place + Vector2(0, 1));
        world.Run(1.5f);
    }
};

TEST_F(AidsTest, AShelfHoldsSoManyThings) {
    auto& shelf = SpawnEdge("shelf", {0, 4}, 4).GetGameObject().AddComponent<MaxItemColliderSuport>();
    shelf.maxDraggable = 2;
    std::vector<Draggable*> things;
    for (const float x : {-3.6f, -2.4f, 2.4f, 3.6f}) things.push_back(&SpawnThing("thing", {x, 1}));
    const auto isUp = [&](int i) { return PlaceOf(*things[i]).y > 3; };
    for (int i = 0; i < 3; ++i) Land(*things[i], {1.2f * static_cast<float>(i - 1), 4});
    EXPECT_TRUE(isUp(0) && isUp(1) && !isUp(2));
    Land(*things[0], {-3.6f, 1});
    Land(*things[2], {1.2f, 4});
    EXPECT_TRUE(isUp(2)) << "one was taken away";
    Object::DestroyNow(&things[1]->GetGameObject());
    Land(*things[3], {0, 4});
    EXPECT_TRUE(isUp(3)) << "one is gone for good";
}

TEST_F(AidsTest, AnEdgeCanOfferThingsToASocket) {
    auto& tag = DataAsset::Make<SocketTag>("box");
    auto& edge = SpawnEdge("edge", {0, 3}, 4).GetGameObject().AddComponent<ColliderGoToSocket>();
    Zone& zone = SpawnZone("box", {3, 3}, {1, 1});
    zone.GetGameObject().SetActive(false);
    auto& box = zone.GetGameObject().AddComponent<Socket>();
    box.zone = &zone;
    box.tags = {&tag};
    box.maxAcceptedItems = 1;
    zone.GetGameObject().SetActive(true);
    edge.socketToGoTo = &box;
    Draggable &first = SpawnThing("first", {-3, 1}, nullptr, &tag),
              &second = SpawnThing("second", {3, 1}, nullptr, &tag);
    Land(first, {0, 3});
    EXPECT_EQ(box.GetCount(), 1);
    Land(second, {0, 3});
    EXPECT_EQ(box.GetCount(), 1);
    EXPECT_NEAR(second.GetLowestPoint(), 1, 0.1f);
}

TEST_F(AidsTest, AWindPushesWhatIsLoose) {
    Draggable& leaf = SpawnThing("leaf", {0, 1});
    leaf.kinematicWhenDown = false;
    auto& wind = SpawnZone("wind", {0, 1.5f}, {3, 3}).GetGameObject().AddComponent<TriggerZone>();
    wind.triggerType = TriggerZone::TriggerType::OnTriggerEnter;
    wind.forceX = 3;
    int told = 0;
    wind.OnEntered.Add(&wind, [&](Transform*) { ++told; });
    world.Run(0.5f);
    EXPECT_GT(told, 0);
    EXPECT_GT(PlaceOf(leaf).x, 0.2f);
}

TEST_F(AidsTest, WhatFallsIntoAHoleComesOutElsewhere) {
    auto& hole = SpawnZone("hole", {3, 2}, {1, 1}).GetGameObject().AddComponent<Karrow21OnColliderHandler>();
    hole.globalPositionToMoveObjects = &world.Spawn("exit", {-3, 4}).GetTransform();
    SpawnEdge("table below it", {-3, 2}, 2);
    Draggable& ball = SpawnThing("ball", {0, 1}, nullptr, &DataAsset::Make<SocketTag>("ball"));
    Land(ball, {3, 3});
    EXPECT_NEAR(PlaceOf(ball).x, -3, 0.1f);
    EXPECT_NEAR(ball.GetLowestPoint(), 2, 0.1f);
}

TEST_F(AidsTest, AStickyShelfHoldsThingsUntilTheyAreTaken) {
    SpawnEdge("shelf", {0, 3}, 4).GetGameObject().AddComponent<KinematicOnCollider>();
    Draggable& ball = SpawnThing("ball", {3, 1}, nullptr, &DataAsset::Make<SocketTag>("ball"));
    ball.kinematicWhenDown = false;
    for (const Vector2 place : {Vector2(0, 3), Vector2(3, 1)}) {
        Land(ball, place);
        EXPECT_EQ(ball.kinematicWhenDown, place.y == 3);
    }
}

TEST_F(AidsTest, AFishLooksWhereItSwims) {
    auto& pond = SpawnZone("pond", {0, 3}, {8, 4}).GetGameObject().AddComponent<DraggableZoneFlip>();
    Draggable& fish = SpawnThing("fish", {0, 1});
    fish.keyTag = pond.draggableKeyTag = &DataAsset::Make<KeyTag>("fish");
    Carry(fish, {0, 3});
    for (const float x : {-1.f, 1.f}) {
        Move({x, 3});
        world.StepFrames(15);
        EXPECT_EQ(fish.GetTransform().GetLocalScale().x, x);
    }
}

TEST_F(AidsTest, ABoardMovesThingsInside) {
    GameObject& board = SpawnTable("board", {0, 3}, 2).GetGameObject();
    board.AddComponent<DraggableFitOnCollider>();
    Draggable& thing = SpawnThing("thing", {-3, 1});
    world.StepFrames();
    Land(thing, {0.8f, 3});
    EXPECT_NEAR(PlaceOf(thing).x, 0.5f, 0.02f);
    EXPECT_NEAR(thing.GetLowestPoint(), 3, 0.15f);
}

TEST_F(AidsTest, SizesCanBeReckonedWith) {
    auto& box = world.Spawn<BoxCollider2D>("box");
    box.SetSize({7, 3});
    auto& check = box.GetGameObject().AddComponent<ColliderSizeCheck>();
    check.GetXBounds();
    EXPECT_TRUE(world.TakeLog("Collider has not been assigned"));
    check.SetCollider(&box);
    using Operation = ColliderSizeCheck::MathOperation;
    const std::tuple<Operation, float, float> cases[] = {{Operation::None, 2, 7},      {Operation::Add, 2, 9},
                                                         {Operation::Substract, 2, 5}, {Operation::Multiply, 2, 14},
                                                         {Operation::Divide, 2, 3.5f}, {Operation::Mod, 3, 1},
                                                         {Operation::Divide, 0, 0}};
    for (const auto& [operation, value, expected] : cases) {
        check.operation = operation;
        check.valueForOperation = value;
        EXPECT_EQ(check.GetXBounds(), expected);
    }
    EXPECT_TRUE(world.TakeLog("ColliderSizeCheck Division by zero, result will be zero!"));

    auto& names = box.GetGameObject().AddComponent<MultiColliderData>();
    auto& other = box.GetGameObject().AddComponent<BoxCollider2D>();
    names.colliders = {{"LeftDoor", &box}, {"Door", &other}};
    EXPECT_EQ(names.GetColliderByName("door", false), &box);
    EXPECT_EQ(names.GetColliderByName("Door", true), &other);
}

/// What follows a finger without being carried.
class SimpleDragsTest : public TouchFixture {
protected:
    Clickable& SpawnButton(Vector2 place) {
        GameObject& object = world.Spawn("button", place);
        object.SetLayer(Layers::Zone);
        auto& area = object.AddComponent<BoxCollider2D>();
        area.SetTrigger(true);
        auto& button = object.AddComponent<Clickable>();
        button.clickableCollider = &area;
        return button;
    }
    Transform& Point(Vector2 place) { return world.Spawn("point", place).GetTransform(); }
};

TEST_F(SimpleDragsTest, StayWithinTheirLimits) {
    Clickable& button = SpawnButton({0, 3});
    auto& drag = button.GetGameObject().AddComponent<ObjectDrag>();
    drag.click = &button;
    drag.moveX = true;
    drag.minPoint = &Point({-1, 0});
    drag.maxPoint = &Point({4, 4});
    drag.Anchor = &Point({0, 3});
    drag.RotationClampDistance = 2;
    world.StepFrames();
    Down({0, 3});
    Move({5, 5});
    EXPECT_EQ(PlaceOf(button), Vector2(4, 3));
    Move({-3, 5});
    EXPECT_EQ(PlaceOf(button), Vector2(-1, 3));
    drag.ClampSetup = ObjectDrag::ClmapTypes::Circle;
    Move({3, 7});
    EXPECT_NEAR(PlaceOf(button).x, 1.2f, 1e-4f);
    EXPECT_NEAR(PlaceOf(button).y, 4.6f, 1e-4f);
}

TEST_F(SimpleDragsTest, AMagnetStaysWhereItIsWhenTheFingerIsTakenAway) {
    Clickable& magnet = SpawnButton({2, 3});
    auto& drag = magnet.GetGameObject().AddComponent<Magnets>();
    drag.min = &Point({1, 2});
    drag.max = &Point({3, 5});
    world.StepFrames();
    Down({2, 3});
    Move({9, 4});
    EXPECT_EQ(PlaceOf(magnet), Vector2(3, 4));
    input.DropAllInputs();
    world.StepFrames(2);
    EXPECT_EQ(PlaceOf(magnet), Vector2(3, 4));
}

TEST_F(SimpleDragsTest, AHeavyBodyFollowsUntilTheFingerIsTooFarAway) {
    Clickable& button = SpawnButton({0, 3});
    auto& body = button.GetGameObject().AddComponent<Rigidbody2D>();
    body.SetGravityScale(0);
    auto& drag = button.GetGameObject().AddComponent<Vyx5SimpleDraggable>();
    drag.clickable = &button;
    drag.draggableTransform = &button.GetTransform();
    drag.draggableRigidbody = &body;
    world.StepFrames();
    Down({0, 3});
    for (const float x : {1.f, 9.f}) {
        Move({x, 3});
        world.Run(1);
        EXPECT_NEAR(PlaceOf(button).x, 1, 0.05f);
    }
}

TEST_F(SimpleDragsTest, AFlowerTurnsTowardsWhatIsTapped) {
    auto& flower = world.Spawn<LookClickRotation>("flower", {0, 3});
    Clickable &right = SpawnButton({3, 3}), &above = SpawnButton({0, 6});
    flower.clickables = {&right, &above};
    world.Run(1.1f);
    EXPECT_NEAR(flower.GetTransform().GetEulerAngles().z, 30, 0.1f);
    right.SimulateTap();
    world.Run(1.1f);
    EXPECT_NEAR(flower.GetTransform().GetEulerAngles().z, 270, 0.1f);
}

TEST_F(AidsTest, ATrampolineThrowsThingsUp) {
    auto& mat = SpawnEdge("mat", {0, 2}, 2).GetGameObject().AddComponent<Phisics2DOnCollisionEnter>();
    mat.physicActionType = Phisics2DOnCollisionEnter::PhysicActionType::AddVelocity;
    mat.forceValue = {0, 6};
    Draggable& thing = SpawnThing("thing", {-3, 1});
    world.StepFrames();
    CarryAndDrop(thing, {0, 3});
    world.Run(1);
    float highest = 0;
    for (int i = 0; i < 90; ++i, world.StepFrames()) highest = std::max(highest, PlaceOf(thing).y);
    EXPECT_GT(highest, 2.5f);
    CarryAndDrop(thing, {-3, 1});
    world.Run(1);
    EXPECT_NEAR(thing.GetLowestPoint(), 1, 0.05f) << "on the floor it stays";
    EXPECT_TRUE(thing.kinematicWhenDown);

    CarryAndDrop(thing, {0, 3});
    for (int i = 0; i < 60 && thing.kinematicWhenDown; ++i) world.StepFrames();
    ASSERT_FALSE(thing.kinematicWhenDown);
    BringEverythingToRest();
    EXPECT_TRUE(thing.kinematicWhenDown) << "saved in the air it is no other thing than before";
}

TEST_F(AidsTest, ADelayGoesOnWithAnotherObject) {
    auto& delayer = world.Spawn<Framework::Actions::EventDelayer>("delayer");
    delayer.modules.emplace_back().minimumDelay = 0.5f;
    delayer.modules[0].destroyOnTrigger = true;
    delayer.modules[0].events.listeners = {FrameworkEventListener(nullptr, "SetEnabled", {Value(false)})};
    auto& copier = delayer.GetGameObject().AddComponent<EventDelayerCopier>();
    copier.delayer = &delayer;
    auto& box = world.Spawn<BoxCollider2D>("box", {}, &world.Spawn("thing").GetTransform());

    copier.CopyDelay(box.GetTransform().GetParent());
    EXPECT_FALSE(box.GetComponent<Framework::Actions::EventDelayer>()) << "nothing says what to look for";
    copier.searchComponent = &TypeOf<BoxCollider2D>();
    copier.components = {&TypeOf<BoxCollider2D>()};
    copier.CopyDelay(box.GetTransform().GetParent());
    world.Run(0.4f);
    EXPECT_TRUE(box.IsEnabled());
    world.Run(0.3f);
    EXPECT_FALSE(box.IsEnabled());
    EXPECT_FALSE(box.GetComponent<Framework::Actions::EventDelayer>()) << "the copy is used up";
    EXPECT_FALSE(delayer.modules[0].component || delayer.modules[0].events.listeners[0].targetObject);
}

TEST_F(AidsTest, ACopiedDelayerBeginsAfresh) {
    auto& delayer = world.Spawn<Framework::Actions::EventDelayer>("delayer");
    delayer.modules.resize(2);
    delayer.modules[0].minimumDelay = delayer.modules[1].minimumDelay = 5;
    delayer.modules[1].component = &delayer;
    delayer.StartDelay(1);
    delayer.SetEnabled(false);
    auto& copier = delayer.GetGameObject().AddComponent<EventDelayerCopier>();
    copier.delayer = &delayer;
    copier.searchComponent = &TypeOf<BoxCollider2D>();
    auto& box = world.Spawn<BoxCollider2D>("box");
    copier.CopyDelay(&box.GetTransform());
    const auto& copy = *box.GetComponent<Framework::Actions::EventDelayer>();
    EXPECT_TRUE(copy.IsEnabled());
    EXPECT_TRUE(copy.modules[0].wasStarted);
    EXPECT_FALSE(copy.modules[1].wasStarted);
    EXPECT_EQ(copy.modules[1].component, &delayer);
    EXPECT_TRUE(delayer.modules[1].wasStarted);
}

TEST_F(AidsTest, BuildersMarkWhatIsToDo) {
    const TestFolder folder;
    DesktopDevice device{folder.path};
    for (const bool isDevelopment : {true, false}) {
        device.package.isDevelopmentBuild = isDevelopment;
        const Ref<GameObject> marker = &world.Spawn("Lamp_dirtyMarker");
        auto& label = world.Spawn<TextMesh>("label", {}, &marker->GetTransform());
        marker->AddComponent<DirtyGameObjectMarker>();
        world.StepFrames(2);
        EXPECT_EQ(static_cast<bool>(marker), isDevelopment) << "children see none";
        if (isDevelopment) {
            EXPECT_EQ(label.GetText(), "Lamp");
        }
    }
}
