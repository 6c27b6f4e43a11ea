/*
 * Runs event wiring written as JSON through the scene loader and checks what the loaded calls do.
 * Load puts the given text into a scene with a bell, a lamp and a finder and hands back the bell;
 * most tests then invoke its events and read the calls the lamp recorded. Where an entry cannot be
 * used, the expected line is taken from the world's log.
 */
#include <gtest/gtest.h>

#include "TestWorld.h"
#include "engine/content/TestContent.h"
#include "framework/events/EventParts.h"

using namespace Tests::Wiring;
using Calls = std::vector<std::string>;

/// What designers write to wire one thing to another.
class CallContentTest : public testing::Test {
protected:
    /// A bell with these events, beside a lamp.
    DoorBell& Load(const std::string& events) {
        // The text becomes the whole value of "DoorBell", so it needs its own braces. The lamp and
        // the finder stand after the bell, so its calls name objects that come later in the file.
        content.Write("scenes/kitchen.json", R"([{"name": "bell", "DoorBell": )" + events + R"(},
            {"name": "lamp", "PartyLamp": {}}, {"name": "finder", "PartyFinder": {"kind": "PartyLamp"}}])");
        world.scenes.LoadAdditive("kitchen");
        world.StepFrames();
        lamp = world.scenes.FindObject("lamp")->GetComponent<PartyLamp>();
        return *world.scenes.FindObject("bell")->GetComponent<DoorBell>();
    }
    TestWorld world;
    Tests::TestContent content;
    Ref<PartyLamp> lamp;
};

// Toggle returns nothing, yet Invoke still hands back one entry for it.
TEST_F(CallContentTest, OneCallOrAList) {
    EXPECT_EQ(Load(R"({"OnRing": "lamp.Toggle"})").OnRing.Invoke().size(), 1u);
    EXPECT_EQ(lamp->calls, Calls{"toggle"});
}

// "with" holds a lone value or a list with one entry per parameter, so the [1, 2] inside
// SetPlace's list is its Vector2. A target with nothing before the point is the bell's own object,
// and ".:DoorBell" is the DoorBell on it.
TEST_F(CallContentTest, ValuesAreWrittenLikeFields) {
    DoorBell& bell = Load(R"({"OnRing": [
        {"call": "lamp.Blink", "with": 3},
        {"call": "lamp.Dim", "with": [0.5]},
        {"call": "lamp:PartyLamp.SetColor", "with": "#FF0000"},
        {"call": "lamp.SetMood", "with": "Bright"},
        {"call": "lamp.SetPlace", "with": [[1, 2], "shelf"]},
        {"call": "lamp.SetType", "with": "Tests.Wiring.DoorBell"},
        {"call": "lamp.ShineOn", "with": [1, ".:DoorBell"]},
        ".SetActive", {"call": ".SetActive", "with": false}
    ]})");
    // The bare ".SetActive" brings no value and is turned down while loading. The entry after it,
    // with false, still switches the bell off.
    EXPECT_TRUE(world.TakeLog("SetActive needs other values"));
    bell.OnRing.Invoke();
    EXPECT_EQ(lamp->calls, (Calls{"blink 3", "dim float 0.50", "shelf 1 2", "shine 1"}));
    EXPECT_EQ(lamp->color, Color(1, 0, 0, 1));
    EXPECT_EQ(lamp->mood, Mood::Bright);
    EXPECT_EQ(lamp->type, &TypeOf<DoorBell>());
    EXPECT_EQ(lamp->shownAt, &bell);
    EXPECT_FALSE(bell.GetGameObject().IsActiveSelf());
}

TEST_F(CallContentTest, TheHappeningsArgumentsCanBePassedOn) {
    DoorBell& bell =
        Load(R"({"OnTouched": ["lamp.Toggle", "lamp.Watch", {"call": "lamp.ShineOn", "with": [2, {"argument": 1}]}],
                          "fallback": {"call": "lamp.ShineOn", "with": [3, {"from": "finder:PartyFinder"}]}})");
    bell.OnTouched.Invoke(&lamp->GetTransform());
    EXPECT_EQ(lamp->calls, (Calls{"toggle", "shine 2"}));
    EXPECT_EQ(lamp->shownAt, &lamp->GetTransform());
    // Set only after loading, so the call has to ask the finder when it is invoked. Arguments of a
    // happening, by contrast, are counted from 1 in content.
    world.scenes.FindObject("finder")->GetComponent<PartyFinder>()->found = &bell.GetTransform();
    bell.fallback.Invoke();
    EXPECT_EQ(lamp->shownAt, &bell.GetTransform());
}

