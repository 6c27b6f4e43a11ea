#pragma once

#include "lighting/FlatLightReceiver.h"
#include "lighting/RoomAmbientReader.h"

namespace Framework::Core::FlatLight {

/// What it names keeps its daylight colours as far as the other room had daylight.
class FlatLightRoomAmbientHandler : public RoomAmbientReader {
public:
    std::vector<Ref<FlatLightReceiver>> flatLightReceivers;

protected:
    void RoomLoaded(Room*) override;
};

}  // namespace Framework::Core::FlatLight
