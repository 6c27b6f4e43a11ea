#include "framework/input/IBlockerExtensions.h"

#include "engine/physics/PhysicsQueries.h"
#include "engine/physics/Rigidbody2D.h"
#include "framework/extensions/Physics2DExtensions.h"
#include "framework/extensions/SortingGroupExtensions.h"

namespace Framework::Extensions {
namespace {

BlockerHits Collect(const PhysicsHits& hits) {
    BlockerHits found;
    for (const PhysicsHit& hit : hits) {
        if (!hit.collider->IsTrigger()) continue;
        auto* blocker = hit.collider->GetComponent<IBlocker>();
        if (!blocker && hit.body) blocker = hit.body->GetComponent<IBlocker>();
        if (!blocker || !blocker->IsValidBlocker()) continue;
        if (std::find(found.blockers.begin(), found.blockers.end(), blocker) == found.blockers.end())
            found.blockers.push_back(blocker);
        found.colliders.push_back(hit.collider);
    }
    return found;
}

/// A blocker with what the sorting asks again and again.
struct Candidate {
    IBlocker* blocker;
    const SortingGroup* group;
    std::optional<DrawnPlace> place;
    Collider2D* collider;
    Bounds bounds;

    explicit Candidate(IBlocker* blocker)
        : blocker(blocker), group(blocker->GetSortingGroup()), collider(blocker->GetCollider()) {
        if (group) place.emplace(*group);
        if (collider) bounds = collider->GetBounds();
    }

    bool IsInFrontOf(const Candidate& other) const {
        if (!place || !other.place) return false;
        // Of what is drawn as one, a part is in front of the whole: else nobody could put anything into a pocket.
        if (group == other.group && collider && other.collider) {
            const Transform &part = collider->GetTransform(), &whole = other.collider->GetTransform();
            return &part != &whole && part.IsBelow(whole);
        }
        return place->IsInFrontOf(*other.place) ||
               (!other.place->IsInFrontOf(*place) && place->IsLaterThan(*other.place));
    }
};

/// Whether a single one of those before it hides it, and both sides agree to that.
bool IsHidden(const std::vector<Candidate>& candidates, size_t index) {
    const Candidate& candidate = candidates[index];
    if (!candidate.collider) return false;
    // Most are not covered at all, and nobody needs to be asked.
    const bool isCovered = std::any_of(candidates.begin(), candidates.begin() + index, [&](const Candidate& front) {
        return front.collider && BoundsIsEncapsulated(front.bounds, candidate.bounds);
    });
    if (!isCovered) return false;

    std::vector<IBlocker*> front;
    std::vector<Collider2D*> frontColliders;
    for (size_t i = index; i-- > 0;) {
        if (!candidates[i].collider || !candidates[i].blocker->CanBlock(candidate.blocker)) continue;
        front.push_back(candidates[i].blocker);
        frontColliders.push_back(candidates[i].collider);
    }
    return candidate.blocker->CanBeBlockedBy(front) && IsColliderAInsideColliders(*candidate.collider, frontColliders);
}

}  // namespace

BlockerHits PointCastForBlockers(Vector2 point, LayerMask layerMask) {
    return Collect(Physics::FindAtPoint(point, layerMask));
}
BlockerHits CircleCastForBlockers(Vector2 point, float radius, LayerMask layerMask) {
    return Collect(Physics::FindInCircle(point, radius, layerMask));
}
BlockerHits BoxCastForBlockers(Vector2 point, Vector2 size, float angle, LayerMask layerMask) {
    return Collect(Physics::FindInBox(point, size, angle, layerMask));
}
BlockerHits CastColliderForBlockers(const Collider2D* collider2D, LayerMask layerMask) {
    return collider2D ? Collect(Physics::FindUnder(*collider2D, layerMask)) : BlockerHits();
}

std::vector<IBlocker*> GetSortedBlockers(std::vector<IBlocker*> blockers) {
    // Who is in front of whom is no complete order (a group within a group), so each one moves forward until something
    // stands before it.
    std::vector<Candidate> candidates;
    candidates.reserve(blockers.size());
    for (IBlocker* blocker : blockers) {
        Candidate candidate(blocker);
        auto place = candidates.end();
        while (place != candidates.begin() && candidate.IsInFrontOf(place[-1])) --place;
        candidates.insert(place, std::move(candidate));
    }

    for (size_t i = candidates.size(); i-- > 1;)
        if (IsHidden(candidates, i)) candidates.erase(candidates.begin() + i);

    blockers.clear();
    for (const Candidate& candidate : candidates) {
        if (const auto* component = dynamic_cast<const Component*>(candidate.blocker))
            component->GetGameObject().GetComponents(blockers);
        else
            blockers.push_back(candidate.blocker);
    }
    return blockers;
}

}  // namespace Framework::Extensions
