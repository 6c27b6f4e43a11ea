#include "engine/animation/AnimationClip.h"

namespace Engine {

float AnimationTrack::Evaluate(float time, bool leaps) const {
    if (!leaps) return curve.Evaluate(time);
    float value = curve.IsEmpty() ? 0 : curve.keys.front().value;
    for (const Keyframe& key : curve.keys)
        if (key.time <= time) value = key.value;
    return value;
}

}  // namespace Engine
