#include "gadgets/food/MicrowaveOven.h"

#include "engine/audio/AudioClip.h"
#include "engine/core/Text.h"
#include "engine/math/Numbers.h"
#include "engine/tween/TransformTweens.h"
#include "framework/core/Debug.h"
#include "framework/sound/AudioController.h"
#include "framework/sound/SoundManager.h"
#include "rules/holders/DataHolderString.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

constexpr float kTurnStep = 10;     // degrees
constexpr float kTurnSpeed = 0.2f;  // units a second

static void PlayFrom(const Ref<AudioController>& sound) {
    if (sound) sound->Play();
}

void MicrowaveOven::OnStart() {
    if (!socket) return Debug::LogError("You must assign a value for the socket variable", this);
    _socketCollider = socket->zone ? Cast<BoxCollider2D>(socket->zone->zoneCollider.Get()) : nullptr;
    if (!_socketCollider)
        return Debug::LogError(
            "For this feature you need to use a BoxCollider2D for the Socket's (" + socket->ToText() + ") Zone",
            socket.Get());
    if (std::exchange(_firstStart, false))
        _intToSpritesConverter = IntToSpritesConverter(digitalSprites, digitalSpriteRenderers, this);
    _intToSpritesConverter.CountDownFinished.Add(this, &MicrowaveOven::StopMicrowave);
    socket->onReceivedHandlerBase.Add(this, &MicrowaveOven::SocketReceived);
    socket->onRemovedHandlerBase.Add(this, &MicrowaveOven::SocketRemoved);
    if (buttonClickable) buttonClickable->onPointerTap.Add(this, &MicrowaveOven::ToggleMicrowave);
    if (doorClickable) doorClickable->onPointerTap.Add(this, &MicrowaveOven::ToggleDoorAnimator);
    _working = ReserveSoundAt(*this, workingSound, true);
    _workingWithMetal = ReserveSoundAt(*this, workingWithMetalSound, true);
    _finish = ReserveSoundAt(*this, finishSound);
    _openDoor = ReserveSoundAt(*this, openDoorSound);
    _closeDoor = ReserveSoundAt(*this, closeDoorSound);
    if (_isOn && doorAnimator && !IsDoorOpen()) ResumeMicrowave();
}

// The plate -----------------------------------------------------------------------------------------------------------

void MicrowaveOven::SocketReceived(SocketBase*, SocketHandlerBase* item) {
    auto* thing = item->GetComponent<Draggable>();
    if (!thing) return;
    if (auto* warmLook = FindWarmLook(*thing)) _warmLook = warmLook;
    using Sounds = SoundManager::DefaultDropSounds;
    if (thing->dropSound == Sounds::Metal || thing->dropSound == Sounds::LightMetal) _metalInside = true;
    _currentItemInSocket = item;
    _angle = 0;
    Collider2D* shape = thing->draggableCollider.Get();
    if (!shape) return;
    thing->GetTransform().SetLocalX(_socketCollider->GetOffset().x - shape->GetOffset().x);
    const auto getLeft = [](Collider2D& collider) {
        const Bounds bounds = collider.GetBounds();
        return bounds.center.x - bounds.extents.x;
    };
    _maxMovingOffset = getLeft(*shape) - getLeft(*_socketCollider);
}

Actions::ActionGameObjectSwap* MicrowaveOven::FindWarmLook(Draggable& thing) const {
    if (!microwaveableDraggableKeyTag) return nullptr;
    const bool hasTag = thing.keyTag && thing.keyTag == microwaveableDraggableKeyTag;
    if (!hasTag) {
        auto* words = thing.GetComponent<Actions::DataHolderString>();
        if (!words || !words->ValueExists(ToLower(microwaveableDraggableKeyTag->GetName()))) return nullptr;
    }
    auto* warmLook = thing.GetComponent<Actions::ActionGameObjectSwap>();
    if (!warmLook)
        Debug::LogWarning(thing.ToText() + " draggable has the microwaveable " + (hasTag ? "keyTag" : "string") +
                              " but it doesn't have an ActionGameObjectSawp",
                          &thing);
    return warmLook;
}

