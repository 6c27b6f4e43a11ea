#include <gtest/gtest.h>

#include "TestWorld.h"
#include "engine/reflection/Json.h"
#include "online/games/GameInfo.h"

using namespace Services;

TEST(DynamicProperties, AreFoundByKeyAndKind) {
    TestWorld world;
    const auto game = Json::Read<GameInfo>(
        R"({"BundleIdentifier":"a.b","BooleanOptions":[{"Key":"id","Value":true},{"Key":"new","Value":true}],)"
        R"("StringOptions":[{"Key":"id","Value":"12"}],"Unknown":[{"Key":"x"}]})");
    ASSERT_TRUE(game);
    EXPECT_EQ(TryGetProperty(*game, "id"), &game->StringOptions[0]) << "texts come first";
    EXPECT_EQ(TryGetProperty<BooleanDynamicProperty>(*game, "id"), &game->BooleanOptions[0]);
    EXPECT_EQ(TryGetProperty(*game, "ID"), nullptr);

    std::vector<char> list{'a', 'B', 'c', 'D'};
    const auto isCapital = [](char c) { return c < 'a'; };
    CheckOrder(*game, list, "old", isCapital);
    CheckRandomize(*game, list, "old");
    EXPECT_EQ(list, (std::vector<char>{'a', 'B', 'c', 'D'}));
    CheckOrder(*game, list, "new", isCapital);
    EXPECT_EQ(list, (std::vector<char>{'B', 'D', 'c', 'a'}));
}

TEST(DynamicProperties, EachDeviceSeesOneOfSeveralValues) {
    auto property = Json::Read<ABTextureAssetDynamicProperty>(
        R"({"Key":"icon","Offset":0,"Values":[{"Weight":1,"Value":"a"},{"Weight":1,"Value":"b"},{"Weight":2,"Value":"c"}]})");
    ASSERT_TRUE(property);
    const struct {
        double offset, percent;
        int index;
    } cases[] = {{0, 0, 0}, {0, 0.3, 1}, {0, 0.76, 2}, {0.7, 0.6, 1}, {0.5, 0.5, 2}};
    for (const auto& [offset, percent, index] : cases) {
        property->Offset = offset;
        EXPECT_EQ(property->GetEntry(percent).second, index) << offset << " + " << percent;
    }
    EXPECT_EQ(ABTextureAssetDynamicProperty().GetEntry(0.5).first, nullptr);
    EXPECT_NE(Json::Read<ABStringDynamicProperty>("{}")->Offset, Json::Read<ABStringDynamicProperty>("{}")->Offset);
}
