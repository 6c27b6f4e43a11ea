#include "engine/core/Text.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace Engine {
namespace {

template <class Number>
std::string NumberText(Number value) {
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
    const Number size = std::abs(value);
    // Within the sizes that occur in play nobody wants to read an exponent.
    const bool isPlain = size == 0 || (size >= Number(1e-4) && size < Number(1e15));
    char text[64];
    const auto end = std::to_chars(text, text + sizeof text, value,
                                   isPlain ? std::chars_format::fixed : std::chars_format::scientific);
    std::string result(text, end.ptr);
    if (result == "-0") return "0";
    std::replace(result.begin(), result.end(), 'e', 'E');
    return result;
}

char LowerLetter(char letter) {
    return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter + 'a' - 'A') : letter;
}

}  // namespace

std::string ToText(float value) { return NumberText(value); }
std::string ToText(double value) { return NumberText(value); }

std::string ToDollars(double amount) {
    const long long cents = std::llround(std::abs(amount) * 100);
    std::string text = std::to_string(cents / 100);
    for (int place = static_cast<int>(text.size()) - 3; place > 0; place -= 3) text.insert(place, ",");
    const std::string rest = std::to_string(100 + cents % 100).substr(1);
    return (amount < 0 && cents ? "-$" : "$") + text + "." + rest;
}

std::string ToLower(std::string_view text) {
    std::string lower(text);
    std::transform(lower.begin(), lower.end(), lower.begin(), LowerLetter);
    return lower;
}

bool ContainsIgnoringCase(std::string_view text, std::string_view part) {
    return std::search(text.begin(), text.end(), part.begin(), part.end(),
                       [](char a, char b) { return LowerLetter(a) == LowerLetter(b); }) != text.end() ||
           part.empty();
}

}  // namespace Engine
