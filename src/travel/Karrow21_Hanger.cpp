#include "travel/Karrow21_Hanger.h"

#include "engine/tween/TransformTweens.h"
#include "framework/sound/SoundManager.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

void Karrow21_Hanger::OnCreate() {
    if (GameObject* object = spawnFormHelipadRef.GetGameObject())
        _spawnFormHelipad = object->GetComponent<Rooms::RoomSpawnPoint>();
    if (_spawnFormHelipad) _spawnFormHelipad->OnItemSpawned.Add(this, &Karrow21_Hanger::OnItemSpawned);
    _hangerSlideController = ReserveSoundAt(*this, hangerSlideAudio, true);
}

void Karrow21_Hanger::OnItemSpawned(Draggable* arrived) {
    if (!arrived || !characterSocket || !toMoveTransform) return;
    // Whatever came with the rider, or instead of one, lands by itself.
    if (!characterSocket->TryToReceive(&arrived->GetGameObject())) return arrived->BeginFall();
    if (belt) belt->SetActive(true);
    characterSocket->SetEnabled(false);  // nobody is taken off half-way
    TweenLocalPosition(*toMoveTransform, positionToMove, 1)
        .SetSpeed(hangerSpeed)
        .OnComplete(this, &Karrow21_Hanger::LetRiderOff);
    if (_hangerSlideController) _hangerSlideController->Play();
    _clotheDraggable = nullptr;
    if (!clothKey) return;
    for (Draggable* thing : arrived->GetGameObject().GetComponentsInChildren<Draggable>(Include::Inactive))
        if (!_clotheDraggable && thing->keyTag == clothKey) _clotheDraggable = thing;
}

void Karrow21_Hanger::LetRiderOff() {
    if (characterSocket) {
        characterSocket->SetEnabled(true);
        if (characterSocket->GetCount()) characterSocket->TryToRemoveAll(true, true);
    }
    if (_hangerSlideController) _hangerSlideController->Stop();
    if (_clotheDraggable) _clotheDraggable->DestroyMe(false, true, true);
    _clotheDraggable = nullptr;
}

void Karrow21_Hanger::ComeToRest() {
    LetRiderOff();
    if (toMoveTransform) {
        KillTweens(*toMoveTransform);
        toMoveTransform->SetLocalPosition({});
    }
    if (belt) belt->SetActive(false);
}

bool Karrow21_Hanger::IsKeeping(const Draggable& thing) const {
    return characterSocket && !characterSocket->IsEnabled() &&
           thing.GetTransform().IsBelow(characterSocket->GetTransform());
}

}  // namespace Framework::Custom
