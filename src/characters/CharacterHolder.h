#pragma once

#include "engine/core/Component.h"
#include "framework/core/Tags.h"
#include "rooms/Room.h"

namespace Framework::Core::Managers {
class RoomManager;
}

namespace Framework::Custom {

/// Keeps a place in a room for somebody who may be elsewhere in the town. Once the room has loaded, it brings that
/// person here, unless the person is in the room already, and is gone.
class CharacterHolder final : public Behaviour {
public:
    /// Tells who was placed.
    Event<GameObject*> OnCharacterLoaded;
    Ref<CharacterTag> characterTag;
    /// Otherwise the person falls to the floor.
    bool setTokinematic = true;
    /// Seats the person in the holder's own socket.
    bool setAsParent = false;

    void OnRoomLoaded(Room* room);
    bool IsCharacterOnScene() const;
    /// Keeps the one that was saved last.
    void DestroyClones(const std::vector<GameObject*>& characters);
    void SetCharacterDefaultProperties(GameObject* character);

    void OnCreate() override;

private:
    Ref<RoomManager> _roomManager;
};

}  // namespace Framework::Custom