// PartyFinder has no Toggle, so that call goes to the lamp it found, while Forget is its own. The
// first Toggle arrives, Forget empties the finder, and the second Toggle reaches nothing: one
// entry in calls.
TEST_F(CallContentTest, AValueSourceStandsForWhatItFinds) {
    DoorBell& bell = Load(R"({"OnRing": ["finder.Toggle", "finder.Forget", "finder.Toggle"]})");
    PartyFinder& finder = *world.scenes.FindObject("finder")->GetComponent<PartyFinder>();
    finder.found = lamp.Get();
    bell.OnRing.Invoke();
    EXPECT_EQ(lamp->calls, Calls{"toggle"});
    EXPECT_EQ(finder.found, nullptr);
}

// Of the eight entries in OnRing only the last survives: its unknown field "after" is reported,
// but the call is kept. Toggle gives no yes or no, so MayRing is left with IsOn.
TEST_F(CallContentTest, AMistakeCostsOneCallAndSaysWhere) {
    DoorBell& bell = Load(R"({
        "OnRing": ["lamp.Steal", "lantern.Toggle", "lamp", 5, {"call": "lamp.Blink", "with": "often"},
                   {"call": "lamp.Blink", "with": [1, 2]}, {"call": "lamp.ShineOn", "with": [1, {"argument": 1}]},
                   {"call": "lamp.Toggle", "after": 2}],
        "OnTouched": {"call": "lamp.Blink", "with": {"argument": 1}},
        "MayRing": ["lamp.IsOn", "lamp.Toggle"]
    })");
    EXPECT_EQ(bell.OnRing.Invoke().size(), 1u);
    EXPECT_TRUE(bell.OnTouched.listeners.empty());
    EXPECT_EQ(lamp->calls, Calls{"toggle"});
    // Comes after the look at calls, because asking IsOn adds "yes" to them.
    EXPECT_TRUE(bell.MayRing.CheckAllTrue());
    for (const char* line : {"scenes/kitchen.json: [0] (bell).DoorBell.OnRing[0]: lamp", "nothing called \"lantern\"",
                             "with a point between", "A call is written as", "This has to be a whole number",
                             "Blink does not take 2 values", "This happening has 0 arguments",
                             "This is a Transform, but Blink takes a Int32",
                             "OnRing[7].after: A call has no field of that name", "Toggle that is marked WIRED"})
        EXPECT_TRUE(world.TakeLog(line)) << line;
}

// The jar's call has no "with", so Blink gets the 3 that Take hands out. In a list of records that
// may be absent, null leaves a gap and {} makes a record with its defaults.
TEST_F(CallContentTest, RecordsMayBeAbsentAndListsOfCallsPassTheirValueOn) {
    content.Write("scenes/party.json", R"([{"name": "lamp", "PartyLamp": {}},
        {"name": "jar", "NumberJar": {"content": [3, 4], "taken": "lamp.Blink"}},
        {"name": "table", "Dinner": {"dessert": {"name": "cake", "served": "lamp.Toggle"}, "extras": [null, {}]}}])");
    world.scenes.LoadAdditive("party");
    world.StepFrames();
    world.scenes.FindObject("jar")->GetComponent<NumberJar>()->Take();
    Dinner& dinner = *world.scenes.FindObject("table")->GetComponent<Dinner>();
    dinner.dessert->Serve();
    EXPECT_EQ(world.scenes.FindObject("lamp")->GetComponent<PartyLamp>()->calls, (Calls{"blink 3", "toggle"}));
    EXPECT_TRUE(!dinner.extras.at(0) && dinner.extras.at(1));
}
