#include "gadgets/water/Hose.h"

#include "engine/physics/HingeJoint2D.h"
#include "touch/TouchFixture.h"

using namespace Framework::Core;
using namespace Framework::Custom;

/// A hose that begins at (0, 5) and hangs above the floor.
class HoseTest : public TouchFixture {
protected:
    HoseTest() {
        end.GetGameObject().AddComponent<Rigidbody2D>();
        end.GetGameObject().AddComponent<HingeJoint2D>().SetAutoConfigureConnectedAnchor(false);
        auto& area = end.GetGameObject().AddComponent<BoxCollider2D>();
        area.SetTrigger(true);
        end.clickableCollider = &area;
        hose.lineStartEnd.lineEnd = &end.GetGameObject();
        hose.type = Hose::RopeTypes::Free_To_Lock;
        hose.segments = 8;
        hose.distanceBetweenJoints = 0.24f;
        hose.clampSegmentsBelowMinY = true;
        hose.minYPosition = 1;
        hose.ropeEndSnapTransform = &world.Spawn("holder", {1, 4.5f}).GetTransform();
        hose.OnHoldZoneEnter.Add(&hose, [this] { ++kept; });
        hose.OnHoldZoneExit.Add(&hose, [this] { --kept; });
    }
    Vector2 PlaceOfPiece(int index) const { return hose.GetTransform().GetChild(index)->GetPosition(); }

    Clickable& end = world.Spawn<Clickable>("end", {0.5f, 5});
    Hose& hose = world.Spawn<Hose>("hose", {0, 5});
    int kept = 0;
};

TEST_F(HoseTest, HangsFromItsBeginningAndStaysWhereItIsHeldOrKept) {
    world.Run(6);
    EXPECT_EQ(PlaceOfPiece(0), Vector2(0, 5));
    EXPECT_LT(PlaceOf(end).y, 4);
    const float length = 6 * 0.24f;
    EXPECT_LT(Distance(PlaceOfPiece(0), PlaceOf(end)), length + 0.2f);
    const Vector2 hanging = PlaceOf(end);
    world.Run(1);
    EXPECT_LT(Distance(PlaceOf(end), hanging), 0.1f);

    Down(PlaceOf(end));
    hose.SetIsInZone(true);
    Lift(PlaceOf(end));
    EXPECT_EQ(PlaceOf(end), Vector2(1, 4.5f));
    EXPECT_TRUE(hose.snapToSocketOnStart) << "it is there again at the next visit";
    world.Run(1);
    EXPECT_EQ(PlaceOf(end), Vector2(1, 4.5f));

    Down(PlaceOf(end));
    EXPECT_FALSE(hose.snapToSocketOnStart);
    hose.SetIsInZone(false);
    Lift(PlaceOf(end));
    world.Run(1);
    EXPECT_LT(PlaceOf(end).y, 4.2f);
    EXPECT_EQ(kept, 0);
}

TEST_F(HoseTest, LiesStillOnTheGround) {
    hose.minYPosition = 4.6f;
    world.Run(6);
    float moved = 0;
    for (int frame = 0; frame < 30; ++frame) {
        const Vector2 before = PlaceOfPiece(4);
        world.StepFrames();
        moved = std::max(moved, Distance(PlaceOfPiece(4), before));
        EXPECT_GE(PlaceOfPiece(4).y, 4.55f);
        EXPECT_GE(PlaceOf(end).y, 4.55f);
    }
    EXPECT_LT(moved, 0.03f);
}
