#pragma once

#include <cstdint>

#include "engine/math/Color.h"
#include "engine/math/Quaternion.h"
#include "engine/math/Rect.h"
#include "engine/math/Vector.h"

namespace FastSerializer {

/// 96 bits of whole number with a scale and a sign, as sibling apps may save it. Kept, never computed with.
struct Decimal {
    uint32_t low = 0, middle = 0, high = 0, flags = 0;
    bool operator==(const Decimal&) const = default;
};

}  // namespace FastSerializer

/// The plain values that have a field form of their own: X(name in the operations, type).
#define FOR_EACH_FIELD_KIND(X)          \
    X(Bool, bool)                       \
    X(Byte, uint8_t)                    \
    X(SByte, int8_t)                    \
    X(Char, char16_t)                   \
    X(Short, int16_t)                   \
    X(UShort, uint16_t)                 \
    X(Int, int32_t)                     \
    X(UInt, uint32_t)                   \
    X(Long, int64_t)                    \
    X(ULong, uint64_t)                  \
    X(Float, float)                     \
    X(Double, double)                   \
    X(Decimal, FastSerializer::Decimal) \
    X(Vector2, Engine::Vector2)         \
    X(Vector2Int, Engine::Vector2Int)   \
    X(Vector3, Engine::Vector3)         \
    X(Vector3Int, Engine::Vector3Int)   \
    X(Vector4, Engine::Vector4)         \
    X(Quaternion, Engine::Quaternion)   \
    X(Rect, Engine::Rect)               \
    X(RectInt, Engine::RectInt)         \
    X(Color, Engine::Color)             \
    X(Color32, Engine::Color32)
