#include "ambience/LightswitchController.h"
#include "engine/content/GuidComponent.h"
#include "engine/core/Copy.h"
#include "lighting/LitTown.h"
#include "rules/actions/ActionGameObjectActivator.h"
#include "rules/actions/ActionGameObjectSwap.h"

using namespace Framework::Core;
using namespace Framework::Custom;
using namespace Framework::Actions;

class LightswitchTest : public LitTown {
protected:
    LightswitchTest() {
        lights.SetActive(false);
        lights.AddComponent<GuidComponent>().guid = Guid::Of("lights");
        for (ActionGameObjectActivator*& lamp : lamps) {
            lamp = &town.world.Spawn("lamp", {}, &lights.GetTransform()).AddComponent<ActionGameObjectActivator>();
            lamp->target = &town.world.Spawn("shade").GetTransform();
        }
        lights.SetActive(true);
    }
    LightswitchController& SpawnSwitch() {
        GameObject& object = town.world.Spawn("switch");
        object.SetActive(false);
        auto& controller = object.AddComponent<LightswitchController>();
        controller.lightsReference.Parse("lights");
        controller.OnTurnedOn.Add(&controller, [this] { ++turnedOn; });
        object.SetActive(true);
        return controller;
    }

    GameObject& lights = town.world.Spawn("lights");
    ActionGameObjectActivator* lamps[2];
    int turnedOn = 0;
};

TEST_F(LightswitchTest, AllAreOnAtTheFirstVisitAndEachComesBackAsItWas) {
    LightswitchController& controller = SpawnSwitch();
    town.world.StepFrames();
    EXPECT_TRUE(lamps[0]->IsOn() && lamps[1]->IsOn());
    EXPECT_EQ(turnedOn, 1);
    controller.ToggleLights();
    EXPECT_FALSE(lamps[0]->IsOn() || lamps[1]->IsOn());

    // Somebody switches one by itself, and the room is left.
    lamps[1]->Execute();
    town.rooms->OnRoomBeforeSave(town.street);
    lamps[0]->Execute();
    lamps[1]->Revert();
    Copy(controller);  // the next visit
    town.world.StepFrames();
    EXPECT_FALSE(lamps[0]->IsOn());
    EXPECT_TRUE(lamps[1]->IsOn());
    EXPECT_EQ(turnedOn, 1);
}

TEST_F(LightswitchTest, ATapAlwaysChangesSomething) {
    LightswitchController& controller = SpawnSwitch();
    town.world.StepFrames();
    lamps[0]->Revert();
    controller.ToggleLights();
    EXPECT_FALSE(lamps[0]->IsOn() || lamps[1]->IsOn());
    // All by hand, and none is left to switch that way.
    for (ActionGameObjectActivator* lamp : lamps) lamp->Execute();
    controller.ToggleLights();
    EXPECT_FALSE(lamps[0]->IsOn() || lamps[1]->IsOn());
    controller.ToggleLights();
    for (ActionGameObjectActivator* lamp : lamps) lamp->Revert();
    controller.ToggleLights();
    EXPECT_TRUE(lamps[0]->IsOn() && lamps[1]->IsOn());
}

TEST_F(LightswitchTest, OnlyTheFirstKindCountsUnlessAllAreAskedFor) {
    auto& swap = lights.AddComponent<ActionGameObjectSwap>();
    swap.actionModule.targetGameObject = swap.actionModule.swapTargetGameObject = &lights;
    SpawnSwitch();
    town.world.StepFrames();
    EXPECT_TRUE(swap.IsOn());
    EXPECT_FALSE(lamps[0]->IsOn());
    LightswitchController& all = SpawnSwitch();
    all.findEveryTypeOfActions = true;
    town.world.StepFrames();
    EXPECT_TRUE(lamps[0]->IsOn() && lamps[1]->IsOn());
}

TEST_F(LightswitchTest, WithoutLampsItOnlyWarns) {
    Object::DestroyNow(&lights);
    LightswitchController& controller = SpawnSwitch();
    town.world.StepFrames();
    EXPECT_TRUE(town.world.TakeLog("Missing GUID component! Lights will not work from switch"));
    controller.ToggleLights();
    EXPECT_EQ(turnedOn, 1);
}
