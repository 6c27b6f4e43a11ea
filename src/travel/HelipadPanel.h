#pragma once

#include "engine/graphics/SortingGroup.h"
#include "rules/actions/ActionSpriteSwap.h"
#include "rules/actions/ActionTransform.h"
#include "rules/animators/ActionSpriteAnimator.h"
#include "touch/IKeepThings.h"

namespace Framework::Core::Managers {
class RoomManager;
}
namespace Framework::Core::Rooms {
class Room;
}

namespace Framework::Custom {

using Actions::ActionSpriteAnimator;
using Actions::ActionSpriteSwap;
using Actions::ActionTransform;

/// Sends a big helicopter into the air. It flies one round after another until its display has run back, and lands
/// again. Whoever comes into the room finds it on its pad.
class HelipadPanel final : public Behaviour, public IKeepThings {
public:
    /// Shows how long it still flies. When it begins to run back, the helicopter lands after its present round.
    Ref<ActionSpriteAnimator> helicopterFlyingProgressDisplay;
    Ref<ActionSpriteSwap> greenLight;
    /// The lights around the pad.
    Ref<ActionSpriteAnimator> helipadAnimation;
    Ref<ActionTransform> flyAwayLever, leverLightMask;
    Ref<Collider2D> startHelicopterLever;
    /// Another lever, which only answers in the air. An `ActionTransform` at it, or below it, moves it.
    Ref<Collider2D> changeToGolfLever;
    Ref<Collider2D> bladesButton;
    /// They only answer on the ground, and are pale in the air. An `ActionSpriteSwap` shows which one is pressed.
    std::vector<Ref<Collider2D>> customizationButtons;
    /// The model on the panel.
    Ref<GameObject> smallHelicopter;
    Ref<Transform> bigHelicopter;
    /// From the start of one round to the next. Longer than each of them, or it never lands.
    float waitBetweenAnimations = 0;
    // The rounds, and for each where it begins.
    std::vector<Ref<ActionTransform>> flyingAnimations;
    std::vector<int32_t> flyingAnimationSorting;
    std::vector<Vector2> flyingAnimationStartPositions, flyingAnimationStartScale;
    Ref<ActionTransform> liftOffAnimation, landingAnimation;
    /// Where it stands when it lifts off; without effect.
    Vector2 liftOffStartPosition;
    Vector2 landingStartPosition;

    WIRED void LiftOff();
    // Switch the light and the lever.
    WIRED void EnableLiftOff();
    WIRED void DisableLiftOff();

    /// Nobody reaches who flies behind the clouds.
    bool IsKeeping(const Draggable& thing) const override;

    void OnStart() override;

private:
    void ResetHelicopter(Rooms::Room*);
    void FlyingProgressDisplayReverted() { _hasToLand = true; }
    void FinishedLiftoff();
    void FlyingAnimationEnd();
    void FinishedLanding();
    Routine FlyingCoroutine();
    Routine LandingCoroutine();
    void ExecuteFlyingAnimation(size_t index);
    void StopFlyingAnimations();
    void PutOnPad(Vector2 place);
    /// What is the same at each landing and whenever the room opens.
    void SwitchToGround();
    void SetCustomizable(bool isOn);

    Ref<Managers::RoomManager> _roomManager;
    RoutineHandle _flyingCoroutine, _landingCoroutine;
    bool _hasToLand = false;
    Ref<SortingGroup> _bigHelicopterSorting;
    SAVED int32_t defaultBigHelicopterSorting = 0;
    SAVED bool firstStart = true;
    SAVED bool isOnGround = true;
    bool _isAway = false;  // from the moment that it leaves its pad until it is back
};

}  // namespace Framework::Custom
