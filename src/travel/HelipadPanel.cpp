#include "travel/HelipadPanel.h"

#include "engine/core/World.h"
#include "lighting/FlatLightStatic.h"
#include "rooms/RoomManager.h"
#include "rules/actions/BringBack.h"
#include "touch/Clickable.h"

namespace Framework::Custom {
namespace {

constexpr Vector2 kPad(2.23f, 3.52f);  // in the helicopter's parent
constexpr float kSecondsUntilDescent = 0.1f;
constexpr float kSecondsOfDescent = 2;
constexpr float kPale = 0.5f;

void SetAnswering(const Ref<Collider2D>& collider, bool isOn) {
    if (collider) collider->SetEnabled(isOn);
}

}  // namespace

void HelipadPanel::OnStart() {
    if (!_roomManager) _roomManager = FindManager<RoomManager>();
    if (_roomManager) _roomManager->OnRoomLoaded.Add(this, &HelipadPanel::ResetHelicopter);
    if (bigHelicopter) _bigHelicopterSorting = bigHelicopter->GetComponent<SortingGroup>();
    if (_bigHelicopterSorting && std::exchange(firstStart, false))
        defaultBigHelicopterSorting = _bigHelicopterSorting->GetSortingOrder();
    if (helicopterFlyingProgressDisplay)
        helicopterFlyingProgressDisplay->OnAnimationRevert.Add(this, &HelipadPanel::FlyingProgressDisplayReverted);
    if (liftOffAnimation) liftOffAnimation->m_transform.OnExecuteEnd.Add(this, &HelipadPanel::FinishedLiftoff);
    if (landingAnimation) landingAnimation->m_transform.OnExecuteEnd.Add(this, &HelipadPanel::FinishedLanding);
    for (const Ref<ActionTransform>& round : Live(flyingAnimations))
        round->m_transform.OnExecuteEnd.Add(this, &HelipadPanel::FlyingAnimationEnd);
}

// Up ------------------------------------------------------------------------------------------------------------------

void HelipadPanel::LiftOff() {
    if (!isOnGround || _isAway) return;
    _isAway = true;
    if (auto* blades = bladesButton ? bladesButton->GetComponent<Clickable>() : nullptr) blades->SimulateTap();
    SetCustomizable(false);
    _hasToLand = false;
    if (liftOffAnimation) liftOffAnimation->Execute();
    if (smallHelicopter) smallHelicopter->SetActive(false);
    if (helicopterFlyingProgressDisplay) {
        helicopterFlyingProgressDisplay->GetGameObject().SetActive(true);
        helicopterFlyingProgressDisplay->ResetAnimation(true);
        helicopterFlyingProgressDisplay->Execute();
    }
    SetAnswering(startHelicopterLever, false);
}

void HelipadPanel::FinishedLiftoff() {
    isOnGround = false;
    SetAnswering(startHelicopterLever, true);
    SetAnswering(changeToGolfLever, true);
    StopRoutine(_flyingCoroutine);
    _flyingCoroutine = StartRoutine(FlyingCoroutine());
}

void HelipadPanel::EnableLiftOff() {
    if (greenLight) greenLight->Execute();
    SetAnswering(startHelicopterLever, true);
}

void HelipadPanel::DisableLiftOff() {
    if (greenLight) greenLight->Revert();
    SetAnswering(startHelicopterLever, false);
}

// Rounds --------------------------------------------------------------------------------------------------------------

Routine HelipadPanel::FlyingCoroutine() {
    co_await RealSeconds{waitBetweenAnimations};
    if (flyingAnimations.empty()) co_return;
    const int index = World::Get().random.Integer(0, static_cast<int>(flyingAnimations.size()));
    StopFlyingAnimations();
    ExecuteFlyingAnimation(index);
}

void HelipadPanel::ExecuteFlyingAnimation(size_t index) {
    if (bigHelicopter && index < flyingAnimationStartPositions.size())
        bigHelicopter->SetLocalPosition(flyingAnimationStartPositions[index]);
    if (bigHelicopter && index < flyingAnimationStartScale.size())
        bigHelicopter->SetLocalScale({flyingAnimationStartScale[index].x, flyingAnimationStartScale[index].y, 1});
    if (_bigHelicopterSorting) {
        _bigHelicopterSorting->SetSortingLayerId(SortingLayers::Default);
        if (index < flyingAnimationSorting.size())
            _bigHelicopterSorting->SetSortingOrder(flyingAnimationSorting[index]);
    }
    if (flyingAnimations[index]) flyingAnimations[index]->Execute();
    _flyingCoroutine = StartRoutine(FlyingCoroutine());
}

void HelipadPanel::StopFlyingAnimations() {
    for (const Ref<ActionTransform>& round : flyingAnimations) BringBack(round);
}

void HelipadPanel::FlyingAnimationEnd() {
    if (!_hasToLand) return;
    StopFlyingAnimations();
    StopRoutine(_flyingCoroutine);
    StopRoutine(_landingCoroutine);
    _landingCoroutine = StartRoutine(LandingCoroutine());
}

// Down ----------------------------------------------------------------------------------------------------------------

Routine HelipadPanel::LandingCoroutine() {
    SwitchToGround();
    PutOnPad(landingStartPosition);
    if (helicopterFlyingProgressDisplay) helicopterFlyingProgressDisplay->Revert();
    _hasToLand = true;
    if (helicopterFlyingProgressDisplay) helicopterFlyingProgressDisplay->GetGameObject().SetActive(false);
    co_await Seconds{kSecondsUntilDescent};
    if (landingAnimation) landingAnimation->Execute();
    co_await RealSeconds{kSecondsOfDescent};
    SetAnswering(startHelicopterLever, true);
}

void HelipadPanel::FinishedLanding() {
    isOnGround = true;
    _isAway = false;
    SetCustomizable(true);
    if (smallHelicopter) smallHelicopter->SetActive(true);
}

void HelipadPanel::SwitchToGround() {
    SetAnswering(startHelicopterLever, false);
    StopFlyingAnimations();
    StopRoutine(_flyingCoroutine);
    if (changeToGolfLever)
        if (auto* movement = changeToGolfLever->GetComponentInChildren<ActionTransform>(Include::Inactive))
            movement->Revert();
    SetAnswering(changeToGolfLever, false);
    if (helipadAnimation && helipadAnimation->IsOn()) helipadAnimation->Revert();
}

void HelipadPanel::PutOnPad(Vector2 place) {
    if (bigHelicopter) {
        bigHelicopter->SetLocalPosition(place);
        bigHelicopter->SetLocalScale(Vector3::one);
    }
    if (!_bigHelicopterSorting) return;
    _bigHelicopterSorting->SetSortingLayerId(SortingLayers::Interactive);
    _bigHelicopterSorting->SetSortingOrder(defaultBigHelicopterSorting);
}

void HelipadPanel::ResetHelicopter(Rooms::Room*) {
    StopRoutine(_landingCoroutine);
    SwitchToGround();
    BringBack(liftOffAnimation);
    BringBack(landingAnimation);
    PutOnPad(kPad);
    if (flyAwayLever) flyAwayLever->Revert();
    if (leverLightMask) leverLightMask->Revert();
    if (helicopterFlyingProgressDisplay) helicopterFlyingProgressDisplay->GetGameObject().SetActive(false);
    SetAnswering(startHelicopterLever, true);
    FinishedLanding();
}

void HelipadPanel::SetCustomizable(bool isOn) {
    std::vector<Ref<Collider2D>> buttons = customizationButtons;
    buttons.push_back(bladesButton);
    for (const Ref<Collider2D>& button : Live(buttons)) {
        button->SetEnabled(isOn);
        if (!isOn)
            if (auto* look = button->GetComponent<ActionSpriteSwap>()) look->Revert();
        if (auto* picture = button->GetComponent<SpriteRenderer>()) FlatLight::SetDayAlpha(*picture, isOn ? 1 : kPale);
    }
}

bool HelipadPanel::IsKeeping(const Draggable& thing) const {
    return _isAway && bigHelicopter && thing.GetTransform().IsBelow(*bigHelicopter);
}

}  // namespace Framework::Custom
