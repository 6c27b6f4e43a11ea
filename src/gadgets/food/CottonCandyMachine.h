#pragma once

#include "framework/core/ComeToRest.h"
#include "framework/sound/AudioController.h"
#include "parts/ParticleSystemEntity.h"
#include "rules/actions/ActionTransformCurves.h"
#include "rules/animators/ActionBaseAnimator.h"
#include "touch/Clickable.h"
#include "touch/Draggable.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// Spins sugar: a bag that is held over it fills it, and candy grows on the stick in its socket while it runs. One bag
/// makes one candy.
///
/// A stick has a `FoodItem` and an `ActionBaseAnimator` whose target is the candy. A bag has a `DataHolderString` with
/// "candybag", an `ActionBaseAnimator` whose last state is the empty bag, and `ActionTransformCurves` that tip it.
class CottonCandyMachine : public Behaviour, public IComeToRest {
public:
    Ref<Clickable> buttonClickable;
    bool isOn = false;
    /// The bowl that spins.
    Ref<Actions::ActionBaseAnimator> emptyRotationAnimation;
    Ref<Zone> sugarZone;
    /// Flies about while a candy grows.
    Ref<ParticleSystemEntity> psEntity;
    /// Holds the stick. Its own `ActionTransformCurves` dip it into the bowl.
    Ref<Socket> candySocket;
    /// Kept for saves.
    Vector2 defaultSocketPos;
    Ref<AudioClip> pourSugar, cottonCandyMachineMotor, cottonCandyReady;

    /// Switches it on or off.
    WIRED void HandleMachine();
    void HandleMachineOn();
    void HandleMachineOff();
    void BeginRotation();
    void StopRotation();
    void BeginCandyGrow();
    void InstantCandyGrow();

    void OnStart() override;
    void ComeToRest() override;

private:
    void SetSocketOrder(int order);
    void RotationExecuteEnded();
    void RotationRevertEnded();
    void SugarEntered(ZoneEventData&, DraggableEventData& thing);
    void SugarLeft(ZoneEventData&, DraggableEventData& thing);
    void SugarPoured();
    void StickReceived(SocketBase*, SocketHandlerBase*);
    void StickRemoved(SocketBase*, SocketHandlerBase* item);
    void CandyReady();
    Draggable* GetStick() const;

    bool _hasSugar = false;
    bool _isGrownCandy = false;
    Ref<SortingGroup> _socketSortingGroup;
    Ref<Actions::ActionTransformCurves> _stickRotationActionTransformCurves;
    Ref<AudioController> _cottonCandyMachineMotorAC;
    Ref<Draggable> _candyBagDraggable;
    Tween _growing;
};

}  // namespace Framework::Custom
