#pragma once

#include "engine/core/Component.h"
#include "engine/math/Color.h"
#include "engine/ui/RectTransform.h"

namespace Engine {

class WidgetPainter;

/// Base of everything that is seen on a canvas. Widgets are painted in the order of the tree: later ones lie in front.
class Graphic : public Behaviour {
public:
    Color color = Color::white;
    /// Off: fingers pass through to what lies behind.
    bool takesTouches = true;

    /// Always there: the object of a widget gets an extent with it.
    RectTransform& GetRectTransform() const;

    /// A colour over the own one, for as long as a button is pressed or switched off. Not saved.
    void SetTint(Color tint) { _tint = tint; }

    /// Whether a finger that is inside the rectangle touches something here, in the widget's own space.
    virtual bool IsTouchedAt(Vector2 /*point*/) const { return true; }
    virtual void Paint(WidgetPainter& painter) = 0;

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

protected:
    Color32 GetPaintColor() const { return ToColor32(color * _tint); }

private:
    Color _tint = Color::white;
};

}  // namespace Engine
