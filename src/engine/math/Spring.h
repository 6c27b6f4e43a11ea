#pragma once

#include "engine/math/Numbers.h"

namespace Engine {

/// A value on a spring: pulled to its goal it swings beyond it and settles, in the same way however long the frames are.
struct Spring {
    float value = 0, speed = 0;

    /// Damping says how much of a swing is lost: 0.1 rings on, 0.5 hardly comes back, 0.9 just arrives. Below 1.
    void Follow(float goal, float swingsPerSecond, float damping, float seconds) {
        const float turn = 2 * kPi * swingsPerSecond, loss = damping * turn;
        const float swing = turn * std::sqrt(1 - damping * damping);
        const float away = value - goal, push = (speed + loss * away) / swing;
        const float fade = std::exp(-loss * seconds), c = std::cos(swing * seconds), s = std::sin(swing * seconds);
        value = goal + fade * (away * c + push * s);
        speed = fade * ((push * swing - loss * away) * c - (away * swing + loss * push) * s);
    }
    /// Sends it off so that its next swing goes about this far.
    void Kick(float way, float swingsPerSecond) { speed += way * 2 * kPi * swingsPerSecond; }

    /// Whether it lies there so still that nobody would see the rest of its way.
    bool IsAt(float goal, float precision) const {
        return std::abs(value - goal) < precision && std::abs(speed) < precision * 10;
    }
};

}  // namespace Engine
