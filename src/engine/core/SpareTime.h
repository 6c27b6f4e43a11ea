#pragma once

#include <chrono>

namespace Engine {

/// What a frame has for work that can go on in the next one: it begins here, and the work asks whether it is over.
class SpareTime {
public:
    bool IsOver() const { return Clock::now() > _end; }

    /// Tests take all that they need, so that they see the same frames on every machine.
    static inline std::chrono::steady_clock::duration longest = std::chrono::milliseconds(3);

private:
    using Clock = std::chrono::steady_clock;
    Clock::time_point _end = Clock::now() + longest;
};

}  // namespace Engine
