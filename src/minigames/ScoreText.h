#pragma once

#include <algorithm>
#include <string>

#include "framework/Namespaces.h"

namespace Framework::Custom {

/// A number as displays show it, with zeros before it: 7 is "007" on one with three digits.
inline std::string ToScoreText(int32_t number, size_t digits) {
    const std::string text = std::to_string(number);
    return std::string(digits - std::min(digits, text.size()), '0') + text;
}

}  // namespace Framework::Custom
