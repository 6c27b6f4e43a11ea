/*
 * Holds one value of a closed set of kinds in a variant, so that code can pass arguments around
 * without their static types. The constructors sort a C++ type into one of the kinds, and As turns
 * it back, converting between numbers and enumerations and between object classes. As gives a zero
 * value for what does not fit, so a caller that must tell a real zero from a mismatch has to ask
 * Holds or GetType first.
 */
#pragma once

#include <string>
#include <variant>

#include "engine/core/Ref.h"
#include "engine/math/Color.h"
#include "engine/math/Vector.h"
#include "engine/reflection/Type.h"

namespace Engine {

template <class T>
struct IsReference : std::false_type {};
template <class T>
struct IsReference<Ref<T>> : std::true_type {
    using Target = T;
};

// True only for an exact match with one of the variant's kinds: int32_t is one of them, int16_t is
// not, though it would convert.
template <class T, class Kinds>
inline constexpr bool isOneOf = false;
template <class T, class... Kinds>
inline constexpr bool isOneOf<T, std::variant<Kinds...>> = (std::is_same_v<T, Kinds> || ...);

/// One value of any kind that can be passed to an operation called by name.
class Value {
public:
    struct Enumeration {
        const Type* type;
        int64_t value;
        bool operator==(const Enumeration&) const = default;
    };

private:
    using Content = std::variant<std::monostate, bool, uint8_t, int32_t, int64_t, float, double, std::string, Vector2,
                                 Vector3, Vector4, Color, Enumeration, const Type*, Ref<Object>>;

public:
    /// Whether values of the class can be held, objects apart.
    template <class T>
    static constexpr bool canHold =
        std::is_enum_v<T> || std::is_arithmetic_v<T> || IsReference<T>::value || isOneOf<T, Content>;

    Value() = default;
    template <class T>
    Value(const T& value) {
        // The first test that fits decides. Integers outside the list widen to one in it: int16_t
        // becomes int32_t, while uint32_t has 4 bytes and goes to int64_t, where its upper half
        // still fits.
        if constexpr (std::is_enum_v<T>)
            _content = Enumeration{&TypeOf<T>(), static_cast<int64_t>(value)};
        else if constexpr (std::is_convertible_v<const T&, Object*>)
            _content = Ref<Object>(static_cast<Object*>(value));
        else if constexpr (std::is_convertible_v<const T&, const Type*>)
            _content = static_cast<const Type*>(value);
        else if constexpr (std::is_convertible_v<const T&, std::string>)
            _content = std::string(value);
        else if constexpr (std::is_integral_v<T> && !isOneOf<T, Content>)
            _content = static_cast<std::conditional_t<sizeof(T) < 4, int32_t, int64_t>>(value);
        else
            _content = value;
    }
    template <class T>
    Value(const Ref<T>& reference) : _content(Ref<Object>(dynamic_cast<Object*>(reference.Get()))) {}

    // Index 0 is std::monostate, so that kind has to stay first in Content. An empty object
    // reference has another index and is not None here, though GetType gives null for it.
    bool IsNone() const { return _content.index() == 0; }
    /// The type of what it holds; of an object, its own class. None for no value and for a missing object.
    const Type* GetType() const;

    /// The value as a T. Numbers widen, an enumeration gives its number; anything else that does not fit gives T's
    /// zero.
    template <class T>
    T As() const {
        if constexpr (std::is_enum_v<T>) {
            const auto* e = std::get_if<Enumeration>(&_content);
            // A plain number can be read as an enumeration too: a held 2 gives the enumerator
            // numbered 2.
            return static_cast<T>(e ? e->value : As<int64_t>());
        } else if constexpr (std::is_pointer_v<T> && !std::is_same_v<T, const Type*>) {
            return Cast<std::remove_pointer_t<T>>(GetObject());
        } else if constexpr (std::is_same_v<T, Ref<Object>>) {
            const T* held = std::get_if<T>(&_content);
            return held ? *held : T();
        } else if constexpr (IsReference<T>::value) {
            return Cast<typename IsReference<T>::Target>(GetObject());
        } else if constexpr (std::is_arithmetic_v<T> && !std::is_same_v<T, bool>) {
            // Bool stands apart from numbers: a held true read as int gives 0. A double of 2.7
            // read as int gives 2.
            return std::visit(
                [](const auto& held) {
                    using Held = std::decay_t<decltype(held)>;
                    if constexpr (std::is_arithmetic_v<Held> && !std::is_same_v<Held, bool>)
                        return static_cast<T>(held);
                    else if constexpr (std::is_same_v<Held, Enumeration>)
                        return static_cast<T>(held.value);
                    else
                        return T();
                },
                _content);
        } else {
            const T* held = std::get_if<T>(&_content);
            return held ? *held : T();
        }
    }
    template <class T>
    bool Holds() const {
        return std::holds_alternative<T>(_content);
    }
    Object* GetObject() const {
        const auto* reference = std::get_if<Ref<Object>>(&_content);
        return reference ? reference->Get() : nullptr;
    }

private:
    Content _content;
};

}  // namespace Engine
