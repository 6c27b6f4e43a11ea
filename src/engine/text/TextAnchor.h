#pragma once

#include "engine/math/Vector.h"
#include "engine/text/TextLayout.h"

namespace Engine {

/// One of nine places: where a text stands in its box, or which point of it stands where the object is. The numbers are
/// stored.
enum class TextAnchor {
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight
};

/// From 0 to 1, from left to right and from the bottom up.
constexpr Vector2 GetAnchorPoint(TextAnchor anchor) {
    const int place = static_cast<int>(anchor);
    return {place % 3 * 0.5f, 1 - place / 3 * 0.5f};
}
constexpr TextAlignment GetAlignment(TextAnchor anchor) {
    return static_cast<TextAlignment>(static_cast<int>(anchor) % 3);
}

}  // namespace Engine
