#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/math/Spring.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/PointerEvents.h"

namespace Engine {

/// How a widget shows its state. The numbers are stored.
enum class SelectableTransition { None = 0, Colors = 1, Sprites = 2 };

/// Kept for saves: fingers need no way from widget to widget.
struct RECORD Navigation {
    int mode = 0;
};

struct RECORD SelectableColors {
    Color normal = Color::white;
    Color pressed{0.85f, 0.85f, 0.85f, 1};
    Color disabled{0.8f, 0.8f, 0.8f, 0.5f};
    float fadeDuration = 0.1f;
};

/// Pictures in place of the normal one; none keeps it.
struct RECORD SelectableSprites {
    Ref<Sprite> pressed, disabled;
};

/// Kept for saves: buttons that move are moved by the code that they call.
struct RECORD SelectableTriggers {
    std::string normal = "Normal", pressed = "Pressed", disabled = "Disabled";
};

/// Base of widgets that a child presses. They show whether they are pressed or switched off: all that is painted of them
/// gives way below the finger, while the touched area stays.
class Selectable : public Behaviour, public IPointerDownHandler, public IPointerUpHandler {
public:
    Navigation navigation;
    SelectableTransition transition = SelectableTransition::Colors;
    SelectableColors colors;
    SelectableSprites sprites;
    SelectableTriggers triggers;
    /// Off: seen, but not pressed. Fingers still don't reach what lies behind.
    bool interactable = true;
    /// What shows the state; none: the graphic on the same object.
    Ref<Graphic> targetGraphic;

    bool IsPressed() const { return _isPressed; }
    /// The finger that is on it does nothing any more.
    void CancelPress();
    /// How large it is painted, compared with what it is.
    float GetPaintedSize() const { return _paintedSize.value; }

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnLateUpdate() override;

protected:
    bool IsPressCancelled() const { return _isPressCancelled; }

private:
    Graphic* GetTarget() const;
    void MovePaintedSize();

    bool _isPressed = false, _isPressCancelled = false;
    Color _tint = Color::white;
    Spring _paintedSize{1};
};

}  // namespace Engine
