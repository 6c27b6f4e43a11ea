#pragma once

#include "characters/Outfit.h"

namespace Framework::Custom {

/// Rompers and the like: the only clothes that babies wear, and only one at a time.
class BabyOutfit : public Outfit {
public:
    /// What lies over the legs stays hidden, also when it is put on.
    bool disableBabyPantsArea = false;

    // The part over the legs, on whoever wears it.
    WIRED void DisableBabyPantsAreaClone();
    WIRED void EnableBabyPantsAreaClone();

    void Equip(CharacterBase* character, Socket* socket) override;
    void OnEnable() override;
    bool ShouldBeReceived(Socket* socket, const ZoneEventData* zone, const DraggableEventData* draggable) override;

protected:
    bool CoversEverything() const override { return true; }
};

}  // namespace Framework::Custom
