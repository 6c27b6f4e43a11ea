#include "engine/ui/Selectable.h"

#include "engine/core/Time.h"
#include "engine/ui/Image.h"

namespace Engine {
namespace {

float MoveTowards(float from, float to, float step) { return from + std::clamp(to - from, -step, step); }

}  // namespace

Graphic* Selectable::GetTarget() const { return targetGraphic ? targetGraphic.Get() : GetComponent<Graphic>(); }

void Selectable::OnPointerDown(const PointerEvent&) { _isPressed = interactable; }
void Selectable::OnPointerUp(const PointerEvent&) { _isPressed = false; }

void Selectable::OnLateUpdate() {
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

void Selectable::OnDisable() {
    _isPressed = false;
    _tint = Color::white;
    if (Graphic* target = GetTarget()) {
        target->SetTint(Color::white);
        if (auto* image = Cast<Image>(target)) image->overrideSprite = nullptr;
    }
}

}  // namespace Engine
