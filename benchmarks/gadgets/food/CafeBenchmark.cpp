// A frame of the cafe with every machine in it at work, beside one of the quiet room.
#include <benchmark/benchmark.h>

#include "Allocations.h"

#include "OpenedTown.h"
#include "engine/core/Copy.h"
#include "gadgets/food/CottonCandyMachine.h"
#include "gadgets/food/Dishwasher.h"
#include "gadgets/food/FirePlace.h"
#include "gadgets/food/Grill.h"
#include "gadgets/food/MicrowaveOven.h"
#include "gadgets/food/Oven.h"
#include "gadgets/food/Stove.h"
#include "gadgets/liquids/LiquidPouringMachine.h"
#include "gadgets/liquids/Sink.h"
#include "touch/Clickable.h"
#include "touch/sockets/ItemTraits.h"
#include "touch/sockets/SocketHandlerBase.h"

namespace {

using namespace Framework::Core;
using namespace Framework::Custom;

// Copies a food template as a child of the socket and hands the copy over with tweens disabled, so
// no flight into place is left to run during the measured frames. The name must belong to a
// GameObject resource, since the result of Load is dereferenced at once. The setting is passed by
// address and lives until the call returns.
void Cook(Socket& place, const char* food) {
    const ReceivingSetting atOnce = ReceivingSetting::DisableTweens();
    GameObject& thing = Copy(*Resources::Get().Load<GameObject>(food), {}, {}, &place.GetTransform());
    place.TryToReceive(thing.GetComponent<SocketHandlerBase>(), nullptr, nullptr, &atOnce);
}

// Works on whatever machines the opened room holds; a kind that is absent is passed over by its
// loop. Durations are raised to 100'000 because a machine that finished halfway would make the
// later frames cheaper than the first ones.
void StartMachines(TestWorld& world) {
    for (Oven* oven : world.scenes.FindAll<Oven>()) Cook(*oven->ovenSocket, "muffins");
    for (Grill* grill : world.scenes.FindAll<Grill>())
        for (const char* food : {"sausage", "corn", "fish"}) Cook(*grill->foodSocket, food);
    for (Stove* stove : world.scenes.FindAll<Stove>()) stove->StartStove();
    for (MicrowaveOven* microwave : world.scenes.FindAll<MicrowaveOven>()) {
        microwave->workingDuration = 100'000;
        microwave->StartMicrowave();
    }
    for (FirePlace* fireplace : world.scenes.FindAll<FirePlace>()) {
        fireplace->destroyDelayTime = 100'000;
        fireplace->ToggleFire();
    }
    for (LiquidPouringMachine* machine : world.scenes.FindAll<LiquidPouringMachine>()) {
        machine->workDuration = 100'000;
        // With so small a speed the taps keep pouring while the filling hardly advances.
        machine->fillingSpeed = 1e-6f;
        machine->StartAllTaps();
    }
    for (Sink* sink : world.scenes.FindAll<Sink>()) sink->StartSink();
    for (CottonCandyMachine* machine : world.scenes.FindAll<CottonCandyMachine>()) machine->HandleMachine();
    // The door is no child of the rack but a sibling, so it is looked up from the parent.
    for (Dishwasher* rack : world.scenes.FindAll<Dishwasher>())
        rack->GetTransform().GetParent()->FindChild("door")->GetComponent<ISteppedAnimator>()->Display(0, 1);
    for (Clickable* button : world.scenes.FindAll<Clickable>())
        if (button->GetName() == "exhaust-hood") button->SimulateTap();
}

void CafeFrame(benchmark::State& state) {
    OpenedTown town("Cafe", 5);
    TestWorld& world = town.world;
    if (state.range(0)) StartMachines(world);
    // Lets the work of starting up pass before allocations are counted and frames are timed.
    world.Run(1);
    const int64_t before = CountAllocations();
    for (auto _ : state) world.StepFrames();
    TellAllocations(state, before);
}
BENCHMARK(CafeFrame)->ArgName("machines")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

}  // namespace
