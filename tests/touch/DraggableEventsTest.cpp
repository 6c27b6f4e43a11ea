#include "touch/DraggableEvents.h"

#include "touch/TouchFixture.h"
#include "touch/TouchParts.h"

namespace Framework::Core {
namespace {

using DraggableEventsTest = TouchFixture;

TEST_F(DraggableEventsTest, SubscribersHearOfTheirThingWhileTheyAreEnabled) {
    Draggable& cup = SpawnThing("cup", {0, 1}, &floor.GetTransform());
    auto& subscriber = world.Spawn<NotingSubscriber>("handle", {}, &cup.GetTransform());
    SpawnZone("zone", {5, 4}, {2, 2});
    world.StepFrames();
    Down({0, 1.5f});
    Lift({0, 1.5f});
    EXPECT_EQ(std::exchange(subscriber.notes, {}), "down tap up ");
    CarryAndDrop(cup, {5, 3.5f});
    EXPECT_EQ(std::exchange(subscriber.notes, {}), "down moved enter up dropped fall ");

    world.Run(1);
    subscriber.notes.clear();
    subscriber.SetEnabled(false);
    subscriber.forceNextEvent = true;
    Down({5, 1.5f});
    Lift({5, 1.5f});
    EXPECT_EQ(std::exchange(subscriber.notes, {}), "down ");
}

TEST_F(DraggableEventsTest, DesignersCanWireWhatHappens) {
    Draggable& cup = SpawnThing("cup", {0, 1}, &floor.GetTransform());
    auto& events = cup.GetGameObject().AddComponent<DraggableEvents>();
    GameObject& lamp = world.Spawn("lamp");
    events.fell.listeners.push_back({&lamp, "SetActive", {Value(false)}});
    world.StepFrames();
    events.SetEnabled(false);
    CarryAndDrop(cup, {1, 3});
    world.Run(1);
    EXPECT_TRUE(lamp.IsActiveSelf());
    events.SetEnabled(true);
    CarryAndDrop(cup, {2, 3});
    EXPECT_TRUE(lamp.IsActiveSelf());
    world.Run(1);
    EXPECT_FALSE(lamp.IsActiveSelf());

    world.Spawn<DraggableEvents>("stone");
    world.StepFrames();
    EXPECT_TRUE(world.TakeLog("Framework.Core.DraggableEvents requires a draggable. Object: stone"));
}

}  // namespace
}  // namespace Framework::Core
