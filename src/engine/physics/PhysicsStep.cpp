/*
 * Runs the fixed step of the physical world and shows bodies between steps. Step hands over what
 * code changed, lets Box2D move the bodies, copies the result to the objects and deals with
 * contacts last. FollowCode depends on its order: bodies, then solid parts, then mass, then
 * hinges, each building on the one before. _isMoving says whether the library has anything to do,
 * and _showsBetweenSteps whether frames in between have to place objects. Each BodyEntry remembers
 * the place last read or written, which tells moves by code from those made here.
 */
#include <box2d/b2_body.h>
#include <box2d/b2_circle_shape.h>
#include <box2d/b2_contact.h>
#include <box2d/b2_fixture.h>
#include <box2d/b2_joint.h>
#include <box2d/b2_world.h>

#include "engine/math/Numbers.h"
#include "engine/physics/AreaEffector2D.h"
#include "engine/physics/Collider2D.h"
#include "engine/physics/Contacts.h"
#include "engine/physics/HingeJoint2D.h"
#include "engine/physics/NativeShape.h"
#include "engine/physics/PhysicsEntries.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Rigidbody2D.h"

// How the physical world steps: what code changed goes to the library, the library moves the bodies, and the objects
// follow them.

namespace Engine {
namespace {

bool IsSomewhere(const Transform& place) {
    const Quaternion rotation = place.GetRotation();
    // One sum is enough for four numbers: if any is infinite or no number, so is the sum.
    return IsInReach(place.GetPosition()) && std::isfinite(rotation.x + rotation.y + rotation.z + rotation.w);
}

}  // namespace

// Compares exactly, which works because Show and ReadPlace note the place that they leave behind.
// A change of z alone does not count as a move.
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
    // Takes the turn about z out of the rotation. Show multiplies it back in with the new angle,
    // so an object that is tilted or flipped stays so.
    tilt = Quaternion::AboutZ(-degrees) * rotation;
    // Both ends of the last step become the new place, or the object would be seen sliding over
    // from where it was before.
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
        // The pause covers both the changes and the library's step, and ends with this block,
        // before the contacts are settled.
        const Contacts::Pause pause(*_contacts);
        FollowCode();
        // Uses |= and not ||, so that every area pushes even when something is moving already.
        for (const AreaEffector2D* area : _areas) _isMoving |= area->Push(_chance);
        if (_isMoving) {
            _native->SetGravity(ToNative(gravity));
            // 8 rounds for velocities and 3 for positions.
            _native->Step(Clock::kFixedStep, 8, 3);
            BreakHinges();
            MoveObjects();
            // The objects have just been moved, so their colliders have to be brought up to date
            // before overlaps are looked for.
            Refresh();
        }
    }
    _contacts->Settle();
    // The list is emptied before delivery, so that a change made during delivery stays noted for
    // the next step.
    for (ColliderEntry* entry : _changed) {
        entry->isChanged = false;
        _contacts->FindOverlaps(*entry);
    }
    _changed.clear();
    _contacts->Deliver();
}

// What code changed -------------------------------------------------------------------------------------------------

void PhysicsWorld::FollowCode() {
    // Has to be read before the lists are emptied below. A change by code gets the library to step
    // even if everything was asleep.
    _isMoving |= !_changedBodies.empty() || _areHingesStale;
    for (BodyEntry* entry : _changedBodies) UpdateBody(*entry);
    for (ColliderEntry* entry : _changed)
        if (std::exchange(entry->isSolidStale, false)) UpdateSolid(*entry);
    // Comes after the solid parts because remaking or dropping one sets needsMass. Bodies that are
    // not simulated keep the flag until they are.
    for (BodyEntry* entry : _changedBodies) {
        entry->isChanged = false;
        if (entry->needsMass && entry->native) UpdateMass(*entry);
    }
    _changedBodies.clear();
    // Hinges need both bodies to exist, so they are tied last.
    if (std::exchange(_areHingesStale, false))
        for (HingeJoint2D* hinge : _hinges) hinge->Tie();
}

