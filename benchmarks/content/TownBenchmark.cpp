#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "OpenedTown.h"
#include "engine/core/Copy.h"
#include "gadgets/shops/ConveyorBelt.h"
#include "gadgets/shops/ShopliftingAlarm.h"
#include "gadgets/water/Karrow15FishMovement.h"
#include "gadgets/water/Karrow15ObjectFloatingOnCollider.h"
#include "gadgets/water/PoolManager.h"
#include "minigames/AirHokey.h"
#include "minigames/ArcadeCarGame.h"
#include "minigames/ArcadeUFOGame.h"
#include "minigames/BasketBallArcadeGame.h"
#include "minigames/ClawMachine.h"
#include "minigames/PingPong.h"
#include "minigames/PoolTable.h"
#include "minigames/WhackAMole.h"
#include "rules/actions/ActionTransform.h"
#include "touch/Wobble.h"

namespace {

/// As a child finds it: people breathe and blink, it steams, and nobody touches anything. Then ten things are shaken at
/// once.
void KitchenFrame(benchmark::State& state) {
    OpenedTown town("Kitchen", 10);
    TestWorld& world = town.world;
    auto things = world.scenes.FindAll<Framework::Core::Wobble>();
    if (things.size() < 50) state.SkipWithError("The kitchen is not there");
    things.resize(std::min<size_t>(things.size(), state.range(0)));
    const int64_t before = CountAllocations();
    for (auto _ : state) {
        for (Framework::Core::Wobble* thing : things) thing->Shake();
        world.StepFrames();
    }
    TellAllocations(state, before);
}
BENCHMARK(KitchenFrame)->ArgName("shaken")->Arg(0)->Arg(10)->Unit(benchmark::kMicrosecond);

/// Twenty things ride on the belt of the shop, round and round, while somebody tries to leave without paying.
void ShopFrame(benchmark::State& state) {
    using Framework::Custom::ConveyorBelt;
    using Framework::Custom::ShopliftingAlarm;
    OpenedTown town("Shop", 2);
    TestWorld& world = town.world;
    auto* belt = world.scenes.FindFirst<ConveyorBelt>();
    if (!belt || belt->conveyorElements.empty()) return state.SkipWithError("There is nothing on the belt");
    auto* alarm = world.scenes.FindFirst<ShopliftingAlarm>();
    alarm->alarmTime = 1e6f;
    auto goods =
        Framework::Core::DraggableEventData::CreateDraggableEventData(belt->conveyorElements[0].draggable.Get());
    auto wayOut = Framework::Core::ZoneEventData::CreateZoneEventData(alarm->zone.Get());
    alarm->zone->OnDraggableEnter(wayOut, goods);
    if (alarm->collToDeactivate->IsEnabled()) return state.SkipWithError("The alarm is silent");
    const GameObject& first = belt->conveyorElements[0].draggable->GetGameObject();
    while (belt->conveyorElements.size() < 20) {
        GameObject& thing = Copy(first);
        thing.GetComponent<Framework::Core::Sockets::SocketHandlerBase>()->SetCurrentSocket(nullptr);
        belt->itemsSocket->HoldMe(&thing);
    }
    for (auto& point : belt->movementPoints) point.conveyorEndBehaviour = ConveyorBelt::ConveyorEndBehaviour::CONTINUE;
    belt->ToggleConveyour();
    const int64_t before = CountAllocations();
    for (auto _ : state) world.StepFrames();
    TellAllocations(state, before);
}
BENCHMARK(ShopFrame)->Unit(benchmark::kMicrosecond);

/// The puck slides, two people play ping-pong, and the balls of the pool table roll.
void GamesLoftFrame(benchmark::State& state) {
    using namespace Framework::Core::Sockets;
    using namespace Framework::Custom;
    OpenedTown town("GamesLoft", 2);
    TestWorld& world = town.world;
    const auto find = [&](const char* name) {
        auto* thing = world.scenes.FindObject(name);
        return thing ? thing->GetComponent<SocketHandlerBase>() : nullptr;
    };
    auto* hockey = world.scenes.FindFirst<AirHokey>();
    auto* pong = world.scenes.FindFirst<Framework::Custom::PingPong>();
    auto* pool = world.scenes.FindFirst<PoolTable>();
    if (!hockey || !pong || !pool) return state.SkipWithError("The tables are not there");
    const ReceivingSetting atOnce = ReceivingSetting::DisableTweens();
    const char* players[][2] = {{"mei", "coral racket"}, {"oskar", "plum racket"}};
    for (int i = 0; i < 2; ++i) {
        pong->places[i].socket->TryToReceive(find(players[i][0]), nullptr, nullptr, &atOnce);
        if (auto* person = pong->places[i].characterController.Get())
            person->socketData.handLeft->TryToReceive(find(players[i][1]), nullptr, nullptr, &atOnce);
    }
    if (!pong->places[0].ballSocket) return state.SkipWithError("Nobody holds a racket");
    pong->places[0].ballSocket->TryToReceive(find("pong-ball"), nullptr, nullptr, &atOnce);
    if (!pong->IsPlaying()) return state.SkipWithError("Nobody plays");
    hockey->TurnMachineOn();
    const int64_t before = CountAllocations();
    int frame = 0;
    for (auto _ : state) {
        if (frame++ % 90 == 0) {
            hockey->ResetPuck();
            if (pool->cueBallClickable->clickableCollider->IsEnabled()) pool->cueBallClickable->SimulateTap();
        }
        world.StepFrames();
    }
    TellAllocations(state, before);
}
BENCHMARK(GamesLoftFrame)->Unit(benchmark::kMicrosecond);

/// Moles look out, cars and saucers come, a ball waits to be thrown, and the claw goes up and down.
void GamesHallFrame(benchmark::State& state) {
    using namespace Framework::Custom;
    OpenedTown town("GamesHall", 2);
    TestWorld& world = town.world;
    auto* moles = world.scenes.FindFirst<WhackAMole>();
    auto* hoop = world.scenes.FindFirst<BasketBallArcadeGame>();
    auto* cars = world.scenes.FindFirst<ArcadeCarGame>();
    auto* saucers = world.scenes.FindFirst<ArcadeUFOGame>();
    auto* claw = world.scenes.FindFirst<ClawMachine>();
    if (!moles || !hoop || !cars || !saucers || !claw) return state.SkipWithError("The machines are not there");
    const int64_t before = CountAllocations();
    int frame = 0;
    for (auto _ : state) {
        if (frame % 600 == 0) {  // before the shortest game is over
            moles->StartGame();
            hoop->StartGame();
            cars->StartGame();
            saucers->StartGame();
        }
        if (frame++ % 300 == 0) {
            claw->AddCoin();
            claw->MoveArmDown();
        }
        world.StepFrames();
    }
    TellAllocations(state, before);
}
BENCHMARK(GamesHallFrame)->Unit(benchmark::kMicrosecond);

/// Every kind of fish swims, three lines hang in the water, ten things float, and somebody sits in each ring of the pool,
/// which the hose fills.
void BeachFrame(benchmark::State& state) {
    using namespace Framework::Core;
    using namespace Framework::Custom;
    OpenedTown town("Beach", 2);
    TestWorld& world = town.world;
    auto* sea = world.scenes.FindFirst<Karrow15FishMovement>();
    auto* water = world.scenes.FindFirst<Karrow15ObjectFloatingOnCollider>();
    auto* pool = world.scenes.FindFirst<PoolManager>();
    if (!sea || !water || !pool) return state.SkipWithError("There is no sea");
    const auto copy = [&](const char* name, Vector2 place) -> GameObject& {
        return Copy(*Resources::Get().Load<GameObject>(name), place, {}, &water->GetTransform());
    };
    // Baits that no fish likes: the lines stay where they are.
    for (const char* rod : {"fishing-rod", "plum-rod", "kayak-rod"}) {
        GameObject& bait = copy("bait", {});
        world.scenes.FindObject(rod)->GetComponentInChildren<Socket>(Include::Inactive)->TryToReceive(&bait);
    }
    for (int i = 0; water->draggablesTween.size() < 10 && i < 10; ++i) {
        GameObject& duck = copy("toy-duck", {-9.f + static_cast<float>(i), 3.5f});
        duck.GetComponent<Draggable>()->BeginFall();
        world.Run(1);
    }
    for (const auto& ring : pool->charactersHolders)
        ring->socket->TryToReceive(&copy("tilda", ring->GetTransform().GetPosition()));
    world.Run(3);
    const auto lines = world.scenes.FindAll<Framework::Actions::ActionTransform>();
    const auto isOut = [](const auto* line) { return line->IsOn() && line->template GetComponent<Draggable>(); };
    if (std::count_if(lines.begin(), lines.end(), isOut) != 3) return state.SkipWithError("Not everybody fishes");
    if (sea->individualFishes.size() < 7) return state.SkipWithError("A kind of fish is missing");
    if (water->draggablesTween.size() < 10) return state.SkipWithError("Something has sunk");
    for (const auto& ring : pool->charactersHolders)
        if (ring->isEmpty) return state.SkipWithError("A ring is empty");
    const int64_t before = CountAllocations();
    for (auto _ : state) world.StepFrames();
    TellAllocations(state, before);
}
BENCHMARK(BeachFrame)->Unit(benchmark::kMicrosecond);

}  // namespace
