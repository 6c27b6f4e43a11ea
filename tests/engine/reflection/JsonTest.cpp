#include "engine/reflection/Json.h"

#include <gtest/gtest.h>

#include "TestWorld.h"
#include "engine/content/Resources.h"
#include "engine/reflection/JsonRecords.h"

using namespace Tests;

namespace {

constexpr const char* kFresh =
    R"({"inherited":1,"DeleteAllIndex":0,"big":0,"offset":0,"IsDayTime":true,"powerup":1,"LastRoomName":"",)"
    R"("rewards":[],"_entries":[],"powerupCount":{"m_keys":[],"m_values":[]},"place":{"x":0,"y":0},"tag":""})";

JsonSave FullSave() {
    JsonSave save;
    save.inherited = -7;
    save.DeleteAllIndex = INT64_MIN;
    save.big = UINT64_MAX;
    save.offset = 0.1;
    save.IsDayTime = false;
    save.powerup = Powerup::Decrement;
    save.LastRoomName = "Küche \"3\"\\\n\x01 🍞";
    save.rewards = {true, false};
    save._entries = {{"Icons/é", {0, 255}, 0.1f}, {"", {}, 1e30f}};
    save.powerupCount[Powerup::Rainbow] = 3;
    save.powerupCount[Powerup::Decrement] = -1;
    save.place = {1.5f, -2};
    return save;
}

}  // namespace

TEST(Json, WritesEachMemberInItsOrder) {
    JsonSave fresh;
    EXPECT_EQ(Json::Write(fresh), kFresh);
    EXPECT_EQ(fresh.prepared, 1);
    JsonSave full = FullSave();
    EXPECT_EQ(Json::Write(full),
              R"({"inherited":-7,"DeleteAllIndex":-9223372036854775808,"big":18446744073709551615,"offset":0.1,)"
              R"("IsDayTime":false,"powerup":-3,"LastRoomName":"Küche \"3\"\\\n\u0001 🍞","rewards":[true,false],)"
              R"("_entries":[{"Key":"Icons/é","FileBytes":[0,255],"Weight":0.1},)"
              R"({"Key":"","FileBytes":[],"Weight":1e+30}],"powerupCount":{"m_keys":[0,-3],"m_values":[3,-1]},)"
              R"("place":{"x":1.5,"y":-2},"tag":""})");
}

TEST(Json, ReadsBackWhatItWrote) {
    JsonSave full = FullSave();
    const std::string text = Json::Write(full);
    std::optional<JsonSave> read = Json::Read<JsonSave>(text);
    ASSERT_TRUE(read);
    EXPECT_EQ(Json::Write(*read), text);
    EXPECT_EQ(*read->powerupCount.Find(Powerup::Decrement), -1);
}

TEST(Json, WhatATextLacksStays) {
    struct Case {
        const char* text;
        const char* key;  // of the first entry afterwards
        int64_t index;
        bool isDayTime;
    };
    const Case cases[] = {
        {"{}", "old", 5, false},
        {R"({"DeleteAllIndex": 9, "unknown": {"a": [1, {"DeleteAllIndex": 3}]}, "IsDayTime": null})", "old", 9, false},
        {R"({"_entries": [{"Key": "new"}], "prepared": 100})", "new", 5, false},
        {R"({"DeleteAllIndex": "text", "IsDayTime": true, "_entries": 3})", "old", 5, true},
        {R"({"DeleteAllIndex": 1e300})", "old", 5, false},
        {R"({"DeleteAllIndex": 7.9})", "old", 7, false},
    };
    for (const Case& test : cases) {
        JsonSave save;
        save.DeleteAllIndex = 5;
        save.IsDayTime = false;
        save._entries = {{"old", {1}, 1}, {"older", {2}, 2}};
        EXPECT_TRUE(Json::ReadOver(test.text, save)) << test.text;
        EXPECT_EQ(save._entries[0].Key, test.key) << test.text;
        EXPECT_EQ(save._entries.size(), save._entries[0].Key == "new" ? 1u : 2u) << "Lists are replaced whole";
        EXPECT_EQ(save.DeleteAllIndex, test.index) << test.text;
        EXPECT_EQ(save.IsDayTime, test.isDayTime) << test.text;
        EXPECT_LT(save.prepared, 100);
    }
    EXPECT_EQ(Json::Read<JsonSave>(R"({"_entries": [{"Key": "new"}]})")->_entries[0].Weight, 0.5f);
    // One list of a map is longer than the other.
    const auto uneven = Json::Read<JsonSave>(R"({"powerupCount": {"m_keys": [0, 1], "m_values": [4]}})");
    EXPECT_EQ(uneven->powerupCount.GetCount(), 1u);
}

TEST(Json, NoRecordOrAnErrorChangesNothing) {
    JsonSave save;
    save.DeleteAllIndex = 5;
    for (const char* text : {"", " \n", "null", " null "}) {
        EXPECT_FALSE(Json::Read<JsonSave>(text)) << text;
        EXPECT_FALSE(Json::ReadOver(text, save)) << text;
    }
    for (const char* text : {"{\"DeleteAllIndex\": 9", "not json", "{\"DeleteAllIndex\": 9} x", "{'a': 1}"}) {
        EXPECT_THROW(Json::Read<JsonSave>(text), Json::Error) << text;
        EXPECT_THROW(Json::ReadOver(text, save), Json::Error) << text;
    }
    EXPECT_EQ(save.DeleteAllIndex, 5);
}

TEST(Json, ABrokenCharacterCostsItselfAlone) {
    JsonSave save;
    save.LastRoomName =
        "a\xED\xA0\xBD"
        "b\xFF";
    const auto read = Json::Read<JsonSave>(Json::Write(save));
    EXPECT_EQ(read->LastRoomName, "a\uFFFD\uFFFD\uFFFDb\uFFFD");
}

TEST(Json, AssetsGoByTheirNames) {
    TestWorld world;
    JsonTag& tag = DataAsset::Make<JsonTag>("hat");
    Resources::Get().Add(tag);
    JsonSave save;
    save.tag = &tag;
    const std::string text = Json::Write(save);
    EXPECT_NE(text.find("\"tag\":\"hat\""), std::string::npos);
    EXPECT_EQ(Json::Read<JsonSave>(text)->tag.Get(), &tag);
    EXPECT_TRUE(Json::Read<JsonSave>(R"({"tag": "scarf"})")->tag.IsEmpty());
    EXPECT_TRUE(world.TakeLog("There is no JsonTag named scarf"));
}
