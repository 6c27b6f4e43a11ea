// A frame of the garden: as it is found, and with everybody on the move.
#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "OpenedTown.h"
#include "gadgets/creatures/BeeHive.h"
#include "gadgets/creatures/BirdPlaceToPlace.h"
#include "gadgets/creatures/CleaningRobot.h"
#include "gadgets/creatures/Kr20InsectSpawner.h"
#include "rules/actions/ActionParticleSystemControl.h"

namespace {

using namespace Framework::Core;
using namespace Framework::Custom;

// Steps the opened garden for 90 frames. With 0 it is left as found; with 1, insects, bees and
// sprays are set going first, and birds and robots are sent off during the loop.
void GardenFrame(benchmark::State& state) {
    OpenedTown town("Garden", 3);
    TestWorld& world = town.world;
    const auto moveEverybody = [&] {
        for (auto* bird : world.scenes.FindAll<BirdPlaceToPlace>()) bird->FlyToNewPlace();
        for (auto* robot : world.scenes.FindAll<CleaningRobot>()) robot->StartMovement();
    };
    if (state.range(0)) {
        // One call for each entry of the jar's list.
        for (auto* jar : world.scenes.FindAll<Kr20InsectSpawner>())
            for (size_t i = 0; i < jar->insectsToSpawn.size(); ++i) jar->SpawnInsect();
        for (auto* hive : world.scenes.FindAll<BeeHive>()) hive->GetComponentInChildren<Clickable>()->SimulateTap();
        for (auto* spray : world.scenes.FindAll<Framework::Actions::ActionParticleSystemControl>())
            if (spray->GetName() == "spray") spray->Execute();
    }
    world.StepFrames(2);
    int64_t allocations = 0;
    int frame = 0;
    for (auto _ : state) {
        // Sends them off at frames 0, 30 and 60, outside the time. With 0 the test stops at its
        // first half.
        if (state.range(0) && frame++ % 30 == 0) {
            state.PauseTiming();
            moveEverybody();
            state.ResumeTiming();
        }
        // Counted around the step alone and summed up, so that what moveEverybody allocates
        // between frames stays out of the figure.
        const int64_t before = CountAllocations();
        world.StepFrames();
        allocations += CountAllocations() - before;
    }
    state.counters["allocations/frame"] = static_cast<double>(allocations) / static_cast<double>(state.iterations());
}
// While the bees are out.
BENCHMARK(GardenFrame)->ArgName("moving")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond)->Iterations(90);

}  // namespace
