#include "engine/tween/Ease.h"

#include <algorithm>
#include <cmath>

#include "engine/math/Numbers.h"

namespace Engine {
namespace {

enum Family { Sine, Quad, Cubic, Quart, Quint, Expo, Circ, Elastic, Back, Bounce };
enum Direction { In, Out, InOut };

float BounceOff(float t) {
    // Four parabolas, each a quarter as high as the one before.
    constexpr float kSteepness = 7.5625f, kWidth = 2.75f;
    if (t < 1 / kWidth) return kSteepness * t * t;
    const auto [center, floor] = t < 2 / kWidth      ? std::pair(1.5f, 0.75f)
                                 : t < 2.5f / kWidth ? std::pair(2.25f, 0.9375f)
                                                     : std::pair(2.625f, 0.984375f);
    t -= center / kWidth;
    return kSteepness * t * t + floor;
}

float EaseIn(Family family, float t, float parameter) {
    switch (family) {
        case Sine:
            return 1 - std::cos(t * kPi / 2);
        case Quad:
            return t * t;
        case Cubic:
            return t * t * t;
        case Quart:
            return t * t * t * t;
        case Quint:
            return t * t * t * t * t;
        case Expo:
            return std::exp2(10 * (t - 1));
        case Circ:
            return 1 - std::sqrt(1 - t * t);
        case Elastic: {
            const float swing = parameter > 0 ? parameter : 0.3f;
            return std::exp2(10 * (t - 1)) * std::cos((t - 1) * 2 * kPi / swing);
        }
        case Back: {
            const float reach = parameter > 0 ? parameter : 1.70158f;
            return t * t * ((reach + 1) * t - reach);
        }
        case Bounce:
            return 1 - BounceOff(1 - t);
    }
    return t;
}

}  // namespace

float GetEased(Ease ease, float share, float parameter) {
    if (!(share > 0)) return 0;
    if (share >= 1) return 1;
    if (ease == Ease::Linear || ease == Ease::Flash) return share;
    int number = static_cast<int>(ease);
    if (ease >= Ease::FlashIn && ease <= Ease::FlashInOut) {
        number += static_cast<int>(Ease::QuadIn) - static_cast<int>(Ease::FlashIn);
    } else if (ease < Ease::SineIn || ease > Ease::FlashInOut) {
        number = static_cast<int>(Ease::QuadOut);
    }
    number -= static_cast<int>(Ease::SineIn);

    const auto family = static_cast<Family>(number / 3);
    switch (number % 3) {
        case In:
            return EaseIn(family, share, parameter);
        case Out:
            return 1 - EaseIn(family, 1 - share, parameter);
        default:
            return share < 0.5f ? EaseIn(family, share * 2, parameter) / 2
                                : 1 - EaseIn(family, 2 - share * 2, parameter) / 2;
    }
}

}  // namespace Engine
