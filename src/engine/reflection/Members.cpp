/*
 * Reads and writes members of objects by way of Value, a common form for many types. LoadValue and
 * Store translate between a Value and a place in memory; they handle references and enumerations
 * themselves and leave the plain kinds to VisitPlain. A property has no place of its own, so
 * ReadField, CountElements and WriteField put a Temporary in between and go through its read or
 * write function. CopyPublicFields does without Values and copies directly.
 */
#include "engine/reflection/Members.h"

#include "engine/math/Quaternion.h"
#include "engine/math/Rect.h"
#include "engine/reflection/Call.h"
#include "engine/reflection/Temporary.h"

namespace Engine {
namespace {

/// Calls `visit` with a pointer to the value as what it is. False for kinds that a `Value` does not hold.
template <class Visit>
bool VisitPlain(TypeKind kind, void* value, const Visit& visit) {
    // The pointer's type tells the visitor what it deals with, so one generic lambda serves all
    // cases. The comma runs the visitor first and then yields true.
    switch (kind) {
        case TypeKind::Boolean:
            return visit(static_cast<bool*>(value)), true;
        case TypeKind::Byte:
            return visit(static_cast<uint8_t*>(value)), true;
        case TypeKind::SByte:
            return visit(static_cast<int8_t*>(value)), true;
        case TypeKind::Char:
        case TypeKind::UInt16:
            return visit(static_cast<uint16_t*>(value)), true;
        case TypeKind::Int16:
            return visit(static_cast<int16_t*>(value)), true;
        case TypeKind::Int32:
            return visit(static_cast<int32_t*>(value)), true;
        case TypeKind::UInt32:
            return visit(static_cast<uint32_t*>(value)), true;
        case TypeKind::Int64:
            return visit(static_cast<int64_t*>(value)), true;
        case TypeKind::UInt64:
            return visit(static_cast<uint64_t*>(value)), true;
        case TypeKind::Single:
            return visit(static_cast<float*>(value)), true;
        case TypeKind::Double:
            return visit(static_cast<double*>(value)), true;
        case TypeKind::String:
            return visit(static_cast<std::string*>(value)), true;
        case TypeKind::Vector2:
            return visit(static_cast<Vector2*>(value)), true;
        case TypeKind::Vector3:
            return visit(static_cast<Vector3*>(value)), true;
        case TypeKind::Vector4:
            return visit(static_cast<Vector4*>(value)), true;
        case TypeKind::Color:
            return visit(static_cast<Color*>(value)), true;
        case TypeKind::Type:
            return visit(static_cast<const Type**>(value)), true;
        default:
            return false;
    }
}

// Puts a value into a place if the type takes it. On false the place is unchanged.
bool Store(const Type& type, void* place, const Value& value) {
    if (type.kind == TypeKind::Reference) {
        Object* target = value.GetObject();
        // An object has to be of the reference's class or derived from it. Without an object, only
        // no value at all or an empty reference clears the place; a number, say, is refused.
        if (target ? !target->GetType().Is(*type.element) : !value.IsNone() && !value.Holds<Ref<Object>>())
            return false;
        type.pointAt(place, target);
        return true;
    }
    const Type* given = value.GetType();
    if (!given || !Accepts(type, *given)) return false;
    if (type.kind == TypeKind::Enumeration) {
        const int64_t number = value.As<int64_t>();
        // Copies only as many low bytes as the enumeration has, so its neighbours in memory stay
        // untouched.
        std::memcpy(place, &number, type.size);
        return true;
    }
    return VisitPlain(type.kind, place, [&](auto* held) { *held = value.As<std::decay_t<decltype(*held)>>(); });
}

}  // namespace

Value LoadValue(const Type& type, const void* place) {
    if (type.kind == TypeKind::Reference) return type.target(place);
    if (type.kind == TypeKind::Enumeration) {
        int64_t number = 0;
        std::memcpy(&number, place, type.size);  // the low bytes come first
        // Four bytes are taken as signed: FFFFFFFF gives -1, not 4294967295.
        return Value::Enumeration{&type, type.size == 4 ? static_cast<int32_t>(number) : number};
    }
    // Stays without a value if VisitPlain does not know the kind, as with lists and records.
    Value value;
    // The const is cast away only because VisitPlain also serves Store; this visitor does nothing
    // but read.
    VisitPlain(type.kind, const_cast<void*>(place), [&](auto* held) {
        using Held = std::decay_t<decltype(*held)>;
        // Small numbers travel as the next kind that can carry them.
        if constexpr (std::is_integral_v<Held> && sizeof(Held) < 4 && !std::is_same_v<Held, bool> &&
                      !std::is_same_v<Held, uint8_t>)
            value = static_cast<int32_t>(*held);
        else if constexpr (std::is_same_v<Held, uint32_t> || std::is_same_v<Held, uint64_t>)
            value = static_cast<int64_t>(*held);
        else
            value = *held;
    });
    return value;
}

const Field* FindPublicField(const Type& type, std::string_view name) {
    const Field* field = type.FindField(name);
    // A field that is there but not public looks to the caller like one that is missing.
    return field && field->use & Field::Public ? field : nullptr;
}

Value ReadField(const Field& field, const Object& owner) {
    if (!field.IsProperty()) return LoadValue(*field.type, field.At(&owner));
    const Temporary value(*field.type);
    field.read(&owner, value.Get());
    // The Value is made while the Temporary still exists; it ends with this function.
    return LoadValue(*field.type, value.Get());
}

std::optional<size_t> CountElements(const Field& field, const Object& owner) {
    // Nothing is not the same as 0, which stands for an empty list.
    if (field.type->kind != TypeKind::List) return {};
    if (!field.IsProperty()) return field.type->count(field.At(&owner));
    const Temporary value(*field.type);
    field.read(&owner, value.Get());
    return field.type->count(value.Get());
}

bool WriteField(const Field& field, Object& owner, const Value& value) {
    if (!field.IsProperty()) return Store(*field.type, field.At(&owner), value);
    // The value is converted outside the object first, so a refused one never reaches the
    // property's write function.
    const Temporary changed(*field.type);
    if (!Store(*field.type, changed.Get(), value)) return false;
    field.write(&owner, changed.Get());
    return true;
}

void CopyPublicFields(const Object& from, Object& to) {
    from.GetType().ForEachField([&](const Field& field) {
        // Offsets hold for one class only. If the classes differ, even as base and derived, each
        // field is passed over and nothing is copied.
        if (!(field.use & Field::Public) || &from.GetType() != &to.GetType()) return;
        // A transfer function takes precedence. Without one, a property is skipped, as is a field
        // whose type has no copy.
        if (field.transfer)
            field.transfer(&to, &from);
        else if (!field.IsProperty() && field.type->copy)
            field.type->copy(field.At(&to), field.At(&from));
    });
}

const EventMember* FindEvent(const Type& type, std::string_view name) {
    // Begins at the class itself, so its own event hides one of the same name in a base.
    for (const Type* t = &type; t; t = t->base)
        for (const EventMember& event : t->events)
            if (event.name == name) return &event;
    return nullptr;
}

}  // namespace Engine
