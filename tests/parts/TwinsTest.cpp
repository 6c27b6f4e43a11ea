#include "parts/DraggablePreview.h"
#include "parts/DraggableTwins.h"
#include "touch/TouchFixture.h"

using namespace Framework::Core;
using namespace Framework::Custom;

/// Two hands on one body, and a glove.
class TwinsTest : public TouchFixture {
protected:
    Socket& SpawnHand(const char* name, Vector2 place) {
        Zone& zone = SpawnZone(name, place, {1, 1});
        zone.GetTransform().SetParent(&body.GetTransform());
        zone.GetGameObject().SetActive(false);
        auto& hand = zone.GetGameObject().AddComponent<Socket>();
        hand.zone = &zone;
        hand.tags = {&handTag};
        hand.maxAcceptedItems = 1;
        hand.receiveData.snapTransform = &hand.GetTransform();
        zone.GetGameObject().SetActive(true);
        return hand;
    }
    SocketTag& handTag = DataAsset::Make<SocketTag>("hand");
    GameObject& body = world.Spawn("body");
    Socket &left = SpawnHand("left", {-3, 3}), &right = SpawnHand("right", {3, 3});
    Draggable& glove = SpawnThing("glove", {0, 1}, nullptr, &handTag);
};

TEST_F(TwinsTest, APairIsPutOnAndTakenOffTogether) {
    auto& twins = glove.GetGameObject().AddComponent<DraggableTwins>();
    twins.cloneSockets = {&handTag};
    world.StepFrames();
    CarryAndDrop(glove, {-3, 2.5f});
    world.Run(1);
    ASSERT_EQ(left.ElementAt(0), glove.GetComponent<SocketHandlerBase>());
    ASSERT_EQ(right.GetCount(), 1);
    auto* twin = right.ElementAt(0)->GetComponent<Draggable>();
    EXPECT_EQ(twin->GetTransform().GetLocalScale(), Vector3::one);

    // Pulled off the other hand it is the glove itself that the finger holds.
    const Ref<GameObject> twinObject = &twin->GetGameObject();
    Carry(*twin, {1, 4});
    EXPECT_FALSE(twinObject);
    EXPECT_TRUE(glove.IsInHand());
    EXPECT_NEAR(PlaceOf(glove).x, 1, 0.1f);
    EXPECT_NEAR(PlaceOf(glove).y, 4, 0.1f);
    EXPECT_EQ(left.GetCount() + right.GetCount(), 0);
    Lift({1, 4});
    world.Run(2);
    EXPECT_NEAR(glove.GetLowestPoint(), 1, 0.1f);

    // A hand that is full gets none, and no copy stays behind.
    Draggable& ball = SpawnThing("ball", {5, 1}, nullptr, &handTag);
    right.TryToReceive(&ball.GetGameObject());
    const size_t things = world.scenes.FindAll<Draggable>().size();
    left.TryToReceive(&glove.GetGameObject());
    world.Run(1);
    EXPECT_TRUE(world.TakeLog("unable to add clone to left"));
    EXPECT_EQ(world.scenes.FindAll<Draggable>().size(), things);
}

TEST_F(TwinsTest, TheTwinsPictureIsWhereTheTwinIs) {
    glove.GetGameObject().AddComponent<DraggableTwins>().cloneSockets = {&handTag};
    left.receiveData.snapDuration = 0;
    left.receiveData.snapAxisX = ReceiveData::SnapAxisMode::PivotToSocket;
    world.StepFrames();
    // Its picture has gone ahead into the hand, and comes back while the twin is made.
    Carry(glove, {-2.7f, 2.5f});
    ASSERT_LT(glove.GetTransform().GetChild(0)->GetLocalPosition().x, -0.1f);
    Lift({-2.7f, 2.5f});
    world.Run(1);
    ASSERT_EQ(right.GetCount(), 1);
    EXPECT_EQ(right.ElementAt(0)->GetTransform().GetChild(0)->GetLocalPosition(), Vector3());
}

TEST_F(TwinsTest, APreviewShowsWhereAThingWillSit) {
    auto& preview = glove.GetGameObject().AddComponent<DraggablePreview>();
    left.maxAcceptedItems = -1;
    Draggable& ring = SpawnThing("ring", {5, 1}, nullptr, &handTag);
    left.TryToReceive(&ring.GetGameObject());
    world.Run(1);
    Carry(glove, {-3, 2.5f});
    ASSERT_EQ(preview.previewGOs.size(), 1u);
    const Ref<GameObject> copy = &preview.previewGOs[0]->GetGameObject();
    EXPECT_EQ(copy->GetName(), "glove(Preview)(HideOthers)");
    EXPECT_EQ(copy->GetTransform().GetParent(), &left.GetTransform());
    EXPECT_FALSE(copy->IsSaved());
    EXPECT_FALSE(ring.GetGameObject().IsActiveSelf());

    // The child looks away with the finger still down.
    BringEverythingToRest();
    EXPECT_TRUE(ring.GetGameObject().IsActiveSelf());
    EXPECT_EQ(left.GetCount(), 1);
    world.StepFrames();
    EXPECT_FALSE(copy);

    Move({0, 5});
    Move({-3, 3});
    world.StepFrames(15);
    EXPECT_EQ(preview.previewGOs.size(), 1u);
    Lift({-3, 3});
    world.Run(1);
    EXPECT_EQ(left.GetCount(), 2);
    EXPECT_TRUE(ring.GetGameObject().IsActiveSelf());
    EXPECT_EQ(world.scenes.FindAll<DraggablePreview>().size(), 1u);
}

TEST_F(TwinsTest, APreviewLeavesRoomForTheThingAndEndsWithItsComponent) {
    auto& preview = glove.GetGameObject().AddComponent<DraggablePreview>();
    world.Run(1);
    Carry(glove, {-3, 2.5f});
    ASSERT_EQ(preview.previewGOs.size(), 1u);
    const Ref<GameObject> copy = &preview.previewGOs[0]->GetGameObject();
    world.StepFrames(5);
    EXPECT_TRUE(copy);
    preview.SetEnabled(false);
    world.StepFrames();
    EXPECT_FALSE(copy);
    EXPECT_EQ(left.maxAcceptedItems, 1);
    Lift({-3, 2.5f});
    world.Run(1);
    ASSERT_EQ(left.GetCount(), 1);
    EXPECT_EQ(left.ElementAt(0)->GetComponent<Draggable>(), &glove);
}
