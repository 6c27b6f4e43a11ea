#include "ambience/music/DrumsController.h"

#include "ambience/NightSound.h"
#include "characters/CharacterController.h"
#include "engine/tween/TransformTweens.h"
#include "framework/managers/ManagerRunner.h"
#include "rooms/Room.h"
#include "rooms/RoomManager.h"
#include "rules/holders/DataHolderKeyTag.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

/// Seconds from one beat to the next, and how far the arms swing for it.
constexpr float kBeat = 0.25f, kStroke = 28;

void DrumsController::OnCreate() {
    if (!roomManager) roomManager = FindManager<RoomManager>();
    if (roomManager) roomManager->OnRoomLoaded.Add(this, &DrumsController::OnRoomLoad);
}

void DrumsController::FindParts() {
    socketDrum = GetComponent<Socket>();
    audioControl = GetComponent<Actions::ActionAudioControl>();
}

void DrumsController::OnStart() {
    FindParts();
    if (!socketDrum) return;
    socketDrum->onReceivedHandlerBase.Add(this, &DrumsController::SocketReceive);
    socketDrum->onRemovedHandlerBase.Add(this, &DrumsController::SocketRemove);
}

void DrumsController::OnRoomLoad() {
    FindParts();
    if (!socketDrum || !socketDrum->GetComponentInChildren<Draggable>()) return StopBehaviour();
    // Pets don't drum.
    characterController = socketDrum->GetComponentInChildren<CharacterController>();
    if (!characterController) return;
    ListenToHands(true);
    CheckForDrumStick();
}

// The drummer ---------------------------------------------------------------------------------------------------------

void DrumsController::SocketReceive(SocketBase*, SocketHandlerBase* handler) {
    auto* character = handler->GetComponentInChildren<CharacterController>();
    if (!character) return;
    characterController = character;
    ListenToHands(true);
    CheckForDrumStick();
}

void DrumsController::SocketRemove(SocketBase*, SocketHandlerBase* handler) {
    if (!handler->GetComponentInChildren<CharacterController>()) return;
    ListenToHands(false);
    handRight = handLeft = nullptr;
    characterController = nullptr;
    StopBehaviour();
}

void DrumsController::ReadHands() {
    if (!characterController) return;
    handRight = characterController->socketData.handRight;
    handLeft = characterController->socketData.handLeft;
}

void DrumsController::ListenToHands(bool listen) {
    ReadHands();
    for (const Ref<Socket>& hand : Live(handRight, handLeft)) {
        hand->onReceivedHandlerBase.Remove(this, &DrumsController::CheckForDrumStick);
        hand->onRemovedHandlerBase.Remove(this, &DrumsController::HandRemove);
        if (!listen) continue;
        hand->onReceivedHandlerBase.Add(this, &DrumsController::CheckForDrumStick);
        hand->onRemovedHandlerBase.Add(this, &DrumsController::HandRemove);
    }
}

void DrumsController::HandRemove(SocketBase*, SocketHandlerBase*) {
    if (!IsInHand()) StopBehaviour();
}

bool DrumsController::IsInHand() {
    ReadHands();
    return HoldsDrumstick(handRight) || HoldsDrumstick(handLeft);
}

bool DrumsController::HoldsDrumstick(const Ref<Socket>& hand) const {
    SocketHandlerBase* held = hand && hand->GetCount() > 0 ? hand->ElementAt(0) : nullptr;
    auto* tag = held ? held->GetComponent<Actions::DataHolderKeyTag>() : nullptr;
    return tag && tag->ValueExists(keyTag.Get());
}

// The sound -----------------------------------------------------------------------------------------------------------

void DrumsController::CheckForDrumStick() {
    if (!audioControl || !IsInHand()) return;
    JoinMusic();
    if (psEntity) TogglePs(true);
    CallAnew(&DrumsController::Beat, 0, kBeat);
    OnMusicPlay.Invoke();
}

void DrumsController::StopBehaviour() {
    if (audioControl) audioControl->SetVolume(0, 0);
    if (psEntity) TogglePs(false);
    CancelCalls(&DrumsController::Beat);
    OnMusicStop.Invoke();
}

void DrumsController::JoinMusic() { audioControl->SetVolume(NightSound::IsMusicPlayed() ? 0 : 1, 0); }

void DrumsController::Beat() {
    JoinMusic();
    _isRightHandNext = !_isRightHandNext;
    const Ref<Socket>& hand = _isRightHandNext ? handRight : handLeft;
    Transform* arm = HoldsDrumstick(hand) ? hand->GetTransform().GetParent() : nullptr;
    if (arm) PunchRotation(*arm, {0, 0, _isRightHandNext ? kStroke : -kStroke}, kBeat, 1, 0.3f);
}

void DrumsController::TogglePs(bool play) {
    for (ParticleSystem* system : psEntity->GetGameObject().GetComponentsInChildren<ParticleSystem>(Include::Inactive))
        system->startColor = play ? Color::white : Color::clear;
}

}  // namespace Framework::Custom
