#pragma once

#include "characters/CharacterBase.h"

namespace Framework::Custom {

/// A clothes stand that is shaped like a person. It wears the kinds of clothes that it accepts, and holds no people.
class CharacterMannequin : public CharacterBase {
public:
    bool acceptOutfitShirt = true, acceptOutfitJacket = true, acceptOutfitPants = true;
    bool acceptOutfitBabies = false;
    /// What it wears can be pulled off.
    bool canUndress = true;

    bool ShouldReceiveOutfit(SocketHandlerBase* handler, const ZoneEventData*, const DraggableEventData*);
    bool ShouldHandReceive(SocketHandlerBase* handler, const ZoneEventData*, const DraggableEventData*);

    void OnCreate() override;

private:
    void SocketDataOutfit_OnReceived(SocketBase* socket, SocketHandlerBase* handler);
};

}  // namespace Framework::Custom
