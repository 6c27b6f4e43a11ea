#include "engine/core/Component.h"

#include "engine/core/DelayedCalls.h"
#include "engine/core/Guard.h"
#include "engine/core/Lifecycle.h"
#include "engine/core/RoutineRunner.h"

namespace Engine {
namespace {

/// The operation without arguments of that name, as delayed calls know it. Private ones count: it is its own object.
const Method* FindOwnOperation(const Component& component, std::string_view name) {
    for (const Type* type = &component.GetType(); type; type = type->base)
        for (const Method& method : type->methods)
            if (method.name == name && method.parameters.empty()) return &method;
    Log::Error("No operation \"" + std::string(name) + "\" can be called later on " + component.ToText(), &component);
    return nullptr;
}

}  // namespace

const std::string& Component::GetName() const { return _gameObject ? _gameObject->GetName() : Object::GetName(); }
void Component::SetName(std::string name) {
    if (_gameObject)
        _gameObject->SetName(std::move(name));
    else
        Object::SetName(std::move(name));
}

Scene Component::GetScene() const { return _gameObject->GetScene(); }

void Component::RefreshRunning() {
    const bool runs = _created && IsAlive() && !_disposing && _gameObject->IsActiveInHierarchy() && WantsToRun();
    if (runs == _running) return;
    _running = runs;
    Lifecycle& lifecycle = World::Get().GetSystem<Lifecycle>();
    if (runs) {
        lifecycle.Join(*this);
        Guarded(this, "OnEnable failed", [&] { OnEnable(); });
    } else {
        lifecycle.Leave(*this);
        Guarded(this, "OnDisable failed", [&] { OnDisable(); });
    }
}

void Component::Stop() {
    _disposing = true;
    if (_created) RefreshRunning();
}

void Component::EndLife() {
    if (std::exchange(_created, false)) Guarded(this, "OnDestroy failed", [&] { OnDestroy(); });
    _ended = true;
    if (_hasCalls) {
        CancelCalls();
        StopAllRoutines();
    }
}

void Component::Dispose() {
    Stop();
    EndLife();
    if (_gameObject) _gameObject->Remove(*this);
}

void Behaviour::SetEnabled(bool enabled) {
    if (_enabled == enabled) return;
    _enabled = enabled;
    RefreshRunning();
}

// Delayed calls -----------------------------------------------------------------------------------------------------

void Component::ScheduleCall(CallKey key, std::function<void()> call, float firstDelay, float period) {
    _hasCalls = true;
    World::Get().GetSystem<DelayedCalls>().Schedule(*this, key, std::move(call), firstDelay, period);
}
void Component::CancelCalls() { World::Get().GetSystem<DelayedCalls>().Cancel(*this); }
void Component::CancelCallsOf(CallKey key) { World::Get().GetSystem<DelayedCalls>().Cancel(*this, key); }
bool Component::IsCallPendingOf(CallKey key) const {
    return World::Get().GetSystem<DelayedCalls>().IsPending(*this, key);
}

void Component::CallLater(std::string_view operation, float seconds) { CallRepeatedly(operation, seconds, -1); }
void Component::CallRepeatedly(std::string_view operation, float firstDelay, float period) {
    if (const Method* method = FindOwnOperation(*this, operation)) {
        if (method->operation)
            ScheduleCall(method->operation, {}, firstDelay, period);
        else if (method->routine)
            ScheduleCall(
                {}, [=, this] { StartRoutine(method->name); }, firstDelay, period);
    }
}
void Component::CancelCalls(std::string_view operation) {
    if (const Method* method = FindOwnOperation(*this, operation)) CancelCallsOf(method->operation);
}
bool Component::IsCallPending(std::string_view operation) const {
    const Method* method = FindOwnOperation(*this, operation);
    return method && IsCallPendingOf(method->operation);
}

// Routines ----------------------------------------------------------------------------------------------------------

RoutineHandle Component::StartRoutine(Routine routine) {
    if (!IsAlive() || !_gameObject->IsActiveInHierarchy()) return {};
    _hasCalls = true;
    return World::Get().GetSystem<RoutineRunner>().Start(*this, std::move(routine));
}
RoutineHandle Component::StartRoutine(std::string_view operation) {
    const Method* method = FindOwnOperation(*this, operation);
    if (!method || !method->routine || !_gameObject->IsActiveInHierarchy()) return {};
    _hasCalls = true;
    return World::Get().GetSystem<RoutineRunner>().Start(*this, method->routine(this), method->name);
}
void Component::StopRoutine(RoutineHandle routine) { World::Get().GetSystem<RoutineRunner>().Stop(routine); }
void Component::StopRoutine(std::string_view operation) {
    World::Get().GetSystem<RoutineRunner>().StopAll(*this, operation);
}
void Component::StopAllRoutines() { World::Get().GetSystem<RoutineRunner>().StopAll(*this); }

}  // namespace Engine