void PhysicsWorld::UpdateBody(BodyEntry& entry) {
    Rigidbody2D& body = entry.body;
    // Taken out before anything can return: what was gathered counts for one step only, and must
    // not pile up while the body takes no part.
    const Vector2 force = std::exchange(body._force, {});
    const float torque = std::exchange(body._torque, 0);
    if (!body._isSimulated || !IsSomewhere(body.GetTransform())) return DropNative(entry);

    // Indexed by the number of the BodyType, so the order here has to follow that enum.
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
        // A hinge may have been waiting for this body.
        entry.needsMass = _areHingesStale = true;
    } else if (entry.HasMoved()) {
        entry.ReadPlace();
        entry.native->SetTransform(ToNative(entry.position), entry.angle);
        body._isAsleep = false;
        // What stood on it or leaned against it has to find out.
        for (b2ContactEdge* edge = entry.native->GetContactList(); edge; edge = edge->next) edge->other->SetAwake(true);
    }
    b2Body& native = *entry.native;
    // Box2D resets the mass when the type or the fixed rotation changes, so ours has to be set
    // again.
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
    // The two flags mean opposite things, so equal values are a disagreement. This has to come
    // before the speeds: putting a body to sleep clears them, and setting one that is not zero
    // wakes it.
    if (native.IsAwake() == body._isAsleep) native.SetAwake(!body._isAsleep);
    native.SetLinearVelocity(ToNative(body._velocity));
    native.SetAngularVelocity(body._angularVelocity * kRadiansPerDegree);
    // Applying a force wakes the body, so none is applied where there is none.
    if (force.SquaredLength() > 0) native.ApplyForceToCenter(ToNative(force), true);
    if (torque != 0) native.ApplyTorque(torque, true);
}

// Destroying a body also destroys its joints and fixtures. The hinges are therefore told first,
// while the list of joints can still be walked, and the colliders just forget their fixtures.
// Clearing the solid shape makes sure that they are built anew when the body returns.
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
    // Colliders without a body hang on the one native body that stands for the room.
    b2Body* native = entry.body ? entry.body->native : _room;
    if (!native || collider.IsTrigger() || entry.leaf < 0) return DropSolid(entry);

    static Shape shape;  // keeps its memory: some move in each frame
    shape = collider.GetShape();
    // Uses the place that UpdateBody has read, which is why bodies are updated first.
    if (entry.body) shape = Relative(std::move(shape), entry.body->position, entry.body->angle);
    const PhysicsMaterial2D* material = collider._material.Get();
    // The collider's own material wins, then the body's, then the usual values.
    if (!material && entry.body) material = entry.body->body.GetMaterial().Get();
    const float friction = material ? material->friction : PhysicsMaterial2D::kUsualFriction;
    const float bounciness = material ? material->bounciness : 0;
    // Keeping the fixtures keeps their contacts too, so a collider that merely travels with its
    // body is not rebuilt.
    if (friction == entry.friction && bounciness == entry.bounciness && AreSame(shape, entry.solid)) return;

    DropSolid(entry);
    entry.solid = shape;
    entry.friction = friction;
    entry.bounciness = bounciness;
    b2FixtureDef definition;
    definition.friction = friction;
    definition.restitution = bounciness;
    definition.userData.pointer = reinterpret_cast<uintptr_t>(&entry);
    for (const ConvexPiece& piece : entry.solid) {
        // Both live outside the branches because the definition only points to the shape until
        // CreateFixture copies it.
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
    // A new part can touch something that was at rest, so the library has to step.
    _isMoving = true;
    if (entry.body) NoteMass(*entry.body);
}

