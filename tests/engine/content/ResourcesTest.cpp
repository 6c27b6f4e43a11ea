#include "engine/content/Resources.h"

#include <gtest/gtest.h>

#include "TestWorld.h"
#include "engine/content/TestContent.h"
#include "engine/content/TextAsset.h"
#include "engine/core/TestParts.h"

using namespace Tests;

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
