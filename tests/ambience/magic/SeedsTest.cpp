#include "ambience/magic/HalcyraGlimmerwing.h"
#include "ambience/magic/MagicFixture.h"
#include "ambience/magic/SpecialSeeds.h"
#include "lighting/FlatLightStatic.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class SeedsTest : public MagicFixture {
protected:
    void SetUp() override {
        MagicFixture::SetUp();
        leo = &Spawn("leo", {0, 1});
        body = leo->GetTransform().GetChild(0);
        place = PlaceOf(*leo);
        touched = SizeOf(*leo);
    }
    void Feed(CharacterController& person, const char* seed) {
        Part<SpecialSeeds>(SpawnGadget(seed, {5, 1})).AddEffectToCharacter(&person.socketData.mouth->GetTransform());
    }
    static Vector3 SizeOf(const CharacterController& person) {
        return person.GetComponent<Draggable>()->draggableCollider->GetBounds().Size();
    }
    void ExpectAsBefore(const char* when) {
        EXPECT_FALSE(body->GetComponent<SpecialSeeds>()) << when;
        EXPECT_EQ(body->GetLocalScale(), Vector3(1, 1, 1)) << when;
        EXPECT_TRUE(HasMenu(*leo)) << when;
        EXPECT_TRUE(leo->GetComponent<DraggableSocketHandler>()->IsEnabled()) << when;
        const auto* thing = leo->GetComponent<Draggable>();
        EXPECT_TRUE(thing->draggableCollider->IsEnabled() && thing->draggableRigidbody2D->IsSimulated()) << when;
        EXPECT_LT((SizeOf(*leo) - touched).Length(), 0.05f) << when;
        EXPECT_EQ(GetDayColor(*leo->Head()), leo->skinColor) << when;
        EXPECT_TRUE(body->GetComponent<Limbs>()->IsEnabled()) << when;
        EXPECT_LT(std::abs(std::remainder(leo->GetTransform().GetEulerAngles().z, 360.f)), 1.1f) << when;
        world.Run(1);
        EXPECT_LT((PlaceOf(*leo) - place).Length(), 0.05f) << when;
    }

    CharacterController* leo = nullptr;
    Transform* body = nullptr;
    Vector2 place;
    Vector3 touched;
};

TEST_F(SeedsTest, ASeedIsEatenAtTheMouth) {
    auto& seed = Spawn<Draggable>("seed-small", {4, 1});
    CarryAndDrop(seed, Vector2(leo->socketData.mouth->GetTransform().GetPosition()) - Vector2(0, 0.2f));
    world.Run(1);
    EXPECT_FALSE(seed.GetGameObject().IsActiveInHierarchy());
    EXPECT_EQ(leo->socketData.mouth->GetCount(), 0);
    EXPECT_LT(body->GetLocalScale().x, 0.9f);
    world.Run(6);
    ExpectAsBefore("at the end");
}

TEST_F(SeedsTest, SomebodySmallKeepsTheFeetOnTheGround) {
    Feed(*leo, "seed-small");
    world.Run(0.4f);
    EXPECT_NEAR(body->GetLocalScale().x, 0.2f, 0.001f);
    EXPECT_LT(SizeOf(*leo).y, touched.y * 0.3f);
    EXPECT_LT((PlaceOf(*leo) - place).Length(), 0.05f);
    EXPECT_FALSE(leo->GetComponent<DraggableSocketHandler>()->IsEnabled());
    Feed(*leo, "seed-float");  // one thing at a time
    world.Run(4.7f);
    EXPECT_NEAR(body->GetLocalScale().x, 0.2f, 0.001f);
    world.Run(0.6f);
    ExpectAsBefore("after 5.4 seconds");
}

TEST_F(SeedsTest, SomebodyFloatsTurnsAndComesDown) {
    auto* ground = leo->GetComponentInParent<PlacementCollider>();
    ASSERT_TRUE(ground);
    const int order = leo->GetComponent<SortingGroup>()->GetSortingOrder();
    Feed(*leo, "seed-float");
    world.Run(1.1f);
    ground->UpdateOrder();  // somebody else has come
    EXPECT_EQ(leo->GetComponent<SortingGroup>()->GetSortingOrder(), order);
    EXPECT_NEAR(PlaceOf(*leo).y, place.y + 2, 0.05f);
    EXPECT_TRUE(leo->handLeftFull && leo->handRightFull && !HasMenu(*leo));
    world.Run(2.5f);
    EXPECT_NEAR(std::abs(std::remainder(leo->GetTransform().GetEulerAngles().z, 360.f)), 180, 10);
    world.Run(3.5f);
    EXPECT_FALSE(leo->handLeftFull || leo->handRightFull);
    ExpectAsBefore("at the end");
}

TEST_F(SeedsTest, SomebodyHasAnotherColorForEightSeconds) {
    Feed(*leo, "seed-color");
    world.Run(3);
    EXPECT_LT(std::abs(GetDayColor(*leo->Head()).g - 0xD6 / 255.f), 0.01f);
    world.Run(5.2f);
    ExpectAsBefore("at the end");
}

TEST_F(SeedsTest, ASaveInTheMiddleOfItFindsNobodyChanged) {
    for (const char* seed : {"seed-small", "seed-float", "seed-color"})
        for (const float seconds : {0.f, 0.1f, 0.6f, 3.f, 5.3f}) {
            Feed(*leo, seed);
            world.Run(seconds);
            BringEverythingToRest();
            ExpectAsBefore((seed + std::string(" after ") + std::to_string(seconds)).c_str());
        }
}

TEST_F(SeedsTest, AFingerThatCarriesSomebodyLosesWhoFloats) {
    auto& thing = *leo->GetComponent<Draggable>();
    Carry(thing, {2, 3});
    Feed(*leo, "seed-float");
    world.Run(1.2f);
    EXPECT_FALSE(thing.IsInHand());
    EXPECT_GT(PlaceOf(*leo).y, 2.8f);
    Lift({2, 3});
    world.Run(1);
    EXPECT_FALSE(thing.IsFalling());
    EXPECT_GT(PlaceOf(*leo).y, 2.8f);
}

TEST_F(SeedsTest, WhoSitsOrHasAFairyFeelsNothing) {
    Socket& seat = SpawnPlace({"AREA_CHARACTER_SITTING"}, {0, 2});
    ASSERT_TRUE(Put(*leo, seat));
    Feed(*leo, "seed-small");
    world.Run(1);
    EXPECT_EQ(body->GetLocalScale().x, 1);
    seat.TryToRemoveAll(true, false);
    world.Run(1);
    Feed(*leo, "seed-small");
    world.Run(1);
    EXPECT_LT(body->GetLocalScale().x, 0.5f);
    auto& zoe = Spawn("zoe", {3, 1});
    SpawnGadget("fairy", {3, 3}).GetTransform().SetParent(zoe.GetTransform().GetChild(0));
    Feed(zoe, "seed-small");
    EXPECT_FALSE(zoe.GetComponentInChildren<SpecialSeeds>());
}
