#include "parts/movers/MovePlacesMechanic.h"

#include "serializer/SaveFixture.h"

using namespace Framework::Custom;
using Usability = MovePlacesMechanic::Place::Usability;

class MovePlacesMechanicTest : public SaveFixture {
protected:
    /// A gull on the first of some posts, each a unit farther to the right.
    MovePlacesMechanic& SpawnGull(std::vector<Usability> posts) {
        auto& gull = world.Spawn<MovePlacesMechanic>("gull");
        gull.places.resize(posts.size());
        for (size_t i = 0; i < posts.size(); ++i) {
            gull.places[i].position = &world.Spawn("post", {float(i), 0}, &gull.GetTransform()).GetTransform();
            gull.places[i].usability = posts[i];
            gull.places[i].setParent = true;
            gull.places[i].moveToThisPointDuration = 0.2f;
        }
        gull.target = &world.Spawn("bird", {}, gull.places[0].position.Get()).GetTransform();
        world.StepFrames();
        return gull;
    }
    MovePlacesMechanic& Reload(MovePlacesMechanic& gull) {
        const std::vector<uint8_t> bytes = Save({&gull.GetGameObject()});
        Leave({&gull.GetGameObject()});
        auto& again = *Load(bytes).at(0)->GetComponent<MovePlacesMechanic>();
        world.StepFrames();
        return again;
    }
};

TEST_F(MovePlacesMechanicTest, FliesToTheNextPlaceAndLooksThere) {
    auto& gull = SpawnGull({Usability::Always, Usability::Always});
    gull.MoveToNextPosition();
    EXPECT_FLOAT_EQ(gull.target->GetLocalScale().x, -1);
    world.Run(0.3f);
    EXPECT_FALSE(gull.isMoving);
    EXPECT_FLOAT_EQ(gull.target->GetPosition().x, 1);
    EXPECT_EQ(gull.target->GetParent(), gull.places[1].position.Get());
    gull.MoveToNextPosition();
    world.Run(0.3f);
    EXPECT_FLOAT_EQ(gull.target->GetPosition().x, 0);
    EXPECT_FLOAT_EQ(gull.target->GetLocalScale().x, 1);
}

TEST_F(MovePlacesMechanicTest, APlaceForOneVisitStaysShutAfterARestart) {
    MovePlacesMechanic* gull = &SpawnGull({Usability::Always, Usability::Once, Usability::Always});
    gull->MoveToPosition(1);
    world.Run(0.3f);
    EXPECT_EQ(gull->GetCurrentIndex(), 1);
    gull->MoveToPosition(0);
    world.Run(0.3f);
    gull = &Reload(*gull);
    for (int trip = 0; trip < 20; ++trip) {
        gull->MoveToRandomPosition();
        world.Run(0.3f);
        EXPECT_NE(gull->GetCurrentIndex(), 1);
    }
    gull->ForceMoveToPosition(1);
    EXPECT_EQ(gull->GetCurrentIndex(), 1);
}

TEST_F(MovePlacesMechanicTest, LeftInTheAirItLandsAtTheNextVisit) {
    MovePlacesMechanic* gull = &SpawnGull({Usability::Always, Usability::Always, Usability::Always});
    gull->MoveToRandomPosition();
    world.Run(0.1f);
    gull = &Reload(*gull);
    EXPECT_TRUE(gull->isMoving);
    world.Run(0.3f);
    EXPECT_FALSE(gull->isMoving);
    EXPECT_EQ(Vector2(gull->target->GetPosition()), gull->places[gull->GetCurrentIndex()].PositionOffset());
}

TEST_F(MovePlacesMechanicTest, GoesOnByItselfWhereItIsNotToStay) {
    auto& gull = SpawnGull({Usability::Always, Usability::Always, Usability::Always});
    gull.nextPositionIsRandom = false;
    gull.places[1].isStay = false;
    gull.places[1].stayDuration = 0.5f;
    gull.MoveToNextPosition();
    world.Run(0.5f);
    EXPECT_EQ(gull.GetCurrentIndex(), 1);
    world.Run(3);
    EXPECT_EQ(gull.GetCurrentIndex(), 2);
}

TEST_F(MovePlacesMechanicTest, NumbersWithoutAPlaceChangeNothing) {
    auto& gull = SpawnGull({Usability::Always, Usability::Always});
    for (const int index : {-1, 2, 1000}) {
        gull.SetIndex(index);
        gull.SetUsability(index, Usability::Never);
        gull.MoveToPosition(index);
        gull.ForceMoveToPosition(index);
        EXPECT_EQ(gull.GetCurrentIndex(), 0);
        EXPECT_FALSE(gull.isMoving);
    }
    // A damaged save may hold one as well.
    gull.currentPositionIndex = 7;
    gull.MoveToNextPosition();
    EXPECT_EQ(gull.GetCurrentIndex(), 0);
}
