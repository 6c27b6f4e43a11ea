#include <benchmark/benchmark.h>

#include <cstdlib>

#include "engine/content/BakedContent.h"

using namespace Engine;

/// The whole program, from the command to the first picture of the kitchen and back. Aim: below half a second.
static void OpenTheTown(benchmark::State& state) {
    const std::string program = (BakedContent::DefaultFolder().parent_path() / "playroom").string();
    const std::string command = program + " --seconds 0.01 --device /tmp/playroom-benchmark >/dev/null 2>&1";
    for (auto _ : state)
        if (std::system(command.c_str()) != 0) state.SkipWithError("The town does not open");
}
BENCHMARK(OpenTheTown)->Unit(benchmark::kMillisecond)->UseRealTime();
