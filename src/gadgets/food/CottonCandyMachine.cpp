#include "gadgets/food/CottonCandyMachine.h"

#include "engine/graphics/SortingGroup.h"
#include "engine/tween/TransformTweens.h"
#include "framework/core/Debug.h"
#include "framework/core/SocketTagValues.h"
#include "framework/managers/ManagerRunner.h"
#include "framework/sound/SoundManager.h"
#include "gadgets/food/FoodItem.h"
#include "rules/holders/DataHolderString.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

constexpr float maximumCottonCandySize = 0.9f;
constexpr int rotationExecuteEndedSorting = 101;
constexpr int rotationRevertEndedSorting = 103;
constexpr const char* kSugarBag = "candybag";
constexpr float kGrowSeconds = 2;

void CottonCandyMachine::OnStart() {
    if (candySocket) {
        _socketSortingGroup = candySocket->GetComponent<SortingGroup>();
        _stickRotationActionTransformCurves = candySocket->GetComponent<Actions::ActionTransformCurves>();
        candySocket->onReceivedHandlerBase.Add(this, &CottonCandyMachine::StickReceived);
        candySocket->onRemovedHandlerBase.Add(this, &CottonCandyMachine::StickRemoved);
    }
    if (buttonClickable) buttonClickable->onPointerTap.Add(this, &CottonCandyMachine::HandleMachine);
    if (sugarZone) {
        sugarZone->onDraggableEnter.Add(this, &CottonCandyMachine::SugarEntered);
        sugarZone->onDraggableExit.Add(this, &CottonCandyMachine::SugarLeft);
    }
    if (_stickRotationActionTransformCurves) {
        auto& turn = _stickRotationActionTransformCurves->curves;
        turn.OnExecuteEnd.Add(this, &CottonCandyMachine::RotationExecuteEnded);
        turn.OnRevertEnd.Add(this, &CottonCandyMachine::RotationRevertEnded);
    }
    _cottonCandyMachineMotorAC = ReserveSoundAt(*this, cottonCandyMachineMotor, true);
    if (isOn) InstantCandyGrow();
}

void CottonCandyMachine::ComeToRest() {
    // A bag that is held over it is saved upright.
    auto* tipping = _candyBagDraggable ? _candyBagDraggable->GetComponent<Actions::ActionTransformCurves>() : nullptr;
    if (tipping && tipping->IsOn()) {
        tipping->Revert();
        tipping->ComeToRest();
    }
    if (!_growing.IsActive()) return;
    _growing.Kill();
    InstantCandyGrow();
}

// The machine ---------------------------------------------------------------------------------------------------------

void CottonCandyMachine::HandleMachine() {
    Debug::LogInfo("handle machine");
    isOn = !isOn;
    if (isOn)
        HandleMachineOn();
    else
        HandleMachineOff();
}

void CottonCandyMachine::HandleMachineOn() {
    if (_cottonCandyMachineMotorAC) _cottonCandyMachineMotorAC->Play();
    if (emptyRotationAnimation) emptyRotationAnimation->Execute();
    if (GetStick()) BeginRotation();
}

void CottonCandyMachine::HandleMachineOff() {
    if (_cottonCandyMachineMotorAC) _cottonCandyMachineMotorAC->Stop();
    if (emptyRotationAnimation) {
        emptyRotationAnimation->Pause();
        emptyRotationAnimation->ResetAnimation(true);
    }
    StopRotation();
}

// The stick dips into the bowl, behind its front, and comes out again.

void CottonCandyMachine::BeginRotation() {
    if (_hasSugar) BeginCandyGrow();
    if (_stickRotationActionTransformCurves) _stickRotationActionTransformCurves->Execute();
}

void CottonCandyMachine::StopRotation() {
    if (_stickRotationActionTransformCurves) _stickRotationActionTransformCurves->Revert();
}

void CottonCandyMachine::SetSocketOrder(int order) {
    if (!_socketSortingGroup) return;
    _socketSortingGroup->SetSortingLayerId(SortingLayers::Interactive);
    _socketSortingGroup->SetSortingOrder(order);
}

void CottonCandyMachine::RotationExecuteEnded() { SetSocketOrder(rotationExecuteEndedSorting); }

void CottonCandyMachine::RotationRevertEnded() {
    SetSocketOrder(rotationRevertEndedSorting);
    if (isOn) _stickRotationActionTransformCurves->Execute();
}

// Sugar ---------------------------------------------------------------------------------------------------------------

static bool IsSugarBag(const Draggable* thing) {
    auto* name = thing ? thing->GetComponent<Actions::DataHolderString>() : nullptr;
    return name && name->GetValue() == kSugarBag;
}

