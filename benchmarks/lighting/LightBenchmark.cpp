/*
 * Times the relighting of a grid of sprites rather than whole frames. The town is given an
 * environment manager with light data made in code, pictures and lamps are spawned, and a few
 * frames let them register. The loop then makes one kind of change, or none, and calls Relight
 * directly.
 */
#include <benchmark/benchmark.h>

#include "lighting/EnvironmentManager.h"
#include "lighting/FlatLightReceiver.h"
#include "rooms/TestTown.h"

// A frame of a room with 400 lit pictures at night, with 8 lamps or none.

namespace {

using namespace Framework::Core;

ManagerBase& MakeEnvironment() {
    auto& light = DataAsset::Make<FlatLightManagerData>();
    light.outside = light.inside = Gradient({{Color::white, 0}, {Color(0.5f, 0.5f, 0.8f), 1}}, {});
    auto& manager = DataAsset::Make<EnvironmentManager>();
    manager.flatLightManager.data = &light;
    return manager;
}

void LightRoom(benchmark::State& state) {
    TestFolder folder;
    TestTown::Options options;
    options.makeManager = &MakeEnvironment;
    TestTown town(folder.path, options);
    std::vector<Transform*> lamps;
    for (int i = 0; i < 400; ++i) {
        // Forty columns and ten rows: the last picture, i = 399, stands at 19.5, 6.3.
        GameObject& thing =
            town.world.Spawn("thing", {static_cast<float>(i % 40) * 0.5f, static_cast<float>(i / 40) * 0.7f});
        // Switched off while it is put together, so that the renderer is there when the receiver
        // wakes.
        thing.SetActive(false);
        thing.AddComponent<SpriteRenderer>();
        thing.AddComponent<FlatLightReceiver>();
        thing.SetActive(true);
    }
    // Eight lamps stand 2.5 units apart, from x = 0 to 17.5, and so span the grid.
    for (int i = 0; i < state.range(0); ++i)
        lamps.push_back(&town.world.Spawn<FlatLightSource>("lamp", {i * 2.5f, 3}).GetTransform());
    auto& light = FindManager<EnvironmentManager>()->flatLightManager;
    town.world.StepFrames(3);

    float way = 0;
    for (auto _ : state) {
        // This change needs a lamp, which is why no pair of arguments joins 0 lamps with change 1.
        if (state.range(1) == 1) lamps[0]->SetPosition({way += 0.01f, 3, 0});
        if (state.range(1) == 2) light.RefreshLighting();
        light.Relight();
    }
}
BENCHMARK(LightRoom)
    ->ArgNames({"lamps", "change"})
    ->Args({0, 0})  // nothing moves
    ->Args({8, 0})
    ->Args({8, 1})  // one lamp is carried
    ->Args({0, 2})  // night falls
    ->Args({8, 2});

}  // namespace
