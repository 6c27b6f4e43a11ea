#include "engine/ui/Selectable.h"

#include "engine/core/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/UserInterface.h"

namespace Engine {
namespace {

float MoveTowards(float from, float to, float step) { return from + std::clamp(to - from, -step, step); }

}  // namespace

Graphic* Selectable::GetTarget() const { return targetGraphic ? targetGraphic.Get() : GetComponent<Graphic>(); }

void Selectable::OnPointerDown(const PointerEvent&) {
    _isPressed = interactable;
    _isPressCancelled = false;
}

void Selectable::OnPointerUp(const PointerEvent&) { _isPressed = false; }

void Selectable::CancelPress() {
    _isPressed = false;
    _isPressCancelled = true;
}

void Selectable::MovePaintedSize() {
    constexpr float kPressed = 0.9f, kPrecision = 0.001f;
    const float goal = _isPressed && interactable ? kPressed : 1;
    if (_paintedSize.value == goal && _paintedSize.speed == 0) return;
    // Down at once, and back beyond its size.
    const bool isDown = goal == kPressed;
    _paintedSize.Follow(goal, isDown ? 8.f : 4.7f, isDown ? 0.9f : 0.25f, Time::UnscaledDelta());
    if (_paintedSize.IsAt(goal, kPrecision)) _paintedSize = {goal};
}

void Selectable::OnLateUpdate() {
    MovePaintedSize();
    Graphic* target = GetTarget();
    if (!target) return;
    const bool isPressed = _isPressed && interactable;
    if (transition == SelectableTransition::Colors) {
        const Color wanted = !interactable ? colors.disabled : isPressed ? colors.pressed : colors.normal;
        const float step = colors.fadeDuration > 0 ? Time::UnscaledDelta() / colors.fadeDuration : 1;
        _tint = {MoveTowards(_tint.r, wanted.r, step), MoveTowards(_tint.g, wanted.g, step),
                 MoveTowards(_tint.b, wanted.b, step), MoveTowards(_tint.a, wanted.a, step)};
        target->SetTint(_tint);
    } else if (transition == SelectableTransition::Sprites) {
        if (auto* image = Cast<Image>(target))
            image->overrideSprite = !interactable ? sprites.disabled : isPressed ? sprites.pressed : Ref<Sprite>();
    }
}

void Selectable::OnEnable() { UserInterface::Get().ForgetOrder(); }

void Selectable::OnDisable() {
    UserInterface::Get().ForgetOrder();
    _isPressed = false;
    _paintedSize = {1};
    _tint = Color::white;
    if (Graphic* target = GetTarget()) {
        target->SetTint(Color::white);
        if (auto* image = Cast<Image>(target)) image->overrideSprite = nullptr;
    }
}

}  // namespace Engine
