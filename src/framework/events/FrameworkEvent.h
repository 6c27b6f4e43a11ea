#pragma once

#include "framework/events/FrameworkEventListener.h"

namespace Framework::Core {

/// A happening that designers wire to others: a tap, a finished soup, an item that was served. Content lists the calls
/// that follow it, and rooms save them.
///
///     FrameworkEvent OnCookingStarted;
///     ...
///     OnCookingStarted.Invoke();
///
/// The calls are made in their order; the answer holds what each of them answered. An error in one of them reaches the
/// caller, and the rest is not called.
struct RECORD FrameworkEvent {
    std::vector<FrameworkEventListener> listeners;

    std::vector<Value> Invoke() const { return InvokeAll(listeners, {}); }
    bool ReadContent(const JsonNode& node, FieldReader& reader) {
        return FrameworkEventListener::ReadContent(node, reader, {}, listeners);
    }

    /// For all kinds of events: calls a list of listeners with the happening's own arguments.
    static std::vector<Value> InvokeAll(const std::vector<FrameworkEventListener>& listeners,
                                        FrameworkEventListener::Values arguments);
};

/// The class of an event's argument as listeners know it.
template <class Argument>
const Type* ArgumentType() {
    using Plain = std::decay_t<Argument>;
    if constexpr (std::is_pointer_v<Plain>)
        return &TypeOf<std::remove_cv_t<std::remove_pointer_t<Plain>>>();
    else if constexpr (IsReference<Plain>::value)
        return &TypeOf<typename IsReference<Plain>::Target>();
    else
        return &TypeOf<Plain>();
}

/// A happening with arguments, which designers may pass on. Each kind is a struct of its own:
///
///     struct RECORD FrameworkEventTransform : FrameworkEventOf<Transform*> {};
template <class... Arguments>
struct FrameworkEventOf {
    std::vector<FrameworkEventListener> listeners;

    std::vector<Value> Invoke(Arguments... arguments) const {
        const std::array<Value, sizeof...(Arguments)> values{Value(arguments)...};
        return FrameworkEvent::InvokeAll(listeners, values);
    }

    /// The classes of the arguments as the event declares them.
    static FrameworkEventListener::Types TypeProvider() {
        static const std::array<const Type*, sizeof...(Arguments)> types{ArgumentType<Arguments>()...};
        return types;
    }

    bool ReadContent(const JsonNode& node, FieldReader& reader) {
        return FrameworkEventListener::ReadContent(node, reader, TypeProvider(), listeners);
    }
    void OnBeforeSerialize() {}
    void OnAfterDeserialize() {
        for (FrameworkEventListener& listener : listeners) listener.dynamicTypesProvider = &TypeProvider;
    }
    /// Adds a call while the town plays.
    void Add(FrameworkEventListener listener) {
        listener.dynamicTypesProvider = &TypeProvider;
        listeners.push_back(std::move(listener));
    }
};

struct RECORD FrameworkEventTransform : FrameworkEventOf<Transform*> {};
struct RECORD FrameworkEventVector2 : FrameworkEventOf<Vector2> {};

/// Calls that pass a value of the class on, for class templates too: `FrameworkListeners<T> ValueRequested`. Saved as a
/// plain list of listeners.
template <class... Arguments>
struct FrameworkListeners : std::vector<FrameworkEventListener> {
    /// Answers what each of them answered.
    std::vector<Value> Invoke(Arguments... arguments) const {
        const std::array<Value, sizeof...(Arguments)> values{Value(arguments)...};
        return FrameworkEvent::InvokeAll(*this, values);
    }
    static FrameworkEventListener::Types TypeProvider() { return FrameworkEventOf<Arguments...>::TypeProvider(); }

    /// What scenes and saves fill in learns the classes of the arguments here.
    void resize(size_t count) {
        vector::resize(count);
        for (FrameworkEventListener& listener : *this) listener.dynamicTypesProvider = &TypeProvider;
    }
    bool ReadContent(const JsonNode& node, FieldReader& reader) {
        const bool fits = FrameworkEventListener::ReadContent(node, reader, TypeProvider(), *this);
        resize(size());
        return fits;
    }
};

/// A question that designers wire: each listener answers yes or no. One that answers anything else is reported by the
/// name of its operation and spoils the answer.
struct RECORD FrameworkBoolEvent {
    std::vector<FrameworkEventListener> listeners;

    /// All answers; nothing when one was neither yes nor no. The listeners after that one are not asked.
    std::optional<std::vector<bool>> Invoke() const;
    // These two stop at the first answer that decides.
    bool CheckAnyTrue() const { return CheckAny(true); }
    bool CheckAnyFalse() const { return CheckAny(false); }
    // These two ask everyone. Without listeners both are true.
    bool CheckAllTrue() const { return CheckAll(true); }
    bool CheckAllFalse() const { return CheckAll(false); }

    bool ReadContent(const JsonNode& node, FieldReader& reader) {
        return FrameworkEventListener::ReadContent(node, reader, {}, listeners, &FilterBools);
    }
    /// Whether the operation answers yes or no.
    static bool FilterBools(const Method& method) { return method.result && method.result->kind == TypeKind::Boolean; }

private:
    bool CheckAny(bool wanted) const;
    bool CheckAll(bool wanted) const;
};

}  // namespace Framework::Core
