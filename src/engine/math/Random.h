#pragma once

#include <cstdint>
#include <iterator>
#include <string>

namespace Engine {

/// Draws numbers by chance; the same seed gives the same draws on every device. The world has one for everyone, and
/// whoever must not disturb its order makes one of their own.
class Random {
public:
    explicit Random(uint64_t seed) : _state(seed) {}
    /// Different each time.
    static Random Unpredictable();

    /// From 0 to 1, both included.
    float Share();
    /// Both ends included.
    float Between(float low, float high) { return low + (high - low) * Share(); }
    /// An integer from the first up to, but without, the end; the first when there is nothing between them.
    int Integer(int first, int end);
    /// A non-negative integer below the largest one.
    int AnyInteger() { return Integer(0, INT32_MAX); }

    /// One element, each as likely as the others. There must be one.
    template <class Range>
    decltype(auto) Pick(Range&& range) {
        return range[Integer(0, static_cast<int>(std::size(range)))];
    }

    /// A new identifier: 36 characters, lower-case, with hyphens.
    std::string Guid();

private:
    uint64_t Draw();

    uint64_t _state;
};

}  // namespace Engine
