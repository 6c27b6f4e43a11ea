#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "TestWorld.h"
#include "engine/core/TestParts.h"

/// A frame in which nothing happens, with 5,000 objects standing around. Aim: no allocation, below 0.1 us an object.
static void QuietFrame(benchmark::State& state) {
    TestWorld world;
    for (int i = 0; i < 5000; ++i) world.Spawn<Tests::ToyStove>("stove");
    world.StepFrames(3);
    const int64_t before = CountAllocations();
    for (auto _ : state) world.StepFrames();
    state.counters["allocations/frame"] =
        benchmark::Counter(static_cast<double>(CountAllocations() - before) / state.iterations());
    state.counters["time/object"] =
        benchmark::Counter(5000.0 * state.iterations(), benchmark::Counter::kIsRate | benchmark::Counter::kInvert);
}
BENCHMARK(QuietFrame);
