#include "ambience/music/DrumsController.h"

#include "framework/managers/ManagerRunner.h"
#include "rules/holders/DataHolders.h"

namespace Framework::Custom {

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

void DrumsController::OnRoomLoad(Room*) {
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
    for (const Ref<Socket>& hand : {handRight, handLeft}) {
        if (!hand) continue;
        hand->onReceivedHandlerBase.Remove(this, &DrumsController::HandReceive);
        hand->onRemovedHandlerBase.Remove(this, &DrumsController::HandRemove);
        if (!listen) continue;
        hand->onReceivedHandlerBase.Add(this, &DrumsController::HandReceive);
        hand->onRemovedHandlerBase.Add(this, &DrumsController::HandRemove);
    }
}

void DrumsController::HandRemove(SocketBase*, SocketHandlerBase*) {
    if (!IsInHand()) StopBehaviour();
}

bool DrumsController::IsInHand() {
    ReadHands();
    for (const Ref<Socket>& hand : {handRight, handLeft}) {
        SocketHandlerBase* held = hand && hand->GetCount() > 0 ? hand->ElementAt(0) : nullptr;
        auto* tag = held ? held->GetComponent<Actions::DataHolderKeyTag>() : nullptr;
        if (tag && tag->ValueExists(keyTag.Get())) return true;
    }
    return false;
}

// The sound -----------------------------------------------------------------------------------------------------------

void DrumsController::CheckForDrumStick() {
    if (!audioControl || !IsInHand()) return;
    audioControl->SetVolume(1, 0);
    if (psEntity) TogglePs(true);
    OnMusicPlay.Invoke();
}

void DrumsController::StopBehaviour() {
    if (audioControl) audioControl->SetVolume(0, 0);
    if (psEntity) TogglePs(false);
    OnMusicStop.Invoke();
}

void DrumsController::TogglePs(bool play) {
    for (ParticleSystem* system : psEntity->GetGameObject().GetComponentsInChildren<ParticleSystem>(Include::Inactive))
        system->startColor = play ? Color::white : Color::clear;
}

}  // namespace Framework::Custom
