#include "engine/math/Random.h"

#include <algorithm>
#include <cstdio>
#include <random>

namespace Engine {

Random Random::Unpredictable() {
    std::random_device device;
    return Random(uint64_t{device()} << 32 | device());
}

/// SplitMix64: a counter whose bits are well stirred. Every seed is a good one.
uint64_t Random::Draw() {
    uint64_t bits = _state += 0x9e3779b97f4a7c15;
    bits = (bits ^ bits >> 30) * 0xbf58476d1ce4e5b9;
    bits = (bits ^ bits >> 27) * 0x94d049bb133111eb;
    return bits ^ bits >> 31;
}

float Random::Share() {
    constexpr int kBits = 24;  // as many as a float holds exactly
    return static_cast<float>(Draw() >> (64 - kBits)) / static_cast<float>((1 << kBits) - 1);
}

int Random::Integer(int first, int end) {
    if (end <= first) return first;
    const uint64_t count = static_cast<uint64_t>(int64_t{end} - first);
    return static_cast<int>(first + static_cast<int64_t>((Draw() >> 32) * count >> 32));
}

std::string Random::Guid() {
    const uint64_t high = (Draw() & ~uint64_t{0xf000}) | 0x4000;     // version 4: made by chance
    const uint64_t low = (Draw() & ~uint64_t{0} >> 2) | 1ull << 63;  // the usual variant
    char text[37];
    std::snprintf(text, sizeof text, "%08x-%04x-%04x-%04x-%012llx", static_cast<unsigned>(high >> 32),
                  static_cast<unsigned>(high >> 16 & 0xffff), static_cast<unsigned>(high & 0xffff),
                  static_cast<unsigned>(low >> 48), static_cast<unsigned long long>(low & 0xffffffffffff));
    return text;
}

}  // namespace Engine