void MicrowaveOven::SocketRemoved(SocketBase*, SocketHandlerBase*) {
    ResetRotation();
    _currentItemInSocket = nullptr;
    _warmLook = nullptr;
    _metalInside = false;
}

void MicrowaveOven::ResetRotation() {
    _angle = 0;
    StopRotating();
    socket->GetTransform().SetLocalPosition({0, socketYPositionOffset});
}

void MicrowaveOven::StartRotating() {
    StopRotating();
    if (_currentItemInSocket) ExecuteMoveTween();
}

void MicrowaveOven::ExecuteMoveTween() {
    _angle += kTurnStep;
    const float turned = _angle * kRadiansPerDegree;
    const Vector3 place(std::abs(_maxMovingOffset) * std::sin(turned), socketYPositionOffset * std::cos(turned));
    _movingTween = TweenLocalPosition(socket->GetTransform(), place, 0)
                       .SetSpeed(kTurnSpeed)
                       .SetEase(Ease::Linear)
                       .OnComplete(this, &MicrowaveOven::ExecuteMoveTween);
}

// Heat ----------------------------------------------------------------------------------------------------------------

void MicrowaveOven::StartHeating() {
    StopHeating();
    StartRotating();
    const Ref<ParticleSystemEntity>& particles = _metalInside ? metalPsEntity : smokePsEntity;
    if (particles && socket->GetCount() > 0) particles->Play();
    if (_warmLook) CallLater(&MicrowaveOven::TriggerMicrowaveablebeActionSwap, CONST_MICROWAVEABLE_FOOD_DELAY);
    PlayFrom(_metalInside ? _workingWithMetal : _working);
}

void MicrowaveOven::StopHeating() {
    StopRotating();
    for (const Ref<ParticleSystemEntity>& particles : Live(smokePsEntity, metalPsEntity)) particles->Stop();
    CancelCalls(&MicrowaveOven::TriggerMicrowaveablebeActionSwap);
    for (const Ref<AudioController>& sound : Live(_working, _workingWithMetal)) sound->Stop();
}

void MicrowaveOven::TriggerMicrowaveablebeActionSwap() {
    if (_warmLook) _warmLook->Execute();
}

// Button and door -----------------------------------------------------------------------------------------------------

void MicrowaveOven::ToggleMicrowave() {
    if (_isOn)
        StopMicrowave();
    else
        StartMicrowave();
}

void MicrowaveOven::StartMicrowave() {
    _isOn = true;
    StartHeating();
    ManageButtonAnimator(true);
    ManageDoorAnimator(false);
    _intToSpritesConverter.StartCountDown(workingDuration);
    Started.Invoke();
}

void MicrowaveOven::StopMicrowave() {
    _isOn = false;
    StopHeating();
    ManageButtonAnimator(false);
    _intToSpritesConverter.ResetCountDown();
    Stopped.Invoke();
    PlayFrom(_finish);
}

void MicrowaveOven::PauseMicrowave() {
    if (!_isOn) return;
    StopHeating();
    _intToSpritesConverter.PauseCountDown();
    Paused.Invoke();
}

void MicrowaveOven::ResumeMicrowave() {
    if (!_isOn) return;
    StartHeating();
    _intToSpritesConverter.ResumeCountDown();
    Resumed.Invoke();
}

void MicrowaveOven::ManageButtonAnimator(bool doExecute) {
    if (!buttonAnimator || buttonAnimator->IsOn() == doExecute) return;
    if (doExecute)
        buttonAnimator->Execute();
    else
        buttonAnimator->Revert();
}

void MicrowaveOven::ToggleDoorAnimator() { ManageDoorAnimator(!IsDoorOpen()); }

void MicrowaveOven::ManageDoorAnimator(bool doExecute) {
    if (!doorAnimator) return;
    if (doExecute) {
        doorAnimator->Execute();
        PlayFrom(_openDoor);
        PauseMicrowave();
    } else {
        // The first way back of a closed door would show it open.
        if (IsDoorOpen()) doorAnimator->Revert();
        PlayFrom(_closeDoor);
        ResumeMicrowave();
    }
    // The steam is blown out through the door.
    if (smokePsEntity && !_metalInside) smokePsEntity->GetGeneratedParticleSystem().isForceOn = doExecute;
}

}  // namespace Framework::Custom
