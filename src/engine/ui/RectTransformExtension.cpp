#include "engine/ui/RectTransformExtension.h"

#include "engine/graphics/Camera.h"

namespace Engine {
namespace {

Vector2 GetParentSize(const RectTransform& rect) {
    const RectTransform* parent = rect.GetParentRect();
    return parent ? parent->GetRect().Size() : Vector2();
}

Vector2 DivideOrZero(Vector2 a, Vector2 b) { return {b.x == 0 ? 0 : a.x / b.x, b.y == 0 ? 0 : a.y / b.y}; }

}  // namespace

RectTransform* RectLayout::RT(const GameObject* object) { return object ? RT(&object->GetTransform()) : nullptr; }
RectTransform* RectLayout::RT(const Component* component) {
    return component ? Cast<RectTransform>(&component->GetTransform()) : nullptr;
}

RectLayout::MinMax RectLayout::GetAnchors(const RectTransform& rect) {
    return {rect.GetAnchorMin(), rect.GetAnchorMax()};
}
void RectLayout::SetAnchors(RectTransform& rect, const MinMax& anchors) {
    rect.SetAnchorMin(anchors.min);
    rect.SetAnchorMax(anchors.max);
}

// Spaces --------------------------------------------------------------------------------------------------------------

Vector2 RectLayout::AnchorToParentSpace(const RectTransform& rect, Vector2 point) {
    return GetParentSize(rect) * point;
}
Vector2 RectLayout::ParentToAnchorSpace(const RectTransform& rect, Vector2 point) {
    return DivideOrZero(point, GetParentSize(rect));
}
Vector2 RectLayout::ParentToChildSpace(const RectTransform& rect, Vector2 point) {
    return point - ChildToParentSpace(rect, {});
}
Vector2 RectLayout::ChildToParentSpace(const RectTransform& rect, Vector2 point) {
    const Vector2 low = rect.GetAnchorMin(), high = rect.GetAnchorMax();
    return AnchorToParentSpace(rect, low + (high - low) * rect.GetPivot()) + point;
}

Vector2 RectLayout::AnchorOrigin(const MinMax& anchor) { return (anchor.min + anchor.max) / 2; }
Vector2 RectLayout::AnchorOrigin(const RectTransform& rect) { return AnchorOrigin(GetAnchors(rect)); }
Vector2 RectLayout::AnchorOriginParent(const RectTransform& rect) {
    return AnchorToParentSpace(rect, AnchorOrigin(rect));
}

// One edge ------------------------------------------------------------------------------------------------------------

Vector2 RectLayout::GetLeft(const RectTransform& rect) { return {rect.GetOffsetMin().x, rect.GetAnchoredPosition().y}; }
Vector2 RectLayout::GetRight(const RectTransform& rect) {
    return {rect.GetOffsetMax().x, rect.GetAnchoredPosition().y};
}
Vector2 RectLayout::GetTop(const RectTransform& rect) { return {rect.GetAnchoredPosition().x, rect.GetOffsetMax().y}; }
Vector2 RectLayout::GetBottom(const RectTransform& rect) {
    return {rect.GetAnchoredPosition().x, rect.GetOffsetMin().y};
}

void RectLayout::SetLeft(RectTransform& rect, float left) { SetLeftFrom(rect, Anchors::TrueStretch, left); }
void RectLayout::SetRight(RectTransform& rect, float right) { SetRightFrom(rect, Anchors::TrueStretch, right); }
void RectLayout::SetTop(RectTransform& rect, float top) { SetTopFrom(rect, Anchors::TrueStretch, top); }
void RectLayout::SetBottom(RectTransform& rect, float bottom) { SetBottomFrom(rect, Anchors::TrueStretch, bottom); }

void RectLayout::Left(RectTransform& rect, float left) { SetLeft(rect, left); }
void RectLayout::Right(RectTransform& rect, float right) { SetRight(rect, -right); }
void RectLayout::Top(RectTransform& rect, float top) { SetTop(rect, -top); }
void RectLayout::Bottom(RectTransform& rect, float bottom) { SetBottom(rect, bottom); }

void RectLayout::SetLeftFrom(RectTransform& rect, const MinMax& anchor, float left) {
    const Vector2 way = AnchorToParentSpace(rect, anchor.min - rect.GetAnchorMin());
    rect.SetOffsetMin({way.x + left, rect.GetOffsetMin().y});
}
void RectLayout::SetRightFrom(RectTransform& rect, const MinMax& anchor, float right) {
    const Vector2 way = AnchorToParentSpace(rect, anchor.max - rect.GetAnchorMax());
    rect.SetOffsetMax({way.x + right, rect.GetOffsetMax().y});
}
void RectLayout::SetTopFrom(RectTransform& rect, const MinMax& anchor, float top) {
    const Vector2 way = AnchorToParentSpace(rect, anchor.max - rect.GetAnchorMax());
    rect.SetOffsetMax({rect.GetOffsetMax().x, way.y + top});
}
void RectLayout::SetBottomFrom(RectTransform& rect, const MinMax& anchor, float bottom) {
    const Vector2 way = AnchorToParentSpace(rect, anchor.min - rect.GetAnchorMin());
    rect.SetOffsetMin({rect.GetOffsetMin().x, way.y + bottom});
}

void RectLayout::SetRelativeLeft(RectTransform& rect, float left) {
    rect.SetOffsetMin({rect.GetAnchoredPosition().x + left, rect.GetOffsetMin().y});
}
void RectLayout::SetRelativeRight(RectTransform& rect, float right) {
    rect.SetOffsetMax({rect.GetAnchoredPosition().x + right, rect.GetOffsetMax().y});
}
void RectLayout::SetRelativeTop(RectTransform& rect, float top) {
    rect.SetOffsetMax({rect.GetOffsetMax().x, rect.GetAnchoredPosition().y + top});
}
void RectLayout::SetRelativeBottom(RectTransform& rect, float bottom) {
    rect.SetOffsetMin({rect.GetOffsetMin().x, rect.GetAnchoredPosition().y + bottom});
}

// The whole widget ----------------------------------------------------------------------------------------------------

void RectLayout::MoveLeft(RectTransform& rect, float left) {
    rect.SetAnchoredPosition({ParentToChildSpace(rect, {left, 0}).x, rect.GetAnchoredPosition().y});
}
void RectLayout::MoveRight(RectTransform& rect, float right) { rect.SetAnchoredPosition(GetMoveRight(rect, right)); }
void RectLayout::MoveTop(RectTransform& rect, float top) { MoveBottom(rect, GetParentSize(rect).y - top); }
void RectLayout::MoveBottom(RectTransform& rect, float bottom) {
    rect.SetAnchoredPosition({rect.GetAnchoredPosition().x, ParentToChildSpace(rect, {0, bottom}).y});
}
void RectLayout::Move(RectTransform& rect, Vector2 point) { rect.SetAnchoredPosition(ParentToChildSpace(rect, point)); }
void RectLayout::MoveFrom(RectTransform& rect, const MinMax& anchor, Vector2 point) {
    Move(rect, AnchorToParentSpace(rect, AnchorOrigin(anchor)) + point);
}

// The pivot is the origin of the widget's own rectangle.
void RectLayout::MoveLeftInside(RectTransform& rect, float left) { MoveLeft(rect, left - rect.GetRect().Min().x); }
void RectLayout::MoveRightInside(RectTransform& rect, float right) {
    rect.SetAnchoredPosition(GetMoveRightInside(rect, right));
}
void RectLayout::MoveTopInside(RectTransform& rect, float top) { MoveTop(rect, top + rect.GetRect().Max().y); }
void RectLayout::MoveBottomInside(RectTransform& rect, float bottom) {
    MoveBottom(rect, bottom - rect.GetRect().Min().y);
}
void RectLayout::MoveInside(RectTransform& rect, Vector2 point) { Move(rect, point - rect.GetRect().Min()); }

void RectLayout::MoveLeftOutside(RectTransform& rect, float left) { MoveLeft(rect, left - rect.GetRect().Max().x); }
void RectLayout::MoveRightOutside(RectTransform& rect, float right) { MoveRight(rect, right + rect.GetRect().Min().x); }
void RectLayout::MoveTopOutside(RectTransform& rect, float top) { MoveTop(rect, top + rect.GetRect().Min().y); }
void RectLayout::MoveBottomOutside(RectTransform& rect, float bottom) {
    MoveBottom(rect, bottom - rect.GetRect().Max().y);
}
void RectLayout::MoveOutside(RectTransform& rect, Vector2 point) { Move(rect, point - rect.GetRect().Max()); }

Vector2 RectLayout::GetMoveRight(const RectTransform& rect, float right) {
    return {ParentToChildSpace(rect, {GetParentSize(rect).x - right, 0}).x, rect.GetAnchoredPosition().y};
}
Vector2 RectLayout::GetMoveRightInside(const RectTransform& rect, float right) {
    return GetMoveRight(rect, right + rect.GetRect().Max().x);
}

// On the screen -------------------------------------------------------------------------------------------------------

Rect RectLayout::GetWorldRect(const RectTransform& rect) {
    const auto corners = rect.GetWorldCorners();
    return {corners[1].x, -corners[1].y, corners[2].x - corners[1].x, corners[1].y - corners[0].y};
}
Rect RectLayout::GetCanvasRect(const RectTransform& rect) {
    const Rect world = GetWorldRect(rect);
    const Vector2 scale = rect.GetWorldScale();
    const Vector2 corner = DivideOrZero({world.x, world.y}, scale), size = DivideOrZero(world.Size(), scale);
    return {corner.x, corner.y, size.x, size.y};
}
Rect RectLayout::GetPixelRect(const RectTransform& rect, const Canvas& canvas) {
    const Camera* camera = canvas.mode == CanvasMode::Overlay ? nullptr : Camera::GetMain();
    const auto corners = rect.GetWorldCorners();
    const Vector2 low = camera ? camera->WorldToScreenPoint(corners[0]) : corners[0];
    const Vector2 high = camera ? camera->WorldToScreenPoint(corners[2]) : corners[2];
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}
Canvas* RectLayout::GetRootCanvas(const Component& component) {
    const Canvas* nearest = Canvas::FindAbove(component);
    return nearest ? &nearest->GetRoot() : nullptr;
}

}  // namespace Engine
