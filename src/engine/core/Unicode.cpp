#include "engine/core/Unicode.h"

namespace Engine {

size_t CountUnits(std::string_view text) {
    size_t count = 0;
    ForEachUnit(text, [&](char16_t) { ++count; });
    return count;
}

std::string TextFromUnits(const uint8_t* units, size_t count) {
    std::string text;
    text.reserve(count);
    auto unit = [=](size_t i) { return static_cast<uint32_t>(units[2 * i] | units[2 * i + 1] << 8); };
    for (size_t i = 0; i < count; ++i) {
        uint32_t code = unit(i);
        const bool isPair = code >= 0xD800 && code < 0xDC00 && i + 1 < count && (unit(i + 1) & 0xFC00) == 0xDC00;
        if (isPair) code = 0x10000 + ((code - 0xD800) << 10) + (unit(++i) - 0xDC00);
        if (code < 0x80) {
            text += static_cast<char>(code);
        } else if (code < 0x800) {
            text += {static_cast<char>(0xC0 | code >> 6), static_cast<char>(0x80 | (code & 0x3F))};
        } else if (code < 0x10000) {
            text += {static_cast<char>(0xE0 | code >> 12), static_cast<char>(0x80 | (code >> 6 & 0x3F)),
                     static_cast<char>(0x80 | (code & 0x3F))};
        } else {
            text += {static_cast<char>(0xF0 | code >> 18), static_cast<char>(0x80 | (code >> 12 & 0x3F)),
                     static_cast<char>(0x80 | (code >> 6 & 0x3F)), static_cast<char>(0x80 | (code & 0x3F))};
        }
    }
    return text;
}

}  // namespace Engine
