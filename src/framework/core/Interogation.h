#pragma once

#include <array>
#include <cstring>
#include <functional>
#include <memory>
#include <vector>

#include "engine/core/Object.h"
#include "framework/Namespaces.h"

namespace Framework::Core {

template <class T>
concept Operation = std::is_member_function_pointer_v<T>;

/// A question that many may answer with yes or no: may this follow the finger, shall that menu open? Whoever has a say
/// adds a predicate; the owner asks and chooses how the answers count.
///
///     Interogation<Vector2, int> shouldFollowPointer;
///     ...
///     item.shouldFollowPointer.Add(this, &Lid::IsOpen);
///     if (shouldFollowPointer.AllTrue(position, pointer)) ...
///
/// Predicates are asked in ascending order, and no further than it takes to decide. Those of destroyed objects no
/// longer have a say. The list may change while it is being asked; that counts from the next question on.
template <class... Arguments>
class Interogation {
public:
    // Without predicates the first two answer no, the last two yes.
    bool AnyTrue(Arguments... arguments) const { return HasAnswer(true, arguments...); }
    bool AnyFalse(Arguments... arguments) const { return HasAnswer(false, arguments...); }
    bool AllTrue(Arguments... arguments) const { return !HasAnswer(false, arguments...); }
    bool AllFalse(Arguments... arguments) const { return !HasAnswer(true, arguments...); }

    /// Adds an operation of an engine object; one that is in the list already stays as it is. Without an order it gets
    /// the number of predicates before it.
    template <class Owner, Operation Predicate>
    void AddListener(Owner* owner, Predicate predicate, int order) {
        const Identity identity = IdentityOf(predicate);
        if (Find(owner, identity) >= 0) return;
        Insert({owner->GetInstanceId(), order, identity,
                [owner, predicate](Arguments... a) { return std::invoke(predicate, owner, a...); }});
    }
    template <class Owner, Operation Predicate>
    void Add(Owner* owner, Predicate predicate) {
        AddListener(owner, predicate, GetCount());
    }
    /// Adds any function. It can be removed only with its owner.
    void AddListener(const Object* owner, std::function<bool(Arguments...)> predicate, int order) {
        Insert({owner->GetInstanceId(), order, {}, std::move(predicate)});
    }
    void Add(const Object* owner, std::function<bool(Arguments...)> predicate) {
        AddListener(owner, std::move(predicate), GetCount());
    }

    /// Harmless where there is no such predicate.
    template <Operation Predicate>
    void Remove(const Object* owner, Predicate predicate) {
        const int index = Find(owner, IdentityOf(predicate));
        if (index >= 0) {
            List& list = Change();
            list.erase(list.begin() + index);
        }
    }
    void RemoveOwner(const Object* owner) {
        if (_entries)
            std::erase_if(Change(), [id = owner->GetInstanceId()](const Entry& e) { return e.ownerId == id; });
    }

    // As with events, a copy starts without predicates, and one that is written over keeps its own.
    Interogation() = default;
    explicit Interogation(const Interogation&) {}
    Interogation& operator=(const Interogation&) { return *this; }
    Interogation(Interogation&&) = default;
    Interogation& operator=(Interogation&&) = default;

private:
    /// The bytes of a pointer to a member function: equal for equal operations.
    using Identity = std::array<std::byte, 2 * sizeof(void*)>;
    struct Entry {
        int32_t ownerId;
        int order;
        Identity identity;
        std::function<bool(Arguments...)> predicate;
    };
    using List = std::vector<Entry>;

    template <Operation Predicate>
    static Identity IdentityOf(Predicate predicate) {
        Identity identity{};
        static_assert(sizeof(predicate) <= sizeof(identity));
        std::memcpy(&identity, &predicate, sizeof(predicate));
        return identity;
    }

    int GetCount() const { return _entries ? static_cast<int>(_entries->size()) : 0; }
    int Find(const Object* owner, const Identity& identity) const {
        for (int i = 0; i < GetCount(); ++i)
            if ((*_entries)[i].ownerId == owner->GetInstanceId() && (*_entries)[i].identity == identity) return i;
        return -1;
    }
    bool HasAnswer(bool wanted, const Arguments&... arguments) const {
        if (!_entries) return false;
        const std::shared_ptr<List> snapshot = _entries;
        for (const Entry& entry : *snapshot)
            if (Object::IsListening(entry.ownerId) && entry.predicate(arguments...) == wanted) return true;
        return false;
    }
    /// The list, ready to be changed: a question that is under way keeps the one it started with.
    List& Change() {
        if (!_entries)
            _entries = std::make_shared<List>();
        else if (_entries.use_count() > 1)
            _entries = std::make_shared<List>(*_entries);
        return *_entries;
    }
    void Insert(Entry entry) {
        List& list = Change();
        std::erase_if(list, [](const Entry& other) { return !Object::IsListening(other.ownerId); });
        const auto place = std::upper_bound(list.begin(), list.end(), entry.order,
                                            [](int order, const Entry& other) { return order < other.order; });
        list.insert(place, std::move(entry));
    }

    std::shared_ptr<List> _entries;
};

}  // namespace Framework::Core