void PhysicsWorld::DropSolid(ColliderEntry& entry) {
    if (entry.fixtures.empty()) return;
    // Asks each fixture for its body, which works for parts of the room as well.
    for (b2Fixture* fixture : entry.fixtures) fixture->GetBody()->DestroyFixture(fixture);
    entry.fixtures.clear();
    entry.solid.clear();
    _isMoving = true;
    // The library has forgotten what the body weighs.
    if (entry.body) NoteMass(*entry.body);
}

void PhysicsWorld::NoteMass(BodyEntry& entry) {
    entry.needsMass = true;
    NoteChanged(entry);
}

// Weighs all pieces at density 1, finds their common middle and then scales the result to the
// wanted mass. Bodies with a mass of their own thus still get middle and inertia from their shape.
void PhysicsWorld::UpdateMass(BodyEntry& entry) {
    entry.needsMass = false;
    // Nothing pushes the others; one that becomes dynamic comes here again.
    if (entry.native->GetType() != b2_dynamicBody) return;
    // Triggers weigh something only where there is nothing else.
    const bool hasSolids = std::any_of(entry.colliders.begin(), entry.colliders.end(),
                                       [](const ColliderEntry* c) { return !c->solid.empty(); });
    std::vector<Weight> weights;
    // A disc of radius 0 serves as an empty sum.
    Weight whole{ConvexPiece::Disc({}, 0)};
    for (const ColliderEntry* collider : entry.colliders) {
        if (collider->leaf < 0) continue;
        for (const ConvexPiece& piece :
             hasSolids ? collider->solid : Relative(collider->collider.GetShape(), entry.position, entry.angle)) {
            const Weight& weight = weights.emplace_back(piece);
            whole.mass += weight.mass;
            whole.center += weight.center * weight.mass;
        }
    }
    if (whole.mass > 0) whole.center = whole.center / whole.mass;
    // Moves each inertia to the common middle. Two unit squares with middles 2 apart lie 1 from it
    // each, so they give 2 * (1/6 + 1), about 2.33.
    for (const Weight& weight : weights)
        whole.inertia += weight.inertia + weight.mass * (weight.center - whole.center).SquaredLength();

    b2MassData data;
    data.mass = entry.body._isAutoMass ? whole.mass : entry.body._mass;
    data.mass = std::clamp(data.mass, 1e-4f, 1e6f);
    data.center = ToNative(whole.center);
    // The library wants it about the body's origin, and refuses what rounding has eaten up there.
    const float inertia = whole.mass > 0 ? whole.inertia * data.mass / whole.mass : 0;
    const float offset = data.mass * b2Dot(data.center, data.center);
    // With mass 1 and a middle 1000 away the offset is a million, and adding an inertia of 0.01
    // changes nothing in single precision. The library would then be left with none after taking
    // the offset off again, so it gets 0, which means that the body does not turn.
    data.I = inertia + offset - offset > 0 ? inertia + offset : 0;
    // SetMassData changes the velocity of a turning body when its middle moves, so the old one is
    // put back.
    const b2Vec2 velocity = entry.native->GetLinearVelocity();
    entry.native->SetMassData(&data);
    entry.native->SetLinearVelocity(velocity);
}

void PhysicsWorld::BreakHinges() {
    // A hinge that breaks leaves the list.
    for (size_t i = _hinges.size(); i-- > 0;) _hinges[i]->BreakIfOverloaded();
}

// What the step moved -----------------------------------------------------------------------------------------------

/// A kinematic body without a speed goes where its object goes.
static bool GoesItsOwnWay(const BodyEntry& entry) {
    return entry.body.GetBodyType() == BodyType::Dynamic || entry.body.GetVelocity().SquaredLength() > 0 ||
           entry.body.GetAngularVelocity() != 0;
}

