#include "phone/games/PhoneFruitSlicingItem.h"

#include "framework/sound/SoundManager.h"
#include "phone/games/PhoneFruitSlicing.h"

namespace Framework::Custom {

void PhoneFruitSlicingItem::OnCreate() {
    phoneFruitSlicing = GetComponentInParent<PhoneFruitSlicing>();
    if (phoneFruitSlicing) phoneFruitSlicing->OnPlayingGame.Add(this, &PhoneFruitSlicingItem::HandlePlayingGame);
}

/// What nobody has sliced falls out of sight.
void PhoneFruitSlicingItem::HandlePlayingGame() {
    if (GetTransform().GetLocalPosition().y >= phoneFruitSlicing->itemsYLocalPosition - 1) return;
    phoneFruitSlicing->RemoveItemFromInstantiatedItems(GetGameObject());
    Object::Destroy(&GetGameObject());
}

bool PhoneFruitSlicingItem::SliceItem() {
    if (!phoneFruitSlicing || std::exchange(_isSliced, true)) return false;
    Transform* place = nullptr;
    for (const Ref<ParticleSystemEntity>& entity : sliceParticleSystemEntitys) {
        if (!entity) continue;
        Transform& system = entity->GetGeneratedParticleSystem().GetTransform();
        system.SetParent(&phoneFruitSlicing->GetTransform());
        if (!place) place = &system;
        entity->Play();
    }
    if (auto* sounds = place ? FindManager<SoundManager>() : nullptr)
        sounds->Play(sliceItemSound.Get(), 1, 0, false, false, place);
    phoneFruitSlicing->CalculateItemScore(*this);
    Object::Destroy(&GetGameObject());
    return true;
}

}  // namespace Framework::Custom
