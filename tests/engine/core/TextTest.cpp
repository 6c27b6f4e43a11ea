#include "engine/core/Text.h"

#include <gtest/gtest.h>

#include <limits>

namespace Engine {
namespace {

TEST(Text, NumbersReadBackAndLookAlikeEverywhere) {
    const std::pair<float, const char*> cases[] = {{0, "0"},
                                                   {-0.0f, "0"},
                                                   {0.1f, "0.1"},
                                                   {1.5f, "1.5"},
                                                   {-3, "-3"},
                                                   {100000, "100000"},
                                                   {1.0f / 3, "0.33333334"},
                                                   {0.0001f, "0.0001"},
                                                   {1e-5f, "1E-05"},
                                                   {1e20f, "1E+20"},
                                                   {std::numeric_limits<float>::infinity(), "Infinity"}};
    for (const auto& [value, text] : cases) {
        EXPECT_EQ(ToText(value), text);
        EXPECT_EQ(std::strtof(text, nullptr), value);
    }
    EXPECT_EQ(ToText(0.1), "0.1");
    EXPECT_EQ(ToText(true), "True");
    EXPECT_EQ(ToText(false), "False");
    EXPECT_EQ(ToText(uint8_t{7}), "7");
}

TEST(Text, PricesHaveGroupsAndCents) {
    const std::pair<double, const char*> cases[] = {{1.5, "$1.50"},      {0, "$0.00"},
                                                    {0.999, "$1.00"},    {-1234567.05, "-$1,234,567.05"},
                                                    {1000, "$1,000.00"}, {-0.001, "$0.00"}};
    for (const auto& [amount, text] : cases) EXPECT_EQ(ToDollars(amount), text);
}

TEST(Text, IgnoresCaseInLatinLettersOnly) {
    EXPECT_EQ(ToLower("Cup İ É 1"), "cup İ É 1");
    EXPECT_TRUE(ContainsIgnoringCase("Big RED Cup", "red c"));
    EXPECT_TRUE(ContainsIgnoringCase("", ""));
    EXPECT_FALSE(ContainsIgnoringCase("cup", "cups"));
}

}  // namespace
}  // namespace Engine
