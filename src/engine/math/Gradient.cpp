#include "engine/math/Gradient.h"

#include <algorithm>

#include "engine/math/Numbers.h"

namespace Engine {
namespace {

template <class Key>
void SortByTime(std::vector<Key>& keys) {
    std::stable_sort(keys.begin(), keys.end(), [](const Key& a, const Key& b) { return a.time < b.time; });
}

template <class Key, class Value>
Value ValueAt(const std::vector<Key>& keys, Value Key::*value, float time, Value none) {
    if (keys.empty()) return none;
    const auto next =
        std::upper_bound(keys.begin(), keys.end(), time, [](float time, const Key& key) { return time < key.time; });
    if (next == keys.begin()) return keys.front().*value;
    if (next == keys.end()) return keys.back().*value;
    const Key& last = *(next - 1);
    return Lerp(last.*value, (*next).*value, (time - last.time) / (next->time - last.time));
}

}  // namespace

Gradient::Gradient(std::vector<GradientColorKey> colors, std::vector<GradientAlphaKey> alphas)
    : colorKeys(std::move(colors)), alphaKeys(std::move(alphas)) {
    OnAfterDeserialize();
}

void Gradient::OnAfterDeserialize() {
    SortByTime(colorKeys);
    SortByTime(alphaKeys);
}

Color Gradient::Evaluate(float time) const {
    return ValueAt(colorKeys, &GradientColorKey::color, time, Color::white)
        .WithAlpha(ValueAt(alphaKeys, &GradientAlphaKey::alpha, time, 1.0f));
}

}  // namespace Engine
