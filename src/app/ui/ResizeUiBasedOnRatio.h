#pragma once

#include "engine/ui/RectTransform.h"

namespace Framework::UI {

/// Makes a widget larger on longer screens.
class ResizeUiBasedOnRatio : public Behaviour {
public:
    // Width by height of the screens that get the minimum and the maximum.
    float minimumRation = 1, maximumRatio = 5;
    float minimumWidth = 0, maximumWidth = 0;
    float minimumHeight = 0, maximumHeight = 0;
    Ref<RectTransform> transformToScale;

    WIRED void ResizeElementWidth();
    WIRED void ResizeElementHeight();

private:
    /// Where the screen lies between the two, from 0 to 1.
    float GetShare(float ratio) const;
};

}  // namespace Framework::UI
