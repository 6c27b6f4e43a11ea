#pragma once

#include "engine/content/Guid.h"
#include "engine/ui/RectTransform.h"

namespace Framework::Custom {

/// Where a widget stands without and with a banner at the upper edge.
struct RECORD MovableUIInfo {
    // Keeps the place that it has.
    bool ignoreXPos = true;
    bool ignoreYPos = false;
    Vector3 defaultPosition{-20, -50, 0};
    Vector3 prefferedPosition{-20, -145, 0};
    Vector3 defaultScale{0.9f, 0.9f, 0.9f};
    Vector3 prefferedScale{0.9f, 0.9f, 0.9f};
};

struct RECORD MovableUI {
    Ref<RectTransform> rectTransform;
    MovableUIInfo movableUIInfo;
};

/// One in a scene that comes and goes.
struct RECORD MovableUIOtherScene {
    GuidReference gameObjectRef;
    MovableUIInfo movableUIInfo;

    /// None while that scene is not there.
    RectTransform* GetRectTransform() const;
};

/// Makes room for a banner: a black band lies behind it, and the menus move down.
class BlackBorderUiBehaviour : public Behaviour {
public:
    /// The band.
    Ref<GameObject> blackBorderHolder;
    Ref<RectTransform> mainMenuHolder;
    MovableUIInfo movableUIMainMenuInfo;
    std::vector<MovableUI> toMoveUIRectTransforms;
    std::vector<MovableUIOtherScene> toMoveUIOtherSceneRectTransforms;

    void SetBannerVisible(bool visible);
    /// A room may have brought widgets along.
    void RefreshLayout();

private:
    void ApplyCurrentLayout();

    std::optional<bool> _lastBannerVisibility;  // nothing before the first time
};

}  // namespace Framework::Custom
