#pragma once

#include "engine/math/Numbers.h"
#include "engine/ui/Canvas.h"

/// Places widgets by the edges of their parents, whatever the anchors and pivots of both are.
namespace Engine::RectLayout {

/// A widget's anchors. They lie on its parent: what is beyond 0 or 1 is cut off.
struct MinMax {
    Vector2 min, max;

    constexpr MinMax(float minX, float minY, float maxX, float maxY)
        : min(Clamp01(minX), Clamp01(minY)), max(Clamp01(maxX), Clamp01(maxY)) {}
    constexpr MinMax(Vector2 min, Vector2 max) : MinMax(min.x, min.y, max.x, max.y) {}
    constexpr bool operator==(const MinMax&) const = default;
};

/// Where a widget hangs from top to bottom, then from left to right.
namespace Anchors {
inline constexpr MinMax TopLeft(0, 1, 0, 1), TopCenter(0.5f, 1, 0.5f, 1), TopRight(1, 1, 1, 1), TopStretch(0, 1, 1, 1);
inline constexpr MinMax MiddleLeft(0, 0.5f, 0, 0.5f), MiddleCenter(0.5f, 0.5f, 0.5f, 0.5f),
    MiddleRight(1, 0.5f, 1, 0.5f), MiddleStretch(0, 0.5f, 1, 0.5f);
inline constexpr MinMax BottomLeft(0, 0, 0, 0), BottomCenter(0.5f, 0, 0.5f, 0), BottomRight(1, 0, 1, 0),
    BottomStretch(0, 0, 1, 0);
inline constexpr MinMax StretchLeft(0, 0, 0, 1), StretchCenter(0.5f, 0, 0.5f, 1), StretchRight(1, 0, 1, 1),
    StretchStretch(0, 0, 1, 1);
inline constexpr MinMax TrueCenter = MiddleCenter, TrueStretch = StretchStretch;
}  // namespace Anchors

/// The object's transform where it has an extent, or none.
RectTransform* RT(const GameObject* object);
RectTransform* RT(const Component* component);

MinMax GetAnchors(const RectTransform& rect);
void SetAnchors(RectTransform& rect, const MinMax& anchors);

// Spaces --------------------------------------------------------------------------------------------------------------
// In the parent's space a point counts from the parent's lower left corner, in the anchors' space it is a part of the
// parent from 0 to 1, and in the child's space it counts from where the anchored position does.

Vector2 AnchorToParentSpace(const RectTransform& rect, Vector2 point);
/// 0 where the parent has no extent.
Vector2 ParentToAnchorSpace(const RectTransform& rect, Vector2 point);
Vector2 ParentToChildSpace(const RectTransform& rect, Vector2 point);
Vector2 ChildToParentSpace(const RectTransform& rect, Vector2 point);

/// The middle between two anchors.
Vector2 AnchorOrigin(const MinMax& anchor);
Vector2 AnchorOrigin(const RectTransform& rect);
/// The same in the parent's space.
Vector2 AnchorOriginParent(const RectTransform& rect);

// One edge, while the opposite one stays ------------------------------------------------------------------------------

/// An edge's offset from its anchor, and the anchored position along the edge.
Vector2 GetLeft(const RectTransform& rect);
Vector2 GetRight(const RectTransform& rect);
Vector2 GetTop(const RectTransform& rect);
Vector2 GetBottom(const RectTransform& rect);

/// From the same edge of the parent, to the right or up.
void SetLeft(RectTransform& rect, float left);
void SetRight(RectTransform& rect, float right);
void SetTop(RectTransform& rect, float top);
void SetBottom(RectTransform& rect, float bottom);

/// From the same edge of the parent, inwards.
void Left(RectTransform& rect, float left);
void Right(RectTransform& rect, float right);
void Top(RectTransform& rect, float top);
void Bottom(RectTransform& rect, float bottom);

/// From an anchor on the parent, to the right or up.
void SetLeftFrom(RectTransform& rect, const MinMax& anchor, float left);
void SetRightFrom(RectTransform& rect, const MinMax& anchor, float right);
void SetTopFrom(RectTransform& rect, const MinMax& anchor, float top);
void SetBottomFrom(RectTransform& rect, const MinMax& anchor, float bottom);

/// Gives an edge an offset that counts from the anchored position.
void SetRelativeLeft(RectTransform& rect, float left);
void SetRelativeRight(RectTransform& rect, float right);
void SetRelativeTop(RectTransform& rect, float top);
void SetRelativeBottom(RectTransform& rect, float bottom);

// The whole widget, which keeps its size ------------------------------------------------------------------------------

/// Puts the pivot at a distance from an edge of the parent, inwards.
void MoveLeft(RectTransform& rect, float left);
void MoveRight(RectTransform& rect, float right);
void MoveTop(RectTransform& rect, float top);
void MoveBottom(RectTransform& rect, float bottom);
/// From the parent's lower left corner.
void Move(RectTransform& rect, Vector2 point);
/// From the middle of an anchor on the parent.
void MoveFrom(RectTransform& rect, const MinMax& anchor, Vector2 point);

/// Puts the widget inside the parent, with its own edge at a distance from the parent's.
void MoveLeftInside(RectTransform& rect, float left);
void MoveRightInside(RectTransform& rect, float right);
void MoveTopInside(RectTransform& rect, float top);
void MoveBottomInside(RectTransform& rect, float bottom);
void MoveInside(RectTransform& rect, Vector2 point);

/// Puts the widget beside the parent. The distance counts inwards here, too: a negative one leaves a gap.
void MoveLeftOutside(RectTransform& rect, float left);
void MoveRightOutside(RectTransform& rect, float right);
void MoveTopOutside(RectTransform& rect, float top);
void MoveBottomOutside(RectTransform& rect, float bottom);
void MoveOutside(RectTransform& rect, Vector2 point);

/// The anchored position that the widget would get.
Vector2 GetMoveRight(const RectTransform& rect, float right);
Vector2 GetMoveRightInside(const RectTransform& rect, float right);

// On the screen -------------------------------------------------------------------------------------------------------

/// From the upper left corner, with y growing downwards.
Rect GetWorldRect(const RectTransform& rect);
/// The same in the widget's own units.
Rect GetCanvasRect(const RectTransform& rect);
/// What the widget covers of the screen, in pixels from the lower left corner.
Rect GetPixelRect(const RectTransform& rect, const Canvas& canvas);
/// The canvas that all others above belong to, or none.
Canvas* GetRootCanvas(const Component& component);

}  // namespace Engine::RectLayout
