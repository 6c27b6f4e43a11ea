/*
 * Times whole frames of an overlay canvas with 100 buttons in a grid, each with an image and a
 * text of its own. A finger that stays down moves in every frame, so input and layout are at work
 * together with the drawing.
 */
#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "SharedDisplay.h"
#include "TestWorld.h"
#include "engine/graphics/RenderSystem.h"
#include "engine/input/Input.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/GridLayout.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

/// A screen full of buttons with words on them, while a finger moves over it.
static void BusyCanvas(benchmark::State& state) {
    UseSharedDisplay({320, 240});
    TestWorld world;
    auto& canvas = world.Spawn<Canvas>("canvas");
    canvas.mode = CanvasMode::Overlay;
    auto& grid = GameObject::Create("grid", &canvas.GetTransform()).AddComponent<GridLayout>();
    grid.GetRectTransform().SetSize({320, 240});
    // Ten columns and ten rows of this size take 300 by 220, which fits the grid's 320 by 240.
    grid.cellSize = {30, 22};
    for (int i = 0; i < 100; ++i) {
        auto& button = GameObject::Create("button", &grid.GetTransform()).AddComponent<Button>();
        button.GetGameObject().AddComponent<Image>();
        auto& text = GameObject::Create("words", &button.GetTransform()).AddComponent<Text>();
        text.text = "Play " + std::to_string(i);
    }
    // The finger has to be down before the loop can move it.
    Input::Get().PutFingerDown(1, {10, 10});
    world.StepFrames(3);
    const int64_t before = CountAllocations();
    int frame = 0;
    for (auto _ : state) {
        // One unit to the right a frame, then from 299 back to 0.
        Input::Get().MoveFinger(1, {static_cast<float>(++frame % 300), 10});
        world.StepFrames();
    }
    state.counters["allocations/frame"] =
        benchmark::Counter(static_cast<double>(CountAllocations() - before) / state.iterations());
    state.counters["draw calls"] = world.GetSystem<RenderSystem>().GetStatistics().drawCalls;
}
BENCHMARK(BusyCanvas)->Unit(benchmark::kMicrosecond);
