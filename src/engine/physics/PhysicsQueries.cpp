/*
 * Answers what overlaps a shape or stands in its way. The functions in Physics turn their
 * arguments into convex pieces and hand them to a PhysicsProbe. The probe asks PhysicsWorld for
 * colliders near the area, drops those that the caller does not want, tests the exact shapes and
 * sorts what is left. Pieces and collider shapes are only viewed, not copied, so they have to
 * outlive the query.
 */
#include "engine/physics/PhysicsQueries.h"

#include "engine/graphics/Renderer.h"
#include "engine/graphics/SortingGroup.h"
#include "engine/physics/Collider2D.h"
#include "engine/physics/PhysicsEntries.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Rigidbody2D.h"

namespace Engine {

namespace {

/// Where a thing is drawn among others: the layers, orders and depths of the groups around it, outermost first, and at
/// last its own.
class DrawnPlace {
public:
    // Lets a hit be stored before its place is known; the place is worked out only if there is
    // something to sort.
    DrawnPlace() = default;
    explicit DrawnPlace(const Collider2D& collider) : _z(collider.GetTransform().GetPosition().z) {
        const Transform* place = &collider.GetTransform();
        // Levels are gathered from the inside out: the collider's own renderer, then the groups on
        // its object and on each parent. The reversal at the end puts the outermost first, as the
        // comparison needs it.
        if (const auto* renderer = collider.GetComponent<Renderer>()) Add(*renderer, *place);
        for (; place; place = place->GetParent())
            if (const auto* group = place->GetGameObject().GetComponent<SortingGroup>(); group && group->IsEnabled())
                Add(*group, *place);
        std::reverse(_levels.begin(), _levels.begin() + _count);
    }

    // The first level that differs decides, so a thing in a group of rank 5 is in front of a lone
    // one of rank 3, whatever its own rank is. At equal rank the smaller z is in front. If all
    // shared levels agree, the one with more levels wins, and then the smaller z of the object.
    bool IsInFrontOf(const DrawnPlace& other) const {
        for (size_t i = 0; i < std::min(_count, other._count); ++i) {
            const Level &mine = _levels[i], &its = other._levels[i];
            if (mine.rank != its.rank) return mine.rank > its.rank;
            if (mine.z != its.z) return mine.z < its.z;
        }
        return _count != other._count ? _count > other._count : _z < other._z;
    }

private:
    struct Level {
        int64_t rank;  // layer, then order
        float z;
    };

    template <class Sorted>
    void Add(const Sorted& sorted, const Transform& place) {
        // Once eight levels are taken, groups farther out are left out of the comparison.
        if (_count == _levels.size()) return;
        const int64_t rank = SortingLayers::GetRank(sorted.GetSortingLayerId(), sorted.GetSortingOrder());
        _levels[_count++] = {rank, place.GetPosition().z};
    }

    std::array<Level, 8> _levels;
    size_t _count = 0;
    float _z = 0;
};

}  // namespace

/// A shape that looks around, from one place or on its way.
class PhysicsProbe {
public:
    PhysicsProbe(ShapeView shape, LayerMask layers, Triggers triggers)
        : _shape(shape), _layers(layers), _triggers(triggers) {}

    // The collider that is the probe, if any. It and the others on its body are not reported.
    const Collider2D* self = nullptr;

    PhysicsHits Find() const {
        return Collect(GetBounds(_shape), [&](const Shape& shape, PhysicsHit&) { return Overlap(_shape, shape); });
    }

