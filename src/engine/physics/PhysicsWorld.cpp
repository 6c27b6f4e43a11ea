/*
 * Keeps colliders and bodies matched to entries, and through them to the physics library and two
 * search trees, one for solids and one for triggers. Entering makes an entry, moves only note it
 * on a list, and Refresh later works that list off by placing each noted collider. FindNear
 * refreshes before it searches, so it sees moves made just before the call. The lists and trees
 * hold plain pointers, so leaving must take an entry out of them before it is freed.
 */
#include "engine/physics/PhysicsWorld.h"

#include <box2d/b2_body.h>
#include <box2d/b2_dynamic_tree.h>
#include <box2d/b2_fixture.h>
#include <box2d/b2_world.h>

#include "engine/physics/AreaEffector2D.h"
#include "engine/physics/Collider2D.h"
#include "engine/physics/Contacts.h"
#include "engine/physics/HingeJoint2D.h"
#include "engine/physics/PhysicsEntries.h"
#include "engine/physics/Rigidbody2D.h"

namespace Engine {

/// Tells the library which solid colliders leave each other alone.
class PhysicsWorld::Filter : public b2ContactFilter {
public:
    explicit Filter(PhysicsWorld& world) : _world(world) {}
    bool ShouldCollide(b2Fixture* a, b2Fixture* b) override {
        const auto& entryA = *reinterpret_cast<ColliderEntry*>(a->GetUserData().pointer);
        const auto& entryB = *reinterpret_cast<ColliderEntry*>(b->GetUserData().pointer);
        // Layers are compared as the entries last recorded them, so a changed layer counts only
        // once Place has stored it.
        return _world.DoLayersMeet(entryA.layer, entryB.layer) && IsSolid(entryA) && IsSolid(entryB) &&
               !_world.IsIgnored(entryA.collider, entryB.collider);
    }

private:
    // A collider without a body counts as solid. When a body's parts aren't solid, only colliders
    // on the body's own object still are.
    static bool IsSolid(const ColliderEntry& entry) {
        return !entry.body || entry.body->body.ArePartsSolid() ||
               &entry.collider.GetGameObject() == &entry.body->body.GetGameObject();
    }

