#pragma once

#include "engine/ui/LayoutController.h"
#include "framework/Namespaces.h"

namespace Framework::UI {

/// Keeps a widget at a distance from the left or right edge of its parent, or from a notch of the screen that reaches in
/// there right beside it. Notches above and below it don't count.
class SafeAreaPivot : public LayoutController {
public:
    enum class PivotDirection { AnchorRight = 0, AnchorLeft = 1 };
    PivotDirection _pivotDirection = PivotDirection::AnchorRight;
    float _distance = 0;

    void Arrange() override { UpdatePos(); }
    void UpdatePos();
};

}  // namespace Framework::UI
