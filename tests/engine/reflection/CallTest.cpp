#include "engine/reflection/Call.h"

#include <gtest/gtest.h>

#include "TestWorld.h"
#include "engine/reflection/CallParts.h"
#include "engine/reflection/Members.h"

using namespace Tests;

class CallTest : public testing::Test {
protected:
    Value CallWith(Object& receiver, std::string_view name, std::vector<Value> arguments) {
        return Call(receiver, name, arguments);
    }
    TestWorld world;
    Bell& bell = world.Spawn<Bell>("bell");
    BigBell& big = world.Spawn<BigBell>("big bell");
};

TEST_F(CallTest, TheClosestParametersWin) {
    struct Case {
        Object* receiver;
        std::vector<Value> arguments;
        const char* called;
    };
    for (const Case& c : {Case{&bell, {}, "plain"}, Case{&bell, {3}, "int"}, Case{&bell, {uint8_t{3}}, "int"},
                          Case{&bell, {3.f}, "float"}, Case{&bell, {&bell}, "behaviour"},
                          Case{&bell, {&bell.GetTransform()}, "component"}, Case{&bell, {"a text"}, "a text"},
                          Case{&big, {3}, "big int"}, Case{&big, {3.f}, "float"}}) {
        CallWith(*c.receiver, "Ring", c.arguments);
        EXPECT_EQ(static_cast<Bell*>(c.receiver)->last, c.called);
    }
    EXPECT_EQ(CallWith(bell, "Half", {5}).As<float>(), 2.5f);
    CallWith(bell, "Warm", {Heat::Cold});
    EXPECT_EQ(bell.heat, Heat::Cold);
    EXPECT_EQ(CallWith(bell, "CountBells", {}).As<int>(), 7);
    CallWith(bell.GetGameObject(), "SetActive", {false});
    EXPECT_FALSE(bell.GetGameObject().IsActiveSelf());
}

TEST_F(CallTest, WhatIsNotMarkedCannotBeReached) {
    for (const char* name : {"Steal", "Secret", "ring"}) {
        EXPECT_TRUE(CallWith(bell, name, {}).IsNone());
        EXPECT_TRUE(world.TakeLog("Bell." + std::string(name) + "() can't be called: the class has no operation"));
        CallWith(bell, name, {});  // reported once
    }
    CallWith(bell, "Hush", {1});
    EXPECT_TRUE(world.TakeLog("Bell.Hush(Int32) can't be called: no operation of that name takes"));
    CallWith(bell, "Warm", {5});
    EXPECT_TRUE(world.TakeLog("Bell.Warm(Int32)"));
    CallWith(big, "CountBells", {});
    EXPECT_TRUE(world.TakeLog("BigBell.CountBells()"));
    EXPECT_EQ(bell.last, "");
    EXPECT_THROW(CallWith(bell, "Meet", {&bell, &bell}), CallError);
    EXPECT_THROW(CallWith(bell, "Ring", {Value()}), CallError);
}

TEST_F(CallTest, TheDeviceSendsTextsToObjectsByName) {
    CallByObjectName("bell", "Ring", "17");
    EXPECT_EQ(bell.last, "17");
    CallByObjectName("nobody", "Ring", "17");
    CallByObjectName("bell", "Steal", "17");
    EXPECT_TRUE(world.TakeLog("Nothing on bell"));
}

TEST_F(CallTest, RulesReadAndWritePublicMembers) {
    const Type& type = bell.GetType();
    bell.last = "x";
    bell.rings = {1, 2, 3};
    EXPECT_EQ(ReadField(*FindPublicField(type, "last"), bell).As<std::string>(), "x");
    EXPECT_EQ(ReadField(*FindPublicField(type, "volume"), bell).As<float>(), 0.5f);
    EXPECT_EQ(ReadField(*FindPublicField(type, "enabled"), bell).As<bool>(), true);
    EXPECT_EQ(ReadField(*FindPublicField(type, "heat"), bell).As<int>(), 10);
    EXPECT_EQ(CountElements(*FindPublicField(type, "rings"), bell), 3u);
    EXPECT_EQ(FindPublicField(type, "_volume"), nullptr);

    ToyStove& stove = world.Spawn<ToyStove>("stove");
    const Field& target = *FindPublicField(type, "target");
    EXPECT_TRUE(WriteField(target, bell, &stove));
    EXPECT_FALSE(WriteField(target, bell, &bell));
    EXPECT_FALSE(WriteField(target, bell, 3));
    EXPECT_EQ(bell.target, &stove);
    EXPECT_TRUE(WriteField(*FindPublicField(type, "volume"), bell, 2));

    Bell& other = world.Spawn<Bell>("other");
    CopyPublicFields(bell, other);
    EXPECT_EQ(other.target, &stove);
    EXPECT_EQ(other.GetVolume(), 2);
    EXPECT_TRUE(WriteField(target, bell, Value()));
    EXPECT_EQ(bell.target, nullptr);
}

TEST_F(CallTest, EventsAreHeardByName) {
    const EventMember& event = *FindEvent(big.GetType(), "OnRungTimes");
    EXPECT_EQ(event.arguments.size(), 2u);
    int heard = 0;
    event.add(&big, &bell, [&](std::span<const Value> values) { heard += values[1].As<int>(); });
    big.OnRungTimes(&big, 3);
    event.remove(&big, &bell);
    big.OnRungTimes(&big, 3);
    EXPECT_EQ(heard, 3);
    EXPECT_EQ(FindEvent(big.GetType(), "OnSung"), nullptr);
}
