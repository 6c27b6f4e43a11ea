#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "SharedDisplay.h"
#include "TestFolder.h"
#include "ads/Advertisement.h"
#include "ads/HomeAdNetworks.h"
#include "app/ads/FreemiumAds.h"
#include "content/OpenTown.h"
#include "engine/device/DesktopDevice.h"
#include "engine/graphics/gpu/Gpu.h"

namespace {

using namespace Framework::Core;
using namespace Framework::Custom;

/// The kitchen in peace, without a banner above it and with one.
void KitchenFrameWithBanner(benchmark::State& state) {
    UseSharedDisplay({1366, 768});
    const TestFolder folder;
    DesktopDevice device(folder.path);
    HomeAdNetworks networks;
    if (state.range(0)) networks.Enter();
    TestWorld world;
    OpenTown(world, "Kitchen");
    world.Run(10);
    if (Framework::FreemiumAds::IsBannerVisible() != (state.range(0) == 1)) state.SkipWithError("No banner is seen");
    const int64_t before = CountAllocations();
    for (auto _ : state) world.StepFrames();
    TellAllocations(state, before);
}
BENCHMARK(KitchenFrameWithBanner)->ArgName("banner")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

/// What the pictures on the graphics chip take: before one fills the screen, while it is seen, once it is closed, and in
/// the next room.
void FullScreenPicture(benchmark::State& state) {
    UseSharedDisplay({1366, 768});
    const TestFolder folder;
    DesktopDevice device(folder.path);
    HomeAdNetworks networks;
    networks.delay = 0;
    TestWorld world;
    OpenTown(world, "Kitchen");
    world.Run(2);
    const auto measure = [&](const char* when) {
        world.StepFrames(3);
        state.counters[when] = static_cast<double>(Gpu::GetTextureMemory()) / (1 << 20);
    };
    for (auto _ : state) {
        measure("MB before");
        networks.ShowPicture({[] {}, [] {}, {}, [] {}});
        measure("MB seen");
        auto* picture = world.scenes.FindFirst<Advertisement>();
        if (!picture) return state.SkipWithError("No picture is seen");
        picture->cross->Click();
        measure("MB closed");
        FindManager<RoomManager>()->SaveUnloadAndGoToRoom("Bedroom", -1);
        world.StepFrames(2);
        WaitForRoom(world);
        measure("MB in the next room");
    }
}
BENCHMARK(FullScreenPicture)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
