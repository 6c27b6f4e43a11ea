#pragma once

#include <optional>
#include <vector>

#include "engine/graphics/Renderer.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/WidgetPainter.h"

namespace Engine {

class Graphic;

/// Where a canvas stands. The numbers are stored.
enum class CanvasMode { World = 0, Overlay = 1 };

/// Holds widgets: graphics, and what gives them their places and reacts to fingers. In the world it is one more thing
/// in front of the camera, with a scale that turns canvas units into world units. As an overlay it fills the screen, in
/// front of everything, and its world units are pixels.
///
/// A canvas below another one belongs to it; switched off, it hides what is below.
class Canvas : public Renderer {
public:
    CanvasMode mode = CanvasMode::World;
    /// An overlay shows at least this much, in its own units, on every screen; what the screen has beyond that in one
    /// direction is added at the edges. With 0, its units are pixels.
    Vector2 referenceSize;

    RectTransform& GetRectTransform() const;
    /// Pixels of the screen that one unit of an overlay takes; 1 in the world.
    float GetScaleFactor() const;

    /// The nearest canvas at or above, switched on or not; or none.
    static Canvas* FindAbove(const Component& component);
    bool IsRoot() const { return &GetRoot() == this; }
    Canvas& GetRoot() const;

    /// The point of the canvas's plane that is seen at this place on the screen. None where the plane is seen edgewise.
    std::optional<Vector3> FindPoint(Vector2 screenPoint) const;
    /// Adds the widgets that a finger touches there, the one in front first.
    void FindTouched(Vector2 screenPoint, std::vector<Graphic*>& found);

    /// Fits an overlay to the screen.
    void FollowScreen();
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
    };

    /// Back to front; found anew when the tree or the widgets have changed.
    const std::vector<Widget>& GetWidgets();
    void Collect(GameObject& object, int window);
    void ListWindows(int window);

    std::vector<Widget> _widgets;
    std::vector<Window> _windows;
    std::vector<const RectTransform*> _listed;
    uint32_t _treeVersion = 0, _orderVersion = 0;
    WidgetPainter _painter;
};

}  // namespace Engine
