#pragma once

#include <vector>

#include "engine/graphics/Camera.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "menus/ContextMenuBase.h"

namespace Framework::Custom {

/// Where one button of a fan flies to, and how it looks while it can't be used.
struct RECORD ContextMenuModule {
    enum class TintUsage { Default = 0, Custom = 1 };
    /// When the fan opens to the other side.
    enum class FlipMode { Never = 0, IfOutsideScreen = 1, IfOnLeftSide = 2, IfOnRightSide = 3 };

    Ref<ContextMenuBase> interactionBase;
    // It is seen in the open fan when either is set.
    bool enabled = true, active = true;
    TintUsage disabledTintUsage = TintUsage::Default;
    Color disabledTint;
    /// From the middle of the fan.
    Vector3 position;
    /// How much of the way out it stays while the fan is closed: 0 to 1.
    float originOffset = 0;

    /// What sees it; the main camera where none is set.
    UNSAVED Ref<Camera> cam;
    UNSAVED bool flippedX = false;

    /// Makes it usable or not, and tints it.
    void Refresh(bool isActive, Color defaultDisabledTint);
    void Show(float distance, float duration, float delay);
    void Hide(float distance, float duration, float delay, float spin);
    bool ShouldBeFlipped(FlipMode mode);

private:
    void FindLooks();
    Vector3 GetOpenPlace() const { return {flippedX ? -position.x : position.x, position.y, position.z}; }
    Vector3 GetRestPlace(float distance) const;
    void KillOwnTweens();

    bool _looksFound = false;
    std::vector<Ref<SpriteRenderer>> _renderers;
    std::vector<Ref<Image>> _images;
    Tween _positionTweener, _rotationTweener, _scaleTweener;
};

}  // namespace Framework::Custom
