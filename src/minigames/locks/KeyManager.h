#pragma once

#include "rooms/RoomManager.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

/// Hides up to five keys in its room, one at a time. The next one comes out when the room is entered again after the last
/// one was found. Until then each key is switched off.
class KeyManager : public Behaviour {
public:
    struct RECORD KeyWatcher {
        Ref<GameObject> keyReference;
        /// The scene that the key lies in.
        RuntimeSceneReference sceneReference;
        /// It was found.
        bool hasBeenTapped = false;
        /// It was chosen, and may be found.
        bool hasBeenGenerated = false;
    };

    KeyWatcher key1, key2, key3, key4, key5;

    bool HasBeenGenerated();
    /// Whether there is a key left that was never chosen.
    bool CanGenerate();
    /// One of those, or none.
    KeyWatcher* GenerateRandomKey();
    /// The one that is still to be found, or none.
    KeyWatcher* GetGeneratedKey();
    KeyWatcher* GetKeyByDraggable(const Draggable& draggable);

    void OnCreate() override;
    void OnStart() override;

private:
    std::array<KeyWatcher*, 5> GetKeys() { return {&key1, &key2, &key3, &key4, &key5}; }
    void ChooseNext();
    void RoomLoaded(Room* room);
    void KeyTouched(DownInputData data);
};

}  // namespace Framework::Custom
