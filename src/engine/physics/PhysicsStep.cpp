#include <box2d/b2_body.h>
#include <box2d/b2_circle_shape.h>
#include <box2d/b2_contact.h>
#include <box2d/b2_fixture.h>
#include <box2d/b2_polygon_shape.h>
#include <box2d/b2_revolute_joint.h>
#include <box2d/b2_world.h>

#include <numbers>

#include "engine/math/Numbers.h"
#include "engine/physics/AreaEffector2D.h"
#include "engine/physics/Collider2D.h"
#include "engine/physics/Contacts.h"
#include "engine/physics/HingeJoint2D.h"
#include "engine/physics/PhysicsEntries.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Rigidbody2D.h"

// How the physical world steps: what code changed goes to the library, the library moves the bodies, and the objects
// follow them.

namespace Engine {
namespace {

/// The library rests bare polygons a little less than two of these apart. More would show; less keeps its search for
/// fast things busy, and nothing ever falls asleep.
constexpr float kSkin = 0.0075f;

b2Vec2 ToNative(Vector2 v) { return {v.x, v.y}; }
Vector2 FromNative(b2Vec2 v) { return {v.x, v.y}; }

Vector2 Turn(Vector2 v, float sine, float cosine) { return {v.x * cosine - v.y * sine, v.x * sine + v.y * cosine}; }

/// The shape as it lies relative to a body.
Shape Relative(Shape shape, Vector2 position, float angle) {
    const float sine = std::sin(-angle), cosine = std::cos(-angle);
    for (ConvexPiece& piece : shape)
        for (int i = 0; i < piece.count; ++i) piece.points[i] = Turn(piece.points[i] - position, sine, cosine);
    return shape;
}

bool AreSame(const Shape& a, const Shape& b) {
    return std::equal(a.begin(), a.end(), b.begin(), b.end(), [](const ConvexPiece& p, const ConvexPiece& q) {
        return p.count == q.count && std::abs(p.radius - q.radius) < 1e-5f &&
               std::equal(p.points.begin(), p.points.begin() + p.count, q.points.begin());
    });
}

b2PolygonShape MakePolygon(const ConvexPiece& piece) {
    // Filled in by hand: the piece is in order already, and two points, which make a line or a capsule, are welcome.
    b2PolygonShape polygon;
    polygon.m_count = piece.count;
    polygon.m_radius = std::max(piece.radius, kSkin);
    polygon.m_centroid.SetZero();
    for (int i = 0; i < piece.count; ++i) {
        const Vector2 from = piece.points[i], to = piece.points[i + 1 < piece.count ? i + 1 : 0];
        const Vector2 side = (to - from) / std::max((to - from).Length(), 1e-9f);
        polygon.m_vertices[i] = ToNative(from);
        polygon.m_normals[i] = {side.y, -side.x};
        polygon.m_centroid += (1.f / static_cast<float>(piece.count)) * polygon.m_vertices[i];
    }
    return polygon;
}

/// What a piece weighs where each square unit weighs 1, where its middle lies, and how hard it is to turn about that.
struct Weight {
    float mass = 0, inertia = 0;
    Vector2 center;