void PhysicsWorld::MoveObjects() {
    // Found out anew: the world keeps stepping while at least one body is awake.
    _isMoving = false;
    for (BodyEntry* entry : _bodies) {
        b2Body* native = entry->native;
        if (!native || native->GetType() == b2_staticBody) continue;
        Rigidbody2D& body = entry->body;
        const bool isAwake = native->IsAwake();
        // A body that has just fallen asleep still passes once, so that its last place and speed
        // are taken over.
        if (!isAwake && body._isAsleep) continue;
        body._isAsleep = !isAwake;
        _isMoving |= isAwake;
        if (!IsInReach(FromNative(native->GetPosition())) || !std::isfinite(native->GetAngle())) {
            // Fallen out of the world. It stays where it was last seen, until code brings it back.
            DropNative(*entry);
            body._velocity = {};
            body._angularVelocity = 0;
            continue;
        }

        // Box2D can only freeze rotation, so a frozen coordinate is put back after the step.
        // stepTo still holds the place from before it.
        if (const int frozen = body._constraints & (BodyConstraints::FreezeX | BodyConstraints::FreezeY)) {
            b2Vec2 position = native->GetPosition(), velocity = native->GetLinearVelocity();
            if (frozen & BodyConstraints::FreezeX) position.x = entry->stepTo.x, velocity.x = 0;
            if (frozen & BodyConstraints::FreezeY) position.y = entry->stepTo.y, velocity.y = 0;
            native->SetTransform(position, native->GetAngle());
            native->SetLinearVelocity(velocity);
        }
        body._velocity = FromNative(native->GetLinearVelocity());
        body._angularVelocity = native->GetAngularVelocity() * kDegreesPerRadian;
        // The old end becomes the new start, which gives ShowBetweenSteps the way of this last
        // step.
        entry->stepFrom = std::exchange(entry->stepTo, FromNative(native->GetPosition()));
        entry->angleFrom = std::exchange(entry->angleTo, native->GetAngle());
        if (!GoesItsOwnWay(*entry)) continue;
        Show(*entry, entry->stepTo, entry->angleTo);
        _showsBetweenSteps |= body._interpolation != BodyInterpolation::None;
    }
    // A moving body below another one was carried along by that one's object. The list may grow meanwhile.
    for (size_t i = 0; i < _changedBodies.size(); ++i) {
        BodyEntry& entry = *_changedBodies[i];
        if (entry.native && entry.native->IsAwake() && GoesItsOwnWay(entry)) Show(entry, entry.stepTo, entry.angleTo);
    }
}

// Writes a place to the object and notes it in the entry, so that HasMoved does not take it for a
// move by code. _carrier is set only while the writes last and tells whose body causes them.
// Values that already agree are not written, and z stays as the object has it.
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

// Places objects by how much time has passed since the last step, without touching the native
// bodies. Steps therefore go on from stepTo and not from what was shown.
void PhysicsWorld::ShowBetweenSteps() {
    const Clock& clock = World::Get().clock;
    const float late = std::clamp(static_cast<float>(clock.now - clock.fixedTime), 0.f, Clock::kFixedStep);
    // Set again below only if a body is still on its way, so frames cost nothing once all are at
    // rest.
    _showsBetweenSteps = false;
    for (BodyEntry* entry : _bodies) {
        const Rigidbody2D& body = entry->body;
        if (body._interpolation == BodyInterpolation::None || !entry->native) continue;
        // Code that moved it since has the last word.
        if (entry->isChanged && entry->HasMoved()) continue;
        const bool isAhead = body._interpolation == BodyInterpolation::Extrapolate;
        // Half a step after the last one the share is 0.5, between the last two places, or 1.5 for
        // a body that is shown ahead, beyond the last.
        const float share = late / Clock::kFixedStep + (isAhead ? 1 : 0);
        // Put at its final place, or it would stay where the last frame showed it.
        if (body._isAsleep) {
            Show(*entry, entry->stepTo, entry->angleTo);
            continue;
        }
        _showsBetweenSteps = true;
        Show(*entry, Blend(entry->stepFrom, entry->stepTo, share), Blend(entry->angleFrom, entry->angleTo, share));
    }
}

}  // namespace Engine
