/*
 * Passes the loading screen and the back key on to the gate's system as a cancellation.
 */
#include "app/gate/ParentalViewBehaviour.h"

#include "engine/input/Input.h"
#include "framework/managers/ManagerBase.h"
#include "framework/managers/ManagerRunner.h"
#include "rooms/RoomManager.h"

namespace Framework::Custom {

void ParentalViewBehaviour::OnStart() { StartRoutine(FindRoomManager()); }

Routine ParentalViewBehaviour::FindRoomManager() {
    co_await ManagerRunner::Arrival();
    if (auto* rooms = FindManager<RoomManager>())
        rooms->OnLoadingScreenShow.Add(this, &ParentalViewBehaviour::ForceHide);
}

void ParentalViewBehaviour::OnUpdate() {
    // True in each frame while the key is held; after the first, Dispose finds no source and
    // returns.
    if (Input::Get().IsBackHeld()) ForceHide();
}

void ParentalViewBehaviour::Close(bool cancel) {
    if (_parentalViewLoader) _parentalViewLoader->GetSystem()->Dispose(cancel);
}

}  // namespace Framework::Custom
