#pragma once

#include <cstdint>

#include "engine/Marks.h"
#include "engine/tween/Ease.h"
#include "framework/Namespaces.h"

namespace Framework::ActionModules {

/// The shapes of a movement that designers choose from. The numbers are stored; an unknown one counts as Linear.
enum class EaseType : int32_t {
    EaseInOut = 0,
    EaseIn = 10,
    EaseOut = 20,
    BackInOut = 30,
    BackIn = 31,
    BackOut = 32,
    ElasticInOut = 40,
    ElasticIn = 41,
    ElasticOut = 42,
    BounceInOut = 50,
    BounceIn = 51,
    BounceOut = 52,
    Linear = 100,
};

/// How long an action module takes, and how it moves: forward after `inDelay`, back after `outDelay`.
struct RECORD ActionBasicProperty {
    float duration = 0;  // seconds
    float inDelay = 0;
    EaseType inEase = EaseType::EaseInOut;
    float outDelay = 0;
    EaseType outEase = EaseType::EaseInOut;

    ActionBasicProperty() = default;
    /// Without a delay for the way back it is the same one.
    ActionBasicProperty(float duration, float inDelay, float outDelay = -1)
        : duration(duration), inDelay(inDelay), outDelay(outDelay < 0 ? inDelay : outDelay) {}

    /// Any duration between the two.
    void SetRandomDuration(float min, float max);
    float GetTotalDuration() const { return duration + inDelay + outDelay; }
    Ease GetInEase() const { return GetEase(inEase); }
    Ease GetOutEase() const { return GetEase(outEase); }
    static Ease GetEase(EaseType type);

    /// Shortens it by so many seconds: first the wait, then the movement, then the wait at the other end.
    void CutExecuteDuration(float cut);
    void CutRevertDuration(float cut);
    /// Takes the cut from the value as far as that reaches, and answers what is left of the cut.
    static float Cut(float& value, float cut);
};

}  // namespace Framework::ActionModules
