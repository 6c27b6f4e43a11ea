#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Engine {

// Texts are UTF-8 in memory and UTF-16 in saved files. Half a surrogate pair, which other apps may have saved, keeps
// its place both ways.

/// Calls `visit` with each UTF-16 unit of the text.
template <class Visit>
void ForEachUnit(std::string_view text, const Visit& visit) {
    for (size_t i = 0; i < text.size();) {
        const uint8_t first = text[i];
        if (first < 0x80) {
            visit(char16_t(first));
            ++i;
            continue;
        }
        const int length = first < 0xE0 ? 2 : first < 0xF0 ? 3 : 4;
        uint32_t code = first & (0xFF >> (length + 1));
        for (int k = 1; k < length && i + k < text.size(); ++k) code = code << 6 | (text[i + k] & 0x3F);
        i += length;
        if (code < 0x10000) {
            visit(char16_t(code));
        } else {
            visit(char16_t(0xD800 + ((code - 0x10000) >> 10)));
            visit(char16_t(0xDC00 + ((code - 0x10000) & 0x3FF)));
        }
    }
}

size_t CountUnits(std::string_view text);

/// The text of UTF-16 units that lie anywhere in memory, little-endian.
std::string TextFromUnits(const uint8_t* units, size_t count);

}  // namespace Engine
