/*
 * Holds what pets have in common whatever their state: parts and sockets, tricks, dirt,
 * accessories and sounds. OnReset fills the part references by name, and FindSockets then searches
 * beneath those parts, so the parts must be set before creation. Tricks, mouth movement and dirt
 * are passed on to ability objects, while sounds are kept in controllers made when first needed.
 */
#include "pets/PetBase.h"

#include "engine/core/World.h"
#include "engine/physics/AreaEffector2D.h"
#include "framework/core/Debug.h"
#include "framework/managers/ManagerRunner.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

void PetBase::OnReset() {
    const std::pair<std::string_view, Ref<GameObject>*> parts[] = {
        {"head", &head},
        {"left eyelid", &leftEyelid},
        {"right eyelid", &rightEyelid},
        {"mouth", &mouth},
        {"mouth accessory", &mouthAccessory},
        {"neck", &neck},
        {"tail", &tail},
        {"body", &body},
        {"back right leg", &backRightLeg},
        {"back left leg", &backLeftLeg},
        {"front right leg", &frontRightLeg},
        {"front left leg", &frontLefttLeg},
    };
    // Names must match exactly. Of two parts called "head" the later one in the hierarchy is kept,
    // and a part that isn't found leaves its field untouched.
    for (Transform* part : GetTransform().GetHierarchy()) {
        if (part->GetName() == "detector") collisionDetector = part;
        for (const auto& [name, field] : parts)
            if (part->GetName() == name) *field = &part->GetGameObject();
    }
}

void PetBase::OnCreate() { FindSockets(); }

void PetBase::FindSockets() {
    auto find = [this](const Ref<GameObject>& part, const char* warning) -> Socket* {
        // Only a missing part is warned about. A part with no Socket beneath it gives null without
        // a word, so test the three sockets before use.
        if (part) return part->GetComponentInChildren<Socket>();
        Debug::LogWarning(warning, &GetGameObject());
        return nullptr;
    };
    mouthSocket = find(mouth, "Pet does not have mouth reference!");
    neckAccessorySocket = find(neck, "Pet does not have neck reference!");
    mouthAccessorySocket = find(mouthAccessory, "Pet does not have mouth reference!");
}

void PetBase::PlayTrick(PetTrickType trick) {
    if (!petTrickBehaviour) return;
    petTrickBehaviour->Start(trick);
    // Passes on the trick the ability reports after starting, which need not be the one asked for.
    OnTrickStarted(petTrickBehaviour->GetCurrentTrick());
    TrickStarted.Invoke();
}

void PetBase::StopTrick() {
    if (petTrickBehaviour) petTrickBehaviour->Stop();
    // Told on each call, even if no trick was running, so listeners must bear an end without a
    // start.
    OnTrickEnded();
    TrickEnded.Invoke();
}

void PetBase::PlayMouthAnimation() {
    if (petMouthAnimationBehaviour) petMouthAnimationBehaviour->Start();
}
void PetBase::StopMouthAnimation() {
    if (petMouthAnimationBehaviour) petMouthAnimationBehaviour->Stop();
}

void PetBase::PlayNextTapSequence() {
    // Made at the first call and then kept, since a new sequencer each time would lose its place
    // in the sequence.
    if (!petTapStateBehaviourSequencer)
        petTapStateBehaviourSequencer = std::make_unique<PetDefaultBehaviourSequencer>(*this);
    petTapStateBehaviourSequencer->StartNextBehaviour();
}

void PetBase::ShowEyelids(bool show) {
    for (const Ref<GameObject>& eyelid : Live(leftEyelid, rightEyelid)) eyelid->SetActive(show);
}

void PetBase::SetDirty() {
    if (petDirtBehaviour) petDirtBehaviour->ActivateDirtGameObjects();
    // Listeners are told on each call, also when the pet was dirty before.
    OnGotDirty();
    GotDirty.Invoke();
}

void PetBase::SetClean() {
    if (petDirtBehaviour) petDirtBehaviour->DeactivateDirtGameObjects();
    OnGotClean();
    GotClean.Invoke();
}

// What it wears and carries -------------------------------------------------------------------------------------------

void PetBase::EnableMouth() {
    if (mouthSocket) mouthSocket->SetEnabled(true);
}
void PetBase::DisableMouth() {
    if (mouthSocket) mouthSocket->SetEnabled(false);
}

void PetBase::Wear(Socket* socket, GameObject* object) {
    if (!socket || !object) return;
    // Both records live only as long as this call, so the socket is lent pointers that end with
    // it.
    const auto zone = ZoneEventData::CreateZoneEventData(socket->zone.Get());
    const auto thing = DraggableEventData::CreateDraggableEventData(object->GetComponent<Draggable>());
    socket->TryToReceive(object, &zone, &thing, nullptr);
}

void PetBase::SetNeckAccessory(GameObject* object) { Wear(neckAccessorySocket.Get(), object); }
void PetBase::SetMouthAccessory(GameObject* object) { Wear(mouthAccessorySocket.Get(), object); }
// The object passed in is not looked at: whatever the neck socket holds is taken out.
void PetBase::RemoveNeckAccessory(GameObject*) {
    if (neckAccessorySocket) neckAccessorySocket->TryToRemoveAll(true, false);
}
void PetBase::RemoveMouthAccessory(GameObject*) {
    if (mouthAccessorySocket) mouthAccessorySocket->TryToRemoveAll(true, false);
}

// Its sounds ----------------------------------------------------------------------------------------------------------

void PetBase::PlayTapSound() {
    // A new clip is picked only when the last one has ended. A tap during a clip goes straight to
    // Play on the same controller, and with no tap sounds and no controller nothing happens.
    if (!tapSounds.empty() && !(tapSoundAudioController && tapSoundAudioController->IsPlaying())) {
        // Each clip needs a voice of its own, and the last one is needed no more.
        if (tapSoundAudioController) Object::Destroy(&tapSoundAudioController->GetGameObject());
        tapSoundAudioController = ReserveSoundAt(*this, World::Get().random.Pick(tapSounds));
    }
    if (tapSoundAudioController) tapSoundAudioController->Play();
}

void PetBase::PlayOwn(Ref<AudioController>& controller, const Ref<AudioClip>& clip, bool loops) {
    // Clip and looping count only when the controller is made; a later call with another clip
    // still plays the first.
    if (!controller) controller = ReserveSoundAt(*this, clip, loops);
    // A sound under way is left alone, so this can be called repeatedly without starting it over.
    if (controller && !controller->IsPlaying()) controller->Play();
}

void PetBase::StopOwn(const Ref<AudioController>& controller) {
    if (controller && controller->IsPlaying()) controller->Stop();
}

// The tap sound is not among them, so a change of state doesn't cut off the pet's answer to a tap;
// OnDestroy stops it separately.
void PetBase::StopAllSounds() {
    StopWalkSound();
    StopRunSound();
    StopSleepSound();
    StopJumpSound();
}

void PetBase::OnTriggerEnter(Collider2D& other) {
    // Only colliders with an area effector halt the pet; it walks on through other triggers. Legs
    // are stopped separately, because StopMovement doesn't touch their animation.
    if (!other.GetComponent<AreaEffector2D>()) return;
    StopMovement();
    StopMovementAnimation();
}

}  // namespace Framework::Custom
