#pragma once

#include "engine/math/Rect.h"

namespace Engine {

/// What the town is shown on, in pixels from the bottom left corner. The display keeps it up to date; tests without
/// one set what they need.
struct Screen {
    Vector2Int size{1366, 768};
    float dotsPerInch = 160;
    /// What no notch or rounded corner covers.
    RectInt safeArea{0, 0, 1366, 768};

    bool IsLandscape() const { return size.x >= size.y; }

    static Screen& Get() {
        static Screen screen;
        return screen;
    }
    /// A screen without notches.
    void SetSize(Vector2Int newSize) {
        size = newSize;
        safeArea = {0, 0, newSize.x, newSize.y};
    }
};

}  // namespace Engine
