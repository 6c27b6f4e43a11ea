/*
 * Runs the tray as a small state machine over socketPosition. The side buttons step it by one
 * place and start a slide, the scan button judges the contents while the position is ToScan, and
 * the verdict decides which side button stays usable. Taking something out of the socket, or
 * tapping scan while it is empty, puts everything back to the start. OnStart counts what the
 * socket holds, so the socket has to take in its things first.
 */
#include "gadgets/shops/ItemScanner.h"

#include "engine/tween/TransformTweens.h"
#include "rules/animators/ActionBaseAnimator.h"
#include "touch/Draggable.h"

namespace Framework::Custom {
namespace {

constexpr float kSecondsPerWay = 1;

// Disables the button and hides its colour together, so that a locked button also looks locked. A
// button without children is only disabled.
void SetUsable(const Ref<Clickable>& button, bool isUsable) {
    if (!button) return;
    button->SetEnabled(isUsable);
    if (Transform* color = button->GetTransform().GetChild(0)) color->GetGameObject().SetActive(isUsable);
}

void Tell(const Event<>& event, const FrameworkEvent& wired) {
    event();
    wired.Invoke();
}

}  // namespace

void ItemScanner::OnStart() {
    if (leftButton) leftButton->onPointerTap.Add(this, &ItemScanner::LeftButtonTapped);
    if (scanButton) scanButton->onPointerTap.Add(this, &ItemScanner::ScanButtonTapped);
    if (rightButton) rightButton->onPointerTap.Add(this, &ItemScanner::RightButtonTapped);
    if (bagSocket) {
        bagSocket->onReceivedHandlerBase.Add(this, &ItemScanner::ItemReceived);
        bagSocket->onRemovedHandlerBase.Add(this, &ItemScanner::ItemRemoved);
    }
    _alarm = ReserveSoundAt(*this, alarmSound);
    // Only an empty tray is reset here. One that already holds something keeps its position, and
    // ResetAll would move it back to the start.
    if (bagSocket && bagSocket->GetCount() == 0) ResetAll();
    SetScreenSprite(defaultScreenSprite.Get());
}

void ItemScanner::OnDestroy() {
    if (_alarm) Destroy(&_alarm->GetGameObject());
}

void ItemScanner::ComeToRest() {
    // Completing the slide, rather than just ending it, puts the tray at its target, so its place
    // agrees with socketPosition.
    _slide.Kill(KillMode::Complete);
    StopAlarm();
}

void ItemScanner::SetScreenSprite(Sprite* sprite) {
    if (screenSpriteRenderer) screenSpriteRenderer->SetSprite(sprite);
}

// The tray -----------------------------------------------------------------------------------------------------------

Transform* ItemScanner::GetTray() const { return bagSocket ? bagSocket->GetTransform().GetParent() : nullptr; }

void ItemScanner::MoveTray(SocketPosition position) {
    // Changes when the slide starts, not when it ends: a tap during the slide already counts from
    // the new position.
    socketPosition = position;
    Transform* tray = GetTray();
    if (!tray) return;
    // Indexed by the numbers of SocketPosition, so the order must match the enum: ToScan is 1 and
    // gives x = 0.
    const float places[] = {initialPositionX, 0, scanedPositionX};
    // The old slide has to end first, or two of them would pull at the same x after quick taps.
    _slide.Kill();
    _slide = TweenLocalX(*tray, places[static_cast<int>(position)], kSecondsPerWay);
}

std::vector<Draggable*> ItemScanner::GetThingsOnTray() const {
    if (!bagSocket) return {};
    // Goes through the whole hierarchy below the socket and includes inactive objects, so things
    // packed inside a bag are found as well as the bag itself.
    return bagSocket->GetGameObject().GetComponentsInChildren<Draggable>(Include::Inactive);
}

void ItemScanner::SetThingsEnabled(bool isEnabled) {
    for (Draggable* thing : GetThingsOnTray()) thing->SetEnabled(isEnabled);
}

void ItemScanner::ItemReceived() {
    Tell(OnItemAddedToSocket, ItemAddedToSocket);
    SetUsable(rightButton, true);
}

void ItemScanner::ItemRemoved() {
    // Told before the reset, so listeners can still read the position the tray had when the thing
    // was taken.
    Tell(OnItemRemovedFromSocket, ItemRemovedFromSocket);
    SetUsable(leftButton, true);
    ResetAll();
}

void ItemScanner::ResetAll() {
    SetUsable(leftButton, true);
    SetUsable(rightButton, true);
    StopAlarm();
    _foundIcon = nullptr;
    SetScreenSprite(defaultScreenSprite.Get());
    socketPosition = SocketPosition::Initial;
    // Without this a running slide would go on moving the tray after it has been put back. The
    // tray jumps to the start here and does not slide.
    _slide.Kill();
    if (Transform* tray = GetTray()) tray->SetLocalPosition({initialPositionX, tray->GetLocalPosition().y, 0});
    Tell(OnResetProperties, ResetProperties);
}

// Buttons ------------------------------------------------------------------------------------------------------------

void ItemScanner::RightButtonTapped(UpInputData) {
    if (!bagSocket || bagSocket->GetCount() == 0) return;
    if (socketPosition == SocketPosition::Initial) {
        MoveTray(SocketPosition::ToScan);
        // Things cannot be handled while the tray goes into the scanner. Both the way out on the
        // right and the left button enable them again.
        SetThingsEnabled(false);
        SetScreenSprite(defaultScreenSprite.Get());
    } else if (socketPosition == SocketPosition::ToScan) {
        MoveTray(SocketPosition::Scaned);
        SetThingsEnabled(true);
        SetScreenSprite(approvedScreenSprite.Get());
        SetUsable(leftButton, true);  // the scan has locked it
    }
    // Locked after each step to the right. In the scanner, an approving scan or a tap on the left
    // button unlocks it.
    SetUsable(rightButton, false);
    Tell(OnRightButtonPressed, RightButtonPressed);
}

void ItemScanner::LeftButtonTapped(UpInputData) {
    if (!bagSocket || bagSocket->GetCount() == 0) return;
    // Goes back one place at a time: from Scaned to ToScan, from ToScan to Initial. At Initial the
    // tray stays, but the rest still runs.
    if (socketPosition != SocketPosition::Initial)
        MoveTray(socketPosition == SocketPosition::ToScan ? SocketPosition::Initial : SocketPosition::ToScan);
    SetUsable(rightButton, true);
    SetThingsEnabled(true);
    StopAlarm();
    SetScreenSprite(defaultScreenSprite.Get());
    Tell(OnLeftButtonPressed, LeftButtonPressed);
}

void ItemScanner::ScanButtonTapped(UpInputData) {
    // With nothing on the tray the tap counts as a reset, and the check button events are not
    // raised.
    if (!bagSocket || bagSocket->GetCount() == 0) return ResetAll();
    // At the other two positions nothing is scanned, yet the tap is still told below.
    if (socketPosition == SocketPosition::ToScan) Scan();
    Tell(OnCheckButtonPressed, CheckButtonPressed);
}

// The scan -----------------------------------------------------------------------------------------------------------

void ItemScanner::Scan() {
    const bool isForbidden = IsAnythingForbidden();
    if (isForbidden) {
        // A forbidden tag can bring its own picture. Without one, the general prohibited picture
        // is shown.
        SetScreenSprite(_foundIcon ? _foundIcon.Get() : prohibitedScreenSprite.Get());
        StartAlarm();
    } else {
        StopAlarm();
        SetScreenSprite(approvedScreenSprite.Get());
    }
    // Leaves one way open: right after approval, left after an alarm. A locked right button is
    // what keeps forbidden things from passing.
    SetUsable(rightButton, !isForbidden);
    SetUsable(leftButton, isForbidden);
}

// Looks at tags before sounds, because only a tag has a picture to remember. The first match ends
// the search, so the order of things, then of prohibitedKeytags, decides which picture is kept.
bool ItemScanner::IsAnythingForbidden() {
    const std::vector<Draggable*> things = GetThingsOnTray();
    for (const Draggable* thing : things)
        for (const IconAndKeytag& kind : prohibitedKeytags)
            if (thing->keyTag && thing->keyTag == kind.keyTag) {
                _foundIcon = kind.sprite;
                return true;
            }
    return std::ranges::any_of(things, [this](const Draggable* thing) {
        return std::ranges::find(prohibitedDropSounds, thing->dropSound) != prohibitedDropSounds.end();
    });
}

void ItemScanner::StartAlarm() {
    if (_alarm) _alarm->Play();
    if (auto* lights = alarmLights ? alarmLights->GetComponent<Actions::ActionBaseAnimator>() : nullptr)
        lights->Execute();
}

void ItemScanner::StopAlarm() {
    if (_alarm) _alarm->Stop();
    auto* lights = alarmLights ? alarmLights->GetComponent<Actions::ActionBaseAnimator>() : nullptr;
    if (!lights) return;
    // Paused before the first state is shown, so that the animation does not run on from there.
    lights->Pause();
    lights->Display(0, 1);
}

}  // namespace Framework::Custom
