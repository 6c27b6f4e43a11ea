#pragma once

#include "engine/physics/BoxCollider2D.h"
#include "engine/tween/Tween.h"
#include "framework/sound/AudioController.h"
#include "gadgets/food/IntToSpritesConverter.h"
#include "parts/ParticleSystemEntity.h"
#include "rules/actions/ActionGameObjectSwap.h"
#include "rules/animators/ActionBaseAnimator.h"
#include "touch/Clickable.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// Warms what lies on its plate, while that turns and the display counts down. It cooks nothing: what is marked as
/// `microwaveableDraggableKeyTag` shows its warm look after a while. Metal sparks. The open door lets it wait.
class MicrowaveOven : public Behaviour {
public:
    /// Seconds of heat until something is warm.
    static constexpr float CONST_MICROWAVEABLE_FOOD_DELAY = 2;

    /// The plate. It turns about `socketYPositionOffset` above its parent.
    Ref<Socket> socket;
    Ref<Clickable> buttonClickable;
    /// On while the microwave is.
    Ref<Actions::ActionBaseAnimator> buttonAnimator;
    Ref<Clickable> doorClickable;
    /// On while the door is open.
    Ref<Actions::ActionBaseAnimator> doorAnimator;
    Ref<ParticleSystemEntity> smokePsEntity, metalPsEntity;
    /// By the thing's own tag, or by that name in small letters in its `DataHolderString`. Such a thing needs an
    /// `ActionGameObjectSwap` that shows it warm.
    Ref<KeyTag> microwaveableDraggableKeyTag;
    Ref<AudioClip> workingSound, workingWithMetalSound, finishSound, openDoorSound, closeDoorSound;
    /// Seconds.
    int32_t workingDuration = 0;
    float socketYPositionOffset = 0.1f;
    /// The digits 0 to 9, and their places from right to left.
    std::vector<Ref<Sprite>> digitalSprites;
    std::vector<Ref<SpriteRenderer>> digitalSpriteRenderers;

    FrameworkEvent Started, Paused, Resumed, Stopped;

    WIRED void StartMicrowave();
    WIRED void StopMicrowave();
    WIRED void ToggleMicrowave();
    WIRED void PauseMicrowave();
    WIRED void ResumeMicrowave();
    WIRED void ToggleDoorAnimator();
    // Only the plate, with what lies on it.
    WIRED void StartRotating();
    WIRED void StopRotating() { _movingTween.Kill(); }
    bool IsOn() const { return _isOn; }

    void OnStart() override;

private:
    void SocketReceived(SocketBase*, SocketHandlerBase* item);
    void SocketRemoved(SocketBase*, SocketHandlerBase*);
    Actions::ActionGameObjectSwap* FindWarmLook(Draggable& thing) const;
    bool IsDoorOpen() const { return doorAnimator && doorAnimator->IsOn(); }
    void ManageDoorAnimator(bool doExecute);
    void ManageButtonAnimator(bool doExecute);

    void StartHeating();
    void StopHeating();
    void TriggerMicrowaveablebeActionSwap();
    /// From one point of the turning plate to the next.
    void ExecuteMoveTween();
    void ResetRotation();

    SAVED bool _firstStart = true;
    SAVED Ref<SocketHandlerBase> _currentItemInSocket;
    SAVED float _maxMovingOffset = 0, _angle = 0;  // of the turning plate; in degrees
    SAVED IntToSpritesConverter _intToSpritesConverter;
    SAVED bool _isOn = false;  // also while it waits
    SAVED bool _metalInside = false;
    SAVED Ref<Actions::ActionGameObjectSwap> _warmLook;

    Ref<BoxCollider2D> _socketCollider;
    Tween _movingTween;
    Ref<AudioController> _working, _workingWithMetal, _finish, _openDoor, _closeDoor;
};

}  // namespace Framework::Custom
