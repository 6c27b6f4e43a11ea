#include "engine/ui/RectTransform.h"

#include "engine/core/Guard.h"
#include "engine/ui/Canvas.h"

namespace Engine {

void RectTransform::SetAnchorMin(Vector2 anchor) {
    _anchorMin = anchor;
    Arrange();
}
void RectTransform::SetAnchorMax(Vector2 anchor) {
    _anchorMax = anchor;
    Arrange();
}
void RectTransform::SetPivot(Vector2 pivot) {
    _pivot = pivot;
    Arrange();
}
void RectTransform::SetSizeDelta(Vector2 delta) {
    _sizeDelta = delta;
    Arrange();
}
void RectTransform::SetAnchoredPosition(Vector2 position) {
    _anchoredPosition = position;
    Arrange();
}
void RectTransform::SetAnchoredPosition3D(Vector3 position) {
    SetLocalZ(position.z);
    SetAnchoredPosition(position);
}
void RectTransform::SetOffsetMin(Vector2 offset) {
    const Vector2 shift = offset - GetOffsetMin();
    _sizeDelta -= shift;
    _anchoredPosition += shift * (Vector2(1, 1) - _pivot);
    Arrange();
}
void RectTransform::SetOffsetMax(Vector2 offset) {
    const Vector2 shift = offset - GetOffsetMax();
    _sizeDelta += shift;
    _anchoredPosition += shift * _pivot;
    Arrange();
}

void RectTransform::OnMoved() {
    if (_isArranging) return;
    const bool isFirst = !std::exchange(_isArranged, true);
    if (!isFirst && GetParent() != _knownParent) {
        Arrange();  // what hung on the old parent's anchors hangs on the new one's
        return;
    }
    if (isFirst) FindAnchorPoint();
    // Where the object stood before it had an extent is where it hangs from its anchors.
    _anchoredPosition = Vector2(GetLocalPosition()) - (isFirst ? Vector2() : _anchorPoint);
    if (isFirst) Arrange();
}

Vector2 RectTransform::FindAnchorPoint() {
    if (GetParent() != _knownParent) {
        _knownParent = GetParent();
        _outer = Cast<RectTransform>(_knownParent);
    }
    const Rect outer = _outer ? _outer->_rect : Rect();
    const Vector2 between = _anchorMax - _anchorMin;
    _anchorPoint = outer.Min() + outer.Size() * (_anchorMin + between * _pivot);
    return outer.Size() * between;
}

void RectTransform::Arrange() {
    const Vector2 size = FindAnchorPoint() + _sizeDelta;
    const Vector2 sizeBefore = _rect.Size();
    const Rect rect{-_pivot.x * size.x, -_pivot.y * size.y, size.x, size.y};

    const Vector2 position = _anchorPoint + _anchoredPosition;
    const Vector3 now = GetLocalPosition();
    if (now.x != position.x || now.y != position.y) {
        _isArranging = true;
        SetLocalPosition({position, now.z});
        _isArranging = false;
    }
    if (rect == _rect) return;
    _rect = rect;
    for (Transform* child : GetChildren())
        if (auto* inner = Cast<RectTransform>(child)) inner->Arrange();

    if (size.x == sizeBefore.x && size.y == sizeBefore.y) return;
    if (!GetGameObject().IsActiveInHierarchy()) return;
    for (Component* component : std::vector(GetGameObject().GetComponents()))
        if (component->IsActiveAndEnabled())
            Guarded(component, "OnRectChanged failed", [&] { component->OnRectChanged(); });
}

std::array<Vector3, 4> RectTransform::GetWorldCorners() const {
    const Vector2 low = _rect.Min(), high = _rect.Max();
    const AffineTransform& matrix = GetMatrix();
    return {matrix.Point(low), matrix.Point({low.x, high.y}), matrix.Point(high), matrix.Point({high.x, low.y})};
}

bool RectTransform::ContainsScreenPoint(Vector2 point) const {
    const Canvas* canvas = Canvas::FindAbove(*this);
    const auto place = canvas ? canvas->FindPoint(point) : Vector3(point);
    return place && _rect.Contains(InverseTransformPoint(*place));
}

}  // namespace Engine
