#pragma once

#include "engine/audio/AudioClip.h"
#include "framework/events/FrameworkEvent.h"
#include "framework/sound/AudioController.h"
#include "parts/ParticleSystemEntity.h"
#include "touch/InputData.h"

namespace Framework::Core {
class Draggable;
}

namespace Framework::Custom {

/// Hands out copies of things: receipts, tickets, sweets. A copy appears in one of the places, or right under the
/// finger that presses the spawner, and vanishes by itself after a while.
class SimpleSpawner : public Behaviour {
public:
    enum class SpawnerMode { Simple = 0, Multi = 1 };
    enum class IndexSpawnOptions { Random = 0, InOrderAscending = 1, InOrderDescending = 2, Custom = 3 };

    // Kept for saves; without effect.
    bool showEvents = false;
    SpawnerMode mode = SpawnerMode::Simple;

    // What is copied, and where to. The lists count before the single ones -----------------------------------------

    Ref<GameObject> item;
    Ref<Transform> spawnTransform;
    bool spawnAtStart = false;
    std::vector<Ref<GameObject>> items;
    std::vector<Ref<Transform>> spawnTransforms;
    /// Each thing has its own place: the one of the same number.
    bool linkedRandom = false;
    /// A place with anything in it is full, be it only a decoration.
    bool onlySpawnInEmptyTransforms = true;
    IndexSpawnOptions itemOrderSpawnOptions = IndexSpawnOptions::Random;
    /// Seconds from one copy to the next.
    float spawnTimeLimit = 10;
    /// Under the finger that presses the `Clickable` beside this. Only without a `spawnTransform`.
    bool generateInPointer = false;
    Vector2 offset;

    // What becomes of the copies --------------------------------------------------------------------------------------

    bool destroyForever = true;
    /// Seconds, once more from when a copy is taken; they stay with -1.
    float destroyAfterSeconds = 180;
    /// None that is made after the start ends by itself.
    bool doNotDestroy = false;
    /// Otherwise it stays where it appears until it is taken.
    bool beginFallAfter = true;

    Ref<AudioClip> spawnAudio;
    Ref<ParticleSystemEntity> spawnParticle;

    FrameworkEventTransform ItemSpawned;
    Event<GameObject*> OnItemSpawned;
    /// The last copy was carried away.
    FrameworkEventTransform LastSpawnedRemoved;
    Event<GameObject*> OnLastSpawnedRemoved;

    WIRED virtual void SpawnItem();
    /// The number counts in the order `Custom`.
    WIRED virtual void SpawnItem(int index);
    WIRED void SetItem(GameObject* newItem) { item = newItem; }
    void SetItems(std::vector<Ref<GameObject>> newItems) { items = std::move(newItems); }
    GameObject* GetLastSpawned() const { return LastSpawned.Get(); }

    void OnStart() override;
    void OnDestroy() override;

protected:
    virtual void SpawnItemInternal();
    virtual void SetupSpawnedDraggable(Draggable& draggable);
    virtual void GenerateInPointer(GameObject& spawned);
    virtual void DispatchSpawnEvents();
    virtual void SpawnedDraggable_OnPointerDrag(DragInputData inputData);

    /// Takes note of what becomes of a copy that lies ready.
    virtual void Watch(Draggable& draggable);

    /// How long until the next copy may come.
    float GetSecondsToWait() const;

    UNSAVED Ref<GameObject> LastSpawned;

private:
    /// Whether it is time for a copy, and there is anything to copy.
    bool CanSpawn() const;
    int ChooseIndex() const;
    Transform* ChoosePlace(int index) const;
    Transform* FindEmptyPlace() const;
    /// A copy that waited in its place when the room was left.
    GameObject* FindWaitingItem() const;

    SAVED int lastSpawnedIndex = 0;
    float _lastSpawnedTime = 0;
    Ref<AudioController> _audioController;
};

}  // namespace Framework::Custom
