#pragma once

#include "engine/ui/LayoutController.h"

namespace Engine {

/// Fills the part of its canvas that no notch or rounded corner of the screen covers. What stands on it hangs on its
/// edges. Its parent is the canvas itself, or something as large.
class SafeArea : public LayoutController {
public:
    void Arrange() override;
};

}  // namespace Engine
