#include <benchmark/benchmark.h>

#include <algorithm>

#include "MainThreadTime.h"
#include "OpenedTown.h"
#include "SharedDisplay.h"
#include "engine/app/Play.h"

// How long pictures stand still while a child plays on a tablet that has never run the town. Aim: no frame above 16 ms
// of processor time in play, none above 50 ms while a room opens.

namespace {

using namespace Framework::Core;

bool IsCovered(const World& world) {
    const auto screens = SceneManager::FindAllIn<ILoadingScreen>(world.scenes.GetPersistent(), Include::Inactive);
    return std::ranges::any_of(screens, &ILoadingScreen::IsVisible);
}

/// The longest frames of a play from `tests/plays/`, and the second and the room in which they come. SLOW_FRAMES=8 lists
/// all that take longer.
void PlayOnNewTablet(benchmark::State& state, const std::string& text) {
    struct Frame {
        double time = 0;
        std::string place;
    };
    const char* const listed = std::getenv("SLOW_FRAMES");
    Frame inPlay, opening;
    for (auto _ : state) {
        UseSharedDisplay({1366, 768});
        const TestFolder folder;
        DesktopDevice device{folder.path};
        TestWorld world;
        const auto step = [&] {
            const auto* rooms = FindManager<RoomManager>();
            const bool isPlaying = Start::GetTouch() == Engine::Play::Touch::Felt && !IsCovered(world);
            const std::string room = rooms ? rooms->GetCurrentRoomName() : "";
            const double before = GetMainThreadTime();
            world.StepFrames();
            const double time = GetMainThreadTime() - before;
            Frame& longest = isPlaying ? inPlay : opening;
            const std::string place = room + " " + std::to_string(static_cast<int>(world.clock.now)) + " s";
            if (time > longest.time) longest = {time, place};
            if (listed && time > std::atof(listed))
                std::fprintf(stderr, "%s %.1f ms, %s\n", isPlaying ? "in play" : "opening", time, place.c_str());
        };
        BeginTown(world, "Kitchen");
        while (Start::GetTouch() != Engine::Play::Touch::Felt) step();
        Engine::Play play(step);
        play.pictureFolder = folder.path;
        play.getTouch = &Start::GetTouch;
        for (const std::string& mistake : play.Run(ContentFiles::DefaultFolder().parent_path() / "plays" / text))
            state.SkipWithError(mistake.c_str());
        while (!world.GetLog().empty()) world.TakeLog(world.GetLog().front().text);
    }
    state.counters["play ms"] = inPlay.time;
    state.counters["opening ms"] = opening.time;
    state.SetLabel(inPlay.place + ", " + opening.place);
}
BENCHMARK_CAPTURE(PlayOnNewTablet, garage, "garage.txt")->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(PlayOnNewTablet, phone, "phone.txt")->Iterations(1)->Unit(benchmark::kMillisecond);

/// The app is put aside and used again, with the room saved in between. Nothing has changed since the last time.
void PutAside(benchmark::State& state) {
    OpenedTown town("Playground", 2);
    for (auto _ : state) {
        const double before = GetMainThreadTime();
        town.device.SendFocus(false);
        town.device.SendPause(true);
        state.SetIterationTime((GetMainThreadTime() - before) / 1000);
        town.device.SendFocus(true);
        town.device.SendPause(false);
        town.world.Run(0.5f);
    }
}
BENCHMARK(PutAside)->Iterations(20)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace
