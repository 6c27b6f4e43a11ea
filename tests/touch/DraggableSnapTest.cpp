#include "touch/DraggableSnap.h"

#include "touch/TouchFixture.h"

namespace Framework::Core {
namespace {

class DraggableSnapTest : public TouchFixture {
protected:
    DraggableSnapTest() {
        snap.OnLockEnd.Add(&item, [this](const DraggableSnap::Parts&, Transform*) { ++arrivals; });
    }

    Draggable& item = SpawnThing("hat", {0, 0}, &floor.GetTransform(), &DataAsset::Make<SocketTag>("HEAD"));
    Transform& look = *item.GetTransform().GetChild(0);
    Transform& head = world.Spawn("head", {1, 2}).GetTransform();
    DraggableSnap snap;
    int arrivals = 0;
};

TEST_F(DraggableSnapTest, SlidesPartsToTheirPlaceAndBack) {
    snap.Lock({&look, 0.5f}, &head);
    world.StepFrames();
    snap.Update();
    EXPECT_FALSE(snap.IsAnchored());
    for (int i = 0; i < 30; ++i) {
        world.StepFrames();
        snap.Update();
    }
    EXPECT_TRUE(snap.IsAnchored());
    EXPECT_EQ(arrivals, 1);
    EXPECT_LT(Distance(PlaceOf(look), {0.5f, 1}), 0.01f);  // half of the way

    // Anchored, it keeps to the place while the thing moves on.
    item.GetTransform().SetPosition({1, 0, 0});
    snap.Update();
    EXPECT_LT(Distance(PlaceOf(look), {1, 1}), 0.01f);

    snap.Unlock();
    EXPECT_FALSE(snap.IsLocked());
    world.Run(0.2f);
    EXPECT_EQ(look.GetLocalPosition(), Vector3());
}

TEST_F(DraggableSnapTest, CanJumpAndKeepAnAxis) {
    snap.nextSnapIsInstant = true;
    snap.snapX = false;
    snap.offset = {0, 0.5f};
    snap.Lock({&look, 1}, &head);
    snap.Update();
    EXPECT_TRUE(snap.IsAnchored());
    EXPECT_EQ(arrivals, 0);
    EXPECT_EQ(PlaceOf(look), Vector2(0, 1.5f));
}

TEST_F(DraggableSnapTest, NeedsAPartToMove) {
    snap.Lock({nullptr, 1}, &head);
    EXPECT_FALSE(snap.IsLocked());
    EXPECT_TRUE(world.TakeLog("Snap preview is checked but no transform is defined"));
}

}  // namespace
}  // namespace Framework::Core
