#pragma once

#include "rooms/sharing/Shareable.h"

namespace Framework::Core::Sharing {

/// A lift that remembers at which floor it stood.
class ElevatorShareable : public Shareable {
public:
    int32_t lastFloorIndex = 0;
};

}  // namespace Framework::Core::Sharing
