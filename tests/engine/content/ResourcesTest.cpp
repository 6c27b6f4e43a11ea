#include "engine/content/Resources.h"

#include <gtest/gtest.h>

#include "TestWorld.h"
#include "engine/content/ResourcesContainer.h"
#include "engine/content/TestContent.h"
#include "engine/content/TextAsset.h"
#include "engine/core/TestParts.h"

using namespace Tests;

TEST(Resources, AContainerFindsEverythingThatARoomRefersTo) {
    TestWorld world;
    TestContent content;
    content.Write("assets/PriceList.json", R"({"sale": {"next": "spring"}, "spring": {}, "unused": {}})");
    content.Write("templates/bell.json", R"({"Bell": {"friendBell": "."}})");
    content.Write("templates/box.json", R"({"Shop": {"prices": "sale"}})");
    content.Write("scenes/shop.json", R"([
        {"name": "shelf", "ToyStove": {"plate": "templates/box", "pots": ["shelf", "shelf/jar"]}, "children": [{"name": "jar"}]},
        {"name": "till", "Bell": {}, "Shop": {"prices": "spring", "bells": ["templates/bell", "till"]}}
    ])");
    content.Write("assets/shop things.json", R"({"class": "ResourcesContainer", "scenes": ["shop"]})");

    const ResourcesContainer* container = Resources::Get().Load<ResourcesContainer>("shop things");
    ASSERT_NE(container, nullptr);
    std::map<std::string, int32_t> found;
    for (const ContainerEntry& entry : container->Entries)
        found[ResourcesContainer::GetIdentity(*entry.Asset)] = entry.Hash;
    std::vector<std::string> names;
    for (const auto& [name, hash] : found) {
        names.push_back(name);
        EXPECT_EQ(hash, GetInt32Hash(name));
    }
    EXPECT_EQ(names, (std::vector<std::string>{"Bell:bell", "GameObject:box", "PriceList:sale", "PriceList:spring"}));
    EXPECT_EQ(world.scenes.FindRoot("shelf"), nullptr);
}

TEST(Resources, GivesOneSharedAssetByClassAndName) {
    TestWorld world;
    TestContent content;
    content.Write("assets/shop/prices.json", R"({"class": "PriceList", "amounts": [1, 2], "next": "sale"})");
    content.Write("assets/PriceList.json", R"({"sale": {"amounts": [0], "next": "prices"}, "empty": {}})");
    content.Write("texts/StreetData/data.json", "[]");
    Resources& resources = Resources::Get();

    PriceList* prices = resources.Load<PriceList>("prices");
    ASSERT_NE(prices, nullptr);
    EXPECT_EQ(prices->GetName(), "prices");
    EXPECT_GT(prices->GetInstanceId(), 0);
    EXPECT_EQ(prices->total, 3);
    EXPECT_EQ(prices->born, 1);
    EXPECT_EQ(prices->next, resources.Load<PriceList>("sale"));
    EXPECT_EQ(prices->next->next, prices);
    EXPECT_EQ(resources.Load<DataAsset>("shop/prices"), prices);

    EXPECT_EQ(resources.Load<TextAsset>("prices"), nullptr);
    EXPECT_EQ(resources.Load<PriceList>("nothing"), nullptr);
    EXPECT_EQ(resources.Load<TextAsset>("StreetData/data")->text, "[]");

    prices->amounts.push_back(9);
    EXPECT_EQ(resources.Load<PriceList>("prices")->amounts.size(), 3u);
    resources.Release(*prices);
    EXPECT_EQ(resources.Load<PriceList>("prices")->amounts.size(), 2u);

    const ResourceRequest<PriceList> request = resources.LoadLater<PriceList>("empty");
    EXPECT_FALSE(request.IsDone());
    world.StepFrames();
    EXPECT_TRUE(request.IsDone());
    EXPECT_EQ(request.GetAsset()->GetName(), "empty");
}
