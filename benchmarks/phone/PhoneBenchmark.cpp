/*
 * Measures the phone from three sides: writing its task files, a street full of its vehicles, and
 * its small games in play. Each benchmark opens the main menu, and the latter two go on to the
 * street, because vehicles and games are started there. They wait for the room to be ready, start
 * their load and only then count allocations. A load that is missing is reported as an error, so
 * that an idle street can't pass for a fast one.
 */
#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "OpenedTown.h"
#include "phone/PhoneSystemManager.h"
#include "phone/PhoneTaskPublisher.h"
#include "phone/games/PhoneJukeObstacles.h"
#include "phone/vehicles/ShareableVehicleTask.h"
#include "rooms/saving/SaveManager.h"

namespace {

using namespace Framework::Core;
using namespace Framework::Custom;

/// What the first visit to the main menu costs: all tasks of the phone are written, with their icons.
void PublishPhoneTasks(benchmark::State& state) {
    OpenedTown town("MainMenu");
    const auto& phone = *FindManager<PhoneSystemManager>();
    const std::string shared = FindManager<SaveManager>()->GetSharablesPath();
    for (auto _ : state) {
        state.PauseTiming();
        // Takes the files away outside the timed part, so that every Publish has to write them
        // anew. A file that isn't there to be removed means that the opening of the menu, or the
        // round before, didn't write it.
        for (const PhoneTaskInfo& task : phone.GetDataTasks())
            if (!std::filesystem::remove(shared + "/" + task.taskId + ".task")) state.SkipWithError("Nothing is there");
        state.ResumeTiming();
        PhoneTaskPublisher(*FindManager<RoomManager>()->GetCurrentRoom()).Publish(phone.data.Get());
    }
    state.counters["tasks"] = static_cast<double>(phone.GetDataTasks().size());
}
BENCHMARK(PublishPhoneTasks)->Unit(benchmark::kMillisecond);

/// Every vehicle that the phone can call comes down the street at once.
void StreetFrameWithAllVehicles(benchmark::State& state) {
    OpenedTown town("MainMenu");
    TestWorld& world = town.world;
    auto* rooms = FindManager<RoomManager>();
    // Leaving takes several frames, so the world is stepped first and then waited for until the
    // next room stands.
    rooms->SaveUnloadAndGoToEntrance();
    world.StepFrames(30);
    WaitForRoom(world);
    auto& phone = *FindManager<PhoneSystemManager>();
    int count = 0;
    for (const PhoneTaskInfo& task : phone.GetDataTasks()) {
        // Not every task yields an object with a vehicle; the others are left out and not counted.
        GameObject* object = phone.LoadTaskGameObject(task.taskId);
        auto* vehicle = object ? object->GetComponent<ShareableVehicleTask>() : nullptr;
        if (!vehicle) continue;
        // The first vehicle starts at -5 and each further one a unit to the right, so they don't
        // all stand on one spot.
        vehicle->GetTransform().SetLocalX(static_cast<float>(++count) - 6);
        vehicle->StartMovingAnimation();
    }
    if (!count) state.SkipWithError("No vehicle comes");
    const int64_t before = CountAllocations();
    for (auto _ : state) world.StepFrames();
    state.counters["vehicles"] = count;
    TellAllocations(state, before);
}
BENCHMARK(StreetFrameWithAllVehicles)->Unit(benchmark::kMicrosecond);

/// A game in full play: fruit in the air, the bee on its way, the frog between two jumps.
void PhoneGameFrame(benchmark::State& state, const char* task) {
    OpenedTown town("MainMenu");
    TestWorld& world = town.world;
    FindManager<RoomManager>()->SaveUnloadAndGoToEntrance();
    world.StepFrames(30);
    WaitForRoom(world);
    // A task that doesn't start and one that is no game both end up as null here.
    auto* game = dynamic_cast<PhoneMiniGameBase*>(FindManager<PhoneSystemManager>()->StartTask(task, ""));
    if (!game) return state.SkipWithError("There is no such game");
    world.Run(2.5f);
    // Has to be set before StartGame, so that the game begins with it.
    game->gamePlayDuration = 0;  // it goes on as long as we look
    game->StartGame();
    if (auto* bee = Cast<PhoneJukeObstacles>(game)) {
        bee->character->SetLocalY(20);  // above all cacti
        // Keeps the bee moving with no player there, by calling its movement each time the game
        // reports that it is being played.
        bee->OnPlayingGame.Add(bee, [bee] { bee->OnCharacterMoving(); });
    }
    world.Run(3);
    const int64_t before = CountAllocations();
    for (auto _ : state) world.StepFrames();
    // Asked after the loop: a game that ended on the way would have left cheap, empty frames in
    // the result.
    if (!game->IsGameRunning()) state.SkipWithError("The game is over");
    TellAllocations(state, before);
}
BENCHMARK_CAPTURE(PhoneGameFrame, fruit, "fruit-game")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(PhoneGameFrame, bee, "bee-game")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(PhoneGameFrame, frog, "frog-game")->Unit(benchmark::kMicrosecond);

}  // namespace
