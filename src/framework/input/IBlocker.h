#pragma once

#include <vector>

#include "framework/Namespaces.h"

namespace Engine {
class Collider2D;
class SortingGroup;
}  // namespace Engine

namespace Framework::Core {

/// What can hide touchable things and zones that lie behind it. It is found through its trigger colliders.
class IBlocker {
public:
    virtual ~IBlocker() = default;

    /// Gives it its place between front and back.
    virtual SortingGroup* GetSortingGroup() = 0;
    /// The area that it covers, or none.
    virtual Collider2D* GetCollider() = 0;
    /// Whether it hides the one behind it.
    virtual bool CanBlock(IBlocker* toBlock) = 0;
    /// Whether it accepts to be hidden by all of these, which lie in front of it.
    virtual bool CanBeBlockedBy(const std::vector<IBlocker*>& blockers) = 0;
    /// Whether it takes part at this moment.
    virtual bool IsValidBlocker() = 0;
};

}  // namespace Framework::Core
