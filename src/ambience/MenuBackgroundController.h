#pragma once

#include "ambience/Paralax.h"
#include "rooms/Room.h"

namespace Framework::Custom {

/// Shows the background of the main menu there only.
class MenuBackgroundController : public Behaviour {
public:
    /// None: the first one in the loaded scenes.
    Ref<Paralax> menuParalax;

    void OnStart() override;

private:
    void RoomLoaded(Room* room);
};

}  // namespace Framework::Custom
