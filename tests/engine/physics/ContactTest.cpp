/*
 * Checks which contact events reach which objects, how often and when. Box makes an object with a
 * collider and a TouchDiary, Body gives it a rigid body, and the tests compare the diaries after
 * stepping the world. Most events are handed out during a step, so changes made between two steps
 * show up only after the next one; destroying an object is the exception and reports its exit at
 * once. Handlers set through the diary's hook run in the middle of this, and some tests use them
 * to change what is being touched.
 */
#include <gtest/gtest.h>

#include "TestWorld.h"
#include "engine/physics/BoxCollider2D.h"
#include "engine/physics/CircleCollider2D.h"
#include "engine/physics/PhysicsParts.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Rigidbody2D.h"

using Tests::TouchDiary;

namespace {

/// A box one unit wide that writes down whom it touches.
TouchDiary& Box(TestWorld& world, const char* name, Vector3 position, bool isTrigger = false) {
    // Adds no body: two such boxes don't notice each other until one of them gets one. The diary
    // sits on the collider's object, so tests reach the collider through it.
    auto& collider = world.Spawn<BoxCollider2D>(name, position);
    collider.SetTrigger(isTrigger);
    return collider.GetGameObject().AddComponent<TouchDiary>();
}

// Adds the body to an object that already has its collider, which the body then takes over.
Rigidbody2D& Body(Component& thing, BodyType type = BodyType::Dynamic) {
    auto& body = thing.GetGameObject().AddComponent<Rigidbody2D>();
    body.SetBodyType(type);
    return body;
}

// With frames as long as the fixed step each frame runs one step, so events can be counted
// exactly.
constexpr float kStep = Clock::kFixedStep;

}  // namespace

TEST(Contact, OneBumpCountsOnceHoweverManyCollidersMeet) {
    TestWorld world;
    TouchDiary& floor = Box(world, "floor", {0, 0});
    // Three colliders on the floor and two on the falling body make up to six touching pairs, all
    // of which have to count as one contact.
    for (const float x : {-0.5f, 0.5f}) floor.GetGameObject().AddComponent<BoxCollider2D>().SetOffset({x, 0});
    TouchDiary& thing = Box(world, "thing", {0, 1.2f});
    Rigidbody2D& body = Body(thing);
    TouchDiary& foot = Box(world, "foot", {0, 1.2f});
    // The foot has no body of its own and, as a child, becomes part of the thing's body.
    foot.GetTransform().SetParent(&thing.GetTransform());
    floor.SetEnabled(false);  // a component that is switched off hears of contacts too

    world.Run(1, kStep);
    EXPECT_EQ(thing.Count("enter floor"), 1);
    // The floor is told of one collider of the body, and which of the two it is doesn't matter.
    // Only the sum is fixed.
    EXPECT_EQ(floor.Count("enter thing") + floor.Count("enter foot"), 1);
    const int stays = thing.Count("stay floor");
    world.Run(0.2f, kStep);
    // 0.2 s in steps of 0.02 s are 10 steps. The body lies still by now, and the stays must go on
    // all the same.
    EXPECT_EQ(thing.Count("stay floor"), stays + 10) << "Once a step";
    EXPECT_EQ(thing.Count("exit floor"), 0);

    // A kinematic body doesn't collide with a floor that has no body, so the contact ends though
    // nothing has moved.
    body.SetBodyType(BodyType::Kinematic);
    world.Step(kStep);
    EXPECT_EQ(thing.Count("exit floor"), 1);
    EXPECT_EQ(floor.Count("exit thing") + floor.Count("exit foot"), 1);
}

