#pragma once

#include "framework/Namespaces.h"

namespace Framework::Core {
class Draggable;
}

namespace Framework::Custom {

/// Drives a toy about the room, which no finger carries meanwhile.
class IRemoteControl {
public:
    virtual ~IRemoteControl() = default;

    /// None while the remote control is put away.
    virtual Draggable* GetDrivenToy() const = 0;
};

}  // namespace Framework::Custom
