#pragma once

#include "engine/core/Event.h"
#include "engine/core/World.h"
#include "engine/graphics/DrawOrder.h"
#include "engine/graphics/gpu/Batcher.h"

namespace Engine {

class Camera;
class Pose;

/// Draws the frame: all cameras by depth, and then what lies over the whole screen. Without a display nothing is drawn,
/// but renderers still learn whether they are in view.
class RenderSystem : public FrameSystem {
public:
    RenderSystem();
    ~RenderSystem() override;
    void Run(FramePhase phase) override;

    /// Draws one camera now.
    void Render(Camera& camera);

    /// Finds out what the camera sees and, with a batcher, hands in its quads from back to front.
    void Gather(const Camera& camera, Batcher* batcher);

    /// Last chance to bring things up to date: the user interface lays itself out here.
    Event<> OnBeforeDraw;
    /// Quads that are handed in here lie over everything else; they are measured in pixels of the screen.
    Event<Batcher&> OnDrawOverlay;

    DrawOrder order;
    /// How much was drawn in the last frame.
    const Batcher::Statistics& GetStatistics() const { return _statistics; }

    void Add(Camera& camera);
    void Remove(Camera& camera);
    /// A pose begins to move.
    void Add(Pose& pose) { _moving.push_back(&pose); }
    void Leave(Pose& pose) { std::replace(_moving.begin(), _moving.end(), &pose, static_cast<Pose*>(nullptr)); }
    /// By depth.
    const std::vector<Camera*>& GetCameras();
    /// A renderer is switched off.
    void Leave(Renderer& renderer);

private:
    void MovePoses();
    void Draw();
    void DrawOverlay();
    void TellVisibility();

    Batcher _batcher;
    Batcher::Statistics _statistics;
    std::vector<Camera*> _cameras;
    std::vector<Pose*> _moving;           // with gaps
    std::vector<Ref<Renderer>> _left;     // switched off while they were in view
    std::vector<Ref<Renderer>> _changed;  // came into view or left it in this frame
};

}  // namespace Engine
