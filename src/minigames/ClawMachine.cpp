#include "minigames/ClawMachine.h"

#include "engine/core/Time.h"
#include "engine/physics/PhysicsQueries.h"
#include "engine/tween/TransformTweens.h"
#include "framework/core/Debug.h"
#include "touch/Draggable.h"
#include "touch/PlacementCollider.h"

namespace Framework::Custom {
namespace {

constexpr float kLeverTilt = 40;
constexpr float kSecondsToNextStep = 0.01f;
/// No toy takes longer to fall into the hatch.
constexpr float kSecondsToFall = 0.5f;
constexpr size_t kWinFace = 0, kLoseFace = 1, kFaces = 2;

void SetTouchable(const Component* place, bool isTouchable) {
    if (auto* area = place ? place->GetComponent<Collider2D>() : nullptr) area->SetEnabled(isTouchable);
}

}  // namespace

void ClawMachine::OnStart() {
    if (smileyFaces.size() < kFaces)
        Debug::LogError("A claw machine needs a face for winners and one for others", this);
    if (clawMovingArm) {
        clawMovingArm->onPointerDown.Add(this, &ClawMachine::LeverPressed);
        clawMovingArm->onPointerHold.Add(this, &ClawMachine::LeverHeld);
        clawMovingArm->onPointerUp.Add(this, &ClawMachine::LeverReleased);
    }
    if (goDownButton) goDownButton->onPointerTap.Add(this, &ClawMachine::GoDown);
    if (coinSocket) coinSocket->onReceivedHandlerBase.Add(this, &ClawMachine::AddCoin);
    SetTouchable(coinSocket.Get(), true);
    auto* hatch = edgeColliderSorting ? edgeColliderSorting->GetComponent<PlacementCollider>() : nullptr;
    if (hatch) hatch->canHoldCollider.Add(this, &ClawMachine::FitsIntoHatch);
}

void ClawMachine::AddCoin() {
    hasCoin = true;
    if (coinDisplay) coinDisplay->Execute();
    SetTouchable(coinSocket.Get(), false);
    // A button that was tried without a coin has switched it off.
    SetTouchable(clawMovingArm.Get(), true);
}

void ClawMachine::UseCoin() {
    hasCoin = false;
    if (coinDisplay) coinDisplay->Revert();
}

// The lever ----------------------------------------------------------------------------------------------------------

void ClawMachine::LeverPressed() {
    if (clawMovingLoopSound) clawMovingLoopSound->Execute();
}

void ClawMachine::LeverReleased() {
    if (clawMovingLoopSound) clawMovingLoopSound->Revert();
    hasToRotateStickRight = hasToRotateStickLeft = true;
    TiltLever(0);
}

void ClawMachine::TiltLever(float angle) {
    if (Transform* stick = clawMovingArm ? clawMovingArm->GetTransform().GetChild(0) : nullptr)
        stick->SetLocalAngle(angle);
}

void ClawMachine::CalculateDraggingDirection(Vector2 pointerPosition) {
    const float middle = clawMovingArm ? clawMovingArm->GetTransform().GetPosition().x : pointerPosition.x;
    if (pointerPosition.x == middle) return;
    const bool isLeft = pointerPosition.x < middle;
    if (isLeft ? hasToRotateStickLeft : hasToRotateStickRight) {
        TiltLever(isLeft ? kLeverTilt : -kLeverTilt);
        hasToRotateStickLeft = !isLeft;
        hasToRotateStickRight = isLeft;
    }
    if (isLeft && canMoveLeft) MoveArmLeft();
    if (!isLeft && canMoveRight) MoveArmRight();
}

float ClawMachine::GetStep() const { return moveSpeed * 30 * Time::Delta(); }

void ClawMachine::MoveArmLeft() {
    if (!claw) return;
    const Vector3 place = claw->GetLocalPosition();
    canMoveLeft = place.x > minMaxClawXPosition.x;
    if (canMoveLeft) canMoveRight = true;
    claw->SetLocalPosition({std::max(place.x - GetStep(), minMaxClawXPosition.x), place.y, 0});
}

void ClawMachine::MoveArmRight() {
    if (!claw) return;
    const Vector3 place = claw->GetLocalPosition();
    canMoveRight = place.x < minMaxClawXPosition.y;
    if (canMoveRight) canMoveLeft = true;
    claw->SetLocalPosition({std::min(place.x + GetStep(), minMaxClawXPosition.y), place.y, 0});
}

// The way down -------------------------------------------------------------------------------------------------------

void ClawMachine::GoDown() {
    if (hasCoin) {
        UseCoin();
        MoveArmDown();
    }
    SetTouchable(clawMovingArm.Get(), false);
}

void ClawMachine::MoveArmDown() {
    if (!claw) return;
    claw->SetLocalY(claw->GetLocalPosition().y - GetStep());
    if (claw->GetLocalPosition().y > minMaxClawYPosition.x) {
        if (SocketHandlerBase* prize = CheckIfThereIsADraggableInClawRange())
            StartRoutine(WinPrize(prize));
        else
            CallLater(&ClawMachine::MoveArmDown, kSecondsToNextStep);
        return;
    }
    MoveArmToDropDownPosition();
    StartRoutine(NotWonPrizeAnimation());
}

SocketHandlerBase* ClawMachine::CheckIfThereIsADraggableInClawRange() const {
    if (!raycastOrigin) return nullptr;
    for (const PhysicsHit& hit : Physics::FindAtPoint(raycastOrigin->GetPosition(), raycastLayerMask)) {
        auto* thing = hit.collider->GetComponent<SocketHandlerBase>();
        // Somebody may stand before the machine, with a hat just there.
        if (thing && thing->GetTransform().IsBelow(GetTransform())) return thing;
    }
    return nullptr;
}

void ClawMachine::MoveArmToDropDownPosition() {
    canMoveRight = canMoveLeft = true;
    if (!claw) return;
    _glide.Kill();
    _glide = TweenLocalPosition(*claw, dropPrizeClawPosition, timeToMoveToDropDownPosition);
}

void ClawMachine::SetArmPositionToDropDownPosition() {
    canMoveRight = canMoveLeft = true;
    _glide.Kill();
    if (claw) claw->SetLocalPosition(dropPrizeClawPosition);
}

// The end of a game --------------------------------------------------------------------------------------------------

Routine ClawMachine::WinPrize(Ref<SocketHandlerBase> prize) {
    StartRoutine(WonPrizeAnimation());
    prize->DiscardFromCurrentSocket(true);
    if (clawSocket) clawSocket->TryToReceive(prize.Get(), nullptr, nullptr, nullptr);
    MoveArmToDropDownPosition();
    co_await RealSeconds{timeToMoveToDropDownPosition};
    if (dropPrizeSound) dropPrizeSound->Execute();
    _wonPrize = prize;
    if (prize && clawSocket && clawSocket->HasElement(prize.Get())) clawSocket->TryToRemove(prize.Get(), true, false);
    SetHatchOrder(minMaxSortingForEdgeCollider.x);
    CallLater(&ClawMachine::ShowHatch, kSecondsToFall);
}

bool ClawMachine::FitsIntoHatch(const Collider2D* foot) const {
    const bool isWon = _wonPrize && &foot->GetGameObject() == &_wonPrize->GetGameObject();
    return isWon || foot->GetTransform().IsBelow(edgeColliderSorting->GetTransform());
}

void ClawMachine::ShowHatch() { SetHatchOrder(minMaxSortingForEdgeCollider.y); }

void ClawMachine::SetHatchOrder(float order) const {
    if (edgeColliderSorting) edgeColliderSorting->SetSortingOrder(static_cast<int>(std::ceil(order)));
}

Routine ClawMachine::WonPrizeAnimation() {
    ShowCoinDisplay(false);
    if (ActionSpriteSwap* face = GetFace(kWinFace)) face->Execute();
    ShowLights(true);
    co_await Seconds{winLoseAnimationDuration};
    if (ActionSpriteSwap* face = GetFace(kWinFace)) face->Revert();
    ShowLights(false);
    ResetMachine();
}

Routine ClawMachine::NotWonPrizeAnimation() {
    ShowCoinDisplay(false);
    if (ActionSpriteSwap* face = GetFace(kLoseFace)) face->Execute();
    co_await Seconds{winLoseAnimationDuration};
    if (ActionSpriteSwap* face = GetFace(kLoseFace)) face->Revert();
    ResetMachine();
}

ActionSpriteSwap* ClawMachine::GetFace(size_t index) const {
    return index < smileyFaces.size() ? smileyFaces[index].Get() : nullptr;
}

void ClawMachine::ShowCoinDisplay(bool isShown) const {
    if (coinDisplay) coinDisplay->GetGameObject().SetActive(isShown);
}

void ClawMachine::ShowLights(bool isShown) const {
    if (!lightAnimation) return;
    if (isShown) lightAnimation->GetGameObject().SetActive(true);
    isShown ? lightAnimation->Execute() : lightAnimation->Pause();
    if (!isShown) lightAnimation->GetGameObject().SetActive(false);
}

void ClawMachine::ResetMachine() {
    ShowCoinDisplay(true);
    SetTouchable(coinSocket.Get(), true);
    SetTouchable(clawMovingArm.Get(), true);
    MoveArmToDropDownPosition();
}

// Saves --------------------------------------------------------------------------------------------------------------

void ClawMachine::DisableAllAnimations() {
    for (const Ref<ActionSpriteSwap>& face : Live(smileyFaces)) face->Revert();
    ShowLights(false);
}

void ClawMachine::ClawLetGoOfItem() {
    if (!clawSocket || clawSocket->GetCount() == 0) return;
    SocketHandlerBase* prize = clawSocket->ElementAt(0);
    prize->DiscardFromCurrentSocket(false);
    const ReceivingSetting atOnce = ReceivingSetting::DisableTweens();
    if (wonToySocket) wonToySocket->TryToReceive(prize, nullptr, nullptr, &atOnce);
}

void ClawMachine::ComeToRest() {
    if (!IsActiveAndEnabled()) return;
    LeverReleased();
    DisableAllAnimations();
    ClawLetGoOfItem();
    SetArmPositionToDropDownPosition();
    ResetMachine();
    ShowHatch();
}

bool ClawMachine::IsKeeping(const Draggable& thing) const {
    const Transform& place = thing.GetTransform();
    const bool isInHatch = edgeColliderSorting && place.IsBelow(edgeColliderSorting->GetTransform());
    return place.IsBelow(GetTransform()) && !isInHatch &&
           !(wonToySocket && place.IsBelow(wonToySocket->GetTransform()));
}

}  // namespace Framework::Custom
