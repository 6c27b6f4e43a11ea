#pragma once

#include <vector>

#include "engine/physics/Collider2D.h"
#include "framework/Namespaces.h"

namespace Framework::Extensions {

// Whether a collider lies completely inside another one.

/// Looks at width and height alone. A common border counts as inside.
bool BoundsIsEncapsulated(const Bounds& encapsulator, const Bounds& encapsulating);
bool IsInsideCollider(const Collider2D& a, const Collider2D& b);

// Colliders that are switched off don't count.

/// Whether it lies inside a single one of them; several together don't make one.
bool IsColliderAInsideColliders(const Collider2D& a, const std::vector<Collider2D*>& colliders);
/// Whether each of the first lies inside one of the others.
bool AreCollidersAInsideCollidersB(const std::vector<Collider2D*>& collidersA,
                                   const std::vector<Collider2D*>& collidersB);

}  // namespace Framework::Extensions
