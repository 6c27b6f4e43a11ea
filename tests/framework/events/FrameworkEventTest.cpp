/*
 * Checks what happens when an event is invoked: the order of its listeners, their answers, and
 * where each argument comes from. The tests fill the bell's events in code, without scene files or
 * saving, and read the result from the lamp. The finder serves where a target or a value is looked
 * up at the time of the call. Listeners and value holders are also tested by themselves.
 */
#include "framework/events/FrameworkEvent.h"

#include <gtest/gtest.h>

#include "TestWorld.h"
#include "engine/core/Copy.h"
#include "framework/events/EventParts.h"

using namespace Tests::Wiring;
using Calls = std::vector<std::string>;

class FrameworkEventTest : public testing::Test {
protected:
    TestWorld world;
    PartyLamp& lamp = world.Spawn<PartyLamp>("lamp");
    DoorBell& bell = world.Spawn<DoorBell>("bell");
    PartyFinder& finder = world.Spawn<PartyFinder>("finder");
};

TEST_F(FrameworkEventTest, CallsFollowInOrderAndAnswer) {
    EXPECT_TRUE(bell.OnRing.Invoke().empty());
    // Five listeners give five answers, so an answer has the index of its listener. The empty one
    // and the one without a target do nothing but keep their places, and Blink answers 6 to 3.
    bell.OnRing.listeners = {{&lamp, "Blink", {3}}, {&lamp, "Toggle"}, {}, {nullptr, "Toggle"}, {&lamp, "Dim", {0.5f}}};
    const std::vector<Value> answers = bell.OnRing.Invoke();
    EXPECT_EQ(lamp.calls, (Calls{"blink 3", "toggle", "dim float 0.50"}));
    ASSERT_EQ(answers.size(), 5u);
    EXPECT_EQ(answers[0].As<int>(), 6);
    EXPECT_TRUE(answers[1].IsNone());
    EXPECT_TRUE(answers[2].IsNone());
    EXPECT_EQ(bell.OnRing.listeners[0].GetReturnType(), &TypeOf<int>());
    EXPECT_EQ(bell.OnRing.listeners[1].GetReturnType(), nullptr);

    Object::DestroyNow(&lamp);
    // The listeners outlive their target: they still answer, but with nothing.
    EXPECT_TRUE(bell.OnRing.Invoke()[0].IsNone());
}

// The error leaves Invoke at once, so the Toggle behind Break is not called.
TEST_F(FrameworkEventTest, AnErrorReachesWhoRaisedTheEvent) {
    bell.OnRing.listeners = {{&lamp, "Break"}, {&lamp, "Toggle"}};
    EXPECT_THROW(bell.OnRing.Invoke(), std::runtime_error);
    EXPECT_TRUE(lamp.calls.empty());
}

TEST_F(FrameworkEventTest, OnlyMarkedOperationsCanBeReached) {
    // Steal is not marked, and 2.5 is not cut down to fit Blink's int. Both are reported by name.
    bell.OnRing.listeners = {{&lamp, "Steal"}, {&lamp, "Blink", {2.5f}}};
    bell.OnRing.Invoke();
    EXPECT_TRUE(lamp.calls.empty());
    EXPECT_TRUE(world.TakeLog("Steal"));
    EXPECT_TRUE(world.TakeLog("Blink"));
}

