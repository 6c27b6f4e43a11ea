#include "engine/animation/AnimationClip.h"

namespace Engine {
namespace {

/// The last key that the time has reached; before the first one, that one. None without keys.
template <class Key>
const Key* FindLast(const std::vector<Key>& keys, float time) {
    const Key* last = keys.empty() ? nullptr : &keys.front();
    for (const Key& key : keys)
        if (key.time <= time) last = &key;
    return last;
}

}  // namespace

AnimatedValue AnimationTrack::Evaluate(float time, bool leaps) const {
    if (const AnimationFrame* frame = FindLast(frames, time)) return {0, frame->sprite};
    if (!leaps) return {curve.Evaluate(time), {}};
    const Keyframe* key = FindLast(curve.keys, time);
    return {key ? key->value : 0, {}};
}

}  // namespace Engine
