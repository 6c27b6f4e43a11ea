/*
 * Finds which colliders of a socket an item lies over, checks the item against the socket's
 * restrictions, and computes the offset at which it comes to rest. For the offset,
 * CalculateDraggablePositionInSocket gathers the measurements into a Placement and solves x and y
 * separately, with a pointer to the Vector2 member choosing the axis. Results are positions of the
 * item's origin relative to the snap point. The functions keep no state between calls apart from
 * one cached layer number.
 */
#include "touch/sockets/SocketPositionHandler.h"

#include <algorithm>

#include "engine/math/Numbers.h"
#include "engine/physics/CircleCollider2D.h"
#include "engine/physics/PhysicsQueries.h"
#include "framework/core/Debug.h"
#include "framework/extensions/ComponentExtensions.h"
#include "framework/extensions/Physics2DExtensions.h"
#include "touch/Draggable.h"

namespace Framework::Core::Sockets {

namespace {
Vector2 Flat(Vector3 v) { return {v.x, v.y}; }

// A null collider is ruled out first, so it can't match an empty reference in the list.
bool HasCollider(const SocketPositionHandler::Colliders& list, const Collider2D* collider) {
    return collider && std::find(list.begin(), list.end(), collider) != list.end();
}

bool HasFlag(SocketBase::ReceivingRestrictions all, SocketBase::ReceivingRestrictions one) {
    return (static_cast<int>(all) & static_cast<int>(one)) != 0;
}

// Every restriction that is set must hold for this one place. The draggable needs a
// draggableCollider in any case, and a supportCollider for CenterIsInsideOnX.
bool PassesRestrictions(SocketBase::ReceivingRestrictions wanted, Draggable& draggable, const Collider2D& place) {
    using Restriction = SocketBase::ReceivingRestrictions;
    const Collider2D& item = *draggable.draggableCollider;
    const Bounds bounds = place.GetBounds();
    if (HasFlag(wanted, Restriction::PivotIsInside) &&
        !place.ContainsPoint(Flat(draggable.GetTransform().GetPosition())))
        return false;
    // Only the lower edges are compared; the item may still stick out at the sides or the top.
    if (HasFlag(wanted, Restriction::BaseIsInside) && item.GetBounds().Min().y < bounds.Min().y) return false;
    if (HasFlag(wanted, Restriction::CenterIsInsideOnX)) {
        const float center = draggable.supportCollider->GetBounds().center.x;
        if (center < bounds.Min().x || center > bounds.Max().x) return false;
    }
    if (HasFlag(wanted, Restriction::ItemIsInside) && !IsInsideCollider(item, place)) return false;

    // FitsInside asks for both axes. Only half sizes are compared, not positions: an item with an
    // extent of 1.5 doesn't fit a place with 1, wherever it is held.
    const bool fitsOnX = HasFlag(wanted, Restriction::FitsInside) || HasFlag(wanted, Restriction::FitsInsideOnX);
    const bool fitsOnY = HasFlag(wanted, Restriction::FitsInside) || HasFlag(wanted, Restriction::FitsInsideOnY);
    if (!fitsOnX && !fitsOnY) return true;
    const Vector3 size = GetPhysicsBounds(draggable).extents;
    return !(fitsOnX && size.x > bounds.extents.x) && !(fitsOnY && size.y > bounds.extents.y);
}
}  // namespace

// Colliders listed on the socket take precedence. The zone's own collider counts only if that list
// is empty, so a socket with listed colliders that aren't overlapped yields an empty result.
SocketPositionHandler::Colliders SocketPositionHandler::GetEligibleColliders(const Socket& socket,
                                                                             const Colliders& overlapping) {
    Colliders eligible;
    if (!socket.colliders.empty()) {
        for (const auto& collider : socket.colliders)
            if (HasCollider(overlapping, collider.Get())) eligible.push_back(collider);
    } else if (const Zone* zone = socket.zone.Get()) {
        for (const auto& collider : Live(overlapping))
            if (collider == zone->zoneCollider) eligible.push_back(collider);
    }
    return eligible;
}

// The first listed collider that is overlapped wins, in the order of the socket's list. Otherwise
// the zone's collider is returned without asking whether it is overlapped. The result may be null.
Collider2D* SocketPositionHandler::GetReceivingCollider(const Socket& socket, const ZoneEventData& zoneData) {
    for (const auto& collider : socket.colliders)
        if (HasCollider(zoneData.OverlapingColliders, collider.Get())) return collider.Get();
    return zoneData.Zone ? zoneData.Zone->zoneCollider.Get() : nullptr;
}

bool SocketPositionHandler::PassesRestrictions(const Socket& socket, Draggable& draggable, const Colliders& eligible) {
    // Without restrictions the item passes even if eligible is empty. With them, a single collider
    // has to meet them all; two that each meet a part don't add up.
    if (static_cast<int>(socket.receivingRestrictions) <= 0) return true;
    return std::any_of(eligible.begin(), eligible.end(), [&](const auto& place) {
        // The qualifier is needed because the member function of the same name hides the free one
        // here.
        return Sockets::PassesRestrictions(socket.receivingRestrictions, draggable, *place);
    });
}

bool SocketPositionHandler::IsDetected(Vector2 center, float radius, const Colliders& eligible) {
    // All layers are searched, so the layer of an eligible collider doesn't matter.
    for (const PhysicsHit& hit : Physics::FindInCircle(center, radius, LayerMask::All()))
        if (HasCollider(eligible, hit.collider)) return true;
    return false;
}

// The place in the socket -------------------------------------------------------------------------------------------

namespace {
using Axis = float Vector2::*;

struct Placement {
    Vector2 position;        // of the item, from the snap point
    Vector2 pivot, extents;  // of the item: its origin from the middle of its bounds, and half their size
    Vector2 base;            // from the point of its foot to its origin
    bool hasBase;
    const Collider2D* place;  // the receiving collider, or none
    Vector2 placeExtents;

