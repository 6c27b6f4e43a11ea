/*
 * Two separate measurements on bare worlds without a town. The first steps frames with 500 action
 * components, of which the argument says how many were executed; the second checks conditions
 * written as text against one object.
 */
#include <benchmark/benchmark.h>

#include "TestWorld.h"
#include "rules/actions/ActionTransform.h"
#include "rules/animators/ActionGameObjectAnimator.h"
#include "rules/conditions/RawConditions.h"
#include "rules/holders/DataHolderInt.h"

// What the rules of a full room cost: a frame with actions at rest or at work, and a thousand conditions.

namespace {

using namespace Framework;

void ActionFrame(benchmark::State& state) {
    TestWorld world;
    std::vector<ActionTransform*> actions;
    for (int i = 0; i < 500; ++i) {
        auto& action = world.Spawn<ActionTransform>();
        action.m_transform.doRotation = true;
        // Far longer than the measurement, so no action ends and drops out of the load.
        action.property.duration = 1e6f;
        actions.push_back(&action);
    }
    world.StepFrames(2);
    // The argument mustn't exceed the 500 actions spawned above.
    for (int i = 0; i < state.range(0); ++i) actions[i]->Execute();
    for (auto _ : state) world.StepFrames();
}
BENCHMARK(ActionFrame)->ArgName("running of 500")->Arg(0)->Arg(100);

void ThousandConditions(benchmark::State& state) {
    TestWorld world;
    GameObject& object = world.Spawn("cup");
    object.AddComponent<DataHolderInt>().values = {1, 2, 3};
    const std::string lines[] = {"target name is cup", "target dataholder_int > 2 2", "target is_socket is_not x",
                                 "target gameobject_active is x"};
    // The four lines take turns, 250 checks each per round. DoNotOptimize keeps the compiler from
    // dropping results that nobody reads.
    for (auto _ : state)
        for (int i = 0; i < 1000; ++i) benchmark::DoNotOptimize(RawConditions::Check(nullptr, &object, lines[i % 4]));
}
BENCHMARK(ThousandConditions);

}  // namespace
