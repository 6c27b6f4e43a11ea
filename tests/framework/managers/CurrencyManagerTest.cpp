#include "framework/managers/CurrencyManager.h"

#include <gtest/gtest.h>

#include "TestWorld.h"
#include "framework/managers/ManagerParts.h"

using namespace Framework::Core;

TEST(CurrencyManagerTest, WhatIsEarnedIsCountedSavedAndAnnounced) {
    TestWorld world;
    auto& saves = DataAsset::Make<TestSaves>();
    auto& currency = DataAsset::Make<CurrencyManager>();
    SpawnRunner({&currency, &saves});
    std::string told;
    currency.OnHeartCurrencyChanged.Add(&currency, [&] { told += "hearts " + saves.file + ", "; });
    currency.OnStarCurrencyChanged.Add(&currency,
                                       [&] { told += "stars " + std::to_string(currency.GetStars()) + ", "; });

    currency.AddHearts(3);
    currency.AddStars(2);
    currency.AddStars(2, false);
    currency.AddFuel(2);
    currency.AddFuel(-5);
    currency.AddCurrency(CurrencyManager::CurrenyType::Diamond, 7);
    currency.AddCurrency(static_cast<CurrencyManager::CurrenyType>(4), 7);
    EXPECT_EQ(told, "hearts 3 0 0 0, stars 0, ");
    EXPECT_EQ(saves.file, "3 4 -3 7");
    EXPECT_EQ(currency.GetCurrency(CurrencyManager::CurrenyType::Fuel), -3);
    EXPECT_EQ(currency.GetCurrency(static_cast<CurrencyManager::CurrenyType>(-1)), 0);
}
