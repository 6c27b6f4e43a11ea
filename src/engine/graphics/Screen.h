#pragma once

#include <vector>

#include "engine/math/Rect.h"

namespace Engine {

/// Which way round the device is held.
enum class ScreenOrientation { Unknown, Landscape, LandscapeTurnedOver, Portrait, PortraitTurnedOver };

/// What the town is shown on, in pixels from the bottom left corner. The display keeps it up to date; tests without
/// one set what they need.
struct Screen {
    Vector2Int size{1366, 768};
    float dotsPerInch = 160;
    /// What no notch or rounded corner covers.
    RectInt safeArea{0, 0, 1366, 768};
    /// The notches and holes themselves.
    std::vector<RectInt> cutouts;
    ScreenOrientation orientation = ScreenOrientation::Landscape;

    bool IsLandscape() const { return size.x >= size.y; }

    static Screen& Get() {
        static Screen screen;
        return screen;
    }
    /// A screen without notches.
    void SetSize(Vector2Int newSize) {
        size = newSize;
        safeArea = {0, 0, newSize.x, newSize.y};
        cutouts.clear();
        orientation = IsLandscape() ? ScreenOrientation::Landscape : ScreenOrientation::Portrait;
    }
};

}  // namespace Engine
