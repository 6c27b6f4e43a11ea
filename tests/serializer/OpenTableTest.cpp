#include "serializer/format/OpenTable.h"

#include <gtest/gtest.h>

#include <map>
#include <random>

using namespace FastSerializer;

TEST(OpenTable, GrowsBeforeItIsFullAndKeepsEveryKey) {
    NonZeroIntSet set(4);
    for (int key : {5, 9, 13}) EXPECT_TRUE(set.Insert(key));
    EXPECT_EQ(set.GetCapacity(), 8);
    EXPECT_FALSE(set.Insert(9));
    IntDictionary<int> dictionary(1);
    EXPECT_EQ(dictionary.GetCapacity(), 3);
    dictionary.Add(1, 1);
    dictionary.Add(2, 2);
    EXPECT_EQ(dictionary.GetCapacity(), 7);
    EXPECT_EQ(PrimeHelpers::ExpandPrime(512), 1103);
    EXPECT_EQ(PrimeHelpers::GetPrime(7199370), 7199371);
    EXPECT_EQ(PrimeHelpers::ExpandPrime(1073741824), 2146435069);
}

TEST(OpenTable, BehavesLikeAMapUnderManyChanges) {
    std::mt19937 random(1);
    std::map<int32_t, int> expected;
    IntDictionary<int> table(1);
    for (int i = 0; i < 5000; ++i) {
        const int32_t key = static_cast<int32_t>(random() % 3000) - 1500;
        if (key == 0) continue;
        EXPECT_EQ(table.Add(key, i), !expected.contains(key));
        expected[key] = i;
        if (i % 1000 == 999) {
            const size_t removed = std::erase_if(expected, [](const auto& entry) { return entry.first % 3 == 0; });
            EXPECT_EQ(table.RemoveItems([](int32_t k, int) { return k % 3 == 0; }), static_cast<int32_t>(removed));
        }
    }
    EXPECT_EQ(table.GetCount(), static_cast<int32_t>(expected.size()));
    for (const auto& [key, value] : expected) {
        ASSERT_NE(table.Find(key), nullptr) << key;
        EXPECT_EQ(*table.Find(key), value);
    }
    EXPECT_THROW(table.Add(0, 1), std::out_of_range);
    EXPECT_FALSE(table.ContainsKey(0));
}

TEST(OpenTable, TheFirstOrTheLastValueOfAKeyStays) {
    NonZeroIntMap<int> first(2);
    IntDictionary<int> last(2);
    for (int value : {1, 2}) first.Insert(7, value), last.Insert(7, value);
    EXPECT_EQ(*first.Find(7), 1);
    EXPECT_EQ(*last.Find(7), 2);
    int visited = 0;
    last.Add(8, 3);
    last.Foreach([&](int, int&) { return ++visited == 1; });
    EXPECT_EQ(visited, 1);
}
