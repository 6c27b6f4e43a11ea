// The square with all that moves there, and what its garage costs: it saves the room when a car is called.
#include <benchmark/benchmark.h>

#include <chrono>

#include "Allocations.h"
#include "OpenedTown.h"
#include "rooms/navigation/RoomSpawnPoint.h"
#include "touch/Draggable.h"
#include "travel/CarService.h"
#include "travel/lifts/CraneRopeHandler.h"
#include "travel/lifts/Karrow1RopeHandler.h"

namespace {

using namespace Framework::Core;
using namespace Framework::Custom;

/// Reached by way of the main menu, where the garage's cars are made.
struct Square : OpenedTown {
    Square() : OpenedTown("MainMenu") {
        GoTo("Square");
        world.Run(1);
    }
    void GoTo(const std::string& room) {
        FindManager<RoomManager>()->SaveUnloadAndGoToRoom(room, -1);
        world.StepFrames(3);
        WaitForRoom(world);
    }
    template <class T>
    T& Get() {
        return *world.scenes.FindFirst<T>();
    }
    void Tap(const char* button) { world.scenes.FindObject(button)->GetComponent<Clickable>()->SimulateTap(); }
};

double Milliseconds(const std::function<void()>& work) {
    const auto before = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - before).count();
}

/// The crane and the basket go up and down, a bus comes with a guest, and tools pass over a car.
void SquareFrame(benchmark::State& state) {
    Square square;
    square.Tap("caller");
    square.world.Run(4);
    auto& crane = square.Get<CraneRopeHandler>();
    auto& hoist = square.Get<Karrow1RopeHandler>();
    const auto& arrivals = *square.world.scenes.FindObject("arrivals")->GetComponent<Rooms::RoomSpawnPoint>();
    auto* guest = square.world.scenes.FindObject("ulla")->GetComponent<Draggable>();
    if (!square.world.scenes.FindFirst<GarageVehicleTask>()) return state.SkipWithError("No car has come");
    float angle = 0;
    int frame = 0;
    const int64_t before = CountAllocations();
    for (auto _ : state) {
        if (frame++ % 270 == 0) {
            square.Tap("washButton");
            arrivals.OnItemSpawned(guest);
        }
        crane.leverClickable->SimulateTap();  // it takes no notice while it moves
        angle += 0.05f;
        const Vector2 crank = hoist.lever->GetPosition();
        hoist.clickable->onPointerHold({crank + Vector2(std::cos(angle), std::sin(angle)), 0, nullptr});
        square.world.StepFrames();
    }
    TellAllocations(state, before);
}
BENCHMARK(SquareFrame)->Unit(benchmark::kMicrosecond);

/// From the street, loading screen included. The cars then come into their strip.
void OpenSquare(benchmark::State& state) {
    Square square;
    for (auto _ : state) {
        state.PauseTiming();
        square.GoTo("Entrance");
        state.ResumeTiming();
        square.GoTo("Square");
    }
}
BENCHMARK(OpenSquare)->Unit(benchmark::kMillisecond);

/// The longest frame between the tap and the car on the lift: in it the room is saved, and the car made anew.
void CallCar(benchmark::State& state) {
    Square square;
    for (auto _ : state) {
        square.Tap("caller");
        double longest = 0;
        for (int i = 0; i < 120; ++i) longest = std::max(longest, Milliseconds([&] { square.world.StepFrames(); }));
        state.SetIterationTime(longest / 1000);
        auto* car = square.world.scenes.FindFirst<GarageVehicleTask>();
        if (!car) return state.SkipWithError("No car has come");
        Object::DestroyNow(&car->GetGameObject());
        square.Get<CarService>().ResetService();
        square.GoTo("Entrance");
        square.GoTo("Square");
        square.world.Run(1);
    }
}
BENCHMARK(CallCar)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace
