#include "engine/core/World.h"

#include <cassert>

#include "engine/core/DelayedCalls.h"
#include "engine/core/GamePauser.h"
#include "engine/core/Guard.h"
#include "engine/core/Lifecycle.h"
#include "engine/core/MainThread.h"
#include "engine/core/RoutineRunner.h"

namespace Engine {
namespace {
World* current = nullptr;
}

World::World() {
    assert(!current && "There is one world at a time");
    current = this;
    Type::BuildTables();
    GetSystem<Lifecycle>();
    GetSystem<TaskPhase>();
    // What is due in one frame runs in the same order in every run: calls before routines, whoever needed them first.
    GetSystem<DelayedCalls>();
    GetSystem<RoutineRunner>();
}

World::~World() {
    // The scenes go first, with their hooks, while everything they may ask for is still there.
    scenes.ClearAll();
    for (size_t i = 0; i < _systems.size(); ++i)
        if (_systems[i]) _systems[i]->OnWorldEnd();
    // Templates that belong to nobody go with the world that they were made for.
    for (GameObject* object : Object::FindEverywhere<GameObject>())
        if (object->IsAlive()) Object::DestroyNow(&object->GetTransform().GetRoot().GetGameObject());
    GetSystem<Lifecycle>().Run(FramePhase::Destruction);
    while (!_systems.empty()) _systems.pop_back();
    current = nullptr;
}

World& World::Get() {
    assert(current);
    return *current;
}
bool World::Exists() { return current != nullptr; }

size_t World::ReserveIndex() {
    static size_t last = 0;
    return last++;
}

void World::Register(const std::unique_ptr<FrameSystem>& system) {
    for (FramePhase phase : system->_phases) _byPhase[static_cast<int>(phase)].push_back(system.get());
}

void World::RunPhase(FramePhase phase) {
    // A system may call others into being, so the list can grow.
    auto& systems = _byPhase[static_cast<int>(phase)];
    for (size_t i = 0; i < systems.size(); ++i)
        Guarded(nullptr, "A part of the frame failed", [&] { systems[i]->Run(phase); });
}

void World::Step(float seconds) {
    ++clock.frame;
    clock.real += seconds;
    clock.unscaledDelta = std::min(seconds, Clock::kLongestFrame);
    const bool isPaused = GamePauser::IsPaused();
    clock.delta = isPaused ? 0 : clock.unscaledDelta * clock.scale;
    clock.now += clock.delta;

    RunPhase(FramePhase::PlatformEvents);
    if (isPaused) {
        RunPhase(FramePhase::Tasks);
        RunPhase(FramePhase::Draw);
        return;
    }
    RunPhase(FramePhase::Touches);
    // A little less than a whole step counts as one: sums of frame times are not exact.
    while (clock.fixedTime + Clock::kFixedStep <= clock.now + 1e-6) {
        clock.fixedTime += Clock::kFixedStep;
        RunPhase(FramePhase::FixedStep);
    }
    for (int phase = static_cast<int>(FramePhase::Start); phase < static_cast<int>(FramePhase::Count); ++phase)
        RunPhase(static_cast<FramePhase>(phase));
}

void World::Run(float seconds, float frame) {
    for (float passed = 0; passed < seconds - frame / 2; passed += frame) Step(frame);
}

namespace Time {
float Now() { return static_cast<float>(World::Get().clock.now); }
float Delta() { return World::Get().clock.delta; }
float UnscaledDelta() { return World::Get().clock.unscaledDelta; }
double Real() { return World::Get().clock.real; }
int64_t Frame() { return World::Get().clock.frame; }
float Scale() { return World::Get().clock.scale; }
void SetScale(float scale) { World::Get().clock.scale = std::max(scale, 0.f); }
}  // namespace Time

}  // namespace Engine
