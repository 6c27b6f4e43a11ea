#pragma once

#include <vector>

#include "engine/math/Vector.h"
#include "engine/physics/Layers.h"
#include "framework/input/IBlocker.h"

namespace Framework::Extensions {

/// What a cast for blockers found.
struct BlockerHits {
    /// Each one once, in the order of the hits.
    std::vector<IBlocker*> blockers;
    /// All colliders through which they were found.
    std::vector<Collider2D*> colliders;
};

// Find blockers by their trigger colliders. The blocker is a component of the collider's object, or else of its body's.
// No more than 64 colliders are looked at.

BlockerHits PointCastForBlockers(Vector2 point, LayerMask layerMask);
BlockerHits CircleCastForBlockers(Vector2 point, float radius, LayerMask layerMask);
BlockerHits BoxCastForBlockers(Vector2 point, Vector2 size, float angle, LayerMask layerMask);
/// What the collider covers, without the colliders of its own body. Nothing without a collider.
BlockerHits CastColliderForBlockers(const Collider2D* collider2D, LayerMask layerMask);

/// Puts blockers in order, the front-most first, as they are drawn, and leaves out those that a single one in front
/// hides completely. Each that is left brings the other blockers of its object along.
std::vector<IBlocker*> GetSortedBlockers(std::vector<IBlocker*> blockers);

/// The same, and of these only the ones of that class or interface.
template <class T>
std::vector<T*> GetSortedBlockers(std::vector<IBlocker*> blockers) {
    std::vector<T*> found;
    for (IBlocker* blocker : GetSortedBlockers(std::move(blockers)))
        if (T* wanted = dynamic_cast<T*>(blocker)) found.push_back(wanted);
    return found;
}

}  // namespace Framework::Extensions
