#include "gadgets/creatures/CleaningRobot.h"

#include "gadgets/creatures/CreaturesFixture.h"
#include "gadgets/creatures/DraggableKiller.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class CleaningRobotTest : public CreaturesFixture {
protected:
    static Collider2D& SlotOf(const Component& station) { return PartOf<Collider2D>(station, "robot/slot"); }
    static CleaningRobot& RobotOf(const Component& station) { return PartOf<CleaningRobot>(station, "robot"); }
    static bool IsThere(const Ref<Draggable>& thing) { return thing && thing->GetGameObject().IsActiveSelf(); }

    Transform* station = &Spawn<Transform>("cleaning-robot", {0, 1});
};

TEST_F(CleaningRobotTest, DrivesRoundAndHome) {
    CleaningRobot& robot = RobotOf(*station);
    EXPECT_FALSE(SlotOf(*station).IsEnabled());
    Tap(ButtonOf(robot));
    world.Run(2);
    const int corner = robot.currentPositionIndex;
    EXPECT_LT(PlaceOf(robot).x, -1.5f);
    EXPECT_TRUE(SlotOf(*station).IsEnabled());
    Tap(ButtonOf(robot));  // it doesn't skip a corner
    EXPECT_EQ(robot.currentPositionIndex, corner);
    world.Run(20);
    EXPECT_EQ(PlaceOf(robot), PlaceOf(*station));
    EXPECT_FALSE(SlotOf(*station).IsEnabled());
    EXPECT_EQ(robot.currentPositionIndex, 0);
}

TEST_F(CleaningRobotTest, IsAtItsDockWhenTheRoomIsEnteredAgain) {
    for (const float seconds : {2.f, 12.6f}) {  // out, and on the last way back
        Tap(ButtonOf(RobotOf(*station)));
        world.Run(seconds);
        EXPECT_NE(PlaceOf(RobotOf(*station)), PlaceOf(*station));
        station = &Reenter(*station);
        EXPECT_EQ(PlaceOf(RobotOf(*station)), PlaceOf(*station));
        EXPECT_FALSE(SlotOf(*station).IsEnabled());
    }
    Tap(ButtonOf(RobotOf(*station)));
    world.Run(20);
    EXPECT_EQ(PlaceOf(RobotOf(*station)), PlaceOf(*station));
}

TEST_F(CleaningRobotTest, EatsThingsButNeitherPetsNorPeopleNorWhatStandsOnTables) {
    auto& eater = PartOf<DraggableKiller>(*station, "robot/slot");
    PlacementCollider& table = SpawnTable("table", {0, 1.1f}, 3);
    const Ref<Draggable> litter = &Spawn<Draggable>("litter-paper", {0.1f, 1});
    const Ref<Draggable> cat = &Spawn<Draggable>("cat", {0, 1});
    const Ref<Draggable> mia = &Spawn<Draggable>("mia", {0, 1});
    const Ref<Draggable> cup = &Spawn<Draggable>("cup-sun", {0, 1.1f}, &table.GetTransform());
    eater.StartKilling();
    world.Run(0.5f);
    EXPECT_LT(litter->GetTransform().GetLocalScale().x, 1);
    world.Run(3);
    EXPECT_TRUE(litter);
    EXPECT_FALSE(IsThere(litter));
    EXPECT_TRUE(IsThere(cat) && IsThere(mia) && IsThere(cup));
    // What belongs nowhere can't come back, so it doesn't stay unseen either.
    const Ref<Draggable> visitor = &Spawn<Draggable>("litter-peel", {5, 1});
    visitor->originalParent = {};
    visitor->GetTransform().SetPosition({-0.1f, 1, 0});
    world.Run(3);
    EXPECT_FALSE(visitor);
}

TEST_F(CleaningRobotTest, AFingerGetsAThingBackAndNoSaveFindsItSmall) {
    auto& eater = PartOf<DraggableKiller>(*station, "robot/slot");
    auto& peel = Spawn<Draggable>("litter-peel", {0, 1});
    Object::DestroyNow(&ButtonOf(*station));  // it would be in the way
    Down(PlaceOf(peel) + Vector2(0, 0.1f));
    eater.StartKilling();
    world.Run(0.3f);
    ASSERT_LT(peel.GetTransform().GetLocalScale().x, 1);
    eater.StopKilling();
    Move({3, 3});
    world.Run(2);
    EXPECT_EQ(peel.GetTransform().GetLocalScale(), Vector3::one);
    Lift({3, 3});
    world.Run(1);
    EXPECT_TRUE(peel.GetGameObject().IsActiveSelf());

    auto& paper = Spawn<Draggable>("litter-paper", {0, 1});
    eater.StartKilling();
    world.Run(0.3f);
    BringEverythingToRest();
    EXPECT_FALSE(paper.GetGameObject().IsActiveSelf());
    EXPECT_EQ(paper.GetTransform().GetLocalScale(), Vector3::one);
}
