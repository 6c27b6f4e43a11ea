#pragma once

#include <algorithm>
#include <array>
#include <cstring>
#include <functional>
#include <memory>
#include <tuple>
#include <utility>
#include <vector>

#include "engine/core/Guard.h"
#include "engine/core/Object.h"

namespace Engine {

/// Ends its subscription when it goes out of scope. For subscribers that are no engine objects.
class Subscription {
public:
    Subscription() = default;
    explicit Subscription(std::function<void()> end) : _end(std::move(end)) {}
    /// A copy of what holds it is no subscriber.
    explicit Subscription(const Subscription&) {}
    Subscription& operator=(const Subscription&) { return *this; }
    Subscription(Subscription&& other) noexcept : _end(std::exchange(other._end, nullptr)) {}
    Subscription& operator=(Subscription&& other) noexcept {
        End();
        _end = std::exchange(other._end, nullptr);
        return *this;
    }
    ~Subscription() { End(); }
    void End() {
        if (auto end = std::exchange(_end, nullptr)) end();
    }

private:
    std::function<void()> _end;
};

template <class Signature>
class Callback;

/// An ordered list of handlers, called one after another. The list is taken as it stands when the call begins:
/// handlers may add and remove others, themselves included, and may destroy anything; that counts from the next
/// call on, except that a handler is skipped once its owner's `OnDestroy` has run, and then dropped: nobody has to
/// unsubscribe. With a result, the last handler's answer counts. An error in a handler ends the call and reaches the
/// caller.
template <class Result, class... Arguments>
class Callback<Result(Arguments...)> {
    template <class... Taken>
    using IfFewer = std::enable_if_t<(sizeof...(Taken) < sizeof...(Arguments)), int>;

public:
    /// Adds an operation of an engine object. Added twice, it is called twice.
    template <class Owner, class Class>
    void Add(Owner* owner, Result (Class::*operation)(Arguments...)) {
        Append(Handler(owner, IdentityOf(operation), [target = static_cast<Class*>(owner), operation](Arguments... a) {
            return (target->*operation)(a...);
        }));
    }
    /// One that takes only the beginning of what the event tells, or nothing of it.
    template <class Owner, class Class, class... Taken, IfFewer<Taken...> = 0>
    void Add(Owner* owner, Result (Class::*operation)(Taken...)) {
        Append(Handler(owner, IdentityOf(operation), [target = static_cast<Class*>(owner), operation](Arguments... a) {
            return CallWithSome(target, operation, std::index_sequence_for<Taken...>(), std::tie(a...));
        }));
    }
    /// Adds any function. It can be removed only with its owner, or all at once.
    void Add(const Object* owner, std::function<Result(Arguments...)> function) {
        Append(Handler(owner, {}, std::move(function)));
    }
    /// Adds a function without an owner: the caller keeps the subscription as long as it wants to be called.
    [[nodiscard]] Subscription Add(std::function<Result(Arguments...)> function) {
        Handler handler(nullptr, {}, std::move(function));
        handler.number = ++_lastNumber;
        const int number = handler.number;
        Append(std::move(handler));
        if (!_place) _place = std::make_shared<Callback*>(this);
        return Subscription([list = std::weak_ptr(_place), number] {
            if (auto place = list.lock()) (*place)->RemoveLast([=](const Handler& h) { return h.number == number; });
        });
    }

    /// Removes the last equal entry; harmless where there is none.
    template <class Owner, class Class>
    void Remove(const Owner* owner, Result (Class::*operation)(Arguments...)) {
        RemoveOperation(*owner, IdentityOf(operation));
    }
    template <class Owner, class Class, class... Taken, IfFewer<Taken...> = 0>
    void Remove(const Owner* owner, Result (Class::*operation)(Taken...)) {
        RemoveOperation(*owner, IdentityOf(operation));
    }
    /// Removes the handler that the owner added last.
    void RemoveLastOf(const Object* owner) {
        RemoveLast([id = owner->GetInstanceId()](const Handler& h) { return h.ownerId == id; });
    }
    void RemoveOwner(const Object* owner) {
        if (!_handlers) return;
        const int32_t id = owner->GetInstanceId();
        std::erase_if(Change(), [=](const Handler& h) { return h.ownerId == id; });
    }
    void Clear() { _handlers = nullptr; }
    size_t GetCount() const { return _handlers ? _handlers->size() : 0; }