TEST(Contact, TriggersNoticeWhateverMovesAndHasABody) {
    TestWorld world;
    TouchDiary& zone = Box(world, "zone", {0, 0}, true);
    TouchDiary& still = Box(world, "still", {0.5f, 0});
    TouchDiary& car = Box(world, "car", {5, 0}, true);
    Body(car, BodyType::Kinematic);
    world.Step(kStep);
    EXPECT_TRUE(zone.entries.empty() && still.entries.empty()) << "Neither has a body";

    car.GetTransform().SetX(0.2f);
    world.Step(kStep);
    EXPECT_EQ(car.entries, (std::vector<std::string>{"in still", "in zone"}));
    // The zone hears of the car but still not of the box it has overlapped from the start.
    EXPECT_EQ(zone.entries, std::vector<std::string>{"in car"});
    world.Step(kStep);
    EXPECT_EQ(zone.entries.back(), "within car");

    car.GetGameObject().SetLayer(Layers::Zone);
    world.Step(kStep);
    EXPECT_EQ(zone.Count("out car"), 0) << "The layers still meet";
    world.GetSystem<PhysicsWorld>().SetLayersMeet(Layers::Zone, Layers::Default, false);
    // Both changes fall between two steps, and only the layer it ends on counts. The step reports
    // one exit and no enter for the stop on the way, which is why the count of enters below is 2
    // and not 3.
    car.GetGameObject().SetLayer(Layers::Default);
    car.GetGameObject().SetLayer(Layers::Zone);
    world.Step(kStep);
    EXPECT_EQ(zone.Count("out car"), 1);

    car.GetGameObject().SetLayer(Layers::Default);
    world.Step(kStep);
    EXPECT_EQ(zone.Count("in car"), 2);
    car.GetComponent<Rigidbody2D>()->SetSimulated(false);
    world.Step(kStep);
    EXPECT_EQ(zone.Count("out car"), 2);
}

TEST(Contact, SwitchingAColliderOffAndOnIsAnExitAndAnEnter) {
    for (const bool isTrigger : {true, false}) {
        TestWorld world;
        TouchDiary& floor = Box(world, "floor", {0, 0}, isTrigger);
        // A trigger needs an overlap, so the thing starts at 0.005, nearly in the middle of the
        // floor. A solid one starts at 1.005, a hair above the surface, and drops onto it.
        TouchDiary& thing = Box(world, "thing", {0, 1.005f - static_cast<float>(isTrigger)});
        // Without gravity the thing stays inside the trigger for the whole test.
        Body(thing).SetGravityScale(isTrigger ? 0 : 1);
        world.Run(0.5f, kStep);
        const std::string in = isTrigger ? "in thing" : "enter thing", out = isTrigger ? "out thing" : "exit thing";
        ASSERT_EQ(floor.Count(in), 1);
        auto& collider = *thing.GetComponent<BoxCollider2D>();
        // By the next step the collider is on again, in the same place. Comparing only the states
        // at the steps would show no change, yet both events have to come.
        collider.SetEnabled(false);
        collider.SetEnabled(true);
        EXPECT_EQ(floor.Count(out), 0) << "Not inside the call";
        world.Run(0.1f, kStep);
        EXPECT_EQ(floor.Count(in), 2);
        EXPECT_EQ(floor.Count(out), 1);
    }
}

TEST(Contact, WhatIsDestroyedLeavesWhileItCanStillBeRead) {
    // Declared before the world, so it outlives the world and the handler that refers to it.
    bool couldRead = false;
    TestWorld world;
    TouchDiary& zone = Box(world, "zone", {0, 0}, true);
    TouchDiary& cup = Box(world, "cup", {0, 0});
    Body(cup, BodyType::Kinematic);
    world.Step(kStep);
    ASSERT_EQ(zone.Count("in cup"), 1);
    // Set only after the enter has been counted, so the exit is the first event it sees.
    zone.during = [&](const std::string&, Collider2D& other) {
        couldRead = other.GetComponent<TouchDiary>() != nullptr;
    };
    // The exit arrives inside this call, while the other object still has its components. The step
    // afterwards must not report it again.
    Object::DestroyNow(&cup.GetGameObject());
    EXPECT_EQ(zone.Count("out cup"), 1);
    EXPECT_TRUE(couldRead);
    world.Step(kStep);
    EXPECT_EQ(zone.Count("out cup"), 1);
}

