#include "characters/BabyOutfit.h"

#include "characters/CharacterController.h"

namespace Framework::Custom {

bool BabyOutfit::ShouldBeReceived(Socket* socket, const ZoneEventData*, const DraggableEventData*) {
    const CharacterBase* wearer = FindWearer(socket);
    return !wearer || wearer->GetAge() == CharacterAge::Baby;
}

void BabyOutfit::Equip(CharacterBase* wearer, Socket* socket) {
    Outfit::Equip(wearer, socket);
    if (disableBabyPantsArea) DisableBabyPantsAreaClone();
}

void BabyOutfit::OnEnable() {
    SetAllClonesState(true);
    if (disableBabyPantsArea) DisableBabyPantsAreaClone();
}

static void SwitchChild(const Transform& parent, int index, bool active) {
    if (const Transform* child = parent.GetChild(index)) child->GetGameObject().SetActive(active);
}

void BabyOutfit::DisableBabyPantsAreaClone() {
    const CharacterBase* wearer = character.Get();
    if (!wearer) wearer = GetComponentInParent<CharacterController>(Include::Inactive);
    Transform* anchor = wearer ? wearer->outfitData.torso.Get() : nullptr;
    if (!anchor) return;
    for (Transform* part : anchor->GetHierarchy()) {
        if (part == anchor || !part->GetGameObject().IsActiveSelf() || part->GetChildCount() == 0) continue;
        SwitchChild(*part, 0, true);
        SwitchChild(*part, 1, false);
    }
    SwitchChild(*anchor, 0, true);
    _updateOutfitClones = false;
}

void BabyOutfit::EnableBabyPantsAreaClone() {
    const Transform* anchor = character ? character->outfitData.torso.Get() : nullptr;
    const Transform* first = anchor ? anchor->GetChild(0) : nullptr;
    if (!first) return;
    first->GetGameObject().SetActive(true);
    SwitchChild(*first, 0, true);
    SwitchChild(*first, 1, true);
}

}  // namespace Framework::Custom
