#pragma once

#include <array>
#include <iterator>
#include <stdexcept>
#include <type_traits>
#include <utility>

#include "engine/core/Object.h"

namespace Engine {

/// Thrown when a call is made through a reference that holds no live object. It ends the unit of work that made it.
class NoObjectError : public std::runtime_error {
public:
    NoObjectError() : std::runtime_error("The reference holds no live object") {}
};

/// The one way to keep hold of an engine object, also through an interface. It is empty, alive or destroyed;
/// destroyed reads as none everywhere.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    template <class U, std::enable_if_t<std::is_convertible_v<U*, T*>, int> = 0>
    Ref(U* object) : _pointer(object), _instanceId(IdentifierOf(object)) {}
    template <class U, std::enable_if_t<std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>, int> = 0>
    Ref(const Ref<U>& other) : Ref(other.Get()) {
        if (!_instanceId) _instanceId = other.GetInstanceId();
    }

    /// One that reads as none, like one to a destroyed object, and can still be told from others.
    static Ref ToAbsent(int32_t instanceId) {
        Ref reference;
        reference._instanceId = instanceId;
        return reference;
    }

    /// The live object, or none.
    T* Get() const { return _instanceId && Object::Find(_instanceId) ? _pointer : nullptr; }
    explicit operator bool() const { return Get() != nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        T* object = Get();
        if (!object) throw NoObjectError();
        return *object;
    }

    /// Never set, or set to none: not the same as pointing at something that has been destroyed.
    bool IsEmpty() const { return _instanceId == 0; }
    int32_t GetInstanceId() const { return _instanceId; }

    bool operator==(const Ref& other) const { return Get() == other.Get(); }
    bool operator==(const T* object) const { return Get() == object; }
    bool operator==(std::nullptr_t) const { return Get() == nullptr; }

private:
    template <class U>
    static int32_t IdentifierOf(U* object) {
        if (!object) return 0;
        if constexpr (std::is_base_of_v<Object, U>) {
            return object->GetInstanceId();
        } else {
            auto* whole = dynamic_cast<Object*>(object);
            return whole ? whole->GetInstanceId() : 0;
        }
    }

    T* _pointer = nullptr;
    int32_t _instanceId = 0;
};

/// What `Live` makes.
template <class List>
class LiveView {
public:
    using Position = decltype(std::begin(std::declval<List&>()));

    class Iterator {
    public:
        Iterator(Position at, Position end) : _at(at), _end(end) { SkipDead(); }
        decltype(auto) operator*() const { return *_at; }
        Iterator& operator++() {
            ++_at;
            SkipDead();
            return *this;
        }
        bool operator!=(const Iterator& other) const { return _at != other._at; }

    private:
        void SkipDead() {
            while (_at != _end && !*_at) ++_at;
        }
        Position _at, _end;
    };

    explicit LiveView(List&& list) : _list(std::forward<List>(list)) {}
    Iterator begin() { return {std::begin(_list), std::end(_list)}; }
    Iterator end() { return {std::end(_list), std::end(_list)}; }

private:
    List _list;
};

/// Those in a list of references that hold a live object when the loop comes to them:
/// `for (const auto& lamp : Live(lamps)) lamp->SwitchOn();`
template <class List>
LiveView<List> Live(List&& list) {
    return LiveView<List>(std::forward<List>(list));
}
/// The same for single ones: `Live(leftHand, rightHand)`.
template <class T, class... Others>
auto Live(const Ref<T>& first, const Ref<T>& second, const Others&... others) {
    return Live(std::array<Ref<T>, 2 + sizeof...(others)>{first, second, others...});
}

}  // namespace Engine

/// References are equal as map keys when they were set to the same object, also after its death.
template <class T>
struct std::hash<Engine::Ref<T>> {
    size_t operator()(const Engine::Ref<T>& reference) const { return std::hash<int32_t>()(reference.GetInstanceId()); }
};
