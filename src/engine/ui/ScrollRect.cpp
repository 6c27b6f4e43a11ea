#include "engine/ui/ScrollRect.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UserInterface.h"

namespace Engine {
namespace {

/// The further beyond its end, the less the content follows the finger.
float Stretch(float gap, float viewSize) {
    const float most = viewSize / 2;
    return most > 0 ? std::copysign(most * (1 - std::exp(-std::abs(gap) / most)), gap) : 0;
}

/// What one axis lacks: the content covers the view, or where it is smaller, lies in it as its pivot says.
float FindGap(float low, float high, float viewLow, float viewHigh, float pivot) {
    const float room = (viewHigh - viewLow) - (high - low);
    if (room >= 0) return viewLow + room * pivot - low;
    if (low > viewLow) return viewLow - low;
    return high < viewHigh ? viewHigh - high : 0;
}

}  // namespace

RectTransform& ScrollRect::GetRectTransform() const {
    auto* rect = Cast<RectTransform>(&GetTransform());
    return rect ? *rect : GetGameObject().AddComponent<RectTransform>();
}

void ScrollRect::OnEnable() { UserInterface::Get().ForgetOrder(); }
void ScrollRect::OnDisable() {
    _isDragging = false;
    _velocity = {};
    UserInterface::Get().ForgetOrder();
}

Vector2 ScrollRect::ToOwnSpace(Vector2 screenPoint) const {
    const Canvas* canvas = Canvas::FindAbove(*this);
    const auto point = canvas ? canvas->FindPoint(screenPoint) : Vector3(screenPoint);
    return GetTransform().InverseTransformPoint(point.value_or(Vector3(screenPoint)));
}

Vector2 ScrollRect::FindGap(Vector2 shift) const {
    const Rect view = GetRectTransform().GetRect(), inner = content->GetRect();
    const Vector3 scale = content->GetLocalScale();
    const Vector2 place = Vector2(GetTransform().InverseTransformPoint(content->GetPosition())) + shift;
    const Vector2 pivot = content->GetPivot();
    const Vector2 low = place + inner.Min() * Vector2(scale), high = place + inner.Max() * Vector2(scale);
    return {scrollsHorizontally ? Engine::FindGap(low.x, high.x, view.Min().x, view.Max().x, pivot.x) : 0,
            scrollsVertically ? Engine::FindGap(low.y, high.y, view.Min().y, view.Max().y, pivot.y) : 0};
}

void ScrollRect::OnBeginDrag(const PointerEvent& event) {
    if (!content || !IsActiveAndEnabled() || _isDragging) return;
    _isDragging = true;
    _finger = event.fingerId;
    _velocity = {};
    _dragStart = ToOwnSpace(event.pressPosition);
    _contentStart = content->GetAnchoredPosition();
}

void ScrollRect::OnDrag(const PointerEvent& event) {
    if (!content || !_isDragging || event.fingerId != _finger) return;
    Vector2 way = ToOwnSpace(event.position) - _dragStart;
    if (!scrollsHorizontally) way.x = 0;
    if (!scrollsVertically) way.y = 0;
    Vector2 position = _contentStart + way;
    const Vector2 gap = FindGap(position - content->GetAnchoredPosition());
    const Vector2 view = GetRectTransform().GetRect().Size();
    position += gap - Vector2(Stretch(gap.x, view.x), Stretch(gap.y, view.y));
    content->SetAnchoredPosition(position);
}

void ScrollRect::OnEndDrag(const PointerEvent& event) {
    if (event.fingerId == _finger) _isDragging = false;
}

void ScrollRect::OnLateUpdate() {
    if (!content) return;
    // A widget that passed its drag on may be gone before the finger lifts.
    if (!Input::Get().IsDown(_finger)) _isDragging = false;
    const float seconds = Time::UnscaledDelta();
    if (seconds <= 0) return;
    const Vector2 now = content->GetAnchoredPosition();
    if (_isDragging) {
        // Smoothed, so that a finger that trembles as it lifts does not throw the content back.
        const float share = std::min(1.f, seconds * 10);
        _velocity = _velocity * (1 - share) + (now - _before) / seconds * share;
        _before = now;
        return;
    }
    _before = now;
    const Vector2 gap = FindGap({});
    if (_velocity == Vector2() && gap == Vector2()) return;
    Vector2 position = now;
    auto move = [&](float& place, float& speed, float missing) {
        if (missing != 0) {
            speed = 0;
            const float step = springTime > 0 ? missing * (1 - std::exp(-3 * seconds / springTime)) : missing;
            place += std::abs(missing) < 0.5f ? missing : step;
        } else {
            speed = hasInertia && std::abs(speed) > 1 ? speed * std::pow(keptSpeed, seconds) : 0;
            place += speed * seconds;
        }
    };
    move(position.x, _velocity.x, gap.x);
    move(position.y, _velocity.y, gap.y);
    content->SetAnchoredPosition(position);
    _before = position;
}

}  // namespace Engine