    bool HasPlace() const {
        if (!place) Debug::LogWarning("You are trying to snap a draggable to a null receiving collider!");
        return place;
    }

    // The percentage names the point of the item that lies on the snap point: 0 its left or lower
    // edge, 1 the opposite one. With an extent of 2, a pivot of 0 and 0.25 the result is 1: the
    // item reaches from -1 to 3, and the snap point is a quarter of the way along.
    float AlignToSocket(Axis axis, float percent) const {
        return pivot.*axis - (2 * extents.*axis * Clamp01(percent) - extents.*axis);
    }

    float AlignToCollider(Axis axis, float percent, bool limit) const {
        // Without a place the origin goes to the snap point, whereas the two Inside modes leave
        // the item where it is.
        if (!HasPlace()) return 0;
        const float outer = placeExtents.*axis, inner = extents.*axis;
        // The shift is subtracted at the end, so 0 percent leads to the right or upper edge. With
        // outer 5, inner 1 and a pivot of 0, the shift is -4 and the result 4: the item covers 3
        // to 5. At 0.5 it is centred.
        float shift = (outer - inner) * (1 - 2 * Clamp01(1 - percent));
        // The limit takes effect only on an item larger than the place, since otherwise the
        // shifted item stays within it. With outer 1, inner 3 and 0.25 percent, a shift of 1
        // becomes -2 on x and 2 on y, which lines up the left edges on x and the upper ones on y.
        if (limit && percent < 0.5f && shift + inner > outer)
            shift = axis == &Vector2::x ? outer - inner : inner - outer;
        else if (limit && percent > 0.5f && shift - inner < -outer)
            shift = inner - outer;
        return pivot.*axis - shift;
    }