TEST_F(FrameworkEventTest, TheHappeningsOwnArgumentTakesItsPlace) {
    Transform& table = world.Spawn("table").GetTransform();
    FrameworkEventListener shine(&lamp, "ShineOn", {5, &bell});
    // Place 1 of ShineOn takes argument 0 of the happening, so the table replaces the stored bell
    // while the 5 stays.
    shine.SetRemap(1, 0);
    bell.OnTouched.Add(shine);
    bell.OnTouched.Invoke(&table);
    EXPECT_EQ(lamp.shownAt, &table);

    // An argument that this happening does not have leaves the stored one.
    bell.OnRing.listeners = {shine};
    bell.OnRing.Invoke();
    EXPECT_EQ(lamp.shownAt, &bell);
    EXPECT_EQ(lamp.calls, (Calls{"shine 5", "shine 5"}));

    // A stored thing that is gone ends the call, and nobody complains.
    bell.OnRing.listeners = {{&lamp, "ShineOn", {6, &world.Spawn<PartyFinder>()}}};
    Object::DestroyNow(bell.OnRing.listeners[0].objectParameters[0].value.Get());
    bell.OnRing.Invoke();
    // Still the two calls from before: the call is left out as a whole, not made with a null
    // target.
    EXPECT_EQ(lamp.calls.size(), 2u);

    // A copy has calls of its own, to its own parts.
    bell.OnTouched.listeners[0].targetObject = &bell.GetGameObject().AddComponent<PartyLamp>();
    DoorBell& copy = Copy(bell);
    copy.OnTouched.Invoke(&table);
    EXPECT_EQ(copy.GetComponent<PartyLamp>()->shownAt, &table);
    EXPECT_EQ(bell.GetComponent<PartyLamp>()->shownAt, nullptr);
}

TEST_F(FrameworkEventTest, PlacesAreRemappedOnce) {
    FrameworkEventListener listener;
    listener.SetRemap(2, 0);
    listener.SetRemap(2, 1);
    // Pairs of place and argument in one flat list. Setting place 2 again overwrites its argument
    // instead of adding a pair.
    EXPECT_EQ(listener.remap, (std::vector<uint8_t>{2, 1}));
    // Taking out a place that has no remap changes nothing.
    listener.RemoveRemap(3);
    EXPECT_EQ(listener.TryGetDynamicParameterIndex(2), 1);
    listener.RemoveRemap(2);
    EXPECT_TRUE(listener.remap.empty());
    EXPECT_EQ(listener.TryGetDynamicParameterIndex(2), -1);
}

TEST_F(FrameworkEventTest, ValuesAreStoredByTheirKind) {
    FrameworkEventListener listener;
    // Values are sorted into one list per kind, and each remembers its place: 3 is place 0 among
    // the ints, "a" is place 1 among the strings.
    EXPECT_TRUE(listener.CreateFromValues(std::array<Value, 3>{3, "a", &lamp}));
    EXPECT_EQ(listener.GetSize(), 3);
    EXPECT_EQ(listener.intParameters[0].value, 3);
    EXPECT_EQ(listener.stringParameters[0].index, 1);
    EXPECT_EQ(listener.objectParameters[0].value, &lamp);
    // A 64-bit number and an empty value cannot be stored. A refused set leaves the earlier one
    // whole, even though its first value, 1, would have fitted: the size stays 3.
    EXPECT_FALSE(listener.CreateFromValues(std::array<Value, 2>{1, int64_t(2)}));
    EXPECT_FALSE(listener.CreateFromValues(std::array<Value, 1>{}));
    EXPECT_EQ(listener.GetSize(), 3);

    bell.OnRing.listeners = {{&lamp, "SetColor", {Color(1, 0, 0, 1)}},
                             {&lamp, "SetMood", {Mood::Bright}},
                             {&lamp, "SetPlace", {Vector2(1, 2), "shelf"}},
                             {&lamp, "SetType", {&TypeOf<DoorBell>()}}};
    bell.OnRing.Invoke();
    EXPECT_EQ(lamp.color, Color(1, 0, 0, 1));
    EXPECT_EQ(lamp.mood, Mood::Bright);
    EXPECT_EQ(lamp.calls, Calls{"shelf 1 2"});
    EXPECT_EQ(lamp.type, &TypeOf<DoorBell>());
}

TEST_F(FrameworkEventTest, AValueSourceFindsTheTargetWhenItIsCalled) {
    finder.found = &lamp;
    finder.type = &TypeOf<PartyLamp>();
    // The finder has no Toggle of its own; the call goes to what it holds at that moment.
    bell.OnRing.listeners = {{&finder, "Toggle"}};
    bell.OnRing.Invoke();
    EXPECT_EQ(lamp.calls, Calls{"toggle"});
    bell.OnRing.listeners = {{&finder, "Forget"}};
    // Switched off, the finder itself is the target, and Forget is called on it instead of on the
    // lamp.
    bell.OnRing.listeners[0].useDynamicParameter = false;
    bell.OnRing.Invoke();
    EXPECT_EQ(finder.found, nullptr);
}

