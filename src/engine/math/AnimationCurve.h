#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/Marks.h"

namespace Engine {

/// Which sides of a key use their weight; the others pull with a third of the way to the next key.
enum class WeightedMode : int32_t { None = 0, In = 1, Out = 2, Both = 3 };

struct RECORD Keyframe {
    float time = 0, value = 0;
    /// Rise per second on the way in and out. An infinite one holds the earlier value until the later key.
    float inTangent = 0, outTangent = 0;
    float inWeight = 1.0f / 3, outWeight = 1.0f / 3;
    WeightedMode weightedMode = WeightedMode::None;
};

/// How a curve goes on beyond its keys. Once and Default hold the end value like ClampForever. The numbers are stored.
enum class WrapMode : int32_t { Default = 0, Once = 1, Loop = 2, PingPong = 4, ClampForever = 8 };

/// A smooth value over time through keys that designers set: the shape of a movement, a light's falloff.
struct RECORD AnimationCurve {
    /// In order of time. Values and tangents may be changed in place; AddKey keeps the order.
    std::vector<Keyframe> keys;
    WrapMode before = WrapMode::ClampForever;
    WrapMode after = WrapMode::ClampForever;

    static AnimationCurve Linear(float startTime = 0, float startValue = 0, float endTime = 1, float endValue = 1);
    static AnimationCurve EaseInOut(float startTime = 0, float startValue = 0, float endTime = 1, float endValue = 1);

    bool IsEmpty() const { return keys.empty(); }
    /// Puts the key in its place, behind those of the same time, and returns its index.
    int AddKey(const Keyframe& key);
    /// 0 without keys.
    float Evaluate(float time) const;

    /// Content may list the keys in any order, or write the curve as a text of times and values: "0 1, 0.5 1.2, 1 1"
    /// rises and falls softly.
    void OnAfterDeserialize();
    bool Parse(std::string_view text);
};

}  // namespace Engine
