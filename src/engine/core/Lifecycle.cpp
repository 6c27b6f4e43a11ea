#include "engine/core/Lifecycle.h"

#include "engine/core/Guard.h"
#include "engine/reflection/Hook.h"

namespace Engine {

Lifecycle::Lifecycle()
    : FrameSystem({FramePhase::Start, FramePhase::Update, FramePhase::LateUpdate, FramePhase::Destruction}) {}
Lifecycle::~Lifecycle() = default;

// Lists of those who want a call each frame -------------------------------------------------------------------------

void Lifecycle::HookList::Add(Component& component) {
    const int order = component.GetHookOrder();
    auto place = members.end();
    while (place != members.begin() && (!place[-1] || place[-1]->GetHookOrder() > order)) --place;
    const size_t index = std::max<size_t>(place - members.begin(), std::min(next, members.size()));
    if (index < end) ++end;
    members.insert(members.begin() + index, &component);
}

void Lifecycle::HookList::Remove(Component& component) {
    const auto found = std::find(members.begin(), members.end(), &component);
    if (found != members.end()) *found = nullptr, hasEmpty = true;
}

void Lifecycle::HookList::Tidy() {
    next = end = 0;
    if (std::exchange(hasEmpty, false)) std::erase(members, nullptr);
}

void Lifecycle::CallHook(HookList& list, void (Component::*hook)(), const char* what) {
    // Who joins meanwhile has its turn in the next frame.
    list.end = list.members.size();
    while (list.next < list.end) {
        Component* component = list.members[list.next++];
        if (component) Guarded(component, what, [&] { (component->*hook)(); });
    }
    list.Tidy();
}

void Lifecycle::Join(Component& component) {
    const uint32_t hooks = component.GetType().hooks;
    if (!component._started && (hooks & Hook::Start)) {
        _starting.Add(component);
        return;
    }
    component._started = true;
    if (&component == _beingStarted) _hasJoined = true;
    if (hooks & Hook::Update) _updating.Add(component);
    if (hooks & Hook::LateUpdate) _lateUpdating.Add(component);
}

void Lifecycle::Leave(Component& component) {
    const uint32_t hooks = component.GetType().hooks;
    if (!component._started) {
        _starting.Remove(component);
        return;
    }
    if (&component == _beingStarted) _hasJoined = false;
    if (hooks & Hook::Update) _updating.Remove(component);
    if (hooks & Hook::LateUpdate) _lateUpdating.Remove(component);
}

void Lifecycle::Refresh(std::vector<Component*> components) {
    std::stable_sort(components.begin(), components.end(),
                     [](Component* a, Component* b) { return a->GetHookOrder() < b->GetHookOrder(); });
    for (Component* component : components) {
        // A hook that ran before may have destroyed it or switched it off again.
        if (!component->IsAlive() || component->_disposing) continue;
        const bool isActive = component->GetGameObject().IsActiveInHierarchy();
        if (isActive && !component->_created) {
            component->_created = true;
            Guarded(component, "OnCreate failed", [&] { component->OnCreate(); });
        }
        if (!isActive && component->_hasCalls) component->StopAllRoutines();
        if (component->_created) component->RefreshRunning();
    }
}

// Phases ------------------------------------------------------------------------------------------------------------

void Lifecycle::StartAll() {
    while (_starting.next < _starting.members.size()) {
        Component* component = _starting.members[_starting.next++];
        if (!component) continue;
        component->_started = true;
        _beingStarted = component;
        _hasJoined = false;
        Guarded(component, "OnStart failed", [&] { component->OnStart(); });
        if (component->_running && !_hasJoined) Join(*component);
        _beingStarted = nullptr;
    }
    _starting.members.clear();
    _starting.Tidy();
}

void Lifecycle::DestroyLater(Object& object, float delay) {
    _doomed.push_back({object.GetInstanceId(), World::Get().clock.now + std::max(delay, 0.f)});
}

void Lifecycle::KeepUntilSafe(Object* object) { _buried.emplace_back(object); }

void Lifecycle::DestroyDoomed() {
    const double now = World::Get().clock.now;
    // Destroy hooks may doom others, which go in the same frame.
    for (size_t i = 0; i < _doomed.size();) {
        if (_doomed[i].due > now) {
            ++i;
            continue;
        }
        const int32_t id = _doomed[i].id;
        _doomed.erase(_doomed.begin() + i);
        Object::DestroyNow(Object::Find(id));
    }
}

void Lifecycle::Run(FramePhase phase) {
    switch (phase) {
        case FramePhase::Start:
            return StartAll();
        case FramePhase::Update:
            return CallHook(_updating, &Component::OnUpdate, "OnUpdate failed");
        case FramePhase::LateUpdate:
            return CallHook(_lateUpdating, &Component::OnLateUpdate, "OnLateUpdate failed");
        case FramePhase::Destruction:
            DestroyDoomed();
            World::Get().scenes.ApplyChanges();
            _buried.clear();
            return;
        default:
            return;
    }
}

}  // namespace Engine
