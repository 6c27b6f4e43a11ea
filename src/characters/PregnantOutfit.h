#pragma once

#include "characters/Outfit.h"

namespace Framework::Custom {

/// A dress with a round belly, which only shows on grown women.
class PregnantOutfit : public Outfit {
public:
    /// The belly among the pictures of the torso; its copy is known by its name.
    Ref<Transform> pregnantTransform;
    bool shouldHidePregnantState = false;

    WIRED void ShowPregnantState();
    WIRED void HidePregnantState();
    WIRED bool IsPregnantStateActive() const { return _isPregnantStateActive; }
    Transform* GetPregnantCloneTransform() const;

    void Equip(CharacterBase* character, Socket* socket) override;
    void Unequip() override;
    void SetSpecificClonesState(const Clones& renderers, bool active) override;
    void SetAllClonesState(bool active) override;
    void UpdateVisualClones() override;

private:
    void DeactivateClonesForNonPregnantsAndMannequins();
    void HidePregnantTorsoClone();
    void ShowPregnantTorsoClone();
    bool IsBelly(const Ref<SpriteRenderer>& clone) const;

    bool _isPregnantStateActive = true;
};

}  // namespace Framework::Custom
