/*
 * Times an event that calls a method by its name with arguments stored in the listener. The
 * benchmark's number picks the method: none, one or four arguments, the last of the four being an
 * object.
 */
#include <benchmark/benchmark.h>

#include "engine/core/World.h"
#include "framework/events/EventParts.h"

using namespace Tests::Wiring;

/// A wired event whose call passes so many stored numbers: less than a microsecond for each is the aim.
static void RaiseWiredEvent(benchmark::State& state) {
    World world;
    Tally& tally = GameObject::Create("tally").AddComponent<Tally>();
    Framework::Core::FrameworkEvent event;
    switch (state.range(0)) {
        case 0:
            event.listeners = {{&tally, "Count"}};
            break;
        case 1:
            event.listeners = {{&tally, "Add", {1}}};
            break;
        default:
            event.listeners = {{&tally, "AddAll", {1, 2, 3, &tally}}};
    }
    // Once ahead of the time, so first-call work stays out.
    event.Invoke();
    for (auto _ : state) benchmark::DoNotOptimize(event.Invoke());
    if (tally.sum == 0) state.SkipWithError("The call did not arrive");
    // At least 1, to avoid dividing by zero. Four arguments at 400 ns a call show as 100 ns.
    state.counters["an argument"] =
        benchmark::Counter(static_cast<double>(std::max<int64_t>(state.range(0), 1)),
                           benchmark::Counter::kIsIterationInvariantRate | benchmark::Counter::kInvert);
}
BENCHMARK(RaiseWiredEvent)->Arg(0)->Arg(1)->Arg(4);
