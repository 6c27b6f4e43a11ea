/*
 * Small helpers that round values, compare colours by their rounded channels, time a call with a
 * steady clock, and run a callback frame by frame until a condition fails.
 */
#include "framework/extensions/ValueExtensions.h"

#include "engine/math/Numbers.h"
#include "framework/core/Debug.h"

namespace Framework::Extensions {

float Simplify(float f, int decimals) { return RoundToDecimals(f, decimals); }
Vector2 Simplify(Vector2 vector, int decimals) { return {Simplify(vector.x, decimals), Simplify(vector.y, decimals)}; }
Vector3 Simplify(Vector3 vector, int decimals) {
    return {Simplify(vector.x, decimals), Simplify(vector.y, decimals), Simplify(vector.z, decimals)};
}

bool Compare(Color a, Color b) {
    // Both sides are rounded before they are compared, so 0.126 and 0.134 match as 0.13, while
    // 0.124 and 0.126 differ as 0.12 and 0.13.
    return Simplify(a.r) == Simplify(b.r) && Simplify(a.g) == Simplify(b.g) && Simplify(a.b) == Simplify(b.b) &&
           Simplify(a.a) == Simplify(b.a);
}

std::chrono::duration<double> MeasureTime(const std::function<void()>& method) {
    const auto start = std::chrono::steady_clock::now();
    method();
    return std::chrono::steady_clock::now() - start;
}

std::chrono::duration<double> MeasureTime(const std::function<void()>& method, std::string_view message,
                                          const Object* context) {
    const std::chrono::duration<double> time = MeasureTime(method);
    const std::string intro = message.empty() ? "" : std::string(message) + "  ";
    Debug::LogInfo(intro + "Elapsed miliseconds: " + Engine::ToText(time.count() * 1000), context);
    return time;
}

Routine ExecuteWhile(std::function<bool()> shouldExecute, std::function<void()> executeCallback,
                     std::function<void()> endCallback) {
    // The condition is asked right after each call, in the same frame. If it fails at once, there
    // is one call, no waiting, and the end callback follows immediately.
    executeCallback();
    while (shouldExecute()) {
        co_await NextFrame{};
        executeCallback();
    }
    if (endCallback) endCallback();
}

}  // namespace Framework::Extensions
