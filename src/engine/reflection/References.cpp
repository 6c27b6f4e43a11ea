/*
 * Visits the objects that the stored fields of an owner refer to. ForEach goes through the fields
 * and VisitValue through what each one holds; they call each other for nested records.
 * MayLeadThere rules out fields by type and keeps its answers for later owners. The objects found
 * are not searched in turn, so circles among them do no harm.
 */
#include "engine/reflection/References.h"

#include "engine/reflection/Temporary.h"

namespace Engine {

static bool IsStored(const Field& field) { return field.use & (Field::Designed | Field::Saved); }

bool References::MayLeadThere(const Type& type) {
    if (type.kind == TypeKind::Reference)
        return type.element->kind == TypeKind::Interface || type.element->Is(_wanted) || _wanted.Is(*type.element);
    if (type.kind == TypeKind::List || type.kind == TypeKind::Optional) return MayLeadThere(*type.element);
    if (type.kind != TypeKind::Record && type.kind != TypeKind::Class) return false;
    const auto [known, isNew] = _known.emplace(&type, true);  // for records that hold others of their kind
    if (!isNew) return known->second;
    bool mayLeadThere = false;
    type.ForEachField(
        [&](const Field& field) { mayLeadThere = mayLeadThere || (IsStored(field) && MayLeadThere(*field.type)); });
    // Looked up anew because the calls above may have added types, which can invalidate the
    // iterator.
    return _known[&type] = mayLeadThere;
}

void References::ForEach(const Type& type, void* owner, const std::function<void(Object&)>& visit) {
    if (!MayLeadThere(type)) return;
    type.ForEachField([&](const Field& field) {
        if (!IsStored(field) || !MayLeadThere(*field.type)) return;
        if (!field.IsProperty()) return VisitValue(*field.type, field.At(owner), visit);
        const Temporary value(*field.type);
        field.read(owner, value.Get());
        VisitValue(*field.type, value.Get(), visit);
    });
}

void References::VisitValue(const Type& type, void* value, const std::function<void(Object&)>& visit) {
    // A field of a base class or an interface may hold other objects too, so the visitor has to
    // check the class itself.
    if (type.kind == TypeKind::Reference) {
        if (Object* target = type.target(value)) visit(*target);
    } else if (type.kind == TypeKind::Record) {
        ForEach(type, value, visit);
    } else {
        // Only lists and optionals get here, since MayLeadThere has turned away the plain kinds.
        for (size_t i = 0; i < type.count(value); ++i) VisitValue(*type.element, type.at(value, i), visit);
    }
}

}  // namespace Engine
