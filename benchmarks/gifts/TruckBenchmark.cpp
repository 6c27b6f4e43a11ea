#include <benchmark/benchmark.h>

#include "OpenedTown.h"
#include "gifts/UnlockedRecords.h"
#include "gifts/trucks/StreetTruck.h"
#include "rooms/saving/SaveManager.h"

namespace {

/// The street as it is, and with a truck that shakes and turns its wheels.
void StreetFrameWithATruck(benchmark::State& state) {
    using namespace Framework::Core;
    using namespace Framework::Custom;
    OpenedTown town("Cafe");
    TestWorld& world = town.world;
    if (state.range(0))
        UnlockedRecords(*FindManager<SaveManager>()).UnlockDraggable(*Resources::Get().Load<KeyTag>("TOY_TOP"));
    FindManager<RoomManager>()->SaveUnloadAndGoToEntrance();
    world.StepFrames(30);
    WaitForRoom(world);
    world.Run(5);
    const auto* truck = world.scenes.FindFirst<StreetTruck>();
    if (!truck != !state.range(0)) state.SkipWithError("The wrong street");
    if (truck) KillTweens(truck->GetTransform());  // it drives on the spot
    for (auto _ : state) world.StepFrames();
}
BENCHMARK(StreetFrameWithATruck)->ArgName("truck")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

}  // namespace
