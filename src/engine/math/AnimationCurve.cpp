#include "engine/math/AnimationCurve.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/math/Numbers.h"

namespace Engine {
namespace {

bool UsesWeight(const Keyframe& key, WeightedMode side) {
    return (static_cast<int>(key.weightedMode) & static_cast<int>(side)) != 0;
}

float Bezier(float a, float b, float c, float d, float t) {
    const float s = 1 - t;
    return s * s * s * a + 3 * s * s * t * b + 3 * s * t * t * c + t * t * t * d;
}

/// With weights, time itself runs along a curve: finds the place where it has reached the given share.
float PlaceOfTime(float share, float outWeight, float inWeight) {
    float low = 0, high = 1;
    for (int step = 0; step < 24; ++step) {
        const float middle = (low + high) / 2;
        (Bezier(0, outWeight, 1 - inWeight, 1, middle) < share ? low : high) = middle;
    }
    return (low + high) / 2;
}

float Between(const Keyframe& a, const Keyframe& b, float time) {
    const float length = b.time - a.time;
    if (std::isinf(a.outTangent) || std::isinf(b.inTangent)) return a.value;
    float share = (time - a.time) / length;
    const bool weightedOut = UsesWeight(a, WeightedMode::Out), weightedIn = UsesWeight(b, WeightedMode::In);
    const float outWeight = weightedOut ? Clamp01(a.outWeight) : 1.0f / 3;
    const float inWeight = weightedIn ? Clamp01(b.inWeight) : 1.0f / 3;
    if (weightedOut || weightedIn) share = PlaceOfTime(share, outWeight, inWeight);
    return Bezier(a.value, a.value + a.outTangent * length * outWeight, b.value - b.inTangent * length * inWeight,
                  b.value, share);
}

float Wrap(WrapMode mode, float time, float first, float last) {
    switch (mode) {
        case WrapMode::Loop:
            return first + Repeat(time - first, last - first);
        case WrapMode::PingPong:
            return first + PingPong(time - first, last - first);
        default:
            return std::clamp(time, first, last);
    }
}

bool IsEarlier(float time, const Keyframe& key) { return time < key.time; }

}  // namespace

AnimationCurve AnimationCurve::Linear(float startTime, float startValue, float endTime, float endValue) {
    const float slope = endTime == startTime ? 0 : (endValue - startValue) / (endTime - startTime);
    return {{{startTime, startValue, slope, slope}, {endTime, endValue, slope, slope}}};
}

AnimationCurve AnimationCurve::EaseInOut(float startTime, float startValue, float endTime, float endValue) {
    return {{{startTime, startValue}, {endTime, endValue}}};
}

int AnimationCurve::AddKey(const Keyframe& key) {
    const auto place = std::upper_bound(keys.begin(), keys.end(), key.time, IsEarlier);
    const int index = static_cast<int>(place - keys.begin());
    keys.insert(place, key);
    return index;
}

void AnimationCurve::OnAfterDeserialize() {
    std::stable_sort(keys.begin(), keys.end(), [](const Keyframe& a, const Keyframe& b) { return a.time < b.time; });
}

float AnimationCurve::Evaluate(float time) const {
    if (keys.empty()) return 0;
    const float first = keys.front().time, last = keys.back().time;
    if (time < first) time = Wrap(before, time, first, last);
    if (time > last) time = Wrap(after, time, first, last);
    const auto next = std::upper_bound(keys.begin(), keys.end(), time, IsEarlier);
    if (next == keys.begin()) return keys.front().value;
    if (next == keys.end()) return keys.back().value;
    return Between(*(next - 1), *next, time);
}

bool AnimationCurve::Parse(std::string_view text) {
    keys.clear();
    const char *at = text.data(), *end = at + text.size();
    auto take = [&](float& number) {
        while (at != end && *at == ' ') ++at;
        const auto [rest, error] = std::from_chars(at, end, number);
        at = rest;
        return error == std::errc();
    };
    Keyframe key;
    while (take(key.time) && take(key.value)) {
        keys.push_back(key);
        if (at == end) return true;
        if (*at++ != ',') return false;
    }
    return false;
}

}  // namespace Engine
