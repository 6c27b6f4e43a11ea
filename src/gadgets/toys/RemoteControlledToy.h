#pragma once

#include "framework/core/ComeToRest.h"
#include "framework/sound/SoundManager.h"
#include "rooms/RoomManager.h"
#include "touch/InputData.h"

namespace Framework::Core {
class Draggable;
}

namespace Framework::Custom {

class RemoteControl;

/// A thing that can be carried like others. A tap brings out the `RemoteControl` below it, and lifts the toy above all
/// others: then it drives about the room, and the view comes along.
class RemoteControlledToy : public Behaviour, public IComeToRest {
public:
    enum class Directions { Left, Right, Up, Down };

    /// Times itself, at most once, it is the way that it makes a frame at 30 frames a second.
    float speed = 0.25f;
    /// It keeps this distance from the room's ends, and from the highest place that it gets to.
    float roomLimitOffset = 1;
    /// Degrees by which it leans while it drives to the left.
    float zRotationOnMove = 0;
    float maxY = 7.5f;
    /// While it drives.
    Ref<AudioClip> audioClip;
    bool loopAudio = true;

    void StartMoving(Directions direction);
    void StopMoving();
    bool IsMoving() const { return _isMoving; }
    /// Takes it out of the physical world, and from whoever holds it.
    void Lift();
    /// It is a thing like others again.
    void Drop();
    Draggable* GetDraggable() const { return _draggable.Get(); }

    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override;
    void ComeToRest() override;

private:
    void OnPointerTap(UpInputData);
    /// Where its place may be.
    Rect GetArea(const Room& room) const;
    void Face(bool left);

    Ref<Draggable> _draggable;
    Ref<RemoteControl> _remoteControl;
    Ref<AudioController> _engine;
    Ref<RoomManager> _roomManager;
    Directions _currentDirection = Directions::Left;
    bool _isMoving = false;
};

}  // namespace Framework::Custom
