#pragma once

#include "framework/events/FrameworkEvent.h"
#include "rooms/Room.h"

namespace Framework::Core::FlatLight {

/// Knows how dark another room was when it was last left.
class RoomAmbientReader : public Behaviour {
public:
    /// The other room, or its name.
    Ref<Room> room;
    std::string roomName;

    /// 0 is day, also where nobody has been yet.
    float GetAmbientValue() const;
    void OnCreate() override;

protected:
    /// The child has come into the room that the component is in.
    virtual void RoomLoaded(Room*) = 0;
};

}  // namespace Framework::Core::FlatLight