    explicit Weight(const ConvexPiece& piece) : mass(GetArea({&piece, 1})) {
        const Vector2 first = piece.points[0], second = piece.points[1];
        const float thickness = 2 * piece.radius;
        if (piece.count == 1) {
            center = first;
            inertia = mass * piece.radius * piece.radius / 2;
        } else if (piece.count == 2) {
            const float length = (second - first).Length() + thickness;
            center = (first + second) / 2;
            inertia = mass * (length * length + thickness * thickness) / 12;
        } else {
            float area = 0, spread = 0;
            Vector2 sum;
            for (int i = 2; i < piece.count; ++i) {
                const Vector2 a = piece.points[i - 1] - first, b = piece.points[i] - first;
                const float triangle = (a.x * b.y - a.y * b.x) / 2;
                area += triangle;
                sum += (a + b) * (triangle / 3);
                spread += triangle * (Dot(a, a) + Dot(a, b) + Dot(b, b)) / 6;
            }
            const Vector2 middle = sum / area;
            center = first + middle;
            inertia = mass * std::max(spread / area - middle.SquaredLength(), 0.f);
        }
    }
};

}  // namespace

bool BodyEntry::HasMoved() const {
    const Transform& place = body.GetTransform();
    place.GetVersion();  // from here on it tells of the next move
    return !(Vector2(place.GetPosition()) == position) || !(place.GetRotation() == rotation);
}

void BodyEntry::ReadPlace() {
    const Transform& place = body.GetTransform();
    place.GetVersion();
    position = place.GetPosition();
    rotation = place.GetRotation();
    const float degrees = rotation.Euler().z;
    angle = degrees * kRadiansPerDegree;
    tilt = Quaternion::AboutZ(-degrees) * rotation;
    stepFrom = stepTo = position;
    angleFrom = angleTo = angle;
}

void PhysicsWorld::Run(FramePhase phase) {
    if (phase == FramePhase::FixedStep)
        Step();
    else if (_showsBetweenSteps)
        ShowBetweenSteps();
}

void PhysicsWorld::Step() {
    Refresh();
    {
        const Contacts::Pause pause(*_contacts);
        FollowCode();
        PushInAreas();
        if (_isMoving) {
            _native->SetGravity(ToNative(gravity));
            _native->Step(Clock::kFixedStep, 8, 3);
            MoveObjects();
            Refresh();
        }
    }
    _contacts->Settle();
    for (ColliderEntry* entry : _changed) {
        entry->isChanged = false;
        _contacts->FindOverlaps(*entry);
    }
    _changed.clear();
    _contacts->Deliver();
}

// What code changed -------------------------------------------------------------------------------------------------

void PhysicsWorld::FollowCode() {
    _isMoving |= !_changedBodies.empty() || _areHingesStale;
    for (BodyEntry* entry : _changedBodies) UpdateBody(*entry);
    for (ColliderEntry* entry : _changed)
        if (std::exchange(entry->isSolidStale, false)) UpdateSolid(*entry);
    for (BodyEntry* entry : _changedBodies) {
        entry->isChanged = false;
        if (entry->needsMass && entry->native) UpdateMass(*entry);
    }
    _changedBodies.clear();
    if (std::exchange(_areHingesStale, false))
        for (HingeJoint2D* hinge : _hinges) UpdateHinge(*hinge);
}

void PhysicsWorld::UpdateBody(BodyEntry& entry) {
    Rigidbody2D& body = entry.body;
    const Vector2 force = std::exchange(body._force, {});
    const float torque = std::exchange(body._torque, 0);
    if (!body._isSimulated) return DropNative(entry);

    const b2BodyType types[] = {b2_dynamicBody, b2_kinematicBody, b2_staticBody};
    const b2BodyType type = types[static_cast<int>(body._type)];
    if (!entry.native) {
        entry.ReadPlace();
        b2BodyDef definition;
        definition.type = type;
        definition.position = ToNative(entry.position);
        definition.angle = entry.angle;
        definition.userData.pointer = reinterpret_cast<uintptr_t>(&entry);
        entry.native = _native->CreateBody(&definition);
        entry.needsMass = _areHingesStale = true;
    } else if (entry.HasMoved()) {
        entry.ReadPlace();
        entry.native->SetTransform(ToNative(entry.position), entry.angle);
        body._isAsleep = false;
        // What stood on it or leaned against it has to find out.
        for (b2ContactEdge* edge = entry.native->GetContactList(); edge; edge = edge->next) edge->other->SetAwake(true);
    }
    b2Body& native = *entry.native;
    if (native.GetType() != type) {
        native.SetType(type);
        entry.needsMass = true;
    }
    const bool isFixed = (body._constraints & BodyConstraints::FreezeRotation) != 0;
    if (native.IsFixedRotation() != isFixed) {
        native.SetFixedRotation(isFixed);
        entry.needsMass = true;
    }
    native.SetBullet(body._detection == BodyDetection::Continuous);
    native.SetSleepingAllowed(body._sleepMode != BodySleep::Never || type != b2_dynamicBody);
    native.SetLinearDamping(body._drag);
    native.SetAngularDamping(body._angularDrag);
    native.SetGravityScale(body._gravityScale);
    if (native.IsAwake() == body._isAsleep) native.SetAwake(!body._isAsleep);
    native.SetLinearVelocity(ToNative(body._velocity));
    native.SetAngularVelocity(body._angularVelocity * kRadiansPerDegree);
    if (force.SquaredLength() > 0) native.ApplyForceToCenter(ToNative(force), true);
    if (torque != 0) native.ApplyTorque(torque, true);
}

void PhysicsWorld::DropNative(BodyEntry& entry) {
    if (!entry.native) return;
    for (b2JointEdge* edge = entry.native->GetJointList(); edge; edge = edge->next)
        reinterpret_cast<HingeJoint2D*>(edge->joint->GetUserData().pointer)->_native = nullptr;
    _areHingesStale = true;
    _native->DestroyBody(entry.native);
    entry.native = nullptr;
    for (ColliderEntry* collider : entry.colliders) {
        collider->fixtures.clear();
        collider->solid.clear();
    }
}

void PhysicsWorld::UpdateSolid(ColliderEntry& entry) {
    const Collider2D& collider = entry.collider;
    b2Body* native = entry.body ? entry.body->native : _room;
    if (!native || collider.IsTrigger()) return DropSolid(entry);

    Shape shape =
        entry.body ? Relative(collider.GetShape(), entry.body->position, entry.body->angle) : collider.GetShape();
    const PhysicsMaterial2D* material = collider._material.Get();
    if (!material && entry.body) material = entry.body->body.GetMaterial().Get();
    const float friction = material ? material->friction : PhysicsMaterial2D::kUsualFriction;
    const float bounciness = material ? material->bounciness : 0;
    if (friction == entry.friction && bounciness == entry.bounciness && AreSame(shape, entry.solid)) return;

    DropSolid(entry);
    entry.solid = std::move(shape);
    entry.friction = friction;
    entry.bounciness = bounciness;
    b2FixtureDef definition;
    definition.friction = friction;
    definition.restitution = bounciness;
    definition.userData.pointer = reinterpret_cast<uintptr_t>(&entry);
    for (const ConvexPiece& piece : entry.solid) {
        b2CircleShape circle;
        b2PolygonShape polygon;
        if (piece.count == 1) {
            if (piece.radius < kSkin) continue;  // scaled down to nothing
            circle.m_p = ToNative(piece.points[0]);
            circle.m_radius = piece.radius;
            definition.shape = &circle;
        } else {
            polygon = MakePolygon(piece);
            definition.shape = &polygon;
        }
        entry.fixtures.push_back(native->CreateFixture(&definition));
    }
    _isMoving = true;
    if (entry.body) {
        entry.body->needsMass = true;
        NoteChanged(*entry.body);
    }
}

void PhysicsWorld::DropSolid(ColliderEntry& entry) {
    for (b2Fixture* fixture : entry.fixtures) fixture->GetBody()->DestroyFixture(fixture);
    if (!entry.fixtures.empty()) _isMoving = true;
    entry.fixtures.clear();
    entry.solid.clear();
}

void PhysicsWorld::UpdateMass(BodyEntry& entry) {
    entry.needsMass = false;
    // Triggers weigh something only where there is nothing else.
    const bool hasSolids = std::any_of(entry.colliders.begin(), entry.colliders.end(),
                                       [](const ColliderEntry* c) { return !c->solid.empty(); });
    std::vector<Weight> weights;
    Weight whole{ConvexPiece::Disc({}, 0)};
    for (const ColliderEntry* collider : entry.colliders)
        for (const ConvexPiece& piece :
             hasSolids ? collider->solid : Relative(collider->collider.GetShape(), entry.position, entry.angle)) {
            const Weight& weight = weights.emplace_back(piece);
            whole.mass += weight.mass;
            whole.center += weight.center * weight.mass;
        }
    if (whole.mass > 0) whole.center = whole.center / whole.mass;
    for (const Weight& weight : weights)
        whole.inertia += weight.inertia + weight.mass * (weight.center - whole.center).SquaredLength();

    b2MassData data;
    data.mass = entry.body._isAutoMass ? whole.mass : entry.body._mass;
    data.mass = std::max(data.mass, 1e-4f);
    data.center = ToNative(whole.center);
    // The library wants it about the body's origin, and refuses what rounding has eaten up there.
    const float inertia = whole.mass > 0 ? whole.inertia * data.mass / whole.mass : 0;
    const float offset = data.mass * b2Dot(data.center, data.center);
    data.I = inertia + offset - offset > 0 ? inertia + offset : 0;
    const b2Vec2 velocity = entry.native->GetLinearVelocity();
    entry.native->SetMassData(&data);
    entry.native->SetLinearVelocity(velocity);
}

void PhysicsWorld::UpdateHinge(HingeJoint2D& hinge) {
    auto* own = hinge.GetComponent<Rigidbody2D>();
    Rigidbody2D* other = hinge.GetConnectedBody().Get();
    BodyEntry* entry = own ? own->_entry : nullptr;
    BodyEntry* otherEntry = other ? other->_entry : nullptr;
    if (hinge._native && !hinge._isStale) return;
    if (hinge._native) _native->DestroyJoint(std::exchange(hinge._native, nullptr));
    if (!entry || !entry->native || entry == otherEntry || (other && (!otherEntry || !otherEntry->native))) return;
    hinge._isStale = false;

    const Vector2 anchor = hinge.GetTransform().TransformPoint(hinge.GetAnchor());
    Vector2 connected = hinge.GetConnectedAnchor();
    if (hinge.IsAutoConfigureConnectedAnchor())
        connected = anchor;
    else if (other)
        connected = other->GetTransform().TransformPoint(connected);
    b2RevoluteJointDef definition;
    definition.bodyA = otherEntry ? otherEntry->native : _room;
    definition.bodyB = entry->native;
    definition.localAnchorA = definition.bodyA->GetLocalPoint(ToNative(connected));
    definition.localAnchorB = definition.bodyB->GetLocalPoint(ToNative(anchor));
    definition.referenceAngle = definition.bodyB->GetAngle() - definition.bodyA->GetAngle();
    definition.collideConnected = hinge.IsEnableCollision();
    definition.enableLimit = hinge._useLimits;
    definition.lowerAngle = std::min(hinge._lowerAngle, hinge._upperAngle) * kRadiansPerDegree;
    definition.upperAngle = std::max(hinge._lowerAngle, hinge._upperAngle) * kRadiansPerDegree;
    definition.enableMotor = hinge._useMotor;
    definition.motorSpeed = hinge._motorSpeed * kRadiansPerDegree;
    definition.maxMotorTorque = hinge._maxMotorTorque;
    definition.userData.pointer = reinterpret_cast<uintptr_t>(&hinge);
    hinge._native = _native->CreateJoint(&definition);
}

void PhysicsWorld::PushInAreas() {
    for (const AreaEffector2D* area : _areas) {
        std::vector<BodyEntry*> pushed;
        area->GetGameObject().ForEachComponent(TypeOf<Collider2D>(), [&](Component& component) {
            const auto& collider = static_cast<const Collider2D&>(component);
            if (!collider._entry || !collider.usedByEffector) return;
            for (const ColliderOverlap* overlap : collider._entry->overlaps) {
                const ColliderEntry& inside = overlap->a == collider._entry ? *overlap->b : *overlap->a;
                if (!inside.body || !inside.body->native || inside.body->native->GetType() != b2_dynamicBody) continue;
                if (area->useColliderMask && !area->colliderMask.Has(inside.layer)) continue;
                if (std::find(pushed.begin(), pushed.end(), inside.body) != pushed.end()) continue;
                pushed.push_back(inside.body);

                b2Body& native = *inside.body->native;
                float angle = area->forceAngle * kRadiansPerDegree;
                if (!area->useGlobalAngle) angle += area->GetTransform().GetEulerAngles().z * kRadiansPerDegree;
                const float strength = area->forceMagnitude + _chance.Between(-1, 1) * area->forceVariation;
                const b2Vec2 force(std::cos(angle) * strength, std::sin(angle) * strength);
                if (area->forceTarget == EffectorTarget::Collider)
                    native.ApplyForce(force, ToNative(inside.collider.GetBounds().center), true);
                else
                    native.ApplyForceToCenter(force, true);
                native.SetLinearVelocity(1 / (1 + Clock::kFixedStep * area->drag) * native.GetLinearVelocity());
                native.SetAngularVelocity(1 / (1 + Clock::kFixedStep * area->angularDrag) *
                                          native.GetAngularVelocity());
                _isMoving = true;
            }
        });
    }
}

// What the step moved -----------------------------------------------------------------------------------------------

/// A kinematic body without a speed goes where its object goes.
static bool GoesItsOwnWay(const BodyEntry& entry) {
    return entry.body.GetBodyType() == BodyType::Dynamic || entry.body.GetVelocity().SquaredLength() > 0 ||
           entry.body.GetAngularVelocity() != 0;
}

void PhysicsWorld::MoveObjects() {
    _isMoving = false;
    for (BodyEntry* entry : _bodies) {
        b2Body* native = entry->native;
        if (!native || native->GetType() == b2_staticBody) continue;
        Rigidbody2D& body = entry->body;
        const bool isAwake = native->IsAwake();
        if (!isAwake && body._isAsleep) continue;
        body._isAsleep = !isAwake;
        _isMoving |= isAwake;

        if (const int frozen = body._constraints & (BodyConstraints::FreezeX | BodyConstraints::FreezeY)) {
            b2Vec2 position = native->GetPosition(), velocity = native->GetLinearVelocity();
            if (frozen & BodyConstraints::FreezeX) position.x = entry->stepTo.x, velocity.x = 0;
            if (frozen & BodyConstraints::FreezeY) position.y = entry->stepTo.y, velocity.y = 0;
            native->SetTransform(position, native->GetAngle());
            native->SetLinearVelocity(velocity);
        }
        body._velocity = FromNative(native->GetLinearVelocity());
        body._angularVelocity = native->GetAngularVelocity() * kDegreesPerRadian;
        entry->stepFrom = std::exchange(entry->stepTo, FromNative(native->GetPosition()));
        entry->angleFrom = std::exchange(entry->angleTo, native->GetAngle());
        if (!GoesItsOwnWay(*entry)) continue;
        Show(*entry, entry->stepTo, entry->angleTo);
        _showsBetweenSteps |= body._interpolation != BodyInterpolation::None;
    }
    // A moving body below another one was carried along by that one's object.
    for (BodyEntry* entry : _changedBodies)
        if (entry->native && entry->native->IsAwake() && GoesItsOwnWay(*entry))
            Show(*entry, entry->stepTo, entry->angleTo);
}

void PhysicsWorld::Show(BodyEntry& entry, Vector2 position, float angle) {
    Transform& place = entry.body.GetTransform();
    _carrier = &entry;
    if (angle != entry.angle || !(place.GetRotation() == entry.rotation)) {
        entry.angle = angle;
        entry.rotation = Quaternion::AboutZ(angle * kDegreesPerRadian) * entry.tilt;
        place.SetRotation(entry.rotation);
    }
    const Vector3 before = place.GetPosition();
    if (before.x != position.x || before.y != position.y) {
        place.SetPosition({position.x, position.y, before.z});
        entry.position = place.GetPosition();  // below a parent it comes back a little rounded
    }
    place.GetVersion();
    _carrier = nullptr;
}

void PhysicsWorld::ShowBetweenSteps() {
    const Clock& clock = World::Get().clock;
    const float late = std::clamp(static_cast<float>(clock.now - clock.fixedTime), 0.f, Clock::kFixedStep);
    _showsBetweenSteps = false;
    for (BodyEntry* entry : _bodies) {
        const Rigidbody2D& body = entry->body;
        if (body._interpolation == BodyInterpolation::None || !entry->native) continue;
        // Code that moved it since has the last word.
        if (entry->isChanged && entry->HasMoved()) continue;
        const bool isAhead = body._interpolation == BodyInterpolation::Extrapolate;
        const float share = late / Clock::kFixedStep + (isAhead ? 1 : 0);
        if (body._isAsleep) {
            Show(*entry, entry->stepTo, entry->angleTo);
            continue;
        }
        _showsBetweenSteps = true;
        Show(*entry, Blend(entry->stepFrom, entry->stepTo, share), Blend(entry->angleFrom, entry->angleTo, share));
    }
}

}  // namespace Engine
