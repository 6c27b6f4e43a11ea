#include "engine/ui/UserInterface.h"

#include <algorithm>

#include "engine/graphics/RenderSystem.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/LayoutController.h"

namespace Engine {

UserInterface::UserInterface() : FrameSystem({FramePhase::Touches}) {
    Input::Get();  // gathers the touches of the frame before they are handed on here
    auto& renderSystem = World::Get().GetSystem<RenderSystem>();
    _beforeDraw = renderSystem.OnBeforeDraw.Add([this] { Arrange(); });
    _drawOverlay = renderSystem.OnDrawOverlay.Add([this](Batcher& batcher) { DrawOverlays(batcher); });
}

void UserInterface::Add(Canvas& canvas) {
    _canvases.push_back(&canvas);
    ForgetOrder();
}
void UserInterface::Remove(Canvas& canvas) {
    std::erase(_canvases, &canvas);
    ForgetOrder();
}

const std::vector<Canvas*>& UserInterface::GetCanvases() {
    auto getRank = [](const Canvas& canvas) {
        return std::tuple(canvas.mode == CanvasMode::Overlay,
                          SortingLayers::GetRank(canvas.GetSortingLayerId(), canvas.GetSortingOrder()),
                          -canvas.GetTransform().GetPosition().z);
    };
    _sorted.clear();
    for (Canvas* canvas : _canvases) {
        if (!canvas->IsRoot()) continue;
        const auto place =
            std::upper_bound(_sorted.begin(), _sorted.end(), canvas,
                             [&](const Canvas* a, const Canvas* b) { return getRank(*a) < getRank(*b); });
        _sorted.insert(place, canvas);
    }
    return _sorted;
}

void UserInterface::FindTouched(Vector2 screenPoint, std::vector<Graphic*>& found) {
    found.clear();
    const std::vector<Canvas*>& canvases = GetCanvases();
    for (size_t i = canvases.size(); i-- > 0;) canvases[i]->FindTouched(screenPoint, found);
}

bool UserInterface::IsTouched(Vector2 screenPoint) {
    FindTouched(screenPoint, _touched);
    return !_touched.empty();
}

void UserInterface::Arrange() {
    for (size_t i = 0; i < _canvases.size(); ++i) _canvases[i]->FollowScreen();
    // Widgets react to a new size, and may switch off or destroy others.
    _arranging.assign(_controllers.begin(), _controllers.end());
    for (const Ref<LayoutController>& controller : Live(_arranging))
        if (controller->IsActiveAndEnabled() && !controller->IsArrangedFromAbove()) controller->Arrange();
}

void UserInterface::Run(FramePhase) { _fingers.Follow(Input::Get().GetTouches()); }

void UserInterface::DrawOverlays(Batcher& batcher) {
    for (Canvas* canvas : GetCanvases())
        if (canvas->mode == CanvasMode::Overlay) canvas->Paint(batcher, 1);
}

}  // namespace Engine
