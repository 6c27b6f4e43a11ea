#include <benchmark/benchmark.h>
#include <malloc.h>

#include <fstream>
#include <nlohmann/json.hpp>
#include <set>

#include "Allocations.h"
#include "MainThreadTime.h"
#include "OpenedTown.h"
#include "SharedDisplay.h"
#include "TestFolder.h"
#include "content/OpenTown.h"
#include "engine/device/DesktopDevice.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/gpu/Gpu.h"
#include "engine/ui/Image.h"
#include "lighting/EnvironmentManager.h"
#include "rooms/MainCameraController.h"

// What the rooms of the town cost a child who comes, looks around for a while, leaves and comes back. Milliseconds are
// those of the main thread's processor: a cheap tablet takes some four times as long, and has 33 for each frame.

namespace {

using namespace Framework::Core;

class Visitor {
public:
    explicit Visitor(Vector2Int screen = {1366, 768}) {
        UseSharedDisplay(screen);
        OpenTown(world, "MainMenu");
        rooms = FindManager<RoomManager>();
    }

    /// All frames until the room can be played in.
    double Enter(Room& room) {
        rooms->SaveUnloadAndGoToRoom(&room, -1);
        double time = 0;
        longestFrame = 0;
        do time += StepFrame();
        while (rooms->IsLoadingRoom() || rooms->GetCurrentRoom() != &room);
        return time;
    }
    /// The longest of these frames.
    double LookAround(int frames) {
        longestFrame = 0;
        for (int i = 0; i < frames; ++i) StepFrame();
        return longestFrame;
    }

