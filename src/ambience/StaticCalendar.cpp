#include "ambience/StaticCalendar.h"

#include "engine/device/Device.h"

namespace Framework::Custom {

void StaticCalendar::UpdateMarkPosition() {
    if (IsNewDay()) MoveMark();
}

bool StaticCalendar::IsNewDay() {
    const int day = Device::Get().GetTime().GetDayOfYear();
    return std::exchange(lastDay, day) != day;
}

void StaticCalendar::MoveMark() {
    const int cells = numberCols * numberLines;
    if (cells <= 0) return;
    const int cell = indexDay % cells;
    if (mark)
        mark->GetTransform().SetLocalPosition({static_cast<float>(cell % numberLines) * distanceToMoveMarkOnX,
                                               -static_cast<float>(cell / numberLines) * distanceToMoveMarkOnY, 0});
    indexDay = (cell + 1) % cells;
}

}  // namespace Framework::Custom
