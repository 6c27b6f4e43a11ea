#include "pets/SocketPetFlipper.h"

#include "pets/Pet.h"
#include "pets/PetLeftRightMovementBehaviour.h"

namespace Framework::Custom {

void SocketPetFlipper::OnStart() {
    if (!petSocket) petSocket = GetComponent<Socket>();
    if (petSocket) petSocket->onReceivedHandlerBase.Add(this, &SocketPetFlipper::Socket_onReceivedHandlerBase);
}

void SocketPetFlipper::Socket_onReceivedHandlerBase(SocketBase*, SocketHandlerBase* item) {
    const Pet* pet = item ? item->GetComponent<Pet>() : nullptr;
    auto* movement = pet ? dynamic_cast<PetLeftRightMovementBehaviour*>(pet->GetPetMovementBehaviour()) : nullptr;
    if (!movement) return;
    if (desiredFacingDirection == FacingDirection::Left) movement->FlipLeft();
    if (desiredFacingDirection == FacingDirection::Right) movement->FlipRight();
}

}  // namespace Framework::Custom
