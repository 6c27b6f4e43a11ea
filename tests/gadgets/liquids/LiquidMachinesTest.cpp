#include "gadgets/liquids/LiquidFixture.h"

#include "gadgets/liquids/LiquidItem.h"
#include "gadgets/liquids/LiquidPouringMachine.h"
#include "gadgets/liquids/Sink.h"
#include "gadgets/liquids/SmoothieMaker.h"
#include "rules/holders/DataHolderColor.h"
#include "touch/Draggable.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

TEST_F(LiquidFixture, ATapRunsUntilItsCupIsFull) {
    auto& machine = Spawn<LiquidPouringMachine>("juice-machine", {0, 1});
    auto& tap = machine.juiceTaps[0];
    int ends = 0;
    tap.OnEndPouring.Add(&machine, [&](LiquidPouringMachine::JuiceTap*) { ++ends; });

    Press(*tap.clickable);
    EXPECT_TRUE(tap.isOn);
    world.Run(machine.workDuration);
    EXPECT_FALSE(tap.isOn) << "without a cup its time is up";

    auto& cup = SpawnIn(*tap.socket);
    Press(*tap.clickable);
    world.Run(1);
    EXPECT_GT(cup.GetAmount(), 0.1f);
    ExpectColor(cup.GetColor(), tap.color);
    EXPECT_EQ(tap.particleSystem->GetTransform().GetParent(), &cup.GetTransform());
    BringToRest(machine.GetGameObject());
    EXPECT_NE(tap.particleSystem->GetTransform().GetParent(), &cup.GetTransform());
    world.Run(2);
    EXPECT_EQ(cup.GetPercent(), 1);
    EXPECT_FALSE(tap.isOn) << "the cup is full";
    EXPECT_EQ(ends, 2);

    // The cup is taken away from a running tap.
    cup.AddAmount(-0.5f);
    Press(*tap.clickable);
    EXPECT_TRUE(tap.socket->TryToRemoveAll(true, false));
    world.Run(0.1f);
    const float left = cup.GetAmount();
    world.Run(1);
    EXPECT_TRUE(tap.isOn);
    EXPECT_EQ(cup.GetAmount(), left);
    EXPECT_NE(tap.particleSystem->GetTransform().GetParent(), &cup.GetTransform());
    Press(*tap.clickable);
    EXPECT_FALSE(tap.isOn);
}

TEST_F(LiquidFixture, WaterRunsIntoWhatStandsBelowAndOtherwiseIntoTheBasin) {
    auto& sink = *Spawn<Transform>("sink", {0, 1}).GetComponentInChildren<Sink>();
    auto& basin = *sink.GetComponent<LiquidItem>();
    Press(*sink.tapClickable);
    world.Run(1);
    EXPECT_NEAR(basin.GetAmount(), 1.25f * sink.sinkFillingSpeed, 0.02f);

    auto& cup = SpawnIn(*sink.dishSocket, "cup-mint");
    EXPECT_EQ(sink.dishLiquidItem, &cup);
    world.Run(sink.startToEmptyDelay + 0.5f);
    const float full = basin.GetAmount();
    EXPECT_LT(full, 1.25f * sink.sinkFillingSpeed) << "the basin runs dry meanwhile";
    world.Run(1.5f);
    EXPECT_EQ(cup.GetPercent(), 1);
    ExpectColor(cup.GetColor(), sink.color);
    world.Run(4);
    EXPECT_EQ(basin.GetPercent(), 1) << "and fills again when the cup is full";

    Press(*sink.tapClickable);
    world.Run(0.5f);
    EXPECT_EQ(basin.GetPercent(), 1) << "it waits a moment";
    world.Run(4);
    EXPECT_EQ(basin.GetPercent(), 0);
}

TEST_F(LiquidFixture, FruitBecomesASmoothieOfItsColours) {
    auto& blender = Spawn<SmoothieMaker>("smoothie-maker", {0, 1});
    auto& jug = *blender.socket->GetComponentInChildren<LiquidItem>();
    const auto add = [&](Color color) {
        Draggable& fruit = SpawnThing("fruit", {4, 1}, &floor.GetTransform());
        fruit.GetGameObject().AddComponent<Actions::DataHolderColor>().values.push_back(color);
        fruit.GetTransform().SetParent(&jug.GetComponentInChildren<Socket>()->GetTransform());
    };
    Press(*blender.clickable);
    EXPECT_FALSE(blender.isOn) << "there is nothing in it";

    add({1, 0, 0});
    add({0, 0, 1});
    Press(*blender.clickable);
    EXPECT_TRUE(blender.isOn);
    EXPECT_FALSE(jug.GetComponent<Draggable>()->draggableCollider->IsEnabled());
    EXPECT_FALSE(jug.GetComponentInChildren<Actions::DataHolderColor>()) << "the fruit is gone";
    world.Run(2.5f);
    ExpectColor(jug.GetColor(), {0.5f, 0, 0.5f});
    world.Run(3);
    EXPECT_FALSE(blender.isOn);
    EXPECT_TRUE(jug.GetComponent<Draggable>()->draggableCollider->IsEnabled());
    EXPECT_GT(jug.GetPercent(), 0.95f);

    // What was in there takes part in the next one.
    jug.AddAmount(-0.5f);
    add({1, 1, 0});
    Press(*blender.clickable);
    ExpectColor(jug.GetColor(), {0.75f, 0.5f, 0.25f});

    // The room is left meanwhile.
    BringToRest(blender.GetGameObject());
    const Transform& again = Copy(blender.GetGameObject()).GetTransform();
    world.Run(2);
    EXPECT_EQ(again.FindChild("base/jug")->GetLocalEulerAngles(), Vector3()) << "the jug trembles no longer";
}

}  // namespace Framework::Custom
