#include "serializer/providers/GuillotinePacker.h"

#include <algorithm>
#include <cstdlib>

namespace FastSerializer {
namespace {

using Engine::RectInt;

/// Smaller is better.
int ScoreByHeuristic(int width, int height, const RectInt& free, FreeRectChoiceHeuristic choice) {
    const int area = free.width * free.height - width * height;
    const int leftWidth = std::abs(free.width - width), leftHeight = std::abs(free.height - height);
    switch (choice) {
        case FreeRectChoiceHeuristic::RectBestAreaFit:
            return area;
        case FreeRectChoiceHeuristic::RectBestShortSideFit:
            return std::min(leftWidth, leftHeight);
        case FreeRectChoiceHeuristic::RectBestLongSideFit:
            return std::max(leftWidth, leftHeight);
        case FreeRectChoiceHeuristic::RectWorstAreaFit:
            return -area;
        case FreeRectChoiceHeuristic::RectWorstShortSideFit:
            return -std::min(leftWidth, leftHeight);
        case FreeRectChoiceHeuristic::RectWorstLongSideFit:
            return -std::max(leftWidth, leftHeight);
    }
    return INT32_MAX;
}

bool SplitsHorizontally(int width, int height, const RectInt& free, GuillotineSplitHeuristic split) {
    const int leftWidth = free.width - width, leftHeight = free.height - height;
    switch (split) {
        case GuillotineSplitHeuristic::SplitShorterLeftoverAxis:
            return leftWidth <= leftHeight;
        case GuillotineSplitHeuristic::SplitLongerLeftoverAxis:
            return leftWidth > leftHeight;
        case GuillotineSplitHeuristic::SplitMinimizeArea:
            return width * leftHeight > leftWidth * height;
        case GuillotineSplitHeuristic::SplitMaximizeArea:
            return width * leftHeight <= leftWidth * height;
        case GuillotineSplitHeuristic::SplitShorterAxis:
            return free.width <= free.height;
        case GuillotineSplitHeuristic::SplitLongerAxis:
            return free.width > free.height;
    }
    return true;
}

}  // namespace

size_t GuillotinePacker::FindPositionForNewNode(int width, int height, FreeRectChoiceHeuristic choice) const {
    size_t best = FreeRectangles.size();
    int bestScore = INT32_MAX;
    for (size_t i = 0; i < FreeRectangles.size(); ++i) {
        const RectInt& free = FreeRectangles[i];
        if (free.width == width && free.height == height) return i;
        if (free.width < width || free.height < height) continue;
        const int score = ScoreByHeuristic(width, height, free, choice);
        if (score < bestScore) best = i, bestScore = score;
    }
    return best;
}

RectInt GuillotinePacker::Insert(int width, int height, FreeRectChoiceHeuristic choice,
                                 GuillotineSplitHeuristic split) {
    const size_t chosen = FindPositionForNewNode(width, height, choice);
    if (chosen == FreeRectangles.size()) return {};
    const RectInt free = FreeRectangles[chosen];
    const bool isHorizontal = SplitsHorizontally(width, height, free, split);
    const RectInt bottom{free.x, free.y + height, isHorizontal ? free.width : width, free.height - height};
    const RectInt right{free.x + width, free.y, free.width - width, isHorizontal ? height : free.height};
    for (const RectInt& rest : {bottom, right})
        if (rest.width > 0 && rest.height > 0) FreeRectangles.push_back(rest);
    FreeRectangles.erase(FreeRectangles.begin() + static_cast<ptrdiff_t>(chosen));
    return {free.x, free.y, width, height};
}

}  // namespace FastSerializer
