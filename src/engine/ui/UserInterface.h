#pragma once

#include <vector>

#include "engine/core/Event.h"
#include "engine/core/World.h"
#include "engine/ui/FingerTracker.h"

namespace Engine {

class Batcher;
class Canvas;
class Graphic;
class LayoutController;

/// All canvases together: who is touched by which finger, what has to be laid out before a frame is drawn, and the
/// canvases that lie over the whole screen.
class UserInterface : public FrameSystem {
public:
    UserInterface();
    static UserInterface& Get() { return World::Get().GetSystem<UserInterface>(); }

    /// The widgets that a finger touches at this place on the screen, the one in front first. The list is emptied
    /// first.
    void FindTouched(Vector2 screenPoint, std::vector<Graphic*>& found);
    /// Whether there is any: such a finger never reaches the world.
    bool IsTouched(Vector2 screenPoint);

    /// Lays everything out now, as it is done before each drawing.
    void Arrange();

    void Run(FramePhase phase) override;

    // For canvases and widgets that are switched on and off.
    void Add(Canvas& canvas);
    void Remove(Canvas& canvas);
    void Add(LayoutController& controller) { _controllers.push_back(&controller); }
    void Remove(LayoutController& controller) { std::erase(_controllers, &controller); }
    /// The widgets of some canvas are not the same any more.
    void ForgetOrder() { ++_orderVersion; }
    uint32_t GetOrderVersion() const { return _orderVersion; }

private:
    /// Root canvases from back to front.
    const std::vector<Canvas*>& GetCanvases();
    void DrawOverlays(Batcher& batcher);

    std::vector<Canvas*> _canvases, _sorted;
    std::vector<LayoutController*> _controllers;
    std::vector<Ref<LayoutController>> _arranging;
    std::vector<Graphic*> _touched;
    uint32_t _orderVersion = 1;
    FingerTracker _fingers;
    Subscription _beforeDraw, _drawOverlay;
};

}  // namespace Engine
