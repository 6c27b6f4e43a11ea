#include "characters/CharacterController.h"
#include "touch/Draggable.h"
#include "travel/Karrow21_Pulley.h"
#include "travel/Kr21ZipLine.h"
#include "travel/RideFixture.h"

using namespace Framework::Core;
using namespace Framework::Custom;

/// Down from the roof of the real town.
class RoofRidesTest : public RideFixture {
protected:
    int CountHarnesses() {
        int count = 0;
        for (const Draggable* thing :
             SceneManager::FindAllIn<Draggable>(Rooms().GetCurrentRoom()->GetSaveScene(), Include::Inactive))
            count += thing->GetName().starts_with("harness");
        return count;
    }
    float GetPlatformHeight() { return Find("platform").GetTransform().GetLocalPosition().y; }
};

TEST_F(RoofRidesTest, AnEmptyPulleyLeadsNowhere) {
    Open("Helipad");
    Tap("pulley/lever");
    world->Run(5);
    EXPECT_LT(GetPlatformHeight(), -5);
    EXPECT_FALSE(Rooms().IsLoadingRoom());
    Tap("pulley/lever");
    world->Run(5);
    EXPECT_NEAR(GetPlatformHeight(), 0, 0.01f);
    // Pulled half-way, it turns round.
    Put("quirin", "people");
    Tap("pulley/lever");
    world->Run(1);
    Tap("pulley/lever");
    world->Run(5);
    EXPECT_NEAR(GetPlatformHeight(), 0, 0.01f);
    EXPECT_EQ(Rooms().GetCurrentRoomName(), "Helipad");
}

TEST_F(RoofRidesTest, WhoeverAndWhateverStandsOnThePulleyComesToTheStreet) {
    Open("Helipad");
    Put("roof watering can", "luggage");
    Put("quirin", "people");
    auto* kite = &Find("roof kite");
    ASSERT_TRUE(Find("quirin").GetComponent<CharacterController>()->socketData.handLeft->TryToReceive(kite));
    Tap("pulley/lever");
    world->Run(1);
    PutAsideForAMoment();
    EXPECT_NEAR(GetPlatformHeight(), 0, 0.01f);
    world->Run(4);
    EXPECT_EQ(Rooms().GetCurrentRoomName(), "Helipad") << "put aside, nobody has left";
    Tap("pulley/lever");  // leads up
    world->Run(1);
    Tap("pulley/lever");
    world->Run(3.5f);
    Arrive("Entrance");
    world->Run(1);
    EXPECT_EQ(WhereIs("quirin"), "floor");
    EXPECT_EQ(WhereIs("roof watering can"), "floor");
    EXPECT_TRUE(Find("roof kite").GetTransform().IsBelow(Find("quirin").GetTransform())) << "held all the way";
}

TEST_F(RoofRidesTest, TwoRidesDownTheZipLineLeaveNoHarness) {
    Open("Helipad");
    for (const char* rider : {"quirin", "yuki"}) {
        Put(rider, "handle/straps");
        EXPECT_EQ(CountHarnesses(), 1);
        world->Run(3.4f);
        Arrive("Square");
        EXPECT_EQ(WhereIs(rider), "straps");
        EXPECT_EQ(CountHarnesses(), 1) << "still on the rope";
        world->Run(6);
        EXPECT_EQ(WhereIs(rider), "floor");
        EXPECT_EQ(CountHarnesses(), 0);
        GoTo("Helipad");
        EXPECT_NEAR(Find("handle").GetTransform().GetLocalPosition().x, 0, 0.01f);
    }
}

TEST_F(RoofRidesTest, ARideThatIsCutShortLeavesNobodyInTheAir) {
    Open("Helipad");
    Put("quirin", "handle/straps");
    world->Run(1.5f);
    device->SendPause(true);  // and the power goes
    Open("Helipad");
    world->Run(5);
    EXPECT_EQ(WhereIs("quirin"), "floor");
    EXPECT_EQ(CountHarnesses(), 0);
    // On the hanger, too.
    Put("quirin", "handle/straps");
    world->Run(3.4f);
    Arrive("Square");
    PutAsideForAMoment();
    world->Run(2);
    EXPECT_EQ(WhereIs("quirin"), "seat") << "of the bench below";
    EXPECT_EQ(CountHarnesses(), 0);
    EXPECT_NEAR(Find("handle").GetTransform().GetLocalPosition().x, 0, 0.01f);
}

TEST_F(RoofRidesTest, WithoutItsClipTheZipLineDropsEverybody) {
    Open("Helipad");
    auto& line = *world->scenes.FindFirst<Kr21ZipLine>();
    line.beltSocket->TryToRemoveAll(false, true);
    Put("quirin", "handle/straps");
    world->Run(4);
    EXPECT_EQ(WhereIs("quirin"), "floor");
    EXPECT_EQ(Rooms().GetCurrentRoomName(), "Helipad");
}
