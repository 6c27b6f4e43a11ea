#pragma once

// For the generated tables only: turns members into entries of a type's table.

#include <new>
#include <optional>

#include "engine/core/Event.h"
#include "engine/core/ObjectFactory.h"
#include "engine/core/Ref.h"
#include "engine/core/Routine.h"
#include "engine/math/Quaternion.h"
#include "engine/math/Rect.h"
#include "engine/reflection/Flag.h"
#include "engine/reflection/Hook.h"
#include "engine/reflection/StoredMap.h"
#include "engine/reflection/Value.h"

namespace Engine {

/// Writes the table of one type. Generated for classes, records and enumerations.
template <class T>
void FillType(Type& type);

template <class T>
Type TypeHolder<T>::type(&FillType<T>);

/// Whether a value can be assigned. A list of what can't be copied only looks as if it could.
template <class T>
inline constexpr bool isAssignable = std::is_copy_assignable_v<T>;
template <class T>
inline constexpr bool isAssignable<std::vector<T>> = isAssignable<T>;

/// What can be done with any value.
template <class T>
void FillValue(Type& type) {
    type.size = sizeof(T);
    type.construct = [](void* value) { new (value) T(); };
    type.destroy = [](void* value) { static_cast<T*>(value)->~T(); };
    if constexpr (isAssignable<T>)
        type.copy = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
}

template <class T>
struct TypeHolder<std::vector<T>> {
    static void Fill(Type& type) {
        using List = std::vector<T>;
        type.kind = TypeKind::List;
        type.element = &TypeOf<T>();
        FillValue<List>(type);
        type.count = [](const void* list) { return static_cast<const List*>(list)->size(); };
        type.resize = [](void* list, size_t count) { static_cast<List*>(list)->resize(count); };
        type.at = [](void* list, size_t index) -> void* { return &(*static_cast<List*>(list))[index]; };
    }
    static inline Type type{&Fill};
};
/// A class that derives from a list is stored like that list.
template <class List>
requires requires {
    typename List::value_type;
} && std::is_base_of_v<std::vector<typename List::value_type>, List> &&
    (!std::is_same_v<std::vector<typename List::value_type>, List>)struct TypeHolder<List> {
    static void Fill(Type& type) {
        using Item = typename List::value_type;
        type.kind = TypeKind::List;
        type.element = &TypeOf<Item>();
        FillValue<List>(type);
        type.count = [](const void* list) { return static_cast<const List*>(list)->size(); };
        type.resize = [](void* list, size_t count) { static_cast<List*>(list)->resize(count); };
        type.at = [](void* list, size_t index) -> void* { return &(*static_cast<List*>(list))[index]; };
        if constexpr (requires(List & list, const JsonNode& node, FieldReader& reader) {
                          list.ReadContent(node, reader);
                      })
            type.readContent = [](void* list, const JsonNode& node, FieldReader& reader) {
                return static_cast<List*>(list)->ReadContent(node, reader);
            };
    }
    static inline Type type{&Fill};
};
/// A list of bool has no places that could be pointed at; such fields are lists of `Flag` instead.
template <>
struct TypeHolder<std::vector<bool>>;

template <class T>
struct TypeHolder<std::optional<T>> {
    static void Fill(Type& type) {
        using Optional = std::optional<T>;
        type.kind = TypeKind::Optional;
        type.element = &TypeOf<T>();
        FillValue<Optional>(type);
        type.count = [](const void* value) -> size_t { return static_cast<const Optional*>(value)->has_value(); };
        type.resize = [](void* value, size_t count) {
            auto& optional = *static_cast<Optional*>(value);
            if (!count)
                optional.reset();
            else if (!optional)
                optional.emplace();
        };
        type.at = [](void* value, size_t) -> void* { return &**static_cast<Optional*>(value); };
    }
    static inline Type type{&Fill};
};

template <class T>
struct TypeHolder<Ref<T>> {
    static void Fill(Type& type) {
        type.kind = TypeKind::Reference;
        type.element = &TypeOf<T>();
        FillValue<Ref<T>>(type);
        type.target = [](const void* reference) -> Object* {
            T* target = static_cast<const Ref<T>*>(reference)->Get();
            if constexpr (std::is_base_of_v<Object, T>)
                return target;
            else
                return dynamic_cast<Object*>(target);
        };
        type.instanceId = [](const void* reference) { return static_cast<const Ref<T>*>(reference)->GetInstanceId(); };
        type.pointAt = [](void* reference, Object* object) { *static_cast<Ref<T>*>(reference) = Cast<T>(object); };
        type.pointAtAbsent = [](void* reference, int32_t instanceId) {
            *static_cast<Ref<T>*>(reference) = Ref<T>::ToAbsent(instanceId);
        };
    }
    static inline Type type{&Fill};
};

/// Reaches private members: an explicit instantiation may name them, and the tag carries them out.
template <class Tag, auto Member>
struct Expose {
    friend constexpr auto MemberOf(Tag) { return Member; }
};

template <class T>
class TypeTable {
public:
    explicit TypeTable(Type& type) : _type(type) {}

