#include "touch/sockets/SocketAutoDiscarder.h"

#include "framework/managers/ManagerRunner.h"

namespace Framework::Core {

void SocketAutoDiscarder::OnCreate() {
    if (auto* rooms = FindManager<RoomManagerBase>())
        rooms->OnBeforeSave.Add(this, &SocketAutoDiscarder::HandleBeforeSave);
    if (resetOnStart) _shouldDiscard = true;
}

void SocketAutoDiscarder::OnDestroy() { DiscardIf(DiscardOptions::OnDestroyed); }

void SocketAutoDiscarder::DiscardIf(DiscardOptions occasion) {
    if (_shouldDiscard && discardOptions == occasion) DiscardItems();
}

void SocketAutoDiscarder::DiscardItems() {
    const std::vector<Ref<Socket>> all = sockets;
    for (const Ref<Socket>& socket : Live(all)) socket->TryToRemoveAll(drop, false);
}

}  // namespace Framework::Core
