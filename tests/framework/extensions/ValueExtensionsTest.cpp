#include "framework/extensions/ValueExtensions.h"

#include <gtest/gtest.h>

#include "TestWorld.h"
#include "framework/extensions/ListExtensions.h"

using namespace Engine;
using namespace Framework::Extensions;

namespace {
bool HasFewerTens(int a, int b) { return a / 10 < b / 10; }
}  // namespace

TEST(ValueExtensionsTest, HalvesAreRoundedToEvenNumbers) {
    const float cases[][3] = {{2.5f, 0, 2}, {3.5f, 0, 4},       {-2.5f, 0, -2}, {-3.5f, 0, -4},
                              {2.6f, 0, 3}, {0.125f, 2, 0.12f}, {1.005f, 2, 1}, {-1.26f, 1, -1.3f}};
    for (const auto& [value, decimals, rounded] : cases)
        EXPECT_FLOAT_EQ(Simplify(value, static_cast<int>(decimals)), rounded) << value;
    EXPECT_TRUE(Compare({0.501f, 0, 0}, {0.499f, 0, 0}));
    EXPECT_FALSE(Compare({0.5f, 0, 0}, {0.51f, 0, 0}));
}

TEST(ValueExtensionsTest, ACallIsMadeForAsLongAsItIsWanted) {
    TestWorld world;
    auto& host = world.Spawn("host").GetTransform();
    int calls = 0, ends = 0;
    host.StartRoutine(ExecuteWhile([&] { return calls < 3; }, [&] { ++calls; }, [&] { ++ends; }));
    EXPECT_EQ(calls, 1);
    world.StepFrames(5);
    EXPECT_EQ(calls, 3);
    EXPECT_EQ(ends, 1);
    MeasureTime([&] { ++calls; }, "Counting");
    EXPECT_TRUE(world.TakeLog("Counting  Elapsed miliseconds: "));
}

TEST(ListExtensionsTest, ItemsLeaveWithoutMovingTheRest) {
    std::vector<std::string> list{"a", "b", "c", "d"};
    RemoveBySwap(list, 1);
    EXPECT_EQ(list, (std::vector<std::string>{"a", "d", "c"}));
    RemoveBySwap(list, [](const std::string& item) { return item == "c"; });
    EXPECT_EQ(list, (std::vector<std::string>{"a", "d"}));
    EXPECT_THROW(RemoveBySwap(list, [](const std::string& item) { return item == "c"; }), std::out_of_range);

    const auto isOdd = [](int item) { return item % 2 == 1; };
    for (const auto which : {Remove::All, Remove::First}) {
        std::vector<int> numbers{5, 20, 21, 23, 24, 31};
        BinarySearchRemove(numbers, 29, HasFewerTens, isOdd, which);
        EXPECT_EQ(numbers,
                  which == Remove::All ? (std::vector<int>{5, 20, 24, 31}) : (std::vector<int>{5, 20, 23, 24, 31}));
    }
}

TEST(ListExtensionsTest, EqualItemsAreFoundTogether) {
    const std::vector<int> numbers{5, 20, 21, 23, 31};
    EXPECT_EQ(BinarySearchRange(numbers, 29, HasFewerTens), (std::vector<int>{20, 21, 23}));
    EXPECT_TRUE(BinarySearchRange(numbers, 40, HasFewerTens).empty());
}

TEST(ListExtensionsTest, ASeedGivesTheSameOrder) {
    std::vector<int> a(20), b(20);
    for (int i = 0; i < 20; ++i) a[i] = b[i] = i;
    const std::vector<int> sorted = a;
    Shuffle(a, 7);
    Shuffle(b, 7);
    EXPECT_EQ(a, b);
    EXPECT_NE(a, sorted);
    std::sort(a.begin(), a.end());
    EXPECT_EQ(a, sorted);
}
