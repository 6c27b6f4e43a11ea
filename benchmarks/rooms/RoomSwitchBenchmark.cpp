#include <benchmark/benchmark.h>

#include <chrono>

#include "SharedDisplay.h"
#include "engine/graphics/SpriteRenderer.h"
#include "rooms/TestTown.h"

namespace {

/// Milliseconds since the last call.
double Lap() {
    static auto last = std::chrono::steady_clock::now();
    const auto now = std::chrono::steady_clock::now();
    return std::chrono::duration<double, std::milli>(now - std::exchange(last, now)).count();
}

}  // namespace

/// From one full room into another and back, without the two frames in which the loading screen appears. Aim: the time
/// grows no faster than the number of objects, and 400 of them are saved in less than 10 ms, synced writes apart.
static void SwitchRooms(benchmark::State& state) {
    Display& display = UseSharedDisplay({1366, 768});
    const TestFolder folder;
    const auto count = static_cast<int>(state.range(0));
    TestTown::Options options;
    options.assets = {"apple:Sprite"};
    options.furnish = [&](GameObject& shelf, const std::string&) {
        for (int i = 0; i < count; ++i) {
            GameObject& fruit = GameObject::CreateTemplate("fruit " + std::to_string(i));
            fruit.GetTransform().SetParent(&shelf.GetTransform());
            fruit.GetTransform().SetLocalPosition({i % 40 * 0.7f, i / 40 * 0.4f});
            fruit.AddComponent<SpriteRenderer>().SetSprite(Sprite::Find("apple"));
        }
    };
    TestTown town(folder.path, options);
    town.world.Spawn<Camera>("camera", {15, 3.84f, -10}).GetGameObject().SetTag("MainCamera");
    town.Enter(*town.kitchen);

    double save = 0, unload = 0, load = 0, picture = 0;
    for (auto _ : state) {
        auto& here = *town.rooms->GetCurrentRoom();
        Lap();
        here.SaveChanges();
        save += Lap();
        here.Unload();
        town.world.StepFrames();
        unload += Lap();
        const RoutineHandle loading = Framework::Core::ManagerRunner::FindManagerRunner()->StartRoutine(here.Load());
        while (loading.IsRunning()) town.world.StepFrames();
        load += Lap();
        if (!town.Find("fruit " + std::to_string(count - 1)))
            state.SkipWithError("The room came back without its things");
        town.world.StepFrames();
        display.Present();
        picture += Lap();
    }
    const auto times = static_cast<double>(state.iterations());
    state.counters["save ms"] = save / times;
    state.counters["unload ms"] = unload / times;
    state.counters["load ms"] = load / times;
    state.counters["picture ms"] = picture / times;
}
BENCHMARK(SwitchRooms)->Arg(100)->Arg(400)->Arg(1600)->Arg(6400)->Unit(benchmark::kMillisecond);
