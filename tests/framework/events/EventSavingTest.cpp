#include <gtest/gtest.h>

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
    PartyLamp& lamp = world.Spawn<PartyLamp>("lamp", {}, &table.GetTransform());
    DoorBell& bell = world.Spawn<DoorBell>("bell", {}, &table.GetTransform());
    FrameworkEventListener shine(&lamp, "ShineOn", {5, &bell});
    shine.SetRemap(1, 0);
    bell.OnTouched.Add(shine);
    bell.OnRing.listeners = {{&lamp, "SetPlace", {Vector2(1, 2), "shelf"}},
                             {&lamp, "SetMood", {Mood::Bright}},
                             {&lamp, "SetType", {&TypeOf<DoorBell>()}},
                             {&lamp, "SetColor", {Color(0, 1, 0, 1)}},
                             {&lamp, "Dim", {0.25f}}};
    bell.fallback = {&lamp, "IsOn"};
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
    const std::vector<uint8_t> alone = Save({&traveller.GetGameObject()});
    EXPECT_NE(traveller.origin.GetRuntimeIdentifier(), 0);

    // The lamp stayed behind and lives: the database knows it.
    Leave({&traveller.GetGameObject()});
    Traveller& arrived = *Load(alone)[0]->GetComponent<Traveller>();
    EXPECT_EQ(arrived.other.FindStoredComponent(), &arrived);
    RComponent& origin = arrived.origin;
    EXPECT_TRUE(origin.HasIdentifier());
    if (!origin.FindStoredComponent()) {
        EXPECT_TRUE(world.TakeLog("without asset database"));
    }
    EXPECT_EQ(origin.FindStoredComponent<PartyLamp>(database.get()), &lamp);
    Object::DestroyNow(&lamp);
    EXPECT_EQ(origin.FindStoredComponent(database.get()), nullptr);
    origin.SetStoredComponent(nullptr);
    EXPECT_FALSE(origin.HasIdentifier());
}
