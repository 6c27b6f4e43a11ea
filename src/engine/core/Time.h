#pragma once

#include <cstdint>

namespace Engine {

/// The world's time. Game time stands still within a frame, follows the scale and leaps at most 0.1 s a frame.
struct Clock {
    static constexpr float kFixedStep = 0.02f;
    static constexpr float kLongestFrame = 0.1f;

    float scale = 1;
    double now = 0;           // game time since start
    double real = 0;          // real time since start, as the frames reported it
    float delta = 0;          // game time of this frame
    float unscaledDelta = 0;  // the same without the scale
    double fixedTime = 0;     // game time that physics has reached
    int64_t frame = 0;        // number of the current frame
};

/// Short ways to the world's clock.
namespace Time {
float Now();
float Delta();
float UnscaledDelta();
double Real();
int64_t Frame();
float Scale();
void SetScale(float scale);
}  // namespace Time

}  // namespace Engine
