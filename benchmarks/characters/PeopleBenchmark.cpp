#include <benchmark/benchmark.h>

#include <chrono>

#include "Allocations.h"
#include "SharedDisplay.h"
#include "TestFolder.h"
#include "TestWorld.h"
#include "characters/drawer/MenuCharacter.h"
#include "content/OpenTown.h"
#include "engine/content/Resources.h"
#include "engine/core/Copy.h"
#include "engine/device/DesktopDevice.h"
#include "engine/physics/EdgeCollider2D.h"
#include "menus/MenuManager.h"
#include "rooms/RoomSaver.h"
#include "rooms/sharing/CharacterClone.h"
#include "touch/PlacementCollider.h"

// A frame of a room with thirty people, of whom some are carried about. It may take 1.6 ms.

namespace {

using namespace Framework::Core;

void PeopleInARoom(benchmark::State& state) {
    TestFolder folder;
    DesktopDevice device{folder.path};
    TestWorld world;
    auto& floor = world.Spawn<EdgeCollider2D>("floor");
    floor.SetPoints({{-20, 0}, {20, 0}});
    floor.GetGameObject().AddComponent<PlacementCollider>();
    std::vector<Transform*> people;
    for (int i = 0; i < 30; ++i) {
        const char* names[] = {"ana", "ben", "tom", "zoe", "finn", "lena"};
        const Vector3 place(static_cast<float>(i) * 0.6f - 9, 0, 0);
        people.push_back(
            &Copy(*Resources::Get().Load<GameObject>(names[i % 6]), place, {}, &floor.GetTransform()).GetTransform());
    }
    world.Run(1);
    int64_t frame = 0;
    const auto step = [&] {
        const float way = std::sin(static_cast<float>(++frame) * 0.1f) * 0.2f;
        for (int i = 0; i < state.range(0); ++i) people[i]->SetX(people[i]->GetPosition().x + way);
        world.StepFrames();
    };
    for (int i = 0; i < 30; ++i) step();
    const int64_t before = CountAllocations();
    for (auto _ : state) step();
    TellAllocations(state, before);
}
BENCHMARK(PeopleInARoom)->Arg(0)->Arg(10)->Unit(benchmark::kMicrosecond);

/// The drawer opens on its page of favourites, with so many people from other rooms. The child waits for the first of
/// these times; the second one is the longest frame while the pictures are taken.
void OpenDrawer(benchmark::State& state) {
    using namespace Framework::Custom;
    using Clock = std::chrono::steady_clock;
    UseSharedDisplay({1366, 768});
    TestFolder folder;
    DesktopDevice device{folder.path};
    TestWorld world;
    OpenTown(world, "Kitchen");
    auto& rooms = *FindManager<RoomManager>();
    const Scene kitchen = rooms.GetCurrentRoom()->GetSaveScene();
    for (int i = 0; i < state.range(0); ++i) {
        const char* names[] = {"ana", "ben", "tom", "zoe", "finn", "lena"};
        GameObject& guest = Copy(*Resources::Get().Load<GameObject>(names[i % 6]));
        guest.GetComponent<Shareable>()->SetFavorite(1);
        // Guests of one name are different people here.
        guest.GetComponent<CharacterClone>()->characterTag = nullptr;
        world.scenes.MoveToScene(guest, kitchen);
    }
    world.StepFrames(10);
    rooms.SaveUnloadAndGoToEntrance();
    WaitForRoom(world);
    world.StepFrames(30);
    auto* drawer = Cast<MenuCharacter>(FindManager<MenuManager>()->GetMenuCharacter());

    // The first picture ever brings the town's pictures to the graphics card; in play they are there.
    drawer->Show(MenuCharacter::kFavourites, false);
    world.StepFrames(30);
    drawer->HideInstant(true);

    double open = 0, longest = 0;
    const auto measure = [](auto action) {
        const auto start = Clock::now();
        action();
        return std::chrono::duration<double, std::milli>(Clock::now() - start).count();
    };
    for (auto _ : state) {
        open += measure([&] { drawer->Show(MenuCharacter::kFavourites, false); });
        if (static_cast<int64_t>(drawer->GetLoadedCharacters().size()) < state.range(0))
            state.SkipWithError("Not everybody is in the drawer");
        for (int i = 0; i < 60; ++i) longest = std::max(longest, measure([&] { world.StepFrames(); }));
        drawer->HideInstant(true);
        world.StepFrames(2);
    }
    state.counters["opening ms"] = open / static_cast<double>(state.iterations());
    state.counters["longest frame ms"] = longest;
}
BENCHMARK(OpenDrawer)->Arg(10)->Arg(60)->Unit(benchmark::kMillisecond)->Iterations(5);

}  // namespace