TEST_F(FrameworkEventTest, AQuestionNeedsAnswersOfYesOrNo) {
    FrameworkBoolEvent& may = bell.MayRing;
    // Without listeners there is an answer, but an empty one: no check for any holds, and both
    // checks for all do.
    EXPECT_TRUE(may.Invoke()->empty());
    EXPECT_FALSE(may.CheckAnyTrue() || may.CheckAnyFalse());
    EXPECT_TRUE(may.CheckAllTrue() && may.CheckAllFalse());

    may.listeners = {{&lamp, "IsOn"}, {&lamp, "IsBroken"}};
    EXPECT_TRUE(may.CheckAnyTrue());
    // Asking stops at the first yes. IsBroken would have added "no".
    EXPECT_EQ(lamp.calls, Calls{"yes"});
    EXPECT_TRUE(may.CheckAnyFalse());
    EXPECT_FALSE(may.CheckAllTrue());
    EXPECT_EQ(may.Invoke(), (std::vector<bool>{true, false}));

    // Blink answers with a number, so Invoke gives no result at all. CheckAnyTrue is done at IsOn
    // and does not get that far, while CheckAnyFalse stops at Blink before it hears the no of
    // IsBroken. That makes two complaints, one from Invoke and one from CheckAnyFalse.
    may.listeners.insert(may.listeners.begin() + 1, {&lamp, "Blink", {7}});
    EXPECT_FALSE(may.Invoke());
    EXPECT_TRUE(may.CheckAnyTrue());
    EXPECT_FALSE(may.CheckAnyFalse());
    EXPECT_TRUE(world.TakeLog("Invalid return from listener expected bool:Blink"));
    EXPECT_TRUE(world.TakeLog("Invalid return from listener expected bool:Blink"));
}

TEST_F(FrameworkEventTest, HoldersKnowTheirKind) {
    finder.found = &lamp.GetTransform();
    IntValueHolder number;
    number.value = 4;
    number.valueProvider = &finder;  // of no use to a number
    EXPECT_EQ(number.GetSerializedType(), &TypeOf<int>());
    EXPECT_EQ(number.GetValue().As<int>(), 4);
    EXPECT_EQ(finder.asked, 0);

    ObjectValueHolder object;
    EXPECT_EQ(object.GetSerializedType(), &TypeOf<Object>());
    object.value = &bell;
    EXPECT_EQ(object.GetSerializedType(), &TypeOf<DoorBell>());
    object.valueProvider = &finder;
    // The source's type goes before that of the stored bell, and a source that finds nothing gives
    // null instead of falling back on the bell.
    EXPECT_EQ(object.GetSerializedType(), &TypeOf<Transform>());
    EXPECT_EQ(object.GetValue().GetObject(), &lamp.GetTransform());
    finder.found = nullptr;
    EXPECT_EQ(object.GetValue().GetObject(), nullptr);

    EnumValueHolder mood;
    mood.SetSerializedType(TypeOf<Mood>());
    // An unset mood is zero, which is Cosy and not the first name in the list.
    EXPECT_EQ(mood.GetValue().As<Mood>(), Mood::Cosy);
    mood.SetValue(static_cast<Mood>(7));
    mood.OnBeforeSerialize();
    // Moods are saved by name; 7 has none, so the number itself is written.
    EXPECT_EQ(mood.stringValue, "7");
    EnumValueHolder read;
    read.typeID = mood.typeID;
    read.stringValue = "Bright";
    read.OnAfterDeserialize();
    EXPECT_EQ(read.GetValue().As<Mood>(), Mood::Bright);
    EnumValueHolder lost;
    lost.typeID = mood.typeID;
    lost.stringValue = "Gloomy";
    lost.OnAfterDeserialize();
    // A name that is no longer known gives no value, rather than a zero that would pass for Cosy.
    EXPECT_TRUE(lost.GetValue().IsNone());
}
