#pragma once

#include <box2d/b2_world_callbacks.h>

#include <memory>
#include <vector>

#include "engine/core/Ref.h"
#include "engine/physics/PhysicsEntries.h"

namespace Engine {

/// Two colliders, at least one of them a trigger, that cover a common place.
struct ColliderOverlap {
    ColliderEntry *a, *b;
    size_t index;
    uint32_t lastSeen;
    bool isFresh = true;  // until its beginning has been told
};

/// A dynamic body that touches an object, over however many pairs of colliders.
struct Meeting {
    BodyEntry* body;
    GameObject* object;          // the one that carries the collider that was hit
    ColliderEntry *own, *other;  // the pair that stands for all of them
    bool tellsOther;             // the other side is no dynamic body and so has no meeting of its own
    int contacts = 0;
    bool isAnnounced = false;
    bool hasBegun = false;  // since the last step
    bool isFresh = true;
    bool isChanged = false;
    size_t index;
};

/// Keeps book of who touches whom, and tells the components on both sides after each step.
class Contacts : public b2ContactListener {
public:
    /// Finds out anew which triggers the collider overlaps, or, being one, which colliders.
    void FindOverlaps(ColliderEntry& entry);
    /// Ends all overlaps of a collider that leaves the physical world.
    void EndOverlaps(ColliderEntry& entry);

    /// While one lives, solid contacts that end may begin again before the step is over, and then never ended.
    class Pause {
    public:
        explicit Pause(Contacts& contacts) : _contacts(contacts) { ++_contacts._pauses; }
        ~Pause() { --_contacts._pauses; }

    private:
        Contacts& _contacts;
    };
    /// Takes note of what the step changed between solid bodies.
    void Settle();

    /// Tells all news, and who is still touching.
    void Deliver();
    /// Tells at once what came up since that many news: for a collider that is being destroyed.
    void DeliverSince(size_t count);
    size_t CountNews() const { return _news.size(); }

    void BeginContact(b2Contact* contact) override;
    void EndContact(b2Contact* contact) override;

private:
    enum class Kind { Enter, Stay, Exit };
    struct News {
        Kind kind;
        bool isSolid;
        bool tellsA, tellsB;
        Ref<Collider2D> a, b;
        Ref<Rigidbody2D> bodyA, bodyB;
    };

    void Add(Kind kind, const ColliderOverlap& overlap);
    void Add(Kind kind, const Meeting& meeting);
    void Remove(ColliderOverlap& overlap);
    Meeting* FindMeeting(BodyEntry& body, const GameObject& object) const;
    void Begin(BodyEntry& body, ColliderEntry& own, ColliderEntry& other);
    void End(BodyEntry& body, ColliderEntry& own, ColliderEntry& other);
    void Settle(Meeting& meeting);
    void AddStays();
    void TellAll(std::vector<News>& news);
    static void Tell(News& news);
    /// A collider that goes before its beginning was told also has no end for those who didn't hear of it.
    void Withdraw(News& exit);

    std::vector<std::unique_ptr<ColliderOverlap>> _overlaps;
    std::vector<std::unique_ptr<Meeting>> _meetings;
    std::vector<Meeting*> _changed;
    std::vector<News> _news, _telling;
    size_t _told = 0;  // of those that are being told
    uint32_t _round = 0;
    int _pauses = 0;
};

}  // namespace Engine
