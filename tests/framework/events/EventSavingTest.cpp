/*
 * Checks that wired calls, references to components and records with events survive being saved.
 * Most tests build objects, Save them to bytes, Leave the originals, Load the bytes and then
 * invoke events on what was loaded, so the result shows whether the wiring points at the new
 * parts. Two tests make no round trip: they write one listener or one field through a FieldPlan
 * and compare the bytes.
 */
#include <gtest/gtest.h>

#include "engine/core/Copy.h"
#include "framework/core/RComponent.h"
#include "framework/events/EventParts.h"
#include "framework/events/FrawmeworkEventComponentTest.h"
#include "serializer/SaveFixture.h"
#include "serializer/streams/FieldPlan.h"

using namespace Tests::Wiring;
using Calls = std::vector<std::string>;

class EventSavingTest : public SaveFixture {};

TEST_F(EventSavingTest, ARoomKeepsItsWiring) {
    GameObject& table = world.Spawn("table");
    // The lamp and the bell hang under the table, so saving the table alone takes both ends of
    // every call along.
    PartyLamp& lamp = world.Spawn<PartyLamp>("lamp", {}, &table.GetTransform());
    DoorBell& bell = world.Spawn<DoorBell>("bell", {}, &table.GetTransform());
    FrameworkEventListener shine(&lamp, "ShineOn", {5, &bell});
    // Place 1, the target, takes the happening's argument 0. The stored bell is only seen if this
    // pair gets lost on the way.
    shine.SetRemap(1, 0);
    bell.OnTouched.Add(shine);
    bell.OnRing.listeners = {{&lamp, "SetPlace", {Vector2(1, 2), "shelf"}},
                             {&lamp, "SetMood", {Mood::Bright}},
                             {&lamp, "SetType", {&TypeOf<DoorBell>()}},
                             {&lamp, "SetColor", {Color(0, 1, 0, 1)}},
                             {&lamp, "Dim", {0.25f}}};
    bell.fallback = {&lamp, "IsOn"};
    // A new listener has true here, as the byte test below shows, so false can only come back if
    // it was really saved.
    bell.fallback.useDynamicParameter = false;
    const std::vector<uint8_t> bytes = Save({&table});
    Leave({&table});

    Transform& loaded = Load(bytes)[0]->GetTransform();
    PartyLamp& again = *loaded.FindChild("lamp")->GetComponent<PartyLamp>();
    DoorBell& bellAgain = *loaded.FindChild("bell")->GetComponent<DoorBell>();
    bellAgain.OnTouched.Invoke(&loaded);
    bellAgain.OnRing.Invoke();
    EXPECT_EQ(again.shownAt, &loaded);
    EXPECT_EQ(again.calls, (Calls{"shine 5", "shelf 1 2", "dim float 0.25"}));
    EXPECT_EQ(again.mood, Mood::Bright);
    EXPECT_EQ(again.type, &TypeOf<DoorBell>());
    EXPECT_EQ(again.color, Color(0, 1, 0, 1));
    EXPECT_FALSE(bellAgain.fallback.useDynamicParameter);
    // Invoked after calls were compared, because IsOn adds "yes" to them.
    EXPECT_TRUE(bellAgain.fallback.Invoke().As<bool>());
}

TEST_F(EventSavingTest, ACallIsWrittenToTheByte) {
    FrameworkEventListener listener;
    listener.methodName = "Go";
    listener.CreateFromValues(std::array<Value, 1>{5});
    listener.SetRemap(0, 1);
    FastSerializer::SerializationWriter writer;
    FastSerializer::SerializationTree tree(writer, *database);
    FastSerializer::FieldPlan::Get(TypeOf<FrameworkEventListener>()).Write(&listener, tree);
    // Each field is a four-byte identifier, a four-byte length with its lowest byte first, and the
    // content. "Go" takes two bytes per letter, hence 4. The one int parameter has a value field
    // of 4 + 4 + 4 bytes and an index field of 4 + 4 + 1, together 21; with its own length and the
    // count in front that makes the 29 of the list. The unset target and the empty string and
    // object lists do not appear.
    const std::vector<uint8_t> expected = {0x6E, 0x22, 0x0C, 0x05, 1,  0, 0, 0, 1,               // useDynamicParameter
                                           0x54, 0x2C, 0x44, 0xC5, 4,  0, 0, 0, 'G', 0, 'o', 0,  // methodName
                                           0x92, 0xBB, 0x88, 0xBD, 29, 0, 0, 0, 1,   0, 0,   0,  // intParameters: one
                                           21,   0,    0,    0,                                  //
                                           0xF4, 0x2A, 0x1E, 0xD9, 4,  0, 0, 0, 5,   0, 0,   0,  // value
                                           0xC3, 0x6E, 0x6F, 0xC2, 1,  0, 0, 0, 0,               // index
                                           0x9C, 0x7D, 0x75, 0x79, 2,  0, 0, 0, 0,   1};         // remap
    EXPECT_EQ(std::vector<uint8_t>(writer.GetBuffer(), writer.GetBuffer() + writer.GetLength()), expected);
}