    PhysicsHits Cast(Vector2 direction, float distance) const {
        direction = direction.Normalized();
        // With nowhere to go this becomes a plain overlap query, whose hits keep distance 0 and no
        // point or normal.
        if (distance <= 0 || direction == Vector2()) return Find();
        // The area that it sweeps. Nothing stands farther out than this.
        const Vector2 way = direction * std::min(distance, 1e6f);
        // Stretches the bounds toward the side it moves to: x 0 and width 1 with a way of -3
        // become x -3 and width 4. The cap on the way also matters for unlimited casts, where
        // infinity times a zero component would be no number.
        Rect area = GetBounds(_shape);
        area = {area.x + std::min(way.x, 0.f), area.y + std::min(way.y, 0.f), area.width + std::abs(way.x),
                area.height + std::abs(way.y)};
        return Collect(area, [&](const Shape& shape, PhysicsHit& hit) {
            const auto touch = Engine::Cast(_shape, direction, distance, shape);
            if (touch) hit.distance = touch->distance, hit.point = touch->point, hit.normal = touch->normal;
            return touch.has_value();
        });
    }

private:
    template <class Test>
    PhysicsHits Collect(const Rect& area, const Test& test) const {
        PhysicsHits hits;
        if (_shape.empty()) return hits;
        struct Found {
            PhysicsHit hit;
            DrawnPlace place;
        };
        // Being static in a template, there is one list for each kind of test, shared by all its
        // calls. The test must therefore not start another query of the same kind, nor may two
        // threads run one at once.
        static std::vector<Found> found;  // keeps its memory from query to query
        found.clear();
        const Rigidbody2D* ownBody = self ? self->GetBody() : nullptr;
        const auto kinds = _triggers == Triggers::Include ? PhysicsWorld::Kinds::All : PhysicsWorld::Kinds::Solids;
        // The tree only compares areas, so each candidate still has to pass the exact test below.
        for (const ColliderEntry* entry : World::Get().GetSystem<PhysicsWorld>().FindNear(area, kinds)) {
            if (!_layers.Has(entry->layer) || &entry->collider == self) continue;
            PhysicsHit hit{&entry->collider, entry->body ? &entry->body->body : nullptr};
            if (ownBody && hit.body == ownBody) continue;
            if (test(entry->collider.GetShape(), hit)) found.push_back({hit, {}});
        }
        if (found.size() > 1) {
            // Finding the drawn place walks up all parents, so a single hit is spared it.
            for (Found& one : found) one.place = DrawnPlace(*one.hit.collider);
            // The instance id settles what distance and drawing order leave equal, so the result
            // does not depend on the order in which the tree gave the colliders.
            std::sort(found.begin(), found.end(), [](const Found& a, const Found& b) {
                if (a.hit.distance != b.hit.distance) return a.hit.distance < b.hit.distance;
                if (a.place.IsInFrontOf(b.place)) return true;
                return !b.place.IsInFrontOf(a.place) &&
                       a.hit.collider->GetInstanceId() < b.hit.collider->GetInstanceId();
            });
        }
        // Cut off only after sorting, so that the nearest 64 remain. The hits are constructed in
        // place because their storage is raw bytes.
        for (const Found& one : std::span(found).first(std::min<size_t>(found.size(), PhysicsHits::kMost)))
            new (hits._hits + sizeof(PhysicsHit) * hits._count++) PhysicsHit(one.hit);
        return hits;
    }

    ShapeView _shape;
    LayerMask _layers;
    Triggers _triggers;
};

namespace Physics {
namespace {

// The box is made about the origin; the transform then turns it and moves it to its center.
ConvexPiece BoxAt(Vector2 center, Vector2 size, float degrees) {
    return MakeBox({}, size, 0, AffineTransform::Compose(center, Quaternion::AboutZ(degrees), {1, 1, 1}));
}

}  // namespace

PhysicsHits FindAtPoint(Vector2 point, LayerMask layers, Triggers triggers) {
    return FindInCircle(point, 0, layers, triggers);
}
PhysicsHits FindInCircle(Vector2 center, float radius, LayerMask layers, Triggers triggers) {
    const ConvexPiece piece = ConvexPiece::Disc(center, radius);
    return PhysicsProbe({&piece, 1}, layers, triggers).Find();
}
PhysicsHits FindInBox(Vector2 center, Vector2 size, float degrees, LayerMask layers, Triggers triggers) {
    const ConvexPiece piece = BoxAt(center, size, degrees);
    return PhysicsProbe({&piece, 1}, layers, triggers).Find();
}
// A cast without a way is an overlap query that already leaves out the collider's own body.
PhysicsHits FindUnder(const Collider2D& collider, LayerMask layers, Triggers triggers) {
    return Cast(collider, {}, 0, layers, triggers);
}

PhysicsHits Cast(const Collider2D& collider, Vector2 direction, float distance, LayerMask layers, Triggers triggers) {
    PhysicsProbe probe(collider.GetShape(), layers, triggers);
    probe.self = &collider;
    return probe.Cast(direction, distance);
}
PhysicsHits CastBox(Vector2 center, Vector2 size, float degrees, Vector2 direction, float distance, LayerMask layers,
                    Triggers triggers) {
    const ConvexPiece piece = BoxAt(center, size, degrees);
    return PhysicsProbe({&piece, 1}, layers, triggers).Cast(direction, distance);
}
// A ray is a disc of radius 0 on its way, so it takes the same path as every other cast.
PhysicsHits CastRay(Vector2 origin, Vector2 direction, float distance, LayerMask layers, Triggers triggers) {
    const ConvexPiece piece = ConvexPiece::Disc(origin, 0);
    return PhysicsProbe({&piece, 1}, layers, triggers).Cast(direction, distance);
}

}  // namespace Physics

}  // namespace Engine
