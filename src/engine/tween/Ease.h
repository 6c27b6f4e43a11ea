#pragma once

#include <cstdint>

namespace Engine {

/// The shape of a movement: `In` sets off gently, `Out` arrives gently, `InOut` does both. Content stores the numbers;
/// an unknown one counts as QuadOut, which is also what a tween takes when nothing is said.
enum class Ease : int32_t {
    Linear = 1,
    SineIn,
    SineOut,
    SineInOut,
    QuadIn,
    QuadOut,
    QuadInOut,
    CubicIn,
    CubicOut,
    CubicInOut,
    QuartIn,
    QuartOut,
    QuartInOut,
    QuintIn,
    QuintOut,
    QuintInOut,
    ExpoIn,
    ExpoOut,
    ExpoInOut,
    CircIn,
    CircOut,
    CircInOut,
    ElasticIn,  // swings like a rubber band
    ElasticOut,
    ElasticInOut,
    BackIn,  // draws back first, or shoots a little beyond
    BackOut,
    BackInOut,
    BounceIn,  // like a ball on the floor
    BounceOut,
    BounceInOut,
    Flash,  // dashes there: as Linear, and with a direction as Quad
    FlashIn,
    FlashOut,
    FlashInOut,
};

/// How far a movement has come after this share of its time: exactly 0 and 1 at the ends, and for some eases beyond
/// them in between. The parameter is the length of one swing for Elastic (usually 0.3 of the whole) and how far Back
/// shoots beyond (usually 1.70158, which is a tenth of the way); 0 takes the usual one.
float GetEased(Ease ease, float share, float parameter = 0);

}  // namespace Engine