TEST_F(EventSavingTest, AComponentIsFoundAgain) {
    Traveller& traveller = world.Spawn<Traveller>("traveller");
    PartyLamp& lamp = world.Spawn<PartyLamp>("lamp");
    traveller.origin.SetStoredComponent(&lamp);
    traveller.other.SetStoredComponent(&traveller);
    EXPECT_TRUE(traveller.origin.HasIdentifier());
    // The lamp is not in this save, only the reference to it.
    const std::vector<uint8_t> alone = Save({&traveller.GetGameObject()});
    EXPECT_NE(traveller.origin.GetRuntimeIdentifier(), 0);

    // The lamp stayed behind and lives: the database knows it.
    Leave({&traveller.GetGameObject()});
    Traveller& arrived = *Load(alone)[0]->GetComponent<Traveller>();
    // A component that came along in the same save is found without the database.
    EXPECT_EQ(arrived.other.FindStoredComponent(), &arrived);
    RComponent& origin = arrived.origin;
    EXPECT_TRUE(origin.HasIdentifier());
    // Both outcomes are allowed without a database, but a failed search has to leave its message
    // in the log.
    if (!origin.FindStoredComponent()) {
        EXPECT_TRUE(world.TakeLog("without asset database"));
    }
    EXPECT_EQ(origin.FindStoredComponent<PartyLamp>(database.get()), &lamp);
    Object::DestroyNow(&lamp);
    // The identifier is still stored, but a destroyed lamp must not be handed out. Storing null,
    // below, clears the identifier too.
    EXPECT_EQ(origin.FindStoredComponent(database.get()), nullptr);
    origin.SetStoredComponent(nullptr);
    EXPECT_FALSE(origin.HasIdentifier());
}

TEST_F(EventSavingTest, WhatATemplateBringsAlongIsSavedAndWired) {
    GameObject& shelf = world.Spawn("shelf");
    PartyLamp& lamp = world.Spawn<PartyLamp>("lamp", {}, &shelf.GetTransform());
    NumberJar& numbers = world.Spawn<NumberJar>("numbers", {}, &shelf.GetTransform());
    ThingJar& things = world.Spawn<ThingJar>("things", {}, &shelf.GetTransform());
    // The number of values picks the version of Put: one value adds 7, and 8 with 2 adds 8 twice,
    // which gives 7, 8, 8. Both are inherited from the template JarOf.
    FrameworkEventListener(&numbers, "Put", {7}).Invoke();
    FrameworkEventListener(&numbers, "Put", {8, 2}).Invoke();
    FrameworkEventListener(&things, "Put", {&lamp.GetTransform()}).Invoke();
    // The stored 0 and shelf only fill the place: both remaps put the thing taken from the jar
    // there.
    FrameworkEventListener blink(&lamp, "Blink", {0}), watch(&lamp, "Watch", {&shelf});
    blink.SetRemap(0, 0);
    watch.SetRemap(0, 0);
    numbers.taken.push_back(blink);
    things.taken.push_back(watch);
    // Hands out the 7 and moves the jar on, so the loaded jar has to continue with 8. The lamp's
    // own list of calls is not saved, which is why "blink 7" is missing from the loaded lamp.
    numbers.Take();
    const std::vector<uint8_t> bytes = Save({&shelf});
    Leave({&shelf});

    Transform& loaded = Load(bytes)[0]->GetTransform();
    PartyLamp& again = *loaded.FindChild("lamp")->GetComponent<PartyLamp>();
    EXPECT_EQ(loaded.FindChild("numbers")->GetComponent<NumberJar>()->content, (std::vector{7, 8, 8}));
    FrameworkEventListener(loaded.FindChild("numbers")->GetComponent<NumberJar>(), "Take").Invoke();
    FrameworkEventListener(loaded.FindChild("things")->GetComponent<ThingJar>(), "Take").Invoke();
    EXPECT_EQ(again.calls, Calls{"blink 8"}) << "The second number, since the first had been taken";
    // The jar held the old lamp's transform and now holds that of the loaded lamp.
    EXPECT_EQ(again.shownAt, &again.GetTransform());
}