void CottonCandyMachine::SugarEntered(ZoneEventData&, DraggableEventData& thing) {
    if (_hasSugar) return;
    _candyBagDraggable = thing.draggable;
    if (!IsSugarBag(_candyBagDraggable.Get())) return;
    const auto* states = _candyBagDraggable->GetComponent<Actions::ActionBaseAnimator>();
    if (states && states->GetCurrentIndex() + 1 >= states->GetAnimationStatesCount()) return;
    auto* tipping = _candyBagDraggable->GetComponent<Actions::ActionTransformCurves>();
    if (!tipping) return;
    tipping->curves.OnExecuteEnd.Remove(this, &CottonCandyMachine::SugarPoured);  // it may have left too early
    tipping->curves.OnExecuteEnd.Add(this, &CottonCandyMachine::SugarPoured);
    tipping->Execute();
}

void CottonCandyMachine::SugarLeft(ZoneEventData&, DraggableEventData& thing) {
    if (!IsSugarBag(thing.draggable.Get())) return;
    if (auto* tipping = thing.draggable->GetComponent<Actions::ActionTransformCurves>()) tipping->Revert();
}

void CottonCandyMachine::SugarPoured() {
    _hasSugar = true;
    if (isOn) {
        if (psEntity) psEntity->Play();
        if (GetStick()) BeginCandyGrow();
    }
    PlaySoundAt(*this, pourSugar);
    if (!_candyBagDraggable) return;
    if (auto* tipping = _candyBagDraggable->GetComponent<Actions::ActionTransformCurves>())
        tipping->curves.OnExecuteEnd.Remove(this, &CottonCandyMachine::SugarPoured);
}

// Candy ---------------------------------------------------------------------------------------------------------------

Draggable* CottonCandyMachine::GetStick() const {
    return candySocket && candySocket->GetCount() > 0 ? candySocket->GetComponentInChildren<Draggable>() : nullptr;
}

static Transform* GetCandy(const Draggable& stick) {
    const auto* bites = stick.GetComponent<Actions::ActionBaseAnimator>();
    return bites ? bites->target.Get() : nullptr;
}

/// Nobody takes a bare stick into the mouth.
static void SetEdible(const Draggable& stick, bool isEdible) {
    if (auto* food = stick.GetComponent<FoodItem>()) food->SetEnabled(isEdible);
    if (auto* handler = stick.GetComponent<SocketHandlerBase>())
        handler->SetActiveTagData(SocketTagValues::CHARACTER_MOUTH(), isEdible);
}

void CottonCandyMachine::BeginCandyGrow() {
    Draggable* stick = GetStick();
    Transform* candy = stick ? GetCandy(*stick) : nullptr;
    if (!candy || _isGrownCandy || _growing.IsActive()) return;
    if (stick->draggableCollider) stick->draggableCollider->SetEnabled(false);
    if (psEntity) psEntity->Play();
    _growing = TweenScale(*candy, 1, kGrowSeconds).OnComplete(this, &CottonCandyMachine::CandyReady);
}

void CottonCandyMachine::CandyReady() {
    InstantCandyGrow();
    PlaySoundAt(*this, cottonCandyReady);
}

void CottonCandyMachine::InstantCandyGrow() {
    Draggable* stick = GetStick();
    if (!stick) return;
    if (stick->draggableCollider) stick->draggableCollider->SetEnabled(true);
    if (Transform* candy = GetCandy(*stick)) candy->SetLocalScale(Vector3::one);
    SetEdible(*stick, true);
    if (psEntity) psEntity->Stop();
    _isGrownCandy = true;
}

void CottonCandyMachine::StickReceived(SocketBase*, SocketHandlerBase*) {
    if (const Draggable* stick = GetStick()) {
        SetEdible(*stick, true);
        const Transform* candy = GetCandy(*stick);
        // What is on it already doesn't fit in.
        if (candy && candy->GetLocalScale().x > maximumCottonCandySize && !_isGrownCandy)
            candySocket->TryToRemoveAll(true, false);
    }
    if (isOn && GetStick()) BeginRotation();
}

void CottonCandyMachine::StickRemoved(SocketBase*, SocketHandlerBase* item) {
    if (std::exchange(_isGrownCandy, false)) {
        _hasSugar = false;
    } else if (const auto* stick = item ? item->GetComponent<Draggable>() : nullptr) {
        const Transform* candy = GetCandy(*stick);
        if (candy && candy->GetLocalScale().x <= maximumCottonCandySize) SetEdible(*stick, false);
    }
}

}  // namespace Framework::Custom
