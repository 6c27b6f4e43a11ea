// The kitchen as a child finds it: people breathe and blink, it steams, and nobody touches anything. Then ten things
// are shaken at once.
#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "TestFolder.h"
#include "content/OpenTown.h"
#include "engine/device/DesktopDevice.h"
#include "touch/Wobble.h"

namespace {

void KitchenFrame(benchmark::State& state) {
    const TestFolder folder;
    DesktopDevice device(folder.path);
    TestWorld world;
    OpenTown(world, "Kitchen");
    world.Run(10);
    auto things = world.scenes.FindAll<Framework::Core::Wobble>();
    if (things.size() < 50) state.SkipWithError("The kitchen is not there");
    things.resize(std::min<size_t>(things.size(), state.range(0)));
    const int64_t before = CountAllocations();
    for (auto _ : state) {
        for (Framework::Core::Wobble* thing : things) thing->Shake();
        world.StepFrames();
    }
    state.counters["allocations/frame"] =
        static_cast<double>(CountAllocations() - before) / static_cast<double>(state.iterations());
}
BENCHMARK(KitchenFrame)->ArgName("shaken")->Arg(0)->Arg(10)->Unit(benchmark::kMicrosecond);

}  // namespace