TEST(Contact, HandlersMayDoAnythingToWhatTheyTouch) {
    struct Case {
        const char* name;
        std::function<void(Collider2D&)> act;
        // False where the act leaves nobody on the other side to hear the enter.
        bool isOtherTold = true;
    };
    for (const Case& c : {Case{"disable", [](Collider2D& other) { other.SetEnabled(false); }},
                          Case{"deactivate", [](Collider2D& other) { other.GetGameObject().SetActive(false); }},
                          Case{"destroy", [](Collider2D& other) { Object::DestroyNow(&other.GetGameObject()); }, false},
                          Case{"move",
                               [](Collider2D& other) {
                                   other.GetTransform().SetPosition({50, 50});
                               }},
                          Case{"make a trigger", [](Collider2D& other) { other.SetTrigger(!other.IsTrigger()); }},
                          Case{"throw", [](Collider2D&) { throw std::runtime_error("oops"); }}})
        for (const bool isTrigger : {true, false}) {
            SCOPED_TRACE(c.name);
            // Shared by both diaries, so it holds what either side heard, in order. It and the
            // flag stand before the world because the handlers refer to them.
            std::vector<std::string> heard;
            bool wasFirst = true;
            TestWorld world;
            TouchDiary& floor = Box(world, "floor", {0, 0}, isTrigger);
            TouchDiary& thing = Box(world, "thing", {0, isTrigger ? 0 : 1.1f});
            Body(thing);
            for (TouchDiary* diary : {&floor, &thing})
                diary->during = [&](const std::string& entry, Collider2D& other) {
                    heard.push_back(entry);
                    // The flag falls before the act runs, so only the first event of the two sides
                    // acts, even when the act throws or sets off further events.
                    if (std::exchange(wasFirst, false)) c.act(other);
                };
            world.Run(0.3f, kStep);
            ASSERT_FALSE(heard.empty());
            const auto enters = std::count_if(heard.begin(), heard.end(), [](const std::string& entry) {
                return entry.starts_with("in ") || entry.starts_with("enter ");
            });
            // The side that comes second must still hear its enter after the first handler has
            // moved, disabled or changed it.
            EXPECT_GE(enters, c.isOtherTold ? 2 : 1);
            // Of what was destroyed one hears the enter and the exit, and it hears nothing itself.
            EXPECT_TRUE(c.isOtherTold || heard.size() == 2);
            // Takes the messages about the throwing handler out of the log until none is left.
            while (world.TakeLog("A contact hook failed")) {
            }
        }
}

TEST(Contact, AColliderJoinsTheNearestBodyAboveIt) {
    TestWorld world;
    TouchDiary& zone = Box(world, "zone", {0, 0}, true);
    TouchDiary& hand = Box(world, "hand", {0, 5});
    Rigidbody2D& arm = Body(hand, BodyType::Kinematic);
    TouchDiary& cup = Box(world, "cup", {0, 0});
    world.Step(kStep);
    // The cup lies in the zone, but neither has a body yet.
    EXPECT_TRUE(zone.entries.empty());
    // The cup keeps its place in the world, so what changes is only the body it belongs to.
    cup.GetTransform().SetParent(&hand.GetTransform());
    EXPECT_EQ(cup.GetComponent<Collider2D>()->GetBody(), &arm);
    world.Step(kStep);
    EXPECT_EQ(zone.Count("in cup"), 1);
    EXPECT_EQ(hand.Count("in zone"), 1) << "The object with the body hears it as well";
    // Destroys the body component alone. The hand and the cup stay, and without a body the cup no
    // longer counts for the zone.
    Object::DestroyNow(&arm);
    world.Step(kStep);
    EXPECT_EQ(zone.Count("out cup"), 1);
}