TEST_F(EventSavingTest, RecordsWithEventsStandInListsAndMayBeAbsent) {
    Dinner& dinner = world.Spawn<Dinner>("dinner");
    Calls served;
    auto note = [&](const std::string& name) { served.push_back(name); };
    dinner.soup.name = "soup";
    dinner.courses.resize(2);
    dinner.courses[1].name = "pie";
    dinner.courses[1].onServed.Add(&dinner, note);
    dinner.courses.resize(20);  // the records move, and their listeners with them
    dinner.courses[1].Serve();
    EXPECT_EQ(served, Calls{"pie"});
    dinner.courses.resize(2);
    dinner.extras.resize(3);
    // Only the middle one is present, so the gaps on both sides have to keep their places.
    dinner.extras[1].emplace().name = "tea";

    // Names and records are copied, but a listener added in code is not: serving from the copy
    // leaves the list at one entry.
    Dinner& copy = *Copy(dinner.GetGameObject()).GetComponent<Dinner>();
    copy.courses[1].Serve();
    EXPECT_EQ(copy.courses[1].name, "pie");
    EXPECT_EQ(copy.extras[1]->name, "tea");
    EXPECT_EQ(served.size(), 1u) << "Who listens to the one does not listen to its copy";
    // Only the copy gets a dessert. The loaded objects come in the order in which they were saved,
    // so it has to turn up in the second and not in the first.
    copy.dessert.emplace().name = "cake";
    const std::vector<uint8_t> bytes = Save({&dinner.GetGameObject(), &copy.GetGameObject()});
    Leave({&dinner.GetGameObject(), &copy.GetGameObject()});

    const std::vector<GameObject*> loaded = Load(bytes);
    const Dinner& first = *loaded[0]->GetComponent<Dinner>();
    EXPECT_EQ(first.soup.name + first.courses.at(1).name, "souppie");
    EXPECT_FALSE(first.dessert || first.extras.at(0) || first.extras.at(2));
    EXPECT_EQ(first.extras[1]->name, "tea");
    EXPECT_EQ(loaded[1]->GetComponent<Dinner>()->dessert->name, "cake");
}

TEST_F(EventSavingTest, AnAbsentRecordHasTheLengthMinusOne) {
    Dinner& dinner = world.Spawn<Dinner>("dinner");
    FastSerializer::SerializationWriter writer;
    FastSerializer::SerializationTree tree(writer, *database);
    const auto* field = TypeOf<Dinner>().FindField("dessert");
    // The identifier is made from the field's name followed by the record's type, without a trace
    // of the optional. Renaming either one changes it.
    EXPECT_EQ(field->identifier, GetInt32Hash("dessertCourse"));
    const auto step = FastSerializer::FieldPlan::MakeStep(0x01020304, 0, *field->type);
    FastSerializer::FieldPlan::WriteStep(step, &dinner.dessert, tree);
    // The identifier 0x01020304 with its lowest byte first, then minus one as a four-byte length,
    // and no content after it. A record that is present but empty can therefore be told from an
    // absent one.
    const std::vector<uint8_t> expected = {4, 3, 2, 1, 0xFF, 0xFF, 0xFF, 0xFF};
    EXPECT_EQ(std::vector<uint8_t>(writer.GetBuffer(), writer.GetBuffer() + writer.GetLength()), expected);
}
