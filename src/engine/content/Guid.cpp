/*
 * Makes 128-bit identifiers, kept as two signed halves. Text with 32 hex digits is taken as a
 * number and other text is hashed, so equal texts give equal Guids. A GuidReference looks its
 * object up at each call.
 */
#include "engine/content/Guid.h"

#include <random>

#include "engine/content/GuidComponent.h"
#include "engine/core/GameObject.h"

namespace Engine {
namespace {

uint64_t Hash(std::string_view text, uint64_t hash) {
    // Without the cast, a negative char would spread its sign over the upper bits.
    for (const char c : text) hash = (hash ^ static_cast<uint8_t>(c)) * 0x100000001B3u;
    return hash ^ hash >> 31;
}

int DigitOf(char c) {
    return c >= '0' && c <= '9'   ? c - '0'
           : c >= 'a' && c <= 'f' ? c - 'a' + 10
           : c >= 'A' && c <= 'F' ? c - 'A' + 10
                                  : -1;
}

}  // namespace

Guid Guid::Of(std::string_view text) {
    Guid guid;
    guid.Parse(text);
    return guid;
}

Guid Guid::Random() {
    static std::random_device device;
    auto draw = [] { return static_cast<int64_t>(static_cast<uint64_t>(device()) << 32 | device()); };
    return {draw(), draw()};
}

bool Guid::Parse(std::string_view text) {
    uint64_t halves[2] = {};
    int digits = 0;
    for (const char c : text) {
        if (c == '-') continue;
        const int digit = DigitOf(c);
        // Any other character counts as 33, which ends the loop and leads to hashing.
        digits = digit < 0 ? 33 : digits + 1;
        if (digits > 32) break;
        // Digits 1 to 16 go into the first half, 17 to 32 into the second.
        uint64_t& half = halves[digits > 16];
        half = half << 4 | static_cast<uint64_t>(digit);
    }
    if (digits != 32 && !text.empty()) {
        // Hashes the whole text, hyphens included; different starting values keep the halves
        // apart.
        halves[0] = Hash(text, 0xCBF29CE484222325u);
        halves[1] = Hash(text, 0x9E3779B97F4A7C15u);
    }
    high = static_cast<int64_t>(halves[0]);
    low = static_cast<int64_t>(halves[1]);
    return true;
}

GameObject* GuidReference::GetGameObject() const { return GuidComponent::Find(guid); }

}  // namespace Engine
