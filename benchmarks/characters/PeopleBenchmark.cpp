#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "TestFolder.h"
#include "TestWorld.h"
#include "engine/content/Resources.h"
#include "engine/core/Copy.h"
#include "engine/device/DesktopDevice.h"
#include "engine/physics/EdgeCollider2D.h"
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
    state.counters["allocations/frame"] = static_cast<double>(CountAllocations() - before) / state.iterations();
}
BENCHMARK(PeopleInARoom)->Arg(0)->Arg(10)->Unit(benchmark::kMicrosecond);

}  // namespace
