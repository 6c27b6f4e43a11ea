/*
 * Copies the stored fields of a value into another of the same type, and lets references to copied
 * objects point to their counterparts. The first request for a type turns its fields into a flat
 * list of steps, which is kept and replayed by each later Copy. Simple fields become runs of
 * bytes, while records, lists and references that need care go through CopyDeep, which comes back
 * to FieldCopier::Of for nested records. Properties run last, through their own read and write
 * functions.
 */
#include "engine/reflection/FieldCopier.h"

#include <memory>

#include "engine/reflection/Temporary.h"

namespace Engine {
namespace {

// Decides what may be copied as raw bytes. It leans on the order of TypeKind: a kind placed before
// Reference counts as plain unless it is named here.
bool IsPlain(const Type& type) { return type.kind != TypeKind::String && (type.kind < TypeKind::Reference); }

/// Whether the value can be assigned as it is: no references that may have to point elsewhere, and no records, which
/// may hold fields that are not stored.
bool IsWhole(const Type& type) {
    return type.kind < TypeKind::Reference || (type.kind == TypeKind::List && IsWhole(*type.element));
}

void CopyDeep(const Type& type, void* to, const void* from, const Counterparts& counterparts) {
    switch (type.kind) {
        case TypeKind::Reference: {
            type.copy(to, from);
            Object* target = type.target(from);
            Object* counterpart = target ? counterparts.Find(target) : nullptr;
            // The copy above already holds the original target, so only a different counterpart
            // needs a change. An empty reference stays empty.
            if (counterpart != target) type.pointAt(to, counterpart);
            return;
        }
        case TypeKind::Record:
            // The source gets ready before its fields are read, hence the cast, and the copy is
            // told only once all its fields are in place.
            if (type.beforeSerialize) type.beforeSerialize(const_cast<void*>(from));
            FieldCopier::Of(type).Copy(to, from, counterparts);
            if (type.afterDeserialize) type.afterDeserialize(to);
            return;
        case TypeKind::Optional:
        case TypeKind::List: {
            if (IsWhole(*type.element)) return type.copy(to, from);
            const size_t count = type.count(from);
            // Emptied first, so that no old element lives on with values in fields that the copy
            // doesn't touch.
            type.resize(to, 0);
            type.resize(to, count);
            for (size_t i = 0; i < count; ++i)
                CopyDeep(*type.element, type.at(to, i), type.at(const_cast<void*>(from), i), counterparts);
            return;
        }
        default:
            return type.copy(to, from);
    }
}

}  // namespace

const FieldCopier& FieldCopier::Of(const Type& type) {
    // Objects are copied on the main thread only.
    static std::vector<std::unique_ptr<FieldCopier>> copiers;
    const size_t key = type.key;
    if (key >= copiers.size()) copiers.resize(key + 1);
    if (!copiers[key]) {
        std::unique_ptr<FieldCopier> copier(new FieldCopier(type));
        copiers[key] = std::move(copier);
    }
    // Each copier has its own allocation, so this reference holds when the table grows. That
    // matters, as a running Copy can ask for the copier of a nested type.
    return *copiers[key];
}

FieldCopier::FieldCopier(const Type& type) {
    AddFields(type, 0);
    // Setters come last: they may look at the plain fields. Those of a base class come before those that refine them.
    const auto setters = std::stable_partition(_steps.begin(), _steps.end(),
                                               [](const Step& step) { return step.kind < Step::Property; });
    auto getDepth = [&type](const Step& step) {
        int depth = 0;
        for (const Type* owner = &type; owner; owner = owner->base, ++depth)
            for (const Field& field : owner->fields)
                if (&field == step.field) return depth;
        // Properties inside nested records aren't among the fields of the class or its bases, so
        // they rank with the class's own.
        return 0;
    };
    // The greatest depth is the farthest base. Being stable, the sort keeps the order of setters
    // within one class.
    std::stable_sort(setters, _steps.end(), [&](const Step& a, const Step& b) { return getDepth(a) > getDepth(b); });
}

void FieldCopier::AddFields(const Type& type, uint32_t offset) {
    type.ForEachField([&](const Field& field) {
        if (!(field.use & (Field::Designed | Field::Saved))) return;
        const Type& value = *field.type;
        const uint32_t place = offset + field.offset;
        if (field.IsProperty()) {
            // Takes the offset of the owner and not the field's place, because the accessors work
            // on the whole object or record.
            _steps.push_back({IsWhole(value) ? Step::Property : Step::DeepProperty, offset, 0, &value, &field});
        } else if (value.kind == TypeKind::Record && !value.beforeSerialize && !value.afterDeserialize) {
            // A record without hooks dissolves into its fields, which can then merge with their
            // neighbours. One with hooks stays a single step, so that CopyDeep can call them.
            AddFields(value, place);
        } else if (!IsPlain(value)) {
            _steps.push_back({IsWhole(value) ? Step::Whole : Step::Deep, place, 0, &value, &field});
        } else if (!_steps.empty() && _steps.back().kind == Step::Bytes &&
                   _steps.back().offset + _steps.back().size == place) {
            // Fields of 4 bytes at 8, 12 and 16 become one step of 12 bytes at 8. A gap, or a
            // skipped field between them, starts a new step.
            _steps.back().size += value.size;
        } else {
            _steps.push_back({Step::Bytes, place, value.size, &value, &field});
        }
    });
}

// Both sides must be of the type that the copier was made for, as the offsets are used unchecked.
// Fields without a step keep what the target had.
void FieldCopier::Copy(void* to, const void* from, const Counterparts& counterparts) const {
    for (const Step& step : _steps) {
        char* target = static_cast<char*>(to) + step.offset;
        const char* source = static_cast<const char*>(from) + step.offset;
        switch (step.kind) {
            case Step::Bytes:
                std::memcpy(target, source, step.size);
                break;
            case Step::Whole:
                step.type->copy(target, source);
                break;
            case Step::Deep:
                CopyDeep(*step.type, target, source, counterparts);
                break;
            case Step::Property:
                step.field->transfer(target, source);
                break;
            case Step::DeepProperty: {
                // The value can be reached only through its accessors, so it is read into one
                // temporary, copied with its references redirected into a second, and handed to
                // the setter from there.
                const Temporary read(*step.type), written(*step.type);
                step.field->read(source, read.Get());
                CopyDeep(*step.type, written.Get(), read.Get(), counterparts);
                step.field->write(target, written.Get());
                break;
            }
        }
    }
}

}  // namespace Engine
