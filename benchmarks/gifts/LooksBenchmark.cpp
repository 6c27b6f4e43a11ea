/*
 * Compares the arrival of ten copied chairs with and without a Skin component. Three looks are
 * stored under ten names first, then every round copies one template, gives the copies those
 * names, runs a frame and destroys them. The destruction is timed too, in both cases alike.
 */
#include <benchmark/benchmark.h>

#include "OpenedTown.h"
#include "engine/core/Copy.h"
#include "gifts/skins/Skin.h"
#include "gifts/skins/SkinsManager.h"
#include "rooms/saving/SaveManager.h"

namespace {

/// Ten armchairs come into a room, plain ones or such as have got three looks. The difference is what looks add to
/// opening a room.
void TenArmchairs(benchmark::State& state) {
    using namespace Framework::Core;
    using namespace Framework::Custom;
    OpenedTown town("Kitchen");
    TestWorld& world = town.world;
    auto* skins = FindManager<SkinsManager>();
    auto* original = world.scenes.FindObject("armchair")->GetComponent<Skin>();
    const auto& looks = original->skinTags;
    for (int i = 1; i < 3; ++i) original->AddSkin(looks[i].Get());
    // The names must equal those given to the copies in the loop, because a chair finds its stored
    // looks by its name.
    for (int i = 0; i < 10; ++i) skins->SaveSkin("armchair " + std::to_string(i), {looks[0], looks[1], looks[2]}, 2);
    GameObject& armchair = CopyAsTemplate(original->GetGameObject());
    // Only the template loses its component, after the looks were stored; the armchair in the room
    // keeps its own.
    if (!state.range(0)) Object::DestroyNow(armchair.GetComponent<Skin>());
    for (auto _ : state) {
        std::vector<GameObject*> chairs;
        for (int i = 0; i < 10; ++i) {
            chairs.push_back(&Copy(armchair));
            chairs.back()->SetName("armchair " + std::to_string(i));
        }
        world.StepFrames();
        // The plain chairs have no Skin to ask, so the case is tested first. The last chair stands
        // for all ten.
        if (state.range(0) && chairs[9]->GetComponent<Skin>()->GetReceivedSkinsCount() != 3)
            state.SkipWithError("The armchairs have no looks");
        for (GameObject* chair : chairs) Object::DestroyNow(chair);
    }
}
BENCHMARK(TenArmchairs)->ArgName("looks")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

}  // namespace
