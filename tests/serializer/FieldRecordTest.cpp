#include <gtest/gtest.h>

#include "engine/core/Object.h"
#include "serializer/format/SerializationReader.h"
#include "serializer/format/SerializationWriter.h"

using namespace FastSerializer;

namespace {
using Bytes = std::vector<uint8_t>;
Bytes Content(const SerializationWriter& writer) {
    return Bytes(writer.GetBuffer(), writer.GetBuffer() + writer.GetLength());
}
constexpr int32_t kHash = 0x04030201;
}  // namespace

TEST(FieldRecord, IdentifiersAreHashesOfNameAndType) {
    struct Case {
        const char* text;
        uint32_t hash;
    };
    for (const Case& c : {Case{"", 23}, Case{"abc", 781547}, Case{"xSingle", 0xB4C43EE9}, Case{"ySingle", 0xE9AA7A2A},
                          Case{"IdentifierInFileInt64", 0x62494EEC}, Case{"tagsSocketTagModule[]", 0x42088845},
                          Case{"ageListInt32", 0xCE565BE8}, Case{"enabledBoolean", 0x1E65097E}})
        EXPECT_EQ(static_cast<uint32_t>(GetInt32Hash(c.text)), c.hash) << c.text;
    EXPECT_EQ(static_cast<uint64_t>(GetInt64Hash("xSingle")), 0x000000ACB4C43EE9u);
    EXPECT_EQ(static_cast<uint64_t>(GetInt64Hash("CoreFramework.Core.Sockets.Socket")), 0xAC22AD31A2F4236Au);
}

TEST(FieldRecord, BytesStandAsOtherAppsReadThem) {
    struct Case {
        const char* name;
        void (*write)(SerializationWriter&);
        Bytes expected;
    };
    const Case cases[] = {
        {"int", [](auto& w) { w.WriteIntField(kHash, 5); }, {1, 2, 3, 4, 4, 0, 0, 0, 5, 0, 0, 0}},
        {"bool", [](auto& w) { w.WriteBoolField(kHash, true); }, {1, 2, 3, 4, 1, 0, 0, 0, 1}},
        {"none", [](auto& w) { w.WriteNullField(kHash); }, {1, 2, 3, 4, 255, 255, 255, 255}},
        {"empty text", [](auto& w) { w.WriteStringField(kHash, ""); }, {1, 2, 3, 4, 0, 0, 0, 0}},
        {"text", [](auto& w) { w.WriteStringField(kHash, "h\u00e9"); }, {1, 2, 3, 4, 4, 0, 0, 0, 'h', 0, 0xE9, 0}},
        {"texts",
         [](auto& w) {
             w.WriteStringListField(kHash, {"ab", ""});
         },
         {1, 2, 3, 4, 16, 0, 0, 0, 2, 0, 0, 0, 2, 0, 0, 0, 'a', 0, 'b', 0, 0, 0, 0, 0}},
        {"colour, alpha first",
         [](auto& w) {
             w.WriteColorField(kHash, {1, 0, 0, 0.5f});
         },
         {1, 2, 3, 4, 16, 0, 0, 0, 0, 0, 0, 0x3F, 0, 0, 0x80, 0x3F, 0, 0, 0, 0, 0, 0, 0, 0}},
        {"colours, alpha last",
         [](auto& w) {
             w.WriteColorListField(kHash, {{1, 0, 0, 0.5f}});
         },
         {1, 2, 3, 4, 16, 0, 0, 0, 0, 0, 0x80, 0x3F, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0x3F}},
        {"nested",
         [](auto& w) {
             const int32_t start = w.BeginObject();
             w.WriteByte(7);
             w.EndObject(kHash, start);
         },
         {1, 2, 3, 4, 1, 0, 0, 0, 7}},
    };
    for (const Case& c : cases) {
        SerializationWriter writer;
        c.write(writer);
        EXPECT_EQ(Content(writer), c.expected) << c.name;
    }
}

TEST(FieldRecord, ReadsBackWhatItWroteAndSkipsWhatItDoesNotKnow) {
    SerializationWriter writer(1);
    const std::string text = "caf\u00e9 \U0001F382 \xED\xA0\x80";  // the last one is half a surrogate pair
    writer.WriteStringField(1, text);
    writer.WriteNullField(99);
    writer.WriteDoubleListField(98, {1, 2});
    writer.WriteStringListField(2, {"a", text});
    writer.WriteVector3ListField(3, {{1, 2, 3}});
    writer.WriteColorField(4, {0.25f, 0.5f, 0.75f, 1});
    writer.WriteBoolListField(5, {true, false});
    SerializationReader reader = writer.GetReader();
    int known = 0;
    while (reader.InObject(reader.GetLength())) {
        switch (reader.ReadInt()) {
            case 1:
                ++known;
                EXPECT_EQ(reader.ReadStringField(), text);
                break;
            case 2:
                ++known;
                EXPECT_EQ(reader.ReadStringListField(), (std::vector<std::string>{"a", text}));
                break;
            case 3:
                ++known;
                EXPECT_EQ(reader.ReadVector3ListField(), std::vector<Vector3>{Vector3(1, 2, 3)});
                break;
            case 4:
                ++known;
                EXPECT_EQ(reader.ReadColorField(), Color(0.25f, 0.5f, 0.75f, 1));
                break;
            case 5:
                ++known;
                EXPECT_EQ(reader.ReadBoolListField(), (std::vector<bool>{true, false}));
                break;
            default:
                reader.IgnoreField();
        }
    }
    EXPECT_EQ(known, 5);
}

TEST(FieldRecord, DamagedLengthsAreErrorsAndAskForNoMemory) {
    struct Case {
        const char* name;
        std::vector<int32_t> words;
        void (*read)(SerializationReader&);
    };
    for (const Case& c : {Case{"text", {0x7FFFFFF0, 0}, [](auto& r) { r.ReadStringField(); }},
                          Case{"texts", {8, 0x7FFFFFF0, 0}, [](auto& r) { r.ReadStringListField(); }},
                          Case{"a text among texts", {8, 1, 0x40000000}, [](auto& r) { r.ReadStringListField(); }},
                          Case{"list", {0x7FFFFFF0, 0}, [](auto& r) { r.ReadIntListField(); }},
                          Case{"unknown field", {0x7FFFFFF0, 0}, [](auto& r) { r.IgnoreField(); }},
                          Case{"value cut short", {4}, [](auto& r) { r.ReadIntField(); }}}) {
        SerializationReader reader(c.words.data(), static_cast<int32_t>(c.words.size() * 4));
        EXPECT_THROW(c.read(reader), std::out_of_range) << c.name;
    }
}

TEST(FieldRecord, TheBufferGrowsByDoubling) {
    SerializationWriter writer(0);
    writer.WriteIntField(1, 1);
    EXPECT_EQ(writer.GetCapacity(), 12);
    writer.WriteIntField(1, 1);
    EXPECT_EQ(writer.GetCapacity(), 24);
    EXPECT_THROW(writer.WriteIntAt(21, 0), std::out_of_range);
}
