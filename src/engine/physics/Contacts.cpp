#include "engine/physics/Contacts.h"

#include <box2d/b2_body.h>
#include <box2d/b2_contact.h>
#include <box2d/b2_fixture.h>

#include "engine/core/Guard.h"
#include "engine/physics/Collider2D.h"
#include "engine/physics/Collision2D.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Rigidbody2D.h"
#include "engine/reflection/Hook.h"

namespace Engine {
namespace {

template <class Item>
void RemoveAt(std::vector<std::unique_ptr<Item>>& items, size_t index) {
    items[index] = std::move(items.back());
    items[index]->index = index;
    items.pop_back();
}

Rigidbody2D* BodyOf(const ColliderEntry& entry) { return entry.body ? &entry.body->body : nullptr; }

bool Listens(const Collider2D& collider, const Rigidbody2D* body, uint32_t hook) {
    return ((collider.GetGameObject().GetHooks() | (body ? body->GetGameObject().GetHooks() : 0)) & hook) != 0;
}

/// Most triggers are only asked for, and nobody wants to know who comes and goes.
bool IsWatched(const ColliderEntry& entry) {
    return entry.collider.usedByEffector || Listens(entry.collider, BodyOf(entry), Hook::Trigger | Hook::Stay);
}

}  // namespace

// Triggers ----------------------------------------------------------------------------------------------------------

void Contacts::FindOverlaps(ColliderEntry& entry) {
    ++_round;
    if (entry.leaf >= 0) {
        PhysicsWorld& world = entry.world;
        const bool isWatched = IsWatched(entry);
        const auto kinds = entry.isTriggerLeaf ? PhysicsWorld::Kinds::All : PhysicsWorld::Kinds::Triggers;
        for (ColliderEntry* other : world.FindNear(entry.area, kinds)) {
            if (other == &entry || (!entry.body && !other->body) || (entry.body == other->body)) continue;
            if (!isWatched && !IsWatched(*other)) continue;
            if (!world.DoLayersMeet(entry.layer, other->layer) || !entry.collider.IsTouching(other->collider)) continue;
            if (world.IsIgnored(entry.collider, other->collider)) continue;
            const auto known = std::find_if(entry.overlaps.begin(), entry.overlaps.end(),
                                            [&](const ColliderOverlap* o) { return o->a == other || o->b == other; });
            if (known != entry.overlaps.end()) {
                (*known)->lastSeen = _round;
                continue;
            }
            ColliderOverlap& overlap =
                *_overlaps.emplace_back(new ColliderOverlap{&entry, other, _overlaps.size(), _round});
            entry.overlaps.push_back(&overlap);
            other->overlaps.push_back(&overlap);
            Add(Kind::Enter, overlap);
        }
    }
    for (size_t i = entry.overlaps.size(); i-- > 0;)
        if (entry.overlaps[i]->lastSeen != _round) Remove(*entry.overlaps[i]);
}

void Contacts::EndOverlaps(ColliderEntry& entry) {
    while (!entry.overlaps.empty()) Remove(*entry.overlaps.back());
}

void Contacts::Remove(ColliderOverlap& overlap) {
    Add(Kind::Exit, overlap);
    std::erase(overlap.a->overlaps, &overlap);
    std::erase(overlap.b->overlaps, &overlap);
    RemoveAt(_overlaps, overlap.index);
}

// Solid bodies ------------------------------------------------------------------------------------------------------

namespace {

struct Sides {
    ColliderEntry &a, &b;
    BodyEntry *bodyA, *bodyB;

