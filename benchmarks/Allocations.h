#pragma once

#include <benchmark/benchmark.h>

#include <cstdint>

/// How many times the program has asked for memory so far.
int64_t CountAllocations();
/// Reports how many times each frame of the benchmark has asked for it, given the number before them.
inline void TellAllocations(benchmark::State& state, int64_t before) {
    state.counters["allocations/frame"] =
        static_cast<double>(CountAllocations() - before) / static_cast<double>(state.iterations());
}
