#pragma once

#include <array>
#include <memory>
#include <unordered_set>
#include <vector>

#include "engine/core/World.h"
#include "engine/math/Random.h"
#include "engine/math/Rect.h"
#include "engine/physics/Layers.h"

class b2Body;
class b2DynamicTree;
class b2World;

namespace Engine {

class AreaEffector2D;
class Collider2D;
class Contacts;
class HingeJoint2D;
class Rigidbody2D;
struct BodyEntry;
struct ColliderEntry;

/// The physical world: moves bodies in fixed steps, finds out who touches whom, and knows which layers and colliders
/// leave each other alone. `PhysicsQueries.h` asks it what is where.
class PhysicsWorld : public FrameSystem {
public:
    PhysicsWorld();
    ~PhysicsWorld() override;

    Vector2 gravity{0, -9.81f};

    // Who meets whom. Layers that don't meet neither bump into each other nor notice each other as triggers.
    bool DoLayersMeet(int a, int b) const { return _meetingLayers[a & 31].Has(b); }
    void SetLayersMeet(int a, int b, bool meet);
    /// All layers that meet this one.
    LayerMask GetMeetingLayers(int layer) const { return _meetingLayers[layer & 31]; }

    /// Lets two colliders pass through each other. Queries still find both.
    void SetIgnored(const Collider2D& a, const Collider2D& b, bool isIgnored);
    bool IsIgnored(const Collider2D& a, const Collider2D& b) const;

    void Run(FramePhase phase) override;

    enum class Kinds { Solids, Triggers, All };
    /// The colliders that lie around an area, as all stand at this moment, with some beside it. The list is good until
    /// the next call.
    const std::vector<ColliderEntry*>& FindNear(const Rect& area, Kinds kinds);

private:
    friend class AreaEffector2D;
    friend class Collider2D;
    friend class Contacts;
    friend class HingeJoint2D;
    friend class Rigidbody2D;
    friend struct BodyEntry;
    friend struct ColliderEntry;
    class Filter;

    // Who takes part.
    void Enter(Collider2D& collider);
    void Leave(Collider2D& collider);
    void Enter(Rigidbody2D& body);
    void Leave(Rigidbody2D& body);
    void Attach(ColliderEntry& entry, BodyEntry* body);

    // Moves are noted when they happen, and followed when someone asks.
    void NoteMoved(ColliderEntry& entry);
    void NoteChanged(BodyEntry& entry);
    void NoteMass(BodyEntry& entry);
    void Refresh();
    /// Who meets the body has changed.
    void Refilter(BodyEntry& body);
    void Place(ColliderEntry& entry);
    void MoveInTree(ColliderEntry& entry, const Rect& area, Vector2 way);
    void TakeFromTree(ColliderEntry& entry);

    // One step, in this order.
    void Step();
    void FollowCode();
    void BreakHinges();
    void MoveObjects();

    void UpdateBody(BodyEntry& entry);
    void UpdateMass(BodyEntry& entry);
    void DropNative(BodyEntry& entry);
    void UpdateSolid(ColliderEntry& entry);
    void DropSolid(ColliderEntry& entry);

    /// Puts the object where its body is.
    void Show(BodyEntry& entry, Vector2 position, float angle);
    void ShowBetweenSteps();

    std::unique_ptr<Filter> _filter;
    std::unique_ptr<Contacts> _contacts;
    std::unique_ptr<b2World> _native;
    b2Body* _room;  // carries all colliders that have no body
    std::unique_ptr<b2DynamicTree> _solids, _triggers;

    std::vector<BodyEntry*> _bodies, _changedBodies;
    std::vector<ColliderEntry*> _moved, _changed, _near;
    std::vector<AreaEffector2D*> _areas;
    std::vector<HingeJoint2D*> _hinges;
    BodyEntry* _carrier = nullptr;  // whose object is being moved by the step
    bool _isMoving = false;         // some body is awake, or something changed
    bool _areHingesStale = false;
    bool _showsBetweenSteps = false;
    Random _chance{1};

    std::array<LayerMask, 32> _meetingLayers;
    std::unordered_set<uint64_t> _ignored;  // pairs of instance identifiers
};

}  // namespace Engine
