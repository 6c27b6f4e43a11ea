/*
 * Carries a pet from creation to destruction: it builds the abilities, switches between standing,
 * sitting, sleeping and being dragged, and now and then starts something by chance. A change of
 * state goes through ChangeState, which halts movement and sounds and hands over to one SetTo
 * method. That method records the state, adjusts mouth, eyes and dirt where needed, and tells
 * listeners last. OnCreate has to run first, since it fills the ability fields that the other
 * methods use; an ability left null is skipped.
 */
#include "pets/Pet.h"

#include "engine/core/World.h"
#include "framework/core/Debug.h"
#include "framework/core/SocketTagValues.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

void Pet::OnCreate() {
    // Sockets and handler are found before the abilities are made, so the Get methods below can
    // already hand them on.
    FindSockets();
    socketHandler = GetComponent<DraggableSocketHandler>();
    if (mouth) _mouthPlace = mouth->GetTransform().GetLocalPosition();
    petMovementBehaviour = GetMovementBehaviour();
    petMovementAnimationBehaviour = GetMovementAnimationBehaviour();
    petStateBehaviour = GetStateBehaviour();
    petDirtBehaviour = GetDirtBehaviour();
    petBlinkBehaviour = GetBlinkBehaviour();
    petMouthAnimationBehaviour = GetMouthAnimationBehaviour();
    petTrickBehaviour = GetTricksBehaviour();
    petSocketBehaviour = GetSocketBehaviour();
    petDraggableBehaviour = GetDraggableBehaviour();
    // Comes after the nine common abilities, so a kind of pet can build its own on top of them.
    CreateSpecificBehaviours();
    currentMovementMode = MovementMode::None;
}

// The state itself stays as it is and no event is raised; only the state ability plays it again.
void Pet::OnEnable() {
    // Its body begins anew with standing whenever it is shown again.
    if (currentState != StateType::Standing && petStateBehaviour) petStateBehaviour->Update();
}

void Pet::OnStart() {
    // Blinking may start here and be stopped again just below, when the socket turns out to be a
    // place to sleep.
    if (currentState != StateType::Sleeping && petBlinkBehaviour) petBlinkBehaviour->StartBlinking();
    if (socketHandler && socketHandler->GetCurrentSocket())
        ChangeStateBasedOnSocketType();
    else if (currentState == StateType::Standing)
        OpenMouthSockets();  // it may have slept when the room was left
    // Drawn once for each pet and used both as first delay and as interval, so one pet keeps its
    // rhythm while several pets differ.
    const auto seconds =
        static_cast<float>(World::Get().random.Integer(MIN_RANDOM_ANIMATIONS_INTERVAL, MAX_RANDOM_ANIMATIONS_INTERVAL));
    CallRepeatedly(&Pet::DecideOnRandomAnimation, seconds, seconds);
}

void Pet::OnDestroy() {
    if (petBlinkBehaviour) petBlinkBehaviour->StopBlinking();
    // StopMovement would raise StoppedMoving even without a movement ability; the test keeps such
    // a pet silent.
    if (petMovementBehaviour) StopMovement();
    if (petMovementAnimationBehaviour) StopMovementAnimation();
    StopMouthAnimation();
    StopTapSound();
    StopTrick();
    CancelCalls(&Pet::DecideOnRandomAnimation);
}

void Pet::ComeToRest() {
    // It goes on chewing from there.
    if (mouth && petMouthAnimationBehaviour && petMouthAnimationBehaviour->IsExecuting())
        mouth->GetTransform().SetLocalPosition(_mouthPlace);
}

void Pet::DecideOnRandomAnimation() {
    Random& random = World::Get().random;
    const bool isInSocket = socketHandler && socketHandler->GetCurrentSocket();
    // The draw comes first, so a number is used up even when the pet is asleep or busy. A standing
    // pet at rest outside a socket acts on a draw of 0.3 and lets 0.7 pass.
    if (random.Share() < 0.5f && currentState == StateType::Standing && currentMovementMode == MovementMode::None &&
        !isInSocket)
        PlayRandomAnimation();
    if (random.Share() < 0.5f && currentState == StateType::Sleeping) PlaySleepSound();
}

// Its state -----------------------------------------------------------------------------------------------------------

void Pet::ChangeStateBasedOnSocketType() {
    // There must be a current socket, which OnStart has checked. A seat tag outranks the others: a
    // socket tagged both as a left hand and for sitting gives Sitting, and so does one with none
    // of these tags.
    const Socket& socket = *socketHandler->GetCurrentSocket();
    auto has = [&](SocketTag* tag) { return socket.HasTag(tag); };
    const bool isSeat = has(SocketTagValues::AREA_PET_SITTING()) || has(SocketTagValues::AREA_CHARACTER_SITTING());
    if (!isSeat && (has(SocketTagValues::CHARACTER_HAND_LEFT()) || has(SocketTagValues::CHARACTER_HAND_RIGHT())))
        ChangeState(StateType::Dragged);
    else if (!isSeat && has(SocketTagValues::AREA_PET_SLEEPING()))
        ChangeState(StateType::Sleeping);
    else
        ChangeState(StateType::Sitting);
}

