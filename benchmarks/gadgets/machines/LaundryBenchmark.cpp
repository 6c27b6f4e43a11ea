// A frame of the laundry with ten foaming people while the washing machine runs, and what the foam adds to a person's
// save.
#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "OpenedTown.h"
#include "characters/CharacterController.h"
#include "engine/core/Copy.h"
#include "engine/device/MemoryStream.h"
#include "framework/extensions/SceneExtensions.h"
#include "gadgets/toys/ShampooReceiver.h"
#include "rooms/RoomManager.h"
#include "serializer/streams/RuntimePrefab.h"
#include "touch/Clickable.h"

namespace {

using namespace Framework::Core;
using namespace Framework::Custom;

struct Laundry : OpenedTown {
    Laundry() : OpenedTown("Laundry", 2) {}
    // The name is the only key, and the result is dereferenced unchecked, so the room must contain
    // a person called iris.
    CharacterController& GetIris() const {
        return *Framework::Extensions::FindComponent<CharacterController>(
            [](const CharacterController& person) { return person.GetName() == "iris"; });
    }
};

void LaundryFrame(benchmark::State& state) {
    Laundry room;
    const CharacterController& iris = room.GetIris();
    // Nine copies and iris herself make ten people. The copies stand one unit apart, from x = -4
    // for i = 1 to x = 4 for i = 9.
    for (int i = 1; i < 10; ++i) {
        GameObject& twin = Copy(iris.GetGameObject(), *iris.GetTransform().GetParent());
        twin.GetTransform().SetX(static_cast<float>(i) - 5);
    }
    // The copies get two frames of life before their heads are asked to foam.
    room.world.StepFrames(2);
    if (state.range(0)) {
        // The search covers the whole world, so the heads of the nine copies foam as well as that
        // of iris.
        for (ShampooReceiver* head : room.world.scenes.FindAll<ShampooReceiver>()) head->PlayShampooParticles(nullptr);
        for (Clickable* button : room.world.scenes.FindAll<Clickable>())
            if (button->GetName() == "start") button->PointerDown({}, 0, 0);
    }
    room.world.Run(1);
    const int64_t before = CountAllocations();
    for (auto _ : state) room.world.StepFrames();
    TellAllocations(state, before);
    // Counted after the last frame, so the number tells how many heads were still foaming when the
    // measurement ended. Ten means that the whole run was measured under full load.
    if (state.range(0)) {
        const auto heads = room.world.scenes.FindAll<ShampooReceiver>();
        state.counters["foaming"] = static_cast<double>(std::ranges::count_if(
            heads, [](const ShampooReceiver* head) { return head->shampooHandler.particleEntity->IsPlaying(); }));
    }
}
// Shorter than a wash.
BENCHMARK(LaundryFrame)->ArgName("washing")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond)->Iterations(150);

void SavePerson(benchmark::State& state) {
    Laundry room;
    GameObject& iris = room.GetIris().GetGameObject();
    // The whole object that carries the receiver goes, not only the component, so the difference
    // between the two cases includes everything saved with that object. DestroyNow takes effect
    // before the first save.
    if (!state.range(0)) Object::DestroyNow(&iris.GetComponentInChildren<ShampooReceiver>()->GetGameObject());
    auto& database = *FindManager<Managers::RoomManager>()->GetAssetDatabase();
    FastSerializer::SerializationWriter writer;
    MemoryStream stream;
    for (auto _ : state) {
        // One stream and one writer serve all rounds. Without clearing and going back to the
        // start, each save would be written behind the last one and the count of bytes would grow
        // with the number of rounds.
        stream.bytes.clear();
        stream.Seek(0);
        FastSerializer::RuntimePrefab::SerializeGameObjects(stream, writer, database, {&iris});
    }
    state.counters["bytes"] = static_cast<double>(stream.bytes.size());
}
BENCHMARK(SavePerson)->ArgName("foam")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

}  // namespace