    PhysicsWorld& _world;
};

PhysicsWorld::PhysicsWorld()
    : FrameSystem({FramePhase::FixedStep, FramePhase::Start}),
      _filter(std::make_unique<Filter>(*this)),
      _contacts(std::make_unique<Contacts>()),
      _native(std::make_unique<b2World>(b2Vec2(0, 0))),
      _solids(std::make_unique<b2DynamicTree>()),
      _triggers(std::make_unique<b2DynamicTree>()) {
    // The library keeps plain pointers to the filter and the listener, so both must outlive the
    // native world.
    _native->SetContactFilter(_filter.get());
    _native->SetContactListener(_contacts.get());
    // An untouched definition gives a static body at the origin.
    const b2BodyDef still;
    _room = _native->CreateBody(&still);

    _meetingLayers.fill(LayerMask::All());
    // What children carry about passes through other such things, and only characters stand on their own floors.
    const int carried[] = {Layers::CharacterInteractive, Layers::ObjectInteractive, Layers::BigObjectInteractive,
                           Layers::ObjectWithSelf};
    for (const int a : carried) {
        // Only the pair of ObjectWithSelf with itself stays on; the other pairs of these four
        // layers are switched off. Mixed pairs come up twice with the same result.
        for (const int b : carried) SetLayersMeet(a, b, a == b && a == Layers::ObjectWithSelf);
        SetLayersMeet(a, Layers::FloorCharacter, a == Layers::CharacterInteractive);
    }
}

// Members go in reverse order of declaration, so the native world is destroyed before the contacts
// and the filter it points to.
PhysicsWorld::~PhysicsWorld() { _native->SetContactListener(nullptr); }

// Who meets whom ----------------------------------------------------------------------------------------------------

void PhysicsWorld::SetLayersMeet(int a, int b, bool meet) {
    // Both directions are written because DoLayersMeet looks up only the first layer. Numbers wrap
    // at 32, so 33 means layer 1.
    for (const auto& [one, other] : {std::pair(a & 31, b & 31), std::pair(b & 31, a & 31)}) {
        int32_t& bits = _meetingLayers[one].bits;
        bits = meet ? bits | LayerMask::Of(other).bits : bits & ~LayerMask::Of(other).bits;
    }
}

// The smaller identifier goes into the upper half, so the order of the colliders doesn't matter: 7
// and 3 give the same key as 3 and 7.
static uint64_t PairOf(const Collider2D& a, const Collider2D& b) {
    // The identifiers become unsigned before they are widened; a negative one would otherwise fill
    // the upper half with ones.
    const auto idA = static_cast<uint32_t>(a.GetInstanceId()), idB = static_cast<uint32_t>(b.GetInstanceId());
    return static_cast<uint64_t>(std::min(idA, idB)) << 32 | std::max(idA, idB);
}

void PhysicsWorld::SetIgnored(const Collider2D& a, const Collider2D& b, bool isIgnored) {
    // True only if the set really changed, so repeating a call has no further effect. A pair is
    // remembered even while one of the two has no entry.
    const bool isNew = isIgnored ? _ignored.insert(PairOf(a, b)).second : _ignored.erase(PairOf(a, b)) > 0;
    if (!isNew || !a._entry || !b._entry) return;
    // Contacts join two fixtures, so refiltering one side is enough.
    for (b2Fixture* fixture : a._entry->fixtures) fixture->Refilter();
    a._entry->OnPlaceChanged();
    _isMoving = true;
}

void PhysicsWorld::Refilter(BodyEntry& body) {
    for (ColliderEntry* collider : body.colliders)
        for (b2Fixture* fixture : collider->fixtures) fixture->Refilter();
    _isMoving = true;
}

// The test for an empty set spares the lookup for pair after pair while nothing is ignored.
bool PhysicsWorld::IsIgnored(const Collider2D& a, const Collider2D& b) const {
    return !_ignored.empty() && _ignored.contains(PairOf(a, b));
}

// Who takes part ----------------------------------------------------------------------------------------------------

ColliderEntry::ColliderEntry(PhysicsWorld& world, Collider2D& collider) : world(world), collider(collider) {
    Watch(collider.GetTransform());
}
void ColliderEntry::OnPlaceChanged() {
    const bool byStep = body && world._carrier == body;
    // Stays true only while the moves since the last placing came from the step. After a move by
    // code, isMoved is true and isCarried false, so a later step can't hide it. This must be read
    // before NoteMoved sets isMoved.
    isCarried = byStep && (isCarried || !isMoved);
    world.NoteMoved(*this);
}

BodyEntry::BodyEntry(PhysicsWorld& world, Rigidbody2D& body) : world(world), body(body) { Watch(body.GetTransform()); }
void BodyEntry::OnPlaceChanged() {
    // Moves made by the step itself are its own result and must not come back as changes by code.
    if (world._carrier != this) world.NoteChanged(*this);
}

void PhysicsWorld::Enter(Collider2D& collider) {
    collider._entry = new ColliderEntry(*this, collider);
    NoteMoved(*collider._entry);
}

void PhysicsWorld::Leave(Collider2D& collider) {
    // Clearing the pointer first makes a second call return early. The entry is freed at the end
    // of the method, after the lists have let go of it.
    const std::unique_ptr<ColliderEntry> entry(std::exchange(collider._entry, nullptr));
    if (!entry) return;
    const size_t news = _contacts->CountNews();
    _contacts->EndOverlaps(*entry);
    DropSolid(*entry);
    Attach(*entry, nullptr);
    TakeFromTree(*entry);
    if (entry->isMoved) std::erase(_moved, entry.get());
    if (entry->isChanged) std::erase(_changed, entry.get());
    // A collider that isn't ending keeps its ignored pairs, and they count again when it enters
    // the next time.
    if (!collider.IsEnding()) return;
    // Others still want to read what it was.
    _contacts->DeliverSince(news);
    const auto id = static_cast<uint32_t>(collider.GetInstanceId());
    std::erase_if(_ignored, [=](uint64_t pair) { return static_cast<uint32_t>(pair) == id || pair >> 32 == id; });
}

void PhysicsWorld::Enter(Rigidbody2D& body) {
    body._entry = _bodies.emplace_back(new BodyEntry(*this, body));
    body._entry->ReadPlace();
    NoteChanged(*body._entry);
    // Colliders already entered may now belong to this body. Noting them as moved makes Place look
    // up their body again.
    for (Collider2D* collider : body.GetGameObject().GetComponentsInChildren<Collider2D>())
        if (collider->_entry) collider->_entry->OnPlaceChanged();
}

void PhysicsWorld::Leave(Rigidbody2D& body) {
    const std::unique_ptr<BodyEntry> entry(std::exchange(body._entry, nullptr));
    if (!entry) return;
    const size_t news = _contacts->CountNews();
    DropNative(*entry);
    // Attach takes the collider out of this list, which ends the loop. It comes before
    // OnPlaceChanged, so the move isn't taken for one carried by this body.
    while (!entry->colliders.empty()) {
        ColliderEntry& collider = *entry->colliders.back();
        Attach(collider, nullptr);
        collider.OnPlaceChanged();
    }
    std::erase(_bodies, entry.get());
    if (entry->isChanged) std::erase(_changedBodies, entry.get());
    if (body.IsEnding()) _contacts->DeliverSince(news);
}

void PhysicsWorld::Attach(ColliderEntry& entry, BodyEntry* body) {
    if (entry.body == body) return;
    // The solid goes while the entry still names its old body.
    DropSolid(entry);
    if (entry.body) {
        std::erase(entry.body->colliders, &entry);
        NoteMass(*entry.body);
    }
    entry.body = body;
    if (body) body->colliders.push_back(&entry);
}

// Following moves ---------------------------------------------------------------------------------------------------

void PhysicsWorld::NoteMoved(ColliderEntry& entry) {
    // The flag mirrors membership in the list, so an entry moved ten times between two refreshes
    // is placed once.
    if (!std::exchange(entry.isMoved, true)) _moved.push_back(&entry);
}
void PhysicsWorld::NoteChanged(BodyEntry& entry) {
    if (!std::exchange(entry.isChanged, true)) _changedBodies.push_back(&entry);
}

void PhysicsWorld::Refresh() {
    // Placing may note further moves and make the list grow; an index stays valid then, and the
    // loop reaches the new entries too.
    for (size_t i = 0; i < _moved.size(); ++i) Place(*_moved[i]);
    _moved.clear();
}

void PhysicsWorld::Place(ColliderEntry& entry) {
    entry.isMoved = false;
    if (!std::exchange(entry.isChanged, true)) _changed.push_back(&entry);
    const Collider2D& collider = entry.collider;
    Vector2 way;  // where it will probably go on to: the tree then makes room for the next steps
    if (std::exchange(entry.isCarried, false)) {
        way = entry.body->stepTo - entry.body->stepFrom;
        // The shortcut needs a leaf to move and a fixture to ask. An extrapolated object can be
        // shown ahead of the last step, outside the library's box.
        if (entry.leaf >= 0 && !entry.fixtures.empty() &&
            entry.body->body.GetInterpolation() != BodyInterpolation::Extrapolate) {
            // The library knows already what it covered in the last step; the shape can wait until someone asks.
            collider.GetTransform().GetVersion();
            b2AABB box = entry.fixtures[0]->GetAABB(0);
            for (const b2Fixture* fixture : entry.fixtures) box.Combine(fixture->GetAABB(0));
            return MoveInTree(entry,
                              {box.lowerBound.x, box.lowerBound.y, box.upperBound.x - box.lowerBound.x,
                               box.upperBound.y - box.lowerBound.y},
                              way);
        }
    } else {
        // A move by code may also mean a new parent, so the body is looked up afresh.
        const Rigidbody2D* body = collider.GetBody();
        Attach(entry, body ? body->_entry : nullptr);
        entry.isSolidStale = true;
        if (const int layer = collider.GetGameObject().GetLayer(); std::exchange(entry.layer, layer) != layer)
            for (b2Fixture* fixture : entry.fixtures) fixture->Refilter();
    }
    const Shape& shape = collider.GetShape();
    const Rect area = GetBounds(shape);
    const bool isSomewhere = !shape.empty() && IsInReach(area.Min()) && IsInReach(area.Max());
    const bool isFound = isSomewhere && (!entry.body || entry.body->body.IsSimulated());
    // A leaf number means something only in its own tree. A collider that changed its kind is
    // taken out here and gets a new leaf below.
    if (entry.leaf >= 0 && (!isFound || entry.isTriggerLeaf != collider.IsTrigger())) TakeFromTree(entry);
    if (isFound) MoveInTree(entry, area, way);
}

void PhysicsWorld::MoveInTree(ColliderEntry& entry, const Rect& area, Vector2 way) {
    entry.area = area;
    // From corner and size to two corners: x 1, y 2, width 3, height 4 becomes (1, 2) to (4, 6).
    const b2AABB box{{area.x, area.y}, {area.x + area.width, area.y + area.height}};
    if (entry.leaf >= 0) {
        (entry.isTriggerLeaf ? _triggers : _solids)->MoveProxy(entry.leaf, box, {way.x, way.y});
    } else {
        // Remembers which tree holds the leaf, since the collider may change its kind before the
        // leaf is moved or removed.
        entry.isTriggerLeaf = entry.collider.IsTrigger();
        entry.leaf = (entry.isTriggerLeaf ? _triggers : _solids)->CreateProxy(box, &entry);
    }
}

void PhysicsWorld::TakeFromTree(ColliderEntry& entry) {
    // -1 stands for no leaf, so a second call does nothing.
    if (entry.leaf >= 0) (entry.isTriggerLeaf ? _triggers : _solids)->DestroyProxy(std::exchange(entry.leaf, -1));
}

const std::vector<ColliderEntry*>& PhysicsWorld::FindNear(const Rect& area, Kinds kinds) {
    Refresh();
    // One list serves all calls and keeps its memory.
    _near.clear();
    struct Collect {
        const b2DynamicTree& tree;
        std::vector<ColliderEntry*>& found;
        bool QueryCallback(int32_t leaf) {
            found.push_back(static_cast<ColliderEntry*>(tree.GetUserData(leaf)));
            // False would end the search at the first find.
            return true;
        }
    };
    const b2AABB box{{area.x, area.y}, {area.x + area.width, area.y + area.height}};
    // Kinds::All passes both tests, and solids then come before triggers.
    if (kinds != Kinds::Triggers) {
        Collect collect{*_solids, _near};
        _solids->Query(&collect, box);
    }
    if (kinds != Kinds::Solids) {
        Collect collect{*_triggers, _near};
        _triggers->Query(&collect, box);
    }
    return _near;
}

}  // namespace Engine
