#include "phone/games/PhoneFruitSlicingItem.h"

#include "framework/sound/SoundManager.h"
#include "phone/games/PhoneFruitSlicing.h"

namespace Framework::Custom {

void PhoneFruitSlicingItem::OnCreate() {
    _phoneFruitSlicing = GetComponentInParent<PhoneFruitSlicing>();
    if (_phoneFruitSlicing) _phoneFruitSlicing->OnPlayingGame.Add(this, &PhoneFruitSlicingItem::HandlePlayingGame);
}

/// What nobody has sliced falls out of sight.
void PhoneFruitSlicingItem::HandlePlayingGame() {
    if (GetTransform().GetLocalPosition().y >= _phoneFruitSlicing->itemsYLocalPosition - 1) return;
    _phoneFruitSlicing->RemoveItemFromInstantiatedItems(GetGameObject());
    Object::Destroy(&GetGameObject());
}

bool PhoneFruitSlicingItem::SliceItem() {
    if (!_phoneFruitSlicing || std::exchange(_isSliced, true)) return false;
    Transform* place = nullptr;
    for (const Ref<ParticleSystemEntity>& entity : Live(sliceParticleSystemEntitys)) {
        Transform& system = entity->GetGeneratedParticleSystem().GetTransform();
        system.SetParent(&_phoneFruitSlicing->GetTransform());
        if (!place) place = &system;
        entity->Play();
    }
    if (auto* sounds = place ? FindManager<SoundManager>() : nullptr)
        sounds->Play(sliceItemSound.Get(), 1, 0, false, false, place);
    _phoneFruitSlicing->CalculateItemScore(*this);
    Object::Destroy(&GetGameObject());
    return true;
}

}  // namespace Framework::Custom