void Pet::ChangeState(StateType newState) {
    // Movement ends before the new state is set, so that the idle trigger sent by the leg
    // animation comes before whatever the new state plays.
    if (petMovementBehaviour && petMovementBehaviour->IsMoving()) {
        StopMovement();
        StopMovementAnimation();
    }
    StopAllSounds();
    switch (newState) {
        case StateType::Standing:
            return SetToStandingState();
        case StateType::Sitting:
            return SetToSittingState();
        case StateType::Sleeping:
            return SetToSleepingState();
        case StateType::Dragged:
            return SetToDraggedState();
    }
    // Reached only by a number outside the enum, such as 7. Movement and sounds have stopped by
    // then, but currentState keeps its old value.
    Debug::LogWarning(GetType().fullName + " state " + std::to_string(static_cast<int>(newState)) + " not defined in " +
                          GetName() + "!",
                      &GetGameObject());
}

void Pet::SetToStandingState() {
    currentState = StateType::Standing;
    OpenMouthSockets();
    if (petBlinkBehaviour) petBlinkBehaviour->StartBlinking();
    ShowDirt();
    TellState();
}

void Pet::SetToSittingState() {
    currentState = StateType::Sitting;
    OpenMouthSockets();
    if (petBlinkBehaviour) petBlinkBehaviour->StartBlinking();
    ShowDirt();
    TellState();
}

void Pet::SetToSleepingState() {
    currentState = StateType::Sleeping;
    CloseMouthSockets();
    // Blinking stops before the eyes close, so that closing them has the last word.
    if (petBlinkBehaviour) petBlinkBehaviour->StopBlinking();
    CloseEyes();
    ShowDirt();
    StopMouthAnimation();
    TellState();
}

void Pet::SetToDraggedState() {
    // Being dragged twice tells listeners once. The other three states tell them again on each
    // call, even when nothing has changed.
    if (currentState == StateType::Dragged) return;
    currentState = StateType::Dragged;
    if (petStateBehaviour) petStateBehaviour->Update();
    if (petBlinkBehaviour) petBlinkBehaviour->StartBlinking();
    OnStateChanged(currentState);
    StateChanged.Invoke();
}

// currentState must be set before this, because the state ability plays whatever the pet's present
// state is. Listeners hear of it after the body has been updated.
void Pet::TellState() {
    if (petStateBehaviour) petStateBehaviour->Update();
    OnStateChanged(currentState);
    StateChanged.Invoke();
}

void Pet::OpenMouthSockets() {
    if (!mouthAccessorySocket) return;
    mouthAccessorySocket->SetEnabled(true);
    // With an accessory in place the count is 1, and the mouth socket is left as it was.
    if (mouthAccessorySocket->GetCount() == 0) EnableMouth();
}

void Pet::CloseMouthSockets() {
    // Both sockets are emptied before either is disabled, so whatever answers a removal can't undo
    // the disabling afterwards.
    for (const Ref<Socket>& socket : Live(mouthSocket, mouthAccessorySocket)) socket->TryToRemoveAll(true, false);
    for (const Ref<Socket>& socket : Live(mouthSocket, mouthAccessorySocket)) socket->SetEnabled(false);
}

void Pet::ShowDirt() {
    // A change of state brings out no new dirt; it only places anew what is already showing.
    if (!petDirtBehaviour || !petDirtBehaviour->DirtGameObjectsAreActive()) return;
    petDirtBehaviour->ActivateDirtGameObjects();
    petDirtBehaviour->UpdateDirtGameObjectsPositions();
}

// Movement ------------------------------------------------------------------------------------------------------------

void Pet::StartMovement() {
    if (petMovementBehaviour) petMovementBehaviour->Move();
    // Set here for the leg animation, which reads the mode when it starts: call
    // StartMovementAnimation after this, not before.
    currentMovementMode = MovementMode::Walking;
    OnStartedMoving(currentMovementMode);
    StartedMoving.Invoke();
}

void Pet::StopMovement() {
    if (petMovementBehaviour) petMovementBehaviour->Stop();
    currentMovementMode = MovementMode::None;
    StopAllSounds();
    OnStoppedMoving();
    StoppedMoving.Invoke();
}

void Pet::StartMovementAnimation() {
    if (petMovementAnimationBehaviour) petMovementAnimationBehaviour->Start();
}
void Pet::StopMovementAnimation() {
    if (petMovementAnimationBehaviour) petMovementAnimationBehaviour->Stop();
}

void Pet::CalculateColliders() {
    if (auto* thing = GetComponent<Draggable>()) thing->CalculateColliders(true, true);
}

}  // namespace Framework::Custom
