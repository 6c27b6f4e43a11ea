/*
 * Checks two components that find an event by its name on another object and answer each firing
 * with wired calls. EventListener keeps the arguments of the last firing in its Param fields;
 * RuntimeEventListener is told in code what to follow and passes on the sender. The tests fire the
 * bell's events directly and look at the lamp.
 */
#include "framework/events/EventListener.h"

#include <gtest/gtest.h>

#include "TestWorld.h"
#include "framework/events/EventParts.h"
#include "framework/events/RuntimeEventListener.h"

using namespace Tests::Wiring;
using Calls = std::vector<std::string>;

class EventListenerTest : public testing::Test {
protected:
    // The fields are filled in while the object is still a template, so they are in place when the
    // last step puts it under the living bell.
    EventListener& Listen(const std::string& eventName) {
        GameObject& object = GameObject::CreateTemplate("ear");
        EventListener& listener = object.AddComponent<EventListener>();
        listener.targetObject = &bell;
        listener.eventName = eventName;
        listener.eventCalled.listeners = {{&lamp, "Toggle"}};
        object.GetTransform().SetParent(&bell.GetTransform());  // comes to life
        return listener;
    }
    // Has to stay above the lamp and the bell, whose initialisers spawn into it.
    TestWorld world;
    PartyLamp& lamp = world.Spawn<PartyLamp>("lamp");
    DoorBell& bell = world.Spawn<DoorBell>("bell");
};

TEST_F(EventListenerTest, KeepsWhatTheLastFiringCarried) {
    EventListener& listener = Listen("Rung");
    bell.Rung(&bell, 1, "");
    EXPECT_TRUE(lamp.calls.empty());
    listener.StartListen();
    // A second subscription beside that of StartListen, so the next firing toggles the lamp twice.
    // EndListen then removes just one of them, and the third firing brings the count from 2 to 3.
    // Destroying the listener ends the other.
    listener.SubscribeEvent();
    bell.Rung(&bell, 2, "loud");
    EXPECT_EQ(lamp.calls.size(), 2u);
    EXPECT_EQ(listener.ParamOne.GetObject(), &bell);
    EXPECT_EQ(listener.ParamTwo.As<int>(), 2);
    EXPECT_EQ(listener.ParamThree.As<std::string>(), "loud");
    EXPECT_TRUE(listener.ParamFour.IsNone());
    listener.EndListen();
    bell.Rung(&bell, 3, "");
    EXPECT_EQ(lamp.calls.size(), 3u);
    Object::DestroyNow(&listener);
    bell.Rung(&bell, 4, "");
    EXPECT_EQ(lamp.calls.size(), 3u);
}

TEST_F(EventListenerTest, StaysInertWithoutAFittingEvent) {
    Listen("Sung").StartListen();
    // Crowded has six parameters and is refused when listening starts, before it ever fires.
    Listen("Crowded").StartListen();
    EXPECT_TRUE(world.TakeLog("Event have too manny params"));
    bell.Crowded(&bell, 1, 2, 3, 4, 5);
    EXPECT_TRUE(lamp.calls.empty());
}

TEST_F(EventListenerTest, PassesOnWhoSendsTheEvent) {
    RuntimeEventListener& listener = world.Spawn<RuntimeEventListener>();
    FrameworkEventListener watch(&lamp, "Watch", {&lamp});
    // Puts the event's first argument in place of the stored lamp. If the remap were lost, shownAt
    // would be the lamp.
    watch.SetRemap(0, 0);
    listener.WhenEventCalled.Add(watch);
    DoorBell& second = world.Spawn<DoorBell>("second");
    listener.SubscribeToEvent(&bell, "Rung");
    listener.SubscribeToEvent(&second, "Rung");
    listener.UnsubscribeToEvent(&second, "Rung");
    second.Rung(&second, 1, "");
    // Without a sender, the call must not fall back on the stored lamp either.
    bell.Rung(nullptr, 1, "");
    EXPECT_EQ(lamp.shownAt, nullptr);
    bell.Rung(&bell, 1, "");
    EXPECT_EQ(lamp.shownAt, &bell);

    // Four subscriptions that are refused: no target, no such event, an event that begins with an
    // int instead of an object, and one with six parameters.
    listener.SubscribeToEvent(nullptr, "Rung");
    listener.SubscribeToEvent(&bell, "Sung");
    listener.SubscribeToEvent(&bell, "Counted");
    listener.SubscribeToEvent(&bell, "Crowded");
    EXPECT_TRUE(world.TakeLog("Passed target is null"));
    EXPECT_TRUE(world.TakeLog("have no event calledSung"));
    EXPECT_TRUE(world.TakeLog("should have its first parameter of subtype"));
    EXPECT_TRUE(world.TakeLog("wich is the sender"));
}
