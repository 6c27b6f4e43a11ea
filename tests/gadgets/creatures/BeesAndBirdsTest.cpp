/*
 * Lets bees, birds and butterflies go about their ways and checks where they end up, also when
 * they are interrupted by a tap, a hand or a save. Bees leave their hive at a tap, colour the
 * nearest face and return. Birds move between perches that they share, and a butterfly follows the
 * points of a polygon. A creature on its way cannot be tapped, so its collider tells whether it
 * has arrived.
 */
#include "engine/physics/PolygonCollider2D.h"
#include "gadgets/creatures/BeeHive.h"
#include "gadgets/creatures/BirdPlaceToPlace.h"
#include "gadgets/creatures/ButterflyPath.h"
#include "gadgets/creatures/CreaturesFixture.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class BeesAndBirdsTest : public CreaturesFixture {
protected:
    /// Where the birds sit; empty for one that flies.
    static std::vector<std::string> GetPerches(const Component& house) {
        std::vector<std::string> perches;
        for (auto* bird : house.GetGameObject().GetComponentsInChildren<Clickable>()) {
            // A bird in flight hangs from the object that carries its flight component, and a
            // sitting one from its perch. The parent therefore tells the two apart.
            const Transform* perch = bird->GetTransform().GetParent();
            perches.push_back(perch->GetComponent<BirdPlaceToPlace>() ? "" : perch->GetName());
        }
        return perches;
    }
};

TEST_F(BeesAndBirdsTest, BeesStingTheNearestFaceAndGoHome) {
    auto& hive = Spawn<BeeHive>("bee-hive", {0, 4});
    // Mia is about 3.6 units from the hive and Leo about 5.8, so the bees must choose her and
    // leave his colour alone.
    auto& mia = Spawn("mia", {2, 1});
    auto& leo = Spawn("leo", {-5, 1});
    const Color before = GetDayColor(*leo.Head());
    Tap(ButtonOf(hive));
    EXPECT_FALSE(ButtonOf(hive).clickableCollider->IsEnabled());
    world.Run(6);
    EXPECT_LT(Distance(GetDayColor(*mia.Head()), hive.color), 0.01f);
    EXPECT_LT(Distance(GetDayColor(*leo.Head()), before), 0.01f);
    EXPECT_EQ(PlaceOf(*hive.beeTransform), PlaceOf(hive));
    EXPECT_TRUE(ButtonOf(hive).clickableCollider->IsEnabled());
}

TEST_F(BeesAndBirdsTest, BeesLoseWhoIsCarriedAway) {
    auto& hive = Spawn<BeeHive>("bee-hive", {0, 5});
    auto& mia = Spawn("mia", {2, 1});
    const Color before = GetDayColor(*mia.Head());
    Tap(ButtonOf(hive));
    // Long enough for the bees to be out, and too short for them to have reached her.
    world.Run(0.5f);
    CarryAndDrop(*mia.GetComponent<Draggable>(), {5, 1});
    EXPECT_TRUE(hive.questionbeeParticleSystem->IsPlaying());
    // Time to give up and fly home. The hive can be tapped again although nobody was stung.
    world.Run(4);
    EXPECT_LT(Distance(GetDayColor(*mia.Head()), before), 0.01f);
    EXPECT_TRUE(ButtonOf(hive).clickableCollider->IsEnabled());
}

TEST_F(BeesAndBirdsTest, AHiveThatWasSavedWhileTheBeesWereOutAnswersTheNextTap) {
    // A pointer, because entering the room again yields a new hive.
    auto* hive = &Spawn<BeeHive>("bee-hive", {0, 5});
    auto& mia = Spawn("mia", {2, 1});
    Tap(ButtonOf(*hive));
    world.Run(0.5f);
    hive = &Reenter(*hive);
    // The bees were out when the room was saved but are home on return, or the next tap would find
    // them gone.
    EXPECT_EQ(PlaceOf(*hive->beeTransform), PlaceOf(*hive));
    Tap(ButtonOf(*hive));
    world.Run(6);
    EXPECT_LT(Distance(GetDayColor(*mia.Head()), hive->color), 0.01f);
}

TEST_F(BeesAndBirdsTest, BirdsShareTheirPerchesAtEachVisit) {
    auto* house = &Spawn<Transform>("bird-house", {0, 1});
    // One perch is taken from each flight, so that the birds have fewer places to choose from and
    // are more likely to want the same one.
    for (auto* flight : house->GetGameObject().GetComponentsInChildren<BirdPlaceToPlace>()) flight->places.pop_back();
    for (int visit = 0; visit < 4; ++visit) {
        for (int touch = 0; touch < 6; ++touch) {
            for (auto* bird : house->GetGameObject().GetComponentsInChildren<Clickable>()) Tap(*bird);
            world.Run(3);
            const auto perches = GetPerches(*house);
            ASSERT_EQ(perches.size(), 2u);
            // Two birds may never share a perch, and after three seconds neither may still be in
            // the air.
            EXPECT_NE(perches[0], perches[1]);
            EXPECT_FALSE(perches[0].empty() || perches[1].empty());
        }
        Tap(ButtonOf(*house));  // it is on its way when the room is saved
        house = &Reenter(*house);
    }
}

TEST_F(BeesAndBirdsTest, ABirdIsSavedOnItsPerch) {
    auto& house = Spawn<Transform>("bird-house", {0, 1});
    auto& flight = PartOf<BirdPlaceToPlace>(house, "bluebird's flight");
    world.Run(3);
    Clickable& bird = *flight.clickable;
    // The press is given to the bird directly, so three frames later it is surely in flight and
    // cannot be tapped.
    bird.PointerDown({}, 1, 0);
    world.StepFrames(3);
    EXPECT_FALSE(bird.clickableCollider->IsEnabled());
    BringEverythingToRest();
    EXPECT_TRUE(bird.clickableCollider->IsEnabled());
    // Rest cuts the flight short: the bird must be exactly on its perch, showing its sitting
    // picture, and not left hanging in the air.
    EXPECT_EQ(PlaceOf(bird), PlaceOf(*bird.GetTransform().GetParent()));
    EXPECT_TRUE(PartOf<Transform>(bird, "sitting").GetGameObject().IsActiveSelf());
    // Alone with a single perch it stays there.
    flight.places = {bird.GetTransform().GetParent()};
    BirdPlaceToPlace& lonely = Copy(flight, house);
    lonely.FlyToNewPlace();
    EXPECT_TRUE(bird.clickableCollider->IsEnabled());
}

TEST_F(BeesAndBirdsTest, ButterfliesGoRoundAndRest) {
    auto& garden = Spawn<Transform>("garden-butterfly", {0, 2});
    auto& butterfly = PartOf<ButterflyPath>(garden, "butterfly");
    butterfly.pausePositionsIndex = {2};
    // A pause of 100 seconds outlasts the 20 that are run, so the butterfly is found still resting
    // at the point with index 2.
    butterfly.pauseTimeIntervals = {100, 100};
    world.Run(20);
    EXPECT_EQ(PlaceOf(butterfly), PlaceOf(garden) + butterfly.polygonCollider->GetPoints()[2]);
    // Its whole way is a point.
    auto& other = Spawn<Transform>("garden-butterfly", {4, 2});
    PartOf<ButterflyPath>(other, "butterfly").polygonCollider->SetPoints({{0, 0}});
    // The path is set up again because its points have changed. A way without length must not
    // trouble the three seconds that follow.
    PartOf<ButterflyPath>(other, "butterfly").StartSetup();
    world.Run(3);
}
