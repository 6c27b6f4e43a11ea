#pragma once

#include "engine/ui/RectTransform.h"
#include "framework/Namespaces.h"

namespace Framework::UI {

/// Holds the canvas of the automatic test mode. There is one, in development builds only.
class AutoTest : public Behaviour {
public:
    static inline Ref<AutoTest> instance;

    void OnCreate() override;
};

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

/// How much each colour of a palette counts.
class PaletteColorizerHelper : public Behaviour {
public:
    struct RECORD Index {
        float percent = 0;
    };
    std::vector<Index> indexes;
};

}  // namespace Framework::UI