    void SetName(std::string_view module, std::string_view fullName) {
        _type.module = module;
        _type.fullName = fullName;
    }
    void SetClass(bool isSealed) {
        _type.kind = TypeKind::Class;
        _type.isSealed = isSealed;
        _type.isAbstract = std::is_abstract_v<T>;
        _type.size = sizeof(T);
        if constexpr (!std::is_abstract_v<T> && std::is_default_constructible_v<T>)
            _type.create = &ObjectFactory::Make<T>;
    }
    void SetInterface() {
        _type.kind = TypeKind::Interface;
        _type.isAbstract = true;
    }
    void SetRecord() {
        _type.kind = TypeKind::Record;
        FillValue<T>(_type);
        if constexpr (requires(T & value) { value.OnBeforeSerialize(); })
            _type.beforeSerialize = [](void* value) { static_cast<T*>(value)->OnBeforeSerialize(); };
        if constexpr (requires(T & value) { value.OnAfterDeserialize(); })
            _type.afterDeserialize = [](void* value) { static_cast<T*>(value)->OnAfterDeserialize(); };
        if constexpr (requires(T & value) { value.Parse(std::string_view()); })
            _type.parse = [](void* value, std::string_view text) { return static_cast<T*>(value)->Parse(text); };
        if constexpr (requires(T & value, const JsonNode& node, FieldReader& reader) {
                          value.ReadContent(node, reader);
                      })
            _type.readContent = [](void* value, const JsonNode& node, FieldReader& reader) {
                return static_cast<T*>(value)->ReadContent(node, reader);
            };
    }
    void SetEnumeration() {
        _type.kind = TypeKind::Enumeration;
        FillValue<T>(_type);
    }
    void AddEnumerator(std::string_view name, T value) {
        _type.enumerators.push_back({name, static_cast<int64_t>(value)});
    }
    template <class Base>
    void SetBase() {
        _type.base = &TypeOf<Base>();
    }
    template <class Base>
    void AddInterface() {
        _type.interfaces.push_back(&TypeOf<Base>());
    }
    void SetHooks(uint32_t hooks) { _type.hooks = hooks; }

