/*
 * Builds a bare room by code and carries things through it with simulated fingers. The camera and
 * the input manager come first, then a floor with the things as its children, then zones across
 * the same area. After a few frames the fingers press on things, and each further step moves them
 * before the world runs a frame. The case with no finger gives the cost of the room at rest.
 */
#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "TestWorld.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/physics/BoxCollider2D.h"
#include "engine/physics/EdgeCollider2D.h"
#include "framework/input/InputManager.h"
#include "framework/managers/ManagerRunner.h"
#include "touch/Draggable.h"
#include "touch/PlacementCollider.h"
#include "touch/Zone.h"

// A frame of a room with 150 things that can be carried, of which some are.

namespace {

using namespace Framework::Core;

constexpr int kThings = 150;

// Fifteen columns, 0.8 apart and centred on x = 0, with rows 0.7 apart. Thing 31 is in column 1 of
// row 2, at -4.8, 1.7.
Vector2 PlaceOf(int i) { return {static_cast<float>(i % 15 - 7) * 0.8f, static_cast<float>(i / 15) * 0.7f + 0.3f}; }

void SpawnThing(int i, Transform& floor) {
    GameObject& object = GameObject::Create("thing", &floor);
    // Kept inactive until all components are added, so that Draggable wakes with its colliders,
    // sorting group and body in place.
    object.SetActive(false);
    object.SetLayer(Layers::ObjectInteractive);
    object.GetTransform().SetPosition(PlaceOf(i));
    // The thing has two boxes: a large trigger and a small solid one.
    auto& area = object.AddComponent<BoxCollider2D>();
    area.SetTrigger(true);
    area.SetSize({0.6f, 0.6f});
    object.AddComponent<BoxCollider2D>().SetSize({0.3f, 0.1f});
    object.AddComponent<SortingGroup>().SetSortingOrder(i);
    object.AddComponent<Rigidbody2D>().SetBodyType(BodyType::Kinematic);
    object.AddComponent<Draggable>().OnReset();
    object.SetActive(true);
}

void SpawnZone(int i) {
    GameObject& object = GameObject::Create("zone");
    object.SetLayer(Layers::Zone);
    // Zones take the places of things 5, 15 and so on up to 145. At a size of 2 by 2 each also
    // covers neighbouring places.
    object.GetTransform().SetPosition(PlaceOf(i * 10 + 5));
    auto& area = object.AddComponent<BoxCollider2D>();
    area.SetTrigger(true);
    area.SetSize({2, 2});
    object.AddComponent<SortingGroup>();
    object.AddComponent<Zone>().OnReset();
}

void CarryThings(benchmark::State& state) {
    TestWorld world;
    auto& camera = world.Spawn<Camera>("camera", {0, 3.84f, -10});
    camera.GetGameObject().SetTag("MainCamera");
    GameObject& runner = GameObject::Create("runner");
    // The list of managers must be filled before the runner wakes, so it is inactive meanwhile.
    runner.SetActive(false);
    runner.AddComponent<ManagerRunner>().uniqueManagers = {&DataAsset::Make<InputManager>()};
    runner.SetActive(true);
    auto& floor = world.Spawn<EdgeCollider2D>("floor");
    floor.SetPoints({{-20, 0}, {20, 0}});
    floor.GetGameObject().AddComponent<PlacementCollider>();
    for (int i = 0; i < kThings; ++i) SpawnThing(i, floor.GetTransform());
    for (int i = 0; i < 15; ++i) SpawnZone(i);
    world.StepFrames(3);

    const int fingers = static_cast<int>(state.range(0));
    // Finger n holds thing n * 31; the five fingers reach things 0, 31, 62, 93 and 124, all within
    // kThings. The way is added to both axes, so they move diagonally.
    auto pixelOf = [&](int finger, float way) {
        return Vector2(camera.WorldToScreenPoint(PlaceOf(finger * 31) + Vector2(way, way)));
    };
    for (int finger = 0; finger < fingers; ++finger) Input::Get().PutFingerDown(finger, pixelOf(finger, 0));
    int64_t frame = 0;
    auto step = [&] {
        // Swings up to two units to either side, once in about 63 frames. The counter goes on from
        // the warm-up into the measured loop, so the fingers don't jump.
        const float way = std::sin(static_cast<float>(++frame) * 0.1f) * 2;
        for (int finger = 0; finger < fingers; ++finger) Input::Get().MoveFinger(finger, pixelOf(finger, way));
        world.StepFrames();
    };
    // Picking up and the first moves are done before allocations are counted.
    for (int i = 0; i < 30; ++i) step();
    const int64_t before = CountAllocations();
    for (auto _ : state) step();
    TellAllocations(state, before);
}
BENCHMARK(CarryThings)->ArgName("carried")->Arg(0)->Arg(1)->Arg(5)->Unit(benchmark::kMicrosecond);

}  // namespace
