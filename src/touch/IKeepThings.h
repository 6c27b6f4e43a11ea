#pragma once

#include "engine/core/Transform.h"
#include "framework/Namespaces.h"

namespace Framework::Core {

class Draggable;

/// A gadget that keeps things in a way of its own: on a trampoline they never come to rest, and nobody reaches what a
/// bed has folded away. Asked before a thing counts as lost.
class IKeepThings {
public:
    virtual ~IKeepThings() = default;

    virtual bool IsKeeping(const Draggable& thing) const = 0;
    /// Whether it moves the thing's pictures away from their place: who has a tail floats above it.
    virtual bool IsLifting(const Draggable&) const { return false; }
};

/// Whether it stands below the gadget and no finger can take it.
bool IsOutOfReachBelow(const Transform& gadget, const Draggable& thing);

}  // namespace Framework::Core
