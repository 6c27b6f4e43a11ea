#include <benchmark/benchmark.h>

#include "TestWorld.h"
#include "engine/graphics/Camera.h"
#include "framework/input/InputManager.h"
#include "framework/input/InputParts.h"

using namespace Framework::Core;

namespace {

/// 300 touchable things: spread over a room, or in heaps of so many on top of each other.
void ChooseTarget(benchmark::State& state) {
    TestWorld world;
    auto& input = DataAsset::Make<InputManager>();
    const int heap = static_cast<int>(state.range(0));
    for (int i = 0; i < 300; ++i) {
        const int place = i / heap;
        SpawnTouchable({place % 20 * 1.f, place / 20 * 0.5f}, {1 + i % heap * 0.01f, 1}, i * 7 % 300);
    }
    world.StepFrames();
    int place = 0;
    for (auto _ : state) {
        place = (place + 1) % (300 / heap);
        benchmark::DoNotOptimize(input.GetObjectAtPosition({place % 20 * 1.f, place / 20 * 0.5f}));
    }
}
BENCHMARK(ChooseTarget)->Arg(1)->Arg(10)->Arg(50);

}  // namespace
