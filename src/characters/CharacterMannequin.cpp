#include "characters/CharacterMannequin.h"

#include "characters/BabyOutfit.h"
#include "characters/CharacterController.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

void CharacterMannequin::OnCreate() {
    CharacterBase::OnCreate();
    if (socketData.outfit) {
        socketData.outfit->shouldReceiveSocketHandler.Add(this, &CharacterMannequin::ShouldReceiveOutfit);
        socketData.outfit->onReceivedHandlerBase.Add(this, &CharacterMannequin::SocketDataOutfit_OnReceived);
    }
    for (const Ref<Socket>& hand : Live(socketData.handRight, socketData.handLeft))
        hand->shouldReceiveSocketHandler.Add(this, &CharacterMannequin::ShouldHandReceive);
}

bool CharacterMannequin::ShouldReceiveOutfit(SocketHandlerBase* handler, const ZoneEventData*,
                                             const DraggableEventData*) {
    if (handler->GetComponent<CharacterController>()) return false;
    const auto* outfit = handler->GetComponent<Outfit>();
    if (!outfit) return true;
    return (acceptOutfitShirt || !outfit->isShirt) && (acceptOutfitJacket || !outfit->isJacket) &&
           (acceptOutfitPants || !outfit->isPants) && (acceptOutfitBabies || !Cast<BabyOutfit>(outfit));
}

bool CharacterMannequin::ShouldHandReceive(SocketHandlerBase* handler, const ZoneEventData*,
                                           const DraggableEventData*) {
    return !handler->GetComponent<CharacterController>();
}

void CharacterMannequin::SocketDataOutfit_OnReceived(SocketBase*, SocketHandlerBase* handler) {
    if (!handler->GetComponent<Outfit>()) return;
    if (auto* draggable = handler->GetComponent<Draggable>(); draggable && draggable->draggableCollider)
        draggable->draggableCollider->SetEnabled(canUndress);
}

}  // namespace Framework::Custom
