/*
 * Times the stepping of a world in which 50 animators share one controller. Its single state has
 * six tracks, an angle and a y for each of three parts, which makes 300 tracks a frame.
 */
#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "engine/animation/Animator.h"
#include "engine/core/World.h"

/// One frame of 50 pets that wag, nod and breathe.
static void MovingPets(benchmark::State& state) {
    World world;
    auto& controller = DataAsset::Make<AnimatorController>("pet");
    AnimatorState idle{"Idle", {1, true}};
    for (const char* part : {"tail", "head", "body"})
        for (const char* property : {"angle", "y"})
            idle.clip.tracks.push_back({part, property, {{{0, 0}, {0.5f, 1}, {1, 0}}}});
    // Each track ends on the value it began with, so a repeat shows no jump.
    controller.states = {idle};
    for (int i = 0; i < 50; ++i) {
        GameObject& pet = GameObject::Create("pet");
        // The children bear the names that the tracks use for their parts.
        for (const char* part : {"tail", "head", "body"}) GameObject::Create(part, &pet.GetTransform());
        pet.AddComponent<Animator>().SetController(&controller);
    }
    const int64_t before = CountAllocations();
    for (auto _ : state) world.Step(1.f / 30);
    state.counters["allocations"] =
        benchmark::Counter(static_cast<double>(CountAllocations() - before) / state.iterations());
}
BENCHMARK(MovingPets)->Unit(benchmark::kMicrosecond);
