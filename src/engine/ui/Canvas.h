#pragma once

#include <optional>
#include <vector>

#include "engine/graphics/Renderer.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/WidgetPainter.h"

namespace Engine {

class Graphic;
class Selectable;

/// Where a canvas stands. The numbers are stored.
enum class CanvasMode { World = 0, Overlay = 1, Camera = 2 };

/// Holds widgets: graphics, and what gives them their places and reacts to fingers. In the world it is one more thing
/// in front of the camera, with a scale that turns canvas units into world units. As an overlay it fills the screen, in
/// front of everything, and its world units are pixels.
///
/// On the camera it is a part of the world that fills the view and goes wherever the view goes, and so do the sprites
/// and colliders on it: things are dropped on a panel there like on a table. Its sorting order says what it is in front
/// of.
///
/// A canvas below another one belongs to it; switched off, it hides what is below.
class Canvas : public Renderer {
public:
    CanvasMode mode = CanvasMode::World;
    /// What an overlay or the view shows at least, in the canvas's own units, on every screen; what there is beyond that
    /// in one direction is added at the edges. With 0, the units of an overlay are pixels, and on the camera they are
    /// hundredths of a world unit.
    Vector2 referenceSize;

    RectTransform& GetRectTransform() const;
    /// What one unit of the canvas measures: pixels on an overlay, world units on the camera; 1 in the world.
    float GetScaleFactor() const;

    /// The nearest canvas at or above, switched on or not; or none.
    static Canvas* FindAbove(const Component& component);
    bool IsRoot() const { return &GetRoot() == this; }
    Canvas& GetRoot() const;

    /// The point of the canvas's plane that is seen at this place on the screen. None where the plane is seen edgewise.
    std::optional<Vector3> FindPoint(Vector2 screenPoint) const;
    /// Adds the widgets that a finger touches there, the one in front first.
    void FindTouched(Vector2 screenPoint, std::vector<Graphic*>& found);

    /// Fits an overlay to the screen, or follows the view.
    void FollowScreen();
    /// The part of the screen that an overlay or the view fills, in pixels.
    static Rect GetPixels(CanvasMode mode);
    void Paint(Batcher& batcher, float pixelsPerUnit);

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

protected:
    Bounds MeasureBounds() override;
    void Draw(Batcher& batcher, const Camera& camera) override;

private:
    /// A rectangle that hides what lies outside, and the one around it.
    struct Window {
        const RectTransform* rect;
        int outer;
    };
    struct Widget {
        Graphic* graphic;
        int window;
        const Selectable* button;  // that it is a part of, or none
    };

    /// Back to front; found anew when the tree or the widgets have changed.
    const std::vector<Widget>& GetWidgets();
    void Collect(GameObject& object, int window, const Selectable* button);
    void ListWindows(int window);

    std::vector<Widget> _widgets;
    std::vector<Window> _windows;
    std::vector<const RectTransform*> _listed;
    uint32_t _treeVersion = 0, _orderVersion = 0;
    WidgetPainter _painter;
};

}  // namespace Engine
