#pragma once

#include <cstdint>

#include "engine/math/Vector.h"
#include "framework/Namespaces.h"

namespace Framework::Core {

class IInput;

// What touchable things tell about a finger. Positions are in the world; the index counts the fingers of the frame.

struct DownInputData {
    Vector2 worldPosition;
    int32_t pointerIndex = 0;
    IInput* target = nullptr;
};

struct HoldInputData {
    Vector2 worldPosition;
    int32_t pointerIndex = 0;
    IInput* target = nullptr;
};

struct DragInputData {
    Vector2 worldPosition;
    Vector2 worldDelta;  // since the last move that counted
    int32_t pointerIndex = 0;
    IInput* target = nullptr;
};

struct UpInputData {
    Vector2 worldPosition;
    int32_t pointerIndex = 0;
    bool isTap = false;
    bool discarded = false;  // the finger did not lift: it was taken away
    IInput* target = nullptr;
};

}  // namespace Framework::Core
