#pragma once

#include "engine/core/Routine.h"
#include "engine/physics/Layers.h"
#include "framework/core/ComeToRest.h"
#include "rules/actions/ActionAudioControl.h"
#include "rules/actions/ActionSpriteSwap.h"
#include "rules/animators/ActionGameObjectAnimator.h"
#include "rules/animators/ActionSpriteAnimator.h"
#include "touch/Clickable.h"
#include "touch/IKeepThings.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// A glass case full of toys. A lever moves its claw sideways, and for a coin a button lets it down: the first toy that it
/// touches falls into the hatch. It smiles at whoever wins, and takes the next coin in any case.
class ClawMachine : public Behaviour, public IComeToRest, public IKeepThings {
public:
    /// Its place, from where it hangs, is what all positions below mean.
    Ref<Transform> claw;
    // Kept for content; they have no effect.
    Ref<Transform> clawArm, clawHand1, clawHand2;
    /// The claw takes what lies at this point.
    Ref<Transform> raycastOrigin;
    Ref<Socket> clawSocket, coinSocket;
    /// Takes what the claw still holds when the room is saved.
    Ref<Socket> wonToySocket;
    /// The lever; its first child is what tilts.
    Ref<Clickable> clawMovingArm;
    Ref<Clickable> goDownButton;
    /// The hatch, with all that has fallen into it.
    Ref<SortingGroup> edgeColliderSorting;
    Ref<ActionSpriteAnimator> lightAnimation;
    /// Runs while a coin is in.
    Ref<ActionGameObjectAnimator> coinDisplay;
    /// When somebody has won, and when not.
    std::vector<Ref<ActionSpriteSwap>> smileyFaces;
    /// While the lever is held.
    Ref<ActionAudioControl> clawMovingLoopSound;
    Ref<ActionAudioControl> dropPrizeSound;
    /// The farthest that it goes to the left (x) and to the right (y).
    Vector2 minMaxClawXPosition;
    /// The lowest that it goes (x).
    Vector2 minMaxClawYPosition;
    /// The hatch's order: behind the front while a toy falls (x), before it afterwards (y).
    Vector2 minMaxSortingForEdgeCollider;
    /// Above the hatch.
    Vector2 dropPrizeClawPosition;
    LayerMask raycastLayerMask;
    /// In a thirtieth of a second.
    float moveSpeed = 0.02f;
    // Seconds.
    float timeToMoveToDropDownPosition = 0.5f;
    float winLoseAnimationDuration = 0;
    // It stands at neither end.
    bool canMoveRight = true, canMoveLeft = true;
    /// A coin has been put in, and not been played with.
    bool hasCoin = false;
    // The lever isn't tilted that way.
    bool hasToRotateStickRight = true, hasToRotateStickLeft = true;

    WIRED void AddCoin();
    WIRED void UseCoin();
    /// One step down. The next one follows by itself, until the claw touches a toy or the ground.
    WIRED void MoveArmDown();
    WIRED void MoveArmLeft();
    WIRED void MoveArmRight();
    void CalculateDraggingDirection(Vector2 pointerPosition);
    /// What the claw can take where it is, or none.
    SocketHandlerBase* CheckIfThereIsADraggableInClawRange() const;
    /// It glides there, or is there at once.
    WIRED void MoveArmToDropDownPosition();
    WIRED void SetArmPositionToDropDownPosition();
    WIRED void ResetMachine();
    WIRED void DisableAllAnimations();
    WIRED void ClawLetGoOfItem();

    void OnStart() override;
    void ComeToRest() override;
    /// Behind the glass, not in the hatch.
    bool IsKeeping(const Draggable& thing) const override;

private:
    void LeverPressed();
    void LeverHeld(HoldInputData data) { CalculateDraggingDirection(data.worldPosition); }
    void LeverReleased();
    void TiltLever(float angle);
    void GoDown();
    float GetStep() const;

    Routine WinPrize(Ref<SocketHandlerBase> prize);
    Routine WonPrizeAnimation();
    Routine NotWonPrizeAnimation();
    void ShowHatch();
    void SetHatchOrder(float order) const;
    ActionSpriteSwap* GetFace(size_t index) const;
    void ShowCoinDisplay(bool isShown) const;
    void ShowLights(bool isShown) const;

    /// Only what the claw has let go belongs into the hatch, not people who are put down before it.
    bool FitsIntoHatch(const Collider2D* foot) const;

    Tween _glide;
    Ref<SocketHandlerBase> _wonPrize;
};

}  // namespace Framework::Custom