    TestFolder folder;
    DesktopDevice device{folder.path};
    TestWorld world;
    RoomManager* rooms;
    double longestFrame = 0;

private:
    double StepFrame() {
        const double before = GetMainThreadTime();
        world.StepFrames();
        const double time = GetMainThreadTime() - before;
        longestFrame = std::max(longestFrame, time);
        return time;
    }
};

void VisitRoom(benchmark::State& state, const std::string& name) {
    constexpr int kFrames = 300, kVisits = 5;
    Visitor child;
    Room& room = *child.rooms->FindRoom(name);
    Room& elsewhere = *child.rooms->FindRoom(name == "MainMenu" ? "Kitchen" : "MainMenu");
    if (name == "MainMenu") child.Enter(elsewhere);
    state.counters["first visit ms"] = child.Enter(room);
    state.counters["first frame ms"] = child.longestFrame;
    child.LookAround(kFrames);
    const int64_t before = CountAllocations();
    state.counters["quiet frame ms"] = child.LookAround(kFrames);
    state.counters["allocations/frame"] = static_cast<double>(CountAllocations() - before) / kFrames;

    size_t memory = 0;
    double time = 0, longest = 0;
    for (auto _ : state)
        for (int i = -2; i < kVisits; ++i) {
            if (i == 0) memory = mallinfo2().uordblks;
            child.Enter(elsewhere);
            const double visit = child.Enter(room);
            if (i >= 0) time += visit;
            longest = std::max(longest, child.longestFrame);
            child.LookAround(30);
        }
    state.counters["visit ms"] = time / kVisits;
    state.counters["frame ms"] = longest;
    state.counters["KB/visit"] =
        (static_cast<double>(mallinfo2().uordblks) - static_cast<double>(memory)) / 1024 / kVisits;
}

const bool areRegistered = [] {
    const std::filesystem::path rooms = ContentFiles::DefaultFolder() / "assets" / "rooms";
    for (const auto& file : std::filesystem::directory_iterator(rooms))
        if (const std::string room = file.path().stem().string(); file.path().extension() == ".json")
            benchmark::RegisterBenchmark(("VisitRoom/" + room).c_str(), VisitRoom, room)
                ->Iterations(1)
                ->Unit(benchmark::kMillisecond);
    return true;
}();

/// The longest frame when it first begins to rain, to snow, and to get dark.
void FirstWeather(benchmark::State& state) {
    for (auto _ : state) {
        Visitor child;
        child.Enter(*child.rooms->FindRoom("Garden"));
        child.LookAround(90);
        auto& sky = *FindManager<EnvironmentManager>();
        sky.ChangeWeather(WeatherState::rain);
        state.counters["rain ms"] = child.LookAround(60);
        sky.ChangeWeather(WeatherState::snow);
        state.counters["snow ms"] = child.LookAround(60);
        sky.SwapDayTime();
        state.counters["night ms"] = child.LookAround(60);
    }
}
BENCHMARK(FirstWeather)->Iterations(1)->Unit(benchmark::kMillisecond);

/// The pictures that the child sees now.
void CollectPictures(const World& world, std::set<std::string>& names) {
    for (const SpriteRenderer* thing : world.scenes.FindAll<SpriteRenderer>())
        if (thing->IsVisible() && thing->GetSprite() && thing->GetColor().a > 0)
            names.insert(thing->GetSprite()->GetName());
    for (const Image* widget : world.scenes.FindAll<Image>())
        if (widget->sprite && widget->color.a > 0) names.insert(widget->sprite->GetName());
}

/// Each picture under the room that shows it, or under "several".
void WriteSeen(const std::map<std::string, std::set<std::string>>& seen, const char* file) {
    std::map<std::string, std::string> rooms;
    for (const auto& [room, pictures] : seen)
        for (const std::string& picture : pictures)
            if (const auto [place, isNew] = rooms.emplace(picture, room); !isNew) place->second = "several";
    nlohmann::json list;
    for (const auto& [picture, room] : rooms) list[room].push_back(picture);
    std::ofstream(file) << list.dump(0) << "\n";
}

/// The most that pictures take on the graphics chip while the child goes through all rooms from end to end.
/// SEEN_PICTURES names the file that tells the baker which pictures that shows: content/pictures/seen.json.
void WalkThroughTown(benchmark::State& state) {
    size_t most = 0;
    double longest = 0;
    std::map<std::string, std::set<std::string>> seen;
    const char* seenFile = std::getenv("SEEN_PICTURES");
    for (auto _ : state) {
        Visitor child({static_cast<int>(state.range(0)), static_cast<int>(state.range(1))});
        for (const Ref<Room>& room : child.rooms->Rooms) {
            if (room != child.rooms->GetCurrentRoom()) child.Enter(*room);
            MainCameraController& camera = child.rooms->GetGameCameraController();
            const Rect area = room->GetArea();
            constexpr int kSteps = 60;
            for (int i = 0; i <= kSteps; ++i) {
                camera.MoveCamera(area.x + area.width * static_cast<float>(i) / kSteps, camera.GetWorldPosition().y);
                longest = std::max(longest, child.LookAround(1));
                most = std::max(most, Gpu::GetTextureMemory());
                if (seenFile) CollectPictures(child.world, seen[room->GetName()]);
            }
        }
        child.LookAround(90);
    }
    if (seenFile) WriteSeen(seen, seenFile);
    state.counters["chip MB"] = static_cast<double>(most >> 20);
    state.counters["at the end MB"] = static_cast<double>(Gpu::GetTextureMemory() >> 20);
    state.counters["longest frame ms"] = longest;
}
BENCHMARK(WalkThroughTown)->Args({1366, 768})->Args({1920, 1080})->Iterations(1)->Unit(benchmark::kMillisecond);

/// What the town itself keeps in memory after a walk through all rooms. Without a display, since a graphics driver that
/// draws with the processor takes more than that.
void MemoryAfterWalk(benchmark::State& state) {
    const auto measure = [] {
        const auto heap = mallinfo2();
        return static_cast<double>(heap.uordblks + heap.hblkhd) / (1 << 20);
    };
    const double before = measure();
    for (auto _ : state) {
        OpenedTown town("MainMenu");
        auto& rooms = *FindManager<RoomManager>();
        for (const Ref<Room>& room : rooms.Rooms) {
            if (room == rooms.GetCurrentRoom()) continue;
            rooms.SaveUnloadAndGoToRoom(room.Get(), -1);
            WaitForRoom(town.world);
            town.world.StepFrames(60);
        }
        state.counters["at once MB"] = measure() - before;
        town.world.Run(30);
        state.counters["later MB"] = measure() - before;
    }
}
BENCHMARK(MemoryAfterWalk)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
