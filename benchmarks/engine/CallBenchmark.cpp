#include <benchmark/benchmark.h>

#include "TestWorld.h"
#include "engine/core/TestParts.h"
#include "engine/reflection/Call.h"

/// A call by name with one argument, as wired events make them. Aim: well below a microsecond.
static void CallByName(benchmark::State& state) {
    TestWorld world;
    Object& stove = world.Spawn<Tests::ToyStove>("stove");
    const Value degrees = 20.f;
    for (auto _ : state) Call(stove, "SetHeat", {&degrees, 1});
}
BENCHMARK(CallByName);