    /// Keeps the position, but no farther from the middle of the place than the room allows.
    float Inside(Axis axis, Vector2 from, float room) const {
        // The origin stands at middle when the point described by from is in the centre of the
        // place. An offset of 1, a from of 0.5 and a room of 2 allow -0.5 to 3.5, so 5 becomes
        // 3.5.
        const float middle = place->GetOffset().*axis + from.*axis;
        const float own = position.*axis;
        return own > middle + room ? middle + room : std::max(middle - room, own);
    }
    /// The same within a circle: a thing that was let go beyond its edge comes straight back to it.
    float InsideCircle(Axis axis, float distance, float radius, Vector2 from, float room) const {
        // The circle is taken as centred on the snap point. With radius 5, extents of 1 and no
        // pivot, an item let go at (6, 8) is 10 away; its direction (0.6, 0.8) times the room of 4
        // gives (2.4, 3.2). Each call returns one of these coordinates.
        if (distance < radius) return position.*axis;
        return from.*axis + (position - from).Normalized().*axis * std::max(room, 0.f);
    }
    float InsideCollider(Axis axis) const {
        if (!HasPlace()) return position.*axis;
        if (const auto* circle = Cast<CircleCollider2D>(place))
            return InsideCircle(axis, position.Length(), circle->GetRadius(), pivot,
                                circle->GetRadius() - extents.*axis);
        return Inside(axis, pivot, placeExtents.*axis - extents.*axis);
    }
    // Here the foot has to stay inside rather than the whole item, so the extents aren't taken off
    // the room.
    float BaseInsideCollider(Axis axis) const {
        if (!HasPlace()) return position.*axis;
        if (const auto* circle = Cast<CircleCollider2D>(place))
            return InsideCircle(axis, (position - base).Length(), circle->GetRadius(), base, circle->GetRadius());
        return Inside(axis, base, placeExtents.*axis);
    }

    // Modes without a case of their own, None among them, keep the item where it was let go on
    // this axis.
    float Find(Axis axis, ReceiveData::SnapAxisMode mode, float percent, bool option) const {
        using Mode = ReceiveData::SnapAxisMode;
        switch (mode) {
            case Mode::PivotToSocket:
                return 0;
            case Mode::BaseToSocket:
                return hasBase ? base.*axis : position.*axis;
            case Mode::AlignToSocket:
                return AlignToSocket(axis, percent);
            case Mode::AlignToCollider:
                return AlignToCollider(axis, percent, option);
            case Mode::InsideCollider:
                return InsideCollider(axis);
            case Mode::BaseInsideCollider:
                return BaseInsideCollider(axis);
            default:
                return position.*axis;
        }
    }
};
}  // namespace

Vector2 SocketPositionHandler::CalculateDraggablePositionInSocket(
    Draggable& draggable, const ReceiveData& receiveData,
    const DraggableSocketHandler::OverrideSnappingOffset& override, const Collider2D* receivingCollider,
    Socket* socket) {
    // The layer is looked up once, on the first call. Colliders on it don't count towards the
    // item's size.
    static const int ignoredLayer = Layers::Find("L_OBJECT_WITH_SELF");
    const Bounds bounds = GetPhysicsBounds(
        draggable, [](const Collider2D& collider) { return collider.GetGameObject().GetLayer() != ignoredLayer; });
    const Vector2 origin = Flat(draggable.GetTransform().GetPosition());

    Placement placement;
    placement.position = origin - Flat(receiveData.snapTransform->GetPosition());
    placement.pivot = origin - Flat(bounds.center);
    placement.extents = Flat(bounds.extents);
    const Collider2D* foot = draggable.supportCollider.Get();
    placement.hasBase = foot;
    // The foot point is the lower left corner of the support collider. With extents (0.5, 0.2) and
    // an offset of (0, -1), base is (0.5, 1.2): the origin lies that far right of and above the
    // corner.
    if (foot) placement.base = Flat(foot->GetBounds().extents) - foot->GetOffset();
    placement.place = receivingCollider;
    if (receivingCollider) placement.placeExtents = Flat(receivingCollider->GetBounds().extents);

    Vector2 offset(
        placement.Find(&Vector2::x, receiveData.snapAxisX, receiveData.percentX, receiveData.snapAxisOptionX),
        placement.Find(&Vector2::y, receiveData.snapAxisY, receiveData.percentY, receiveData.snapAxisOptionY));
    // An axis in mode None gets no snapOffset either, or the item would move on an axis that is
    // meant to stay free.
    if (receiveData.snapAxisX != ReceiveData::SnapAxisMode::None) offset.x += receiveData.snapOffset.x;
    if (receiveData.snapAxisY != ReceiveData::SnapAxisMode::None) offset.y += receiveData.snapOffset.y;
    // The override receives the finished offset, and its answer replaces it. It is skipped without
    // a socket.
    return socket && override.GetCount() ? override(socket, offset) : offset;
}

}  // namespace Framework::Core::Sockets
