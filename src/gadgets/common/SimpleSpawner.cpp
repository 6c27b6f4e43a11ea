#include "gadgets/common/SimpleSpawner.h"

#include "engine/core/Copy.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/physics/Rigidbody2D.h"
#include "framework/core/Debug.h"
#include "framework/core/Randomizer.h"
#include "framework/input/InputManager.h"
#include "framework/sound/SoundManager.h"
#include "gadgets/common/SelfDestroyer.h"
#include "touch/Clickable.h"
#include "touch/Draggable.h"
#include "touch/sockets/SocketHandlerBase.h"

namespace Framework::Custom {

/// Sounds and particles that play there don't fill a place.
static bool IsPlaceEmpty(const Transform& place) {
    const auto& children = place.GetChildren();
    return std::none_of(children.begin(), children.end(),
                        [](const Transform* child) { return child->GetGameObject().IsSaved(); });
}

void SimpleSpawner::OnStart() {
    _audioController = ReserveSoundAt(*this, spawnAudio);
    _lastSpawnedTime = -1 - spawnTimeLimit;
    if (!LastSpawned) LastSpawned = FindWaitingItem();
    if (Draggable* waiting = LastSpawned ? LastSpawned->GetComponent<Draggable>() : nullptr)
        Watch(*waiting);
    else if (spawnAtStart)
        SpawnItem();
    if (doNotDestroy) destroyAfterSeconds = -1;
}

void SimpleSpawner::OnDestroy() {
    if (_audioController) Destroy(&_audioController->GetGameObject());
}

GameObject* SimpleSpawner::FindWaitingItem() const {
    std::vector<Ref<Transform>> places = spawnTransforms;
    places.push_back(spawnTransform);
    for (const Ref<Transform>& place : places)
        for (const Transform* child : place ? place->GetChildren() : std::vector<Transform*>())
            if (child->GetComponent<Draggable>()) return &child->GetGameObject();
    return nullptr;
}

void SimpleSpawner::Watch(Draggable& draggable) {
    draggable.onPointerDrag.Add(this, &SimpleSpawner::SpawnedDraggable_OnPointerDrag);
}

float SimpleSpawner::GetSecondsToWait() const { return _lastSpawnedTime + spawnTimeLimit - Time::Now(); }

bool SimpleSpawner::CanSpawn() const {
    if (!IsEnabled() || GetSecondsToWait() > 0) return false;
    if (item || !items.empty()) return true;
    Debug::LogError(ToText() + " missing required item(s) for spawn!", this);
    return false;
}

void SimpleSpawner::SpawnItem() {
    if (CanSpawn()) SpawnItemInternal();
}

void SimpleSpawner::SpawnItem(int index) {
    if (!CanSpawn()) return;
    if (index < 0 || index >= static_cast<int>(items.size())) {
        Debug::LogWarningCat(GetType().fullName, " Index ", index,
                             " out of range. Max available items to spawn: ", items.size());
        return;
    }
    lastSpawnedIndex = index;
    SpawnItemInternal();
}

int SimpleSpawner::ChooseIndex() const {
    const int last = static_cast<int>(items.size()) - 1;
    const int before = std::clamp(lastSpawnedIndex, -1, last + 1);  // saves may hold any number
    switch (itemOrderSpawnOptions) {
        case IndexSpawnOptions::Random:
            return World::Get().random.Integer(0, last + 1);
        case IndexSpawnOptions::InOrderAscending:
            return std::min(before + 1, last);
        case IndexSpawnOptions::InOrderDescending:
            return std::max(before - 1, 0);
        default:
            return std::clamp(before, 0, last);
    }
}

Transform* SimpleSpawner::FindEmptyPlace() const {
    const int count = static_cast<int>(spawnTransforms.size());
    if (count == 1) return spawnTransforms[0].Get();
    Randomizer numbers(0, count - 1);
    while (numbers.GetNumbersLeft() > 0) {
        Transform* place = spawnTransforms[numbers.GetRandom()].Get();
        if (place && IsPlaceEmpty(*place)) return place;
    }
    return nullptr;
}

Transform* SimpleSpawner::ChoosePlace(int index) const {
    if (spawnTransforms.empty()) {
        const bool isFull = onlySpawnInEmptyTransforms && spawnTransform && !IsPlaceEmpty(*spawnTransform);
        return isFull ? nullptr : spawnTransform.Get();
    }
    if (linkedRandom && index < static_cast<int>(spawnTransforms.size())) return spawnTransforms[index].Get();
    return onlySpawnInEmptyTransforms ? FindEmptyPlace() : World::Get().random.Pick(spawnTransforms).Get();
}

void SimpleSpawner::SpawnItemInternal() {
    if (!items.empty()) lastSpawnedIndex = ChooseIndex();
    const GameObject* original = items.empty() ? item.Get() : items[lastSpawnedIndex].Get();
    Transform* place = ChoosePlace(lastSpawnedIndex);
    if (!original) return;
    GameObject* copy = nullptr;
    if (place && !generateInPointer) {
        copy = &Copy(*original, *place);
        copy->GetTransform().SetLocalPosition({offset.x, offset.y, 0});
    } else if (!spawnTransform && generateInPointer) {
        copy = &Copy(*original);
        // The room's own things stand where the spawner stands; so they are saved and leave with it.
        World::Get().scenes.MoveToScene(*copy, GetScene());
        GenerateInPointer(*copy);
    } else {
        return;
    }

    // It may be the copy of something that sits in a socket.
    if (auto* handler = copy->GetComponent<SocketHandlerBase>()) handler->SetCurrentSocket(nullptr);
    LastSpawned = copy;
    if (destroyAfterSeconds != -1) SelfDestroyer::Start(*copy, destroyAfterSeconds);
    if (auto* draggable = copy->GetComponent<Draggable>()) SetupSpawnedDraggable(*draggable);
    _lastSpawnedTime = Time::Now();
    if (_audioController && !_audioController->IsPlaying()) _audioController->Play();
    if (spawnParticle) spawnParticle->Play();
    DispatchSpawnEvents();
}

void SimpleSpawner::SetupSpawnedDraggable(Draggable& draggable) {
    Watch(draggable);
    if (Rigidbody2D* body = draggable.draggableRigidbody2D.Get(); beginFallAfter) {
        if (!draggable.IsInHand()) draggable.BeginFall();
    } else if (body) {
        body->SetBodyType(BodyType::Kinematic);
        body->SetVelocity({});
    }
    draggable.destroyForever = destroyForever;
}

void SimpleSpawner::GenerateInPointer(GameObject& spawned) {
    auto* input = FindManager<InputManager>();
    if (!input) {
        Debug::LogErrorCat(GetType().fullName, " could not find input manager. Find a framework dev! Obj: ", GetName());
        return;
    }
    auto* button = GetComponent<Clickable>();
    auto* draggable = spawned.GetComponent<Draggable>();
    if (!button || !draggable) return;
    const Vector3 place = button->GetTransform().GetPosition();
    draggable->GetTransform().SetPosition(place);
    input->SwitchInput(button, draggable, place);
}

void SimpleSpawner::DispatchSpawnEvents() {
    const Ref<GameObject> spawned = LastSpawned;
    OnItemSpawned(spawned.Get());
    if (spawned) ItemSpawned.Invoke(&spawned->GetTransform());
}

void SimpleSpawner::SpawnedDraggable_OnPointerDrag(DragInputData inputData) {
    auto* draggable = dynamic_cast<Draggable*>(inputData.target);
    if (!draggable) {
        Debug::LogWarningFormat("{0} no draggable found on spawned item!", GetType().fullName);
        return;
    }
    draggable->onPointerDrag.RemoveOwner(this);
    // It may have waited so long that it would vanish at once.
    auto* end = draggable->GetComponent<SelfDestroyer>();
    if (end && destroyAfterSeconds != -1) end->StartAnew(destroyAfterSeconds);
    LastSpawnedRemoved.Invoke(&draggable->GetTransform());
    OnLastSpawnedRemoved(&GetGameObject());
}

}  // namespace Framework::Custom
