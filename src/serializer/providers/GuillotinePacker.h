#pragma once

#include <vector>

#include "engine/math/Rect.h"

namespace FastSerializer {

enum class FreeRectChoiceHeuristic : uint8_t {
    RectBestAreaFit,
    RectBestShortSideFit,
    RectBestLongSideFit,
    RectWorstAreaFit,
    RectWorstShortSideFit,
    RectWorstLongSideFit
};

enum class GuillotineSplitHeuristic {
    SplitShorterLeftoverAxis,
    SplitLongerLeftoverAxis,
    SplitMinimizeArea,
    SplitMaximizeArea,
    SplitShorterAxis,
    SplitLongerAxis
};

/// Finds places for rectangles on a page by cutting the free ones in two, again and again.
class GuillotinePacker {
public:
    std::vector<Engine::RectInt> FreeRectangles;

    GuillotinePacker(int width, int height) : FreeRectangles{{0, 0, width, height}} {}

    /// The place for a rectangle; one of height 0 where none is free.
    Engine::RectInt Insert(int width, int height, FreeRectChoiceHeuristic choice, GuillotineSplitHeuristic split);

private:
    /// The index of the chosen free rectangle, or their number.
    size_t FindPositionForNewNode(int width, int height, FreeRectChoiceHeuristic choice) const;
};

}  // namespace FastSerializer