    Result operator()(Arguments... arguments) const {
        // From here on the event itself is not touched: a handler may end whatever holds it.
        const std::shared_ptr<List> snapshot = TakeLive();
        if constexpr (std::is_void_v<Result>) {
            if (!snapshot) return;
            for (const Handler& handler : *snapshot)
                if (handler.IsLive()) handler.function(arguments...);
        } else {
            Result result{};
            if (!snapshot) return result;
            for (const Handler& handler : *snapshot)
                if (handler.IsLive()) result = handler.function(arguments...);
            return result;
        }
    }

    /// For what many listen to who don't know each other: an error in one of them is logged as `what`, and the others
    /// are called all the same.
    void TellAll(std::string_view what, Arguments... arguments) const requires std::is_void_v<Result> {
        const std::shared_ptr<List> snapshot = TakeLive();
        if (!snapshot) return;
        for (const Handler& handler : *snapshot)
            if (handler.IsLive()) Guarded(Object::Find(handler.ownerId), what, [&] { handler.function(arguments...); });
    }

    // Records with an event can be copied and stand in lists. Handlers stay with the record that they were added to: a
    // copy starts without any, and one that is written over keeps its own.
    Callback() = default;
    explicit Callback(const Callback&) {}
    Callback& operator=(const Callback&) { return *this; }
    Callback(Callback&& other) noexcept { *this = std::move(other); }
    Callback& operator=(Callback&& other) noexcept {
        _handlers = std::exchange(other._handlers, nullptr);
        _lastNumber = other._lastNumber;
        _place = std::exchange(other._place, nullptr);
        if (_place) *_place = this;
        return *this;
    }

private:
    /// The bytes of a pointer to a member function: equal for equal operations.
    using Identity = std::array<std::byte, 2 * sizeof(void*)>;

    struct Handler {
        int32_t ownerId;
        int number = 0;
        Identity identity;
        std::function<Result(Arguments...)> function;

        Handler(const Object* owner, Identity identity, std::function<Result(Arguments...)> function)
            : ownerId(owner ? owner->GetInstanceId() : 0), identity(identity), function(std::move(function)) {}
        bool IsLive() const { return !ownerId || Object::IsListening(ownerId); }
    };
    using List = std::vector<Handler>;

    template <class Operation>
    static Identity IdentityOf(Operation operation) {
        Identity identity{};
        static_assert(sizeof(operation) <= sizeof(identity));
        std::memcpy(&identity, &operation, sizeof(operation));
        return identity;
    }

    template <class Target, class Operation, size_t... Places, class All>
    static Result CallWithSome(Target* target, Operation operation, std::index_sequence<Places...>, const All& all) {
        return (target->*operation)(std::get<Places>(all)...);
    }

    /// The list, ready to be changed: a call that is under way keeps the one it started with.
    List& Change() const {
        if (!_handlers)
            _handlers = std::make_shared<List>();
        else if (_handlers.use_count() > 1)
            _handlers = std::make_shared<List>(*_handlers);
        return *_handlers;
    }
    void Append(Handler handler) { Change().push_back(std::move(handler)); }
    void RemoveOperation(const Object& owner, const Identity& identity) {
        RemoveLast(
            [&, id = owner.GetInstanceId()](const Handler& h) { return h.ownerId == id && h.identity == identity; });
    }
    template <class Test>
    void RemoveLast(const Test& test) {
        if (!_handlers) return;
        for (size_t i = _handlers->size(); i-- > 0;) {
            if (!test((*_handlers)[i])) continue;
            List& list = Change();
            list.erase(list.begin() + i);
            return;
        }
    }
    /// The list without those whose owners are gone.
    std::shared_ptr<List> TakeLive() const {
        auto isDead = [](const Handler& h) { return !h.IsLive(); };
        if (_handlers && std::any_of(_handlers->begin(), _handlers->end(), isDead)) std::erase_if(Change(), isDead);
        return _handlers;
    }

    mutable std::shared_ptr<List> _handlers;
    int _lastNumber = 0;
    std::shared_ptr<Callback*> _place;  // tells subscriptions where the event is, and when it is gone
};

/// A happening that code subscribes to: `stove.OnCookingStarted.Add(this, &Lamp::Flicker)`.
template <class... Arguments>
using Event = Callback<void(Arguments...)>;

}  // namespace Engine
