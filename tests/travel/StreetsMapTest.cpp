#include "travel/StreetsMap.h"

#include "phone/PhoneFixture.h"
#include "phone/vehicles/BusVehicleTask.h"
#include "travel/StreetBusMap.h"

using namespace Framework::Core;
using namespace Framework::Custom;

/// The map on its board in the street, and the bus stop.
class StreetsMapTest : public PhoneFixture {
protected:
    StreetsMapTest() : map(*Find<StreetsMap>()) {}

    bool IsOpen() { return map.GetComponent<Canvas>()->IsEnabled(); }
    static void Choose(const Button& town) { const_cast<Button&>(town).Click(); }
    Vector2 GetGoal() { return map.destinationMarker->GetAnchoredPosition(); }
    static Vector2 PlaceOf(const Button& town) { return town.GetComponent<RectTransform>()->GetAnchoredPosition(); }

    StreetsMap& map;
};

TEST_F(StreetsMapTest, MarksWhereTheChildIsAndWhereItWantsToGo) {
    EXPECT_FALSE(IsOpen());
    device->platform = Platform::Android;
    device->installedPackages = {"karrow.hearthstead", "karrow.farm"};
    GoTo("Kitchen");
    GoTo("Entrance");
    StreetsMap& open = *Find<StreetsMap>();
    open.openClickable->SimulateTap();
    ASSERT_TRUE(open.GetComponent<Canvas>()->IsEnabled());
    const Button &here = *open.gameButtons[0], &farm = *open.gameButtons[2];
    EXPECT_EQ(open.originMarker->GetAnchoredPosition(), PlaceOf(here));
    EXPECT_EQ(open.originImage->sprite->GetName(), "town-playroom");
    EXPECT_EQ(open.destinationMarker->GetAnchoredPosition(), Vector2(0, 600));
    Choose(here);
    EXPECT_EQ(open.destinationMarker->GetAnchoredPosition(), Vector2(0, 600)) << "the child is there already";
    Choose(farm);
    EXPECT_EQ(open.destinationMarker->GetAnchoredPosition(), PlaceOf(farm));
    EXPECT_EQ(open.destinationImage->sprite->GetName(), "town-farm");
    open.destinationMarker->GetComponentInChildren<Button>()->Click();
    EXPECT_FALSE(open.GetComponent<Canvas>()->IsEnabled());
    world->Run(0.5f);
    open.openClickable->SimulateTap();
    EXPECT_EQ(open.destinationMarker->GetAnchoredPosition(), Vector2(0, 600));
}

TEST_F(StreetsMapTest, ATownThatIsMissingOpensItsWindow) {
    map.openClickable->SimulateTap();
    Choose(*map.gameButtons[2]);
    ASSERT_TRUE(Find<StreetPopUp>());
    EXPECT_EQ(Find<StreetPopUp>()->Icon->sprite->GetName(), "town-farm");
    EXPECT_EQ(GetGoal(), Vector2(0, 600));
    // Without an exit of its own it doesn't open the window of the town before.
    map.DisableMap();
    world->StepFrames();
    EXPECT_FALSE(Find<StreetPopUp>());
    map.appControllerParent = nullptr;
    Choose(*map.gameButtons[1]);
    EXPECT_FALSE(Find<StreetPopUp>());
    EXPECT_EQ(GetGoal(), PlaceOf(*map.gameButtons[1]));
}

TEST_F(StreetsMapTest, TheSignCallsTheBusUnlessSomethingIsThere) {
    auto& stop = *Find<StreetBusMap>();
    Call("taxi");
    world->Run(3);
    stop.openClickable->SimulateTap();
    EXPECT_EQ(Phone().GetActiveVehicle()->GetTaskId()->GetName(), "taxi");
    Phone().GetActiveVehicle()->StartLeaveTheSceneProcess();
    world->Run(4);
    stop.openClickable->SimulateTap();
    const ShareableVehicleTask* bus = Phone().GetActiveVehicle();
    ASSERT_TRUE(bus);
    EXPECT_EQ(bus->GetTaskId()->GetName(), "bus");
    world->Run(4);
    EXPECT_EQ(bus->GetVehicleState(), State::Wait);
    EXPECT_NEAR(bus->GetTransform().GetPosition().x, stop.busXPosition, 0.01f);
    // A touch of its door sends it away, but not one that the phone has called.
    Find<BusVehicleTask>()->doorClickable->SimulateTap();
    world->Run(5);
    EXPECT_EQ(bus->GetVehicleState(), State::Left);
    Call("bus");
    world->Run(4);
    Find<BusVehicleTask>()->doorClickable->SimulateTap();
    world->Run(5);
    EXPECT_EQ(bus->GetVehicleState(), State::Wait);
}

TEST(StreetsMap, SaysWhereItHasNoCanvas) {
    TestWorld world;
    world.Spawn<StreetsMap>("map").EnableMap();
    EXPECT_TRUE(world.TakeLog("no Canvas"));
}