    template <class Member, class Owner>
    void AddField(std::string_view name, Member Owner::*member, uint8_t use) {
        // The member's distance from the start of any object of the class.
        alignas(T) static char place[sizeof(T)];
        const auto* owner = reinterpret_cast<const T*>(place);
        const auto offset = reinterpret_cast<const char*>(&(owner->*member)) - place;
        _type.fields.push_back({name, &TypeOf<Member>(), use, static_cast<uint32_t>(offset)});
    }
    template <auto Getter, auto Setter>
    void AddProperty(std::string_view name, uint8_t use) {
        // A getter that answers a pointer to an object counts as a reference to it.
        using Answer = std::decay_t<decltype((std::declval<const T&>().*Getter)())>;
        using Target = std::remove_pointer_t<Answer>;
        constexpr bool isPointer = std::is_pointer_v<Answer> && !std::is_same_v<Answer, const Type*>;
        using Result = std::conditional_t<isPointer, Ref<Target>, Answer>;
        Field field{name, &TypeOf<Result>(), use};
        field.read = [](const void* owner, void* value) {
            *static_cast<Result*>(value) = (static_cast<const T*>(owner)->*Getter)();
        };
        field.write = [](void* owner, const void* value) {
            if constexpr (isPointer)
                (static_cast<T*>(owner)->*Setter)(static_cast<const Result*>(value)->Get());
            else
                (static_cast<T*>(owner)->*Setter)(*static_cast<const Result*>(value));
        };
        field.transfer = [](void* to, const void* from) {
            (static_cast<T*>(to)->*Setter)((static_cast<const T*>(from)->*Getter)());
        };
        _type.fields.push_back(field);
    }
    template <auto Operation>
    void AddOperation(std::string_view name, bool isPublic) {
        AddOperation<Operation>(name, isPublic, Operation);
    }
    template <auto Member>
    void AddEvent(std::string_view name) {
        AddEvent<Member>(name, static_cast<std::remove_reference_t<decltype(std::declval<T&>().*Member)>*>(nullptr));
    }

private:
    template <class Argument>
    static const Type* ParameterType() {
        using Plain = std::decay_t<Argument>;
        if constexpr (std::is_pointer_v<Plain>)
            return &TypeOf<std::remove_cv_t<std::remove_pointer_t<Plain>>>();
        else if constexpr (IsReference<Plain>::value)
            return &TypeOf<typename IsReference<Plain>::Target>();
        else
            return &TypeOf<Plain>();
    }
    template <class Argument>
    static std::decay_t<Argument> Convert(const Value& value) {
        if constexpr (std::is_same_v<std::decay_t<Argument>, Value>)
            return value;
        else
            return value.As<std::decay_t<Argument>>();
    }

    template <class Result, class... Arguments>
    void Describe(Method& method) {
        method.parameters = {ParameterType<Arguments>()...};
        if constexpr (std::is_void_v<Result> || std::is_same_v<Result, Routine>)
            method.result = nullptr;
        else
            method.result = ParameterType<Result>();
    }
    template <class Result, class Call, class... Arguments, size_t... I>
    static Value CallWith(const Call& call, const Value* values, std::index_sequence<I...>) {
        if constexpr (std::is_void_v<Result>) {
            call(Convert<Arguments>(values[I])...);
            return {};
        } else {
            return Value(call(Convert<Arguments>(values[I])...));
        }
    }
    template <auto Operation, class Owner, class Result, class... Arguments>
    void AddOperation(std::string_view name, bool isPublic, Result (Owner::*)(Arguments...)) {
        Method method{name, {}, nullptr, isPublic, false, nullptr};
        Describe<Result, Arguments...>(method);
        if constexpr (std::is_same_v<Result, Routine>) {
            static_assert(sizeof...(Arguments) == 0, "A routine that is started by name takes nothing");
            method.routine = [](void* owner) { return (static_cast<T*>(owner)->*Operation)(); };
        } else {
            method.call = [](void* owner, const Value* values) {
                auto call = [=](auto&&... a) -> Result { return (static_cast<T*>(owner)->*Operation)(a...); };
                return CallWith<Result, decltype(call), Arguments...>(call, values,
                                                                      std::index_sequence_for<Arguments...>());
            };
            if constexpr (std::is_void_v<Result> && sizeof...(Arguments) == 0)
                method.operation = reinterpret_cast<void (Object::*)()>(static_cast<void (T::*)()>(Operation));
        }
        _type.methods.push_back(std::move(method));
    }
    template <auto Operation, class Owner, class Result, class... Arguments>
    void AddOperation(std::string_view name, bool isPublic, Result (Owner::*)(Arguments...) const) {
        Method method{name, {}, nullptr, isPublic, false, nullptr};
        Describe<Result, Arguments...>(method);
        method.call = [](void* owner, const Value* values) {
            auto call = [=](auto&&... a) -> Result { return (static_cast<const T*>(owner)->*Operation)(a...); };
            return CallWith<Result, decltype(call), Arguments...>(call, values,
                                                                  std::index_sequence_for<Arguments...>());
        };
        _type.methods.push_back(std::move(method));
    }
    template <auto Operation, class Result, class... Arguments>
    void AddOperation(std::string_view name, bool isPublic, Result (*)(Arguments...)) {
        Method method{name, {}, nullptr, isPublic, true, nullptr};
        Describe<Result, Arguments...>(method);
        method.call = [](void*, const Value* values) {
            return CallWith<Result, decltype(Operation), Arguments...>(Operation, values,
                                                                       std::index_sequence_for<Arguments...>());
        };
        _type.methods.push_back(std::move(method));
    }

