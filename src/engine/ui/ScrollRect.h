#pragma once

#include "engine/core/Component.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/RectTransform.h"

namespace Engine {

/// A window onto content that may be larger. What is below shows only inside its rectangle; a finger drags the content,
/// which runs on for a while and springs back from its ends. Widgets inside that handle drags themselves can pass them
/// on by calling the operations here.
class ScrollRect : public Behaviour, public IDragHandler {
public:
    /// A widget below; its anchored position may be read and written at any time.
    Ref<RectTransform> content;
    bool scrollsHorizontally = true, scrollsVertically = true;
    /// Off: the content stops where the finger lets go.
    bool hasInertia = true;
    /// How much of its speed is left after a second.
    float keptSpeed = 0.1f;
    /// Seconds after which it has sprung back from beyond an end, nearly.
    float springTime = 0.3f;

    RectTransform& GetRectTransform() const;
    bool IsDragging() const { return _isDragging; }
    void StopMovement() { _velocity = {}; }

    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;

    void OnLateUpdate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    /// What the content would have to move by to leave no gap at any edge.
    Vector2 FindGap(Vector2 shift) const;
    /// A place on the screen in the space of this widget.
    Vector2 ToOwnSpace(Vector2 screenPoint) const;

    bool _isDragging = false;
    int _finger = 0;  // the one that it follows; others are ignored meanwhile
    Vector2 _dragStart, _contentStart;
    Vector2 _velocity, _before;  // canvas units a second; where the content was in the last frame
};

}  // namespace Engine
