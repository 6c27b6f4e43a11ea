#pragma once

#include <array>

#include "engine/core/Transform.h"
#include "engine/math/Rect.h"

namespace Engine {

/// A transform with an extent, for everything on a canvas. Its corners hang on anchors, which are parts of the parent's
/// rectangle from 0 to 1; so a widget keeps its distance from an edge, or stretches, when the parent changes its size.
///
/// Anchors, pivot, size difference and anchored position are what is kept. The offsets and the local position follow
/// from them, and setting those changes what is kept: all are true at any time, in whatever order they were set.
class RectTransform final : public Transform {
public:
    DESIGNED Vector2 GetAnchorMin() const { return _anchorMin; }
    void SetAnchorMin(Vector2 anchor);
    DESIGNED Vector2 GetAnchorMax() const { return _anchorMax; }
    void SetAnchorMax(Vector2 anchor);
    /// The point that it turns about and that its position tells, from 0 to 1 over its rectangle.
    DESIGNED Vector2 GetPivot() const { return _pivot; }
    void SetPivot(Vector2 pivot);
    /// How much larger it is than the space between its anchors.
    DESIGNED Vector2 GetSizeDelta() const { return _sizeDelta; }
    void SetSizeDelta(Vector2 delta);
    /// From the anchors to the pivot. The anchors' own point lies between them as the pivot lies in the rectangle.
    DESIGNED Vector2 GetAnchoredPosition() const { return _anchoredPosition; }
    void SetAnchoredPosition(Vector2 position);
    /// The same with the depth.
    Vector3 GetAnchoredPosition3D() const { return {_anchoredPosition, GetLocalPosition().z}; }
    void SetAnchoredPosition3D(Vector3 position);
    /// From the lower anchor to the lower left corner, and from the upper anchor to the upper right one.
    Vector2 GetOffsetMin() const { return _anchoredPosition - _pivot * _sizeDelta; }
    void SetOffsetMin(Vector2 offset);
    Vector2 GetOffsetMax() const { return _anchoredPosition + (Vector2(1, 1) - _pivot) * _sizeDelta; }
    void SetOffsetMax(Vector2 offset);

    /// What it covers, in its own space: the pivot is the origin.
    const Rect& GetRect() const { return _rect; }
    float GetWidth() const { return _rect.width; }
    float GetHeight() const { return _rect.height; }
    /// Gives it a size whatever its anchors are; they stay.
    void SetWidth(float width) { SetSizeDelta({_sizeDelta.x + width - _rect.width, _sizeDelta.y}); }
    void SetHeight(float height) { SetSizeDelta({_sizeDelta.x, _sizeDelta.y + height - _rect.height}); }
    void SetSize(Vector2 size) { SetSizeDelta(_sizeDelta + size - _rect.Size()); }

    /// Bottom left, top left, top right, bottom right.
    std::array<Vector3, 4> GetWorldCorners() const;
    /// Whether the rectangle is seen at this place on the screen, in pixels.
    bool ContainsScreenPoint(Vector2 point) const;

    /// The parent where it has an extent too.
    RectTransform* GetParentRect() const { return _outer; }

protected:
    void OnMoved() override;

private:
    /// Finds the rectangle and the local position anew, here and below.
    void Arrange();
    /// Answers the space between the anchors.
    Vector2 FindAnchorPoint();

    Vector2 _anchorMin{0.5f, 0.5f}, _anchorMax{0.5f, 0.5f}, _pivot{0.5f, 0.5f};
    Vector2 _sizeDelta{100, 100}, _anchoredPosition;
    Rect _rect;
    Vector2 _anchorPoint;  // in the parent's space
    Transform* _knownParent = nullptr;
    RectTransform* _outer = nullptr;
    bool _isArranged = false, _isArranging = false;
};

}  // namespace Engine