    explicit Sides(b2Contact* contact)
        : a(*reinterpret_cast<ColliderEntry*>(contact->GetFixtureA()->GetUserData().pointer)),
          b(*reinterpret_cast<ColliderEntry*>(contact->GetFixtureB()->GetUserData().pointer)),
          bodyA(reinterpret_cast<BodyEntry*>(contact->GetFixtureA()->GetBody()->GetUserData().pointer)),
          bodyB(reinterpret_cast<BodyEntry*>(contact->GetFixtureB()->GetBody()->GetUserData().pointer)) {}
};

bool IsDynamic(const BodyEntry* body) { return body && body->native->GetType() == b2_dynamicBody; }

}  // namespace

void Contacts::BeginContact(b2Contact* contact) {
    const Sides sides(contact);
    if (IsDynamic(sides.bodyA)) Begin(*sides.bodyA, sides.a, sides.b);
    if (IsDynamic(sides.bodyB)) Begin(*sides.bodyB, sides.b, sides.a);
}

void Contacts::EndContact(b2Contact* contact) {
    const Sides sides(contact);
    if (sides.bodyA) End(*sides.bodyA, sides.a, sides.b);
    if (sides.bodyB) End(*sides.bodyB, sides.b, sides.a);
}

Meeting* Contacts::FindMeeting(BodyEntry& body, const GameObject& object) const {
    const auto found = std::find_if(body.meetings.begin(), body.meetings.end(),
                                    [&](const Meeting* m) { return m->object == &object; });
    return found == body.meetings.end() ? nullptr : *found;
}

void Contacts::Begin(BodyEntry& body, ColliderEntry& own, ColliderEntry& other) {
    GameObject& object = other.collider.GetGameObject();
    Meeting* meeting = FindMeeting(body, object);
    if (!meeting) {
        meeting = _meetings.emplace_back(new Meeting{&body, &object, &own, &other, !IsDynamic(other.body)}).get();
        meeting->index = _meetings.size() - 1;
        body.meetings.push_back(meeting);
    }
    if (meeting->contacts++ == 0) meeting->own = &own, meeting->other = &other;
    meeting->hasBegun = true;
    if (!std::exchange(meeting->isChanged, true)) _changed.push_back(meeting);
}

void Contacts::End(BodyEntry& body, ColliderEntry& own, ColliderEntry& other) {
    Meeting* meeting = FindMeeting(body, other.collider.GetGameObject());
    if (!meeting) return;  // the body was not dynamic when they met
    --meeting->contacts;
    if (meeting->contacts > 0) {
        if (meeting->own != &own || meeting->other != &other) return;
        // The pair that stands for the meeting has parted; another one takes its place.
        for (b2ContactEdge* edge = body.native->GetContactList(); edge; edge = edge->next) {
            if (!edge->contact->IsTouching()) continue;
            const Sides sides(edge->contact);
            const bool isA = sides.bodyA == &body;
            ColliderEntry &mine = isA ? sides.a : sides.b, &its = isA ? sides.b : sides.a;
            if (&its.collider.GetGameObject() != meeting->object || (&mine == &own && &its == &other)) continue;
            meeting->own = &mine;
            meeting->other = &its;
            return;
        }
    } else if (_pauses > 0) {
        if (!std::exchange(meeting->isChanged, true)) _changed.push_back(meeting);
    } else {
        Settle(*meeting);
    }
}

void Contacts::Settle() {
    for (size_t i = 0; i < _changed.size(); ++i) {
        _changed[i]->isChanged = false;
        Settle(*_changed[i]);
    }
    _changed.clear();
}

void Contacts::Settle(Meeting& meeting) {
    const bool isTouching = meeting.contacts > 0;
    // Something fast may bounce off within one step: that was a bump, too.
    if (!meeting.isAnnounced && std::exchange(meeting.hasBegun, false)) {
        meeting.isAnnounced = true;
        Add(Kind::Enter, meeting);
    }
    if (isTouching) return;
    if (meeting.isAnnounced) Add(Kind::Exit, meeting);
    if (meeting.isChanged) std::erase(_changed, &meeting);
    std::erase(meeting.body->meetings, &meeting);
    RemoveAt(_meetings, meeting.index);
}

// Telling -----------------------------------------------------------------------------------------------------------

void Contacts::Add(Kind kind, const ColliderOverlap& overlap) {
    const uint32_t hook = kind == Kind::Stay ? Hook::Stay : Hook::Trigger;
    Collider2D &a = overlap.a->collider, &b = overlap.b->collider;
    Rigidbody2D *bodyA = BodyOf(*overlap.a), *bodyB = BodyOf(*overlap.b);
    const bool tellsA = Listens(a, bodyA, hook), tellsB = Listens(b, bodyB, hook);
    if (tellsA || tellsB) _news.push_back({kind, false, tellsA, tellsB, &a, &b, bodyA, bodyB});
}

void Contacts::Add(Kind kind, const Meeting& meeting) {
    const uint32_t hook = kind == Kind::Stay ? Hook::Stay : Hook::Collision;
    Collider2D &own = meeting.own->collider, &other = meeting.other->collider;
    Rigidbody2D *body = &meeting.body->body, *otherBody = BodyOf(*meeting.other);
    const bool tellsOwn = Listens(own, body, hook);
    const bool tellsOther = meeting.tellsOther && Listens(other, otherBody, hook);
    if (tellsOwn || tellsOther) _news.push_back({kind, true, tellsOwn, tellsOther, &own, &other, body, otherBody});
}

void Contacts::AddStays() {
    for (const auto& meeting : _meetings)
        if (!std::exchange(meeting->isFresh, false)) Add(Kind::Stay, *meeting);
    for (const auto& overlap : _overlaps)
        if (!std::exchange(overlap->isFresh, false)) Add(Kind::Stay, *overlap);
}

void Contacts::Deliver() {
    AddStays();
    if (_news.empty()) return;
    std::swap(_news, _telling);
    for (_told = 0; _told < _telling.size(); ++_told) Tell(_telling[_told]);
    _telling.clear();
    _told = 0;
}

void Contacts::DeliverSince(size_t count) {
    std::vector<News> last(std::make_move_iterator(_news.begin() + static_cast<std::ptrdiff_t>(count)),
                           std::make_move_iterator(_news.end()));
    _news.resize(count, News{});
    for (News& news : last) {
        Withdraw(news);
        Tell(news);
    }
}

void Contacts::Withdraw(News& exit) {
    auto withdraw = [&](News& news) {
        if (news.kind != Kind::Enter || news.isSolid != exit.isSolid || news.a != exit.a || news.b != exit.b) return;
        if (std::exchange(news.tellsA, false)) exit.tellsA = false;
        if (std::exchange(news.tellsB, false)) exit.tellsB = false;
    };
    for (size_t i = _told; i < _telling.size(); ++i) withdraw(_telling[i]);
    for (News& news : _news) withdraw(news);
}

void Contacts::Tell(News& news) {
    const News said = news;
    auto tell = [&](const Ref<Collider2D>& listener, const Ref<Rigidbody2D>& body, const Ref<Collider2D>& other,
                    const Ref<Rigidbody2D>& otherBody) {
        if (!listener || !other) return;
        GameObject* objects[] = {&listener->GetGameObject(), body ? &body->GetGameObject() : nullptr};
        if (objects[1] == objects[0]) objects[1] = nullptr;
        const uint32_t hook = said.kind == Kind::Stay ? Hook::Stay : said.isSolid ? Hook::Collision : Hook::Trigger;
        for (GameObject* object : objects) {
            if (!object || !(object->GetHooks() & hook)) continue;
            const std::vector<Component*> components = object->GetComponents();
            for (Component* component : components) {
                if (!component->IsAlive() || !other || !(component->GetType().hooks & hook)) continue;
                Guarded(component, "A contact hook failed", [&] {
                    if (!said.isSolid) {
                        if (said.kind == Kind::Enter)
                            component->OnTriggerEnter(*other);
                        else if (said.kind == Kind::Stay)
                            component->OnTriggerStay(*other);
                        else
                            component->OnTriggerExit(*other);
                        return;
                    }
                    const Collision2D collision{
                        other, &(otherBody ? otherBody->GetGameObject() : other->GetGameObject()), otherBody};
                    if (said.kind == Kind::Enter)
                        component->OnCollisionEnter(collision);
                    else if (said.kind == Kind::Stay)
                        component->OnCollisionStay(collision);
                    else
                        component->OnCollisionExit(collision);
                });
            }
        }
    };
    if (std::exchange(news.tellsA, false)) tell(said.a, said.bodyA, said.b, said.bodyB);
    if (std::exchange(news.tellsB, false)) tell(said.b, said.bodyB, said.a, said.bodyA);
}

}  // namespace Engine
