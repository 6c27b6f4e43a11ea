#include "framework/core/Tags.h"

#include <gtest/gtest.h>

#include "TestWorld.h"
#include "engine/content/TestContent.h"
#include "framework/core/SocketTagValues.h"
#include "framework/core/StickerIdentifiers.h"
#include "framework/core/StringRemapper.h"

using namespace Framework::Core;
using Framework::Utility::StringRemapper;

TEST(TagsTest, AreEqualByName) {
    TestWorld world;
    const Ref<KeyTag> cup = &DataAsset::Make<KeyTag>("cup"), other = &DataAsset::Make<KeyTag>("cup"),
                      pot = &DataAsset::Make<KeyTag>("pot"), none;
    EXPECT_TRUE(cup == other && cup->Equals(other.Get()));
    EXPECT_TRUE(cup == other.Get());
    EXPECT_NE(cup->GetHashCode(), other->GetHashCode());
    EXPECT_FALSE(cup == pot || cup == none || none == cup);
    EXPECT_TRUE(none == Ref<KeyTag>());

    const Ref<ShareableTag> character = &DataAsset::Make<CharacterTag>("Lilo"),
                            skin = &DataAsset::Make<SkinTag>("Lilo");
    EXPECT_TRUE(character == skin);
    EXPECT_TRUE(character->Equals(skin.Get()));
    EXPECT_FALSE(character->Equals(static_cast<Object*>(skin.Get())));
    EXPECT_EQ(character->GetHashCode(), skin->GetHashCode());
}

TEST(TagsTest, TheTableNamesWellKnownSockets) {
    TestWorld world;
    ASSERT_NE(SocketTagValues::FIRE(), nullptr);  // from the town's own content
    Object::DestroyNow(Resources::Get().Load<SocketTagValues>("SocketTagValues"));
    Tests::TestContent content;
    EXPECT_EQ(SocketTagValues::FIRE(), nullptr);
    EXPECT_TRUE(world.TakeLog("SocketTagValues not found!"));
    content.Write("assets/SocketTag.json", R"({"hand": {}, "fire": {}})");
    content.Write("assets/SocketTagValues.json", R"({"class": "SocketTagValues", "tags": [
        {"Key": "CHARACTER_HAND_LEFT", "Value": "hand"}, {"Key": "CHARACTER_HAND_LEFT", "Value": "fire"}]})");
    ASSERT_NE(SocketTagValues::CHARACTER_HAND_LEFT(), nullptr);
    EXPECT_EQ(SocketTagValues::CHARACTER_HAND_LEFT()->GetName(), "hand");
    EXPECT_EQ(SocketTagValues::FIRE(), nullptr);
}

TEST(TagsTest, StickersAreGroupedByRarity) {
    TestWorld world;
    IdentifiersHolder& holder = DataAsset::Make<IdentifiersHolder>();
    holder.SortedIdentifiers = {{StickerRarity::RARE, {&DataAsset::Make<StickerIdentifier>("star")}}};
    EXPECT_EQ(holder.GetIdentifierByRarity(StickerRarity::RARE)->at(0)->GetName(), "star");
    EXPECT_EQ(holder.GetIdentifierByRarity(StickerRarity::NONE), nullptr);
}

TEST(TagsTest, TextsAreFoundByTheirHash) {
    EXPECT_EQ(StringRemapper::GetFromId(StringRemapper::GetHash("kettle")), nullptr);
    EXPECT_EQ(*StringRemapper::GetFromId(StringRemapper::Add("kettle")), "kettle");
}
