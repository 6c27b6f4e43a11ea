#include "app/gate/ParentalViewLoader.h"

#include "engine/input/Input.h"

namespace Framework::Custom {

const std::shared_ptr<ParentalViewSystem>& ParentalViewLoader::GetSystem() {
    if (!_system) _system = std::make_shared<ParentalViewSystem>(_prefabProvider);
    return _system;
}

void ParentalViewLoader::OnDestroy() {
    if (_system) _system->Dispose(false);
}

void ParentalViewBehaviour::OnStart() { StartRoutine(FindRoomManager()); }

Routine ParentalViewBehaviour::FindRoomManager() {
    co_await Until{[] { return ManagerRunner::FindManagerRunner() != nullptr; }};
    if (auto* rooms = FindManager<RoomManager>())
        rooms->OnLoadingScreenShow.Add(this, &ParentalViewBehaviour::ForceHide);
}

void ParentalViewBehaviour::OnUpdate() {
    if (Input::Get().IsBackHeld()) ForceHide();
}

void ParentalViewBehaviour::Close(bool cancel) {
    if (_parentalViewLoader) _parentalViewLoader->GetSystem()->Dispose(cancel);
}

}  // namespace Framework::Custom
