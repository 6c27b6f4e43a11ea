#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "TestWorld.h"
#include "engine/tween/TransformTweens.h"

/// A frame with 1,000 running tweens of every common kind. Aim: no allocation, less than a hundredth of a frame.
static void ThousandTweens(benchmark::State& state) {
    TestWorld world;
    for (int i = 0; i < 250; ++i) {
        Transform& thing = world.Spawn("thing").GetTransform();
        const Tween tweens[] = {TweenLocalPosition(thing, {1, 2}, 1), TweenScale(thing, 2, 1),
                                TweenLocalRotation(thing, {0, 0, 90}, 1), PunchPosition(thing, {1, 0}, 1)};
        for (const Tween& tween : tweens) tween.SetLoops(Tween::kEndless, LoopMode::BackAndForth);
    }
    world.StepFrames(3);
    const int64_t before = CountAllocations();
    for (auto _ : state) world.StepFrames();
    state.counters["allocations/frame"] =
        benchmark::Counter(static_cast<double>(CountAllocations() - before) / state.iterations());
}
BENCHMARK(ThousandTweens)->Unit(benchmark::kMicrosecond);

/// What it costs to start a tween and to let it end.
static void StartTweens(benchmark::State& state) {
    TestWorld world;
    Transform& thing = world.Spawn("thing").GetTransform();
    for (auto _ : state) {
        for (int i = 0; i < 1000; ++i) TweenLocalX(thing, 1, 0).SetEase(Ease::BackOut).OnComplete(&thing, [] {});
        world.StepFrames();
    }
    state.SetItemsProcessed(state.iterations() * 1000);
}
BENCHMARK(StartTweens)->Unit(benchmark::kMicrosecond);
