#pragma once

#include <functional>

#include "app/ui/UIObject.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Button.h"
#include "framework/events/FrameworkEvent.h"

namespace Framework::UI {

/// Answers a tap with a little jump, and then does what it is there for.
class UIClickable : public UIObject, public IPointerClickHandler {
public:
    bool shakeOnTap = true;
    float ShakeDuration = 0.1f;
    float ShakeStrenght = 0.1f;

    void OnPointerClick(const PointerEvent& /*eventData*/) override {}
    /// A second tap during the jump takes the first one's place.
    virtual void OnClick(std::function<void()> callback);

private:
    Tween _tweener;
};

class UIButton : public UIClickable {
public:
    Ref<Engine::Button> Button;
    FrameworkEvent Action;

    bool IsInteractable() const { return Button && Button->interactable; }
    void SetInteractable(bool interactable);
    void OnPointerClick(const PointerEvent& eventData) override;
};

class UICloseButton : public UIClickable {
public:
    /// What it closes.
    Ref<UIObject> Target;

    void OnPointerClick(const PointerEvent& eventData) override;
};

}  // namespace Framework::UI
