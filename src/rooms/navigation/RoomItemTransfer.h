#pragma once

#include "touch/sockets/Socket.h"

// Things change rooms without a door: what is put into a chute here comes out of another one there, in whichever app
// opens that room next.

namespace Framework::Core::Managers {
class RoomManager;
}

namespace Framework::Core::Rooms {

class RoomItemTransfer : public Behaviour {
public:
    Ref<Sockets::Socket> socket;

    void OnStart() override;

protected:
    Ref<RoomManager> roomManager;
};

}  // namespace Framework::Core::Rooms
