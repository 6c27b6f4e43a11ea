#pragma once

#include "engine/ui/LayoutController.h"

namespace Engine {

/// Which side follows the ratio. The numbers are stored.
enum class AspectFit { None = 0, HeightFollowsWidth = 1, WidthFollowsHeight = 2, InsideParent = 3, AroundParent = 4 };

/// Keeps a widget's width and height in one ratio, such as that of the picture it shows.
class AspectRatioFitter : public LayoutController {
public:
    AspectFit fit = AspectFit::None;

    /// Width by height.
    float aspectRatio = 1;

    void Arrange() override;
};

}  // namespace Engine
