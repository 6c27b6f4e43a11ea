#pragma once

#include "engine/core/Transform.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// Moves a mark over a printed calendar: by one cell for each new day on which a child comes here, however many days
/// have passed. After the last cell it begins anew.
class StaticCalendar : public Behaviour {
public:
    /// The cell that the mark goes to next.
    int32_t indexDay = 0;
    /// Day of the year on which it was moved last.
    int32_t lastDay = -1;
    /// The grid has `numberCols` times `numberLines` cells, and `numberLines` of them stand in a row.
    int32_t numberCols = 0, numberLines = 0;
    /// Width and height of a cell.
    float distanceToMoveMarkOnX = 0, distanceToMoveMarkOnY = 0;
    Ref<GameObject> mark;

    WIRED void UpdateMarkPosition();
    /// Only once a day.
    bool IsNewDay();
    void MoveMark();

    void OnStart() override { UpdateMarkPosition(); }
};

}  // namespace Framework::Custom
