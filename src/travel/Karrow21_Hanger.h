#pragma once

#include "engine/content/Guid.h"
#include "framework/core/ComeToRest.h"
#include "framework/sound/AudioController.h"
#include "rooms/navigation/RoomSpawnPoint.h"
#include "touch/IKeepThings.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// The lower end of a zip line. Whoever comes down it slides on to the end of the rope, and is let off there.
class Karrow21_Hanger final : public Behaviour, public IComeToRest, public IKeepThings {
public:
    /// Has the `RoomSpawnPoint` for the room above. That must be there before the hanger is.
    GuidReference spawnFormHelipadRef;
    Ref<Socket> characterSocket;
    Ref<Transform> toMoveTransform;
    /// Only seen while somebody hangs in it.
    Ref<GameObject> belt;
    /// Of the harness that is taken off in the end.
    Ref<KeyTag> clothKey;
    /// Where the ride ends; it begins at (0, 0).
    Vector2 positionToMove;
    float hangerSpeed = 1;
    Ref<AudioClip> hangerSlideAudio;

    /// Back to the beginning at once, without anybody.
    void ComeToRest() override;
    bool IsKeeping(const Draggable& thing) const override;

    void OnCreate() override;

private:
    void OnItemSpawned(Draggable* arrived);
    void LetRiderOff();

    Ref<Rooms::RoomSpawnPoint> _spawnFormHelipad;
    Ref<Draggable> _clotheDraggable;
    Ref<AudioController> _hangerSlideController;
};

}  // namespace Framework::Custom