    // An event may carry what no value can hold, such as a record of a touch: whoever listens by name gets none for it.
    template <class Argument>
    static constexpr bool isObject = std::is_base_of_v<Object, std::remove_pointer_t<std::decay_t<Argument>>>;
    template <class Argument>
    static const Type* EventArgumentType() {
        if constexpr (isObject<Argument> || Value::canHold<std::decay_t<Argument>>)
            return ParameterType<Argument>();
        else
            return &TypeOf<Value>();
    }
    template <class Argument>
    static Value ToValue(const Argument& argument) {
        if constexpr (std::is_pointer_v<Argument> && isObject<Argument>)
            return const_cast<std::remove_const_t<std::remove_pointer_t<Argument>>*>(argument);
        else if constexpr (isObject<Argument>)
            return const_cast<Argument*>(&argument);
        else if constexpr (Value::canHold<Argument>)
            return argument;
        else if constexpr (std::is_pointer_v<Argument> && std::is_polymorphic_v<std::remove_pointer_t<Argument>>)
            return const_cast<Object*>(dynamic_cast<const Object*>(argument));
        else
            return {};
    }

    template <auto Member, class... Arguments>
    void AddEvent(std::string_view name, Callback<void(Arguments...)>*) {
        EventMember event{name, {EventArgumentType<Arguments>()...}, nullptr, nullptr};
        event.add = [](void* owner, const Object* listener, std::function<void(std::span<const Value>)> handler) {
            (static_cast<T*>(owner)->*Member).Add(listener, [handler = std::move(handler)](Arguments... arguments) {
                const std::array<Value, sizeof...(Arguments)> values{ToValue(arguments)...};
                handler(values);
            });
        };
        event.remove = [](void* owner, const Object* listener) {
            (static_cast<T*>(owner)->*Member).RemoveLastOf(listener);
        };
        _type.events.push_back(std::move(event));
    }

    Type& _type;
};

/// Reads an object of content whose members are all of one kind. `add` makes the place for each, by its key.
bool ReadMembers(const JsonNode& node, FieldReader& reader, const Type& kind,
                 const std::function<void*(std::string_view key)>& add);

/// A record of two lists. It has no name of its own. With texts as keys, content writes it as an object.
template <class Key, class Item>
struct TypeHolder<StoredMap<Key, Item>> {
    static void Fill(Type& type) {
        using Map = StoredMap<Key, Item>;
        TypeTable<Map> table(type);
        table.SetRecord();
        constexpr uint8_t use = Field::Public | Field::Designed | Field::Saved;
        table.AddField("m_keys", &Map::m_keys, use);
        table.AddField("m_values", &Map::m_values, use);
        if constexpr (std::is_same_v<Key, std::string>)
            type.readContent = [](void* map, const JsonNode& node, FieldReader& reader) {
                return ReadMembers(node, reader, TypeOf<Item>(), [map](std::string_view key) -> void* {
                    return &(*static_cast<Map*>(map))[std::string(key)];
                });
            };
    }
    static inline Type type{&Fill};
};

}  // namespace Engine
