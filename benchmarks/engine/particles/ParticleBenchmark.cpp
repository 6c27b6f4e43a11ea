/*
 * Times the frames of a world with ten particle systems that emit without end, and counts their
 * allocations.
 */
#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "engine/core/World.h"
#include "engine/particles/ParticleSystem.h"

/// One frame of ten steaming pots, with 500 living particles in all.
static void SteamingPots(benchmark::State& state) {
    World world;
    for (int i = 0; i < 10; ++i) {
        auto& steam = GameObject::Create("steam").AddComponent<ParticleSystem>();
        steam.rateOverTime = 25;
        steam.startSpeed = {0.5f, 1};
        steam.sway = 0.2f;
    }
    // Lets births and deaths come into balance first: at 250 new particles a second, 500 alive
    // means about two seconds of life each.
    world.Run(5);
    const int64_t before = CountAllocations();
    for (auto _ : state) world.Step(1.f / 30);
    state.counters["allocations"] =
        benchmark::Counter(static_cast<double>(CountAllocations() - before) / state.iterations());
}
BENCHMARK(SteamingPots)->Unit(benchmark::kMicrosecond);
