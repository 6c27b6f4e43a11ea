#pragma once

#include <concepts>
#include <string>
#include <string_view>

namespace Engine {

/// Values as text, the same in every language: "True" and "False", a point before the decimals, and for fractions the
/// shortest form that reads back as the same number.
template <std::same_as<bool> Bool>
std::string ToText(Bool value) {
    return value ? "True" : "False";
}
template <std::integral Integer>
requires(!std::same_as<Integer, bool>) std::string ToText(Integer value) { return std::to_string(value); }
std::string ToText(float value);
std::string ToText(double value);

/// A price as American shops write it: "$1,234.50".
std::string ToDollars(double amount);

/// Turns A to Z into small letters, whatever the language; other characters stay.
std::string ToLower(std::string_view text);
/// Whether the part occurs in the text, A to Z counting as small letters in both.
bool ContainsIgnoringCase(std::string_view text, std::string_view part);

}  // namespace Engine
