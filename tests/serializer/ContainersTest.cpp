#include <random>
#include <unordered_map>

#include "serializer/format/ChainedDictionary.h"
#include "serializer/format/SimpleList.h"

using namespace FastSerializer;

TEST(SimpleListTest, GrowsByDoubling) {
    struct Case {
        const char* name;
        uint32_t count;
        void (*act)(SimpleList<int>&);
        uint32_t newCount, newCapacity;
    };
    for (const Case& c : {
             Case{"one more than full", 32, [](auto& list) { list.Add(7); }, 33, 64},
             Case{"three that leave no slot free", 30,
                  [](auto& list) {
                      list.AddArray({7, 8, 9});
                  },
                  33, 64},
             Case{"exactly full", 30,
                  [](auto& list) {
                      list.AddArray({7, 8});
                  },
                  32, 64},
             Case{"nothing onto a full one", 32, [](auto& list) { list.AddArray({}); }, 32, 64},
             Case{"many at once", 1, [](auto& list) { list.AddArray(std::vector(99, 7)); }, 100, 100},
             Case{"itself", 20, [](auto& list) { list.AddList(list); }, 40, 64},
             Case{"a slot behind the count", 2, [](auto& list) { list.SetAtIndex(5, 7); }, 2, 32},
             Case{"clearing", 32, [](auto& list) { list.Clear(); }, 0, 32},
         }) {
        SCOPED_TRACE(c.name);
        SimpleList<int> list;
        for (uint32_t i = 0; i < c.count; ++i) list.Add(1);
        c.act(list);
        EXPECT_EQ(list.GetCount(), c.newCount);
        EXPECT_EQ(list.GetCapacity(), c.newCapacity);
        EXPECT_EQ(list.GetBuffer().size(), c.newCapacity);
    }
}

TEST(SimpleListTest, KeepsValuesAndPairs) {
    SimpleList<std::string> names;
    names.AddArray({"a", "b", "c"});
    names.RemoveAt(0);
    EXPECT_EQ(names.GetAtIndex(0), "b");
    EXPECT_EQ(names.GetAtIndex(1), "c");
    EXPECT_EQ(names.GetAtIndex(2), "");
    EXPECT_THROW(names.RemoveAt(2), std::out_of_range);
    EXPECT_THROW(names.GetAtIndex(32), std::out_of_range);
    EXPECT_THROW(names.AddArray({"d"}, 0), std::out_of_range);
    EXPECT_THROW(names.AddArray({"d"}, 2), std::out_of_range);
    EXPECT_EQ(names.GetCount(), 2u);

    SimpleList<std::string, int> ages;
    EXPECT_EQ(ages.GetCapacity(), 64u);
    ages.Add("Mia", 4);
    ages.AddArray({"Tom"});
    ages.SetSecondAtIndex(1, 5);
    ages.RemoveAt(0);
    EXPECT_EQ(ages.GetFirstAtIndex(0), "Tom");
    EXPECT_EQ(ages.GetSecondAtIndex(0), 5);
    EXPECT_EQ(ages.GetSecondAtIndex(1), 0);
}

TEST(ChainedDictionaryTest, HoldsWhatAnOrdinaryMapHolds) {
    std::mt19937 random(5);
    UIntDictionary<int> dictionary(0);
    std::unordered_map<uint32_t, int> expected;
    for (int i = 0; i < 5000; ++i) {
        // Keys that differ only in the top bit share a hash code; 0 is a key like others.
        const uint32_t key = random() % 200 | (random() % 2 << 31);
        if (random() % 3 == 0) {
            EXPECT_EQ(dictionary.Remove(key), expected.erase(key) == 1);
        } else {
            dictionary.Insert(key, i);
            expected[key] = i;
        }
        if (i == 2500) dictionary.ReserveMore(1000);
        if (i == 4000) dictionary.Clear(), expected.clear();
    }
    std::vector<std::pair<uint32_t, int>> pairs;
    EXPECT_EQ(static_cast<size_t>(dictionary.GetData(pairs)), expected.size());
    EXPECT_EQ(static_cast<size_t>(dictionary.GetCount()), expected.size());
    for (const auto& [key, value] : expected) {
        int found = -1;
        EXPECT_TRUE(dictionary.TryGetValue(key, found));
        EXPECT_EQ(found, value);
    }
}

TEST(ChainedDictionaryTest, TellsNewKeysFromKnownOnes) {
    StrippedDictionary<std::string, int> prices;
    EXPECT_EQ(prices["cup"], 0);
    EXPECT_FALSE(prices.Remove("cup"));
    prices.Add("cup", 3);
    EXPECT_THROW(prices.Add("cup", 4), std::invalid_argument);
    EXPECT_EQ(prices["cup"], 3);
    prices.Set("cup", 5);
    prices.Add("pan", 6);
    EXPECT_TRUE(prices.ContainsValue(5));
    EXPECT_TRUE(prices.Remove("cup"));
    EXPECT_FALSE(prices.ContainsValue(5));
    std::vector<std::string> keys;
    EXPECT_EQ(prices.GetKeys(keys), 1);
    EXPECT_EQ(keys, (std::vector<std::string>{"pan", ""})) << "The removed entry's place stays at the end";

    StrippedDictionary<const char*, int> texts(2);
    EXPECT_THROW(texts.Set(nullptr, 1), std::invalid_argument);
    EXPECT_THROW(texts.ContainsKey(nullptr), std::invalid_argument);
    EXPECT_THROW((StrippedDictionary<int, int>(-1)), std::out_of_range);
}
