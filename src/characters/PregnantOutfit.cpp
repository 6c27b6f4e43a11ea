#include "characters/PregnantOutfit.h"

#include "characters/CharacterMannequin.h"

namespace Framework::Custom {

static std::string GetPlainName(const std::string& name) { return name.substr(0, name.find("(Outfit Clone)")); }

bool PregnantOutfit::IsBelly(const Ref<SpriteRenderer>& clone) const {
    return pregnantTransform && clone && GetPlainName(clone->GetName()) == pregnantTransform->GetName();
}

Transform* PregnantOutfit::GetPregnantCloneTransform() const {
    for (const Ref<SpriteRenderer>& clone : torsoClone)
        if (IsBelly(clone)) return &clone->GetTransform();
    return nullptr;
}

void PregnantOutfit::HidePregnantTorsoClone() {
    for (const Ref<SpriteRenderer>& clone : torsoClone) {
        if (!IsBelly(clone)) continue;
        clone->GetGameObject().SetActive(false);
        _isPregnantStateActive = false;
    }
}

void PregnantOutfit::ShowPregnantTorsoClone() {
    for (const Ref<SpriteRenderer>& clone : torsoClone)
        if (IsBelly(clone)) clone->GetGameObject().SetActive(true);
}

void PregnantOutfit::DeactivateClonesForNonPregnantsAndMannequins() {
    _isPregnantStateActive = true;
    const bool isWoman =
        !character || (character->GetGender() == CharacterGender::Female && character->GetAge() == CharacterAge::Adult);
    if (shouldHidePregnantState || !isWoman || Cast<CharacterMannequin>(character.Get())) HidePregnantTorsoClone();
}

void PregnantOutfit::HidePregnantState() {
    HidePregnantTorsoClone();
    shouldHidePregnantState = true;
}
void PregnantOutfit::ShowPregnantState() {
    ShowPregnantTorsoClone();
    shouldHidePregnantState = false;
}

// Each usual step shows the belly again.

void PregnantOutfit::Equip(CharacterBase* wearer, Socket* socket) {
    Outfit::Equip(wearer, socket);
    DeactivateClonesForNonPregnantsAndMannequins();
}
void PregnantOutfit::Unequip() {
    Outfit::Unequip();
    shouldHidePregnantState = false;
    SetAllClonesState(true);
}
void PregnantOutfit::SetSpecificClonesState(const Clones& renderers, bool active) {
    Outfit::SetSpecificClonesState(renderers, active);
    DeactivateClonesForNonPregnantsAndMannequins();
}
void PregnantOutfit::SetAllClonesState(bool active) {
    Outfit::SetAllClonesState(active);
    DeactivateClonesForNonPregnantsAndMannequins();
}
void PregnantOutfit::UpdateVisualClones() {
    Outfit::UpdateVisualClones();
    DeactivateClonesForNonPregnantsAndMannequins();
}

}  // namespace Framework::Custom
