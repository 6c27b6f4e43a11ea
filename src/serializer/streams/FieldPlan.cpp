/*
 * Saves and loads values of reflected types by following plans, each a list of steps prepared once
 * per type. A step flattens a field's type into a kind, a size and flags for list and optional, so
 * that writing and reading can branch on these alone. Records inside records are handled by
 * recursion through the inner type's plan, whereas objects are left to the trees and appear in the
 * stream as identifiers. The writing and reading halves mirror each other and have to be changed
 * together. Loading matches fields by identifier, so it copes with fields that are missing,
 * unknown or reordered.
 */
#include "serializer/streams/FieldPlan.h"

#include <algorithm>
#include <unordered_map>

#include "serializer/streams/DeserializationTree.h"
#include "serializer/streams/SerializationMappings.h"
#include "serializer/streams/SerializationTree.h"

namespace FastSerializer {
namespace {

using Engine::Field;
using Engine::Type;
using Engine::TypeKind;

// The map is never destroyed, so plans can be used even while static objects are torn down at
// exit. Steps hold plain pointers to other plans, so an entry must not be removed from here.
std::unordered_map<const Type*, std::unique_ptr<FieldPlan>>& GetPlans() {
    static auto& plans = *new std::unordered_map<const Type*, std::unique_ptr<FieldPlan>>;
    return plans;
}

bool CanBeSaved(const Type& type) {
    switch (type.kind) {
        // A step has room for one list level, so a list directly inside a list is refused.
        case TypeKind::List:
            return type.element->kind != TypeKind::List && CanBeSaved(*type.element);
        case TypeKind::Optional:
            return CanBeSaved(*type.element);
        case TypeKind::Record: {
            // A record that only scenes know of (a gradient) has nothing to save.
            bool any = FieldPlan::Get(type).write != nullptr;
            // Looks only for the mark and not into the field's own type. A record with a custom
            // writing routine counts even if no field is marked.
            type.ForEachField([&](const Field& field) { any = any || (field.use & Field::Saved); });
            return any;
        }
        case TypeKind::None:
        case TypeKind::Type:
            return false;
        default:
            return true;
    }
}

/// Counts records that lie inside each other. A damaged file must not use up the stack with them.
class Nesting {
public:
    // Throws before it counts, because the destructor does not run for an object whose constructor
    // failed; the count stays balanced.
    Nesting() {
        if (_depth >= kDeepest) throw std::out_of_range("Saved records lie too deep inside each other");
        ++_depth;
    }
    ~Nesting() { --_depth; }

private:
    // The 2000th record inside the others is still read, and the next one throws.
    static constexpr int kDeepest = 2000;
    // One count for all reads, so those that start inside other reads add up.
    static inline int _depth = 0;
};

// The cast checks nothing: the step's kind has to vouch for `T`.
template <class T>
T& As(void* field) {
    return *static_cast<T*>(field);
}

}  // namespace

// May hand out a plan that is still being built, when a type leads back to itself. Code that runs
// during a build, such as `MakeStep`, should keep the address and not rely on the steps yet.
const FieldPlan& FieldPlan::Get(const Type& type) {
    auto& plan = GetPlans()[&type];
    if (!plan) {
        // Entered before it is complete: a record may hold a list of its own kind.
        plan = std::make_unique<FieldPlan>();
        // Building may add more plans to the map. This one lies on the heap and keeps its address
        // whatever the map does.
        FieldPlan& fresh = *plan;
        fresh.type = &type;
        fresh.Build();
        return fresh;
    }
    return *plan;
}

// Call this before a plan is built for a type that contains this one: a record with no marked
// field is left out of the container's steps unless its writing routine is already known.
void FieldPlan::SetRoutines(const Type& type, WriteRecord write, ReadRecord read) {
    FieldPlan& plan = const_cast<FieldPlan&>(Get(type));
    plan.write = write;
    plan.read = read;
}

void FieldPlan::Build() {
    // A default-built instance is kept with the plan; types without a construct hook get none.
    if (type->construct) {
        _fresh = std::make_unique<char[]>(type->size);
        type->construct(_fresh.get());
    }
    // A step reaches its field by the offset in the record, so properties get none. The order
    // found here is also the order of writing.
    type->ForEachField([&](const Field& field) {
        if (!(field.use & Field::Saved) || field.IsProperty() || !CanBeSaved(*field.type)) return;
        steps.push_back(MakeStep(field.identifier, field.offset, *field.type));
    });
}

// Peels off a list and then an optional. For a list of optional records the kind is `Record`, the
// size is that of the record, both flags are set, and `type` remains the list, through which
// elements are counted and reached.
FieldPlan::Step FieldPlan::MakeStep(int32_t identifier, uint32_t offset, const Type& type) {
    const bool isList = type.kind == TypeKind::List;
    const Type& found = isList ? *type.element : type;
    const bool isOptional = found.kind == TypeKind::Optional;
    const Type& value = isOptional ? *found.element : found;
    Step step{identifier, offset, value.kind, isList, isOptional, value.size, &type, nullptr, nullptr};
    if (value.kind == TypeKind::Record) step.record = &Get(value);
    // An object behind a reference to a sealed class can be of no other class, so its serializer
    // is looked up once here and not for each object.
    if (value.kind == TypeKind::Reference && value.element->isSealed)
        step.entry = SerializationMappings::GetObjectSerializer(*value.element);
    return step;
}

// Writing -----------------------------------------------------------------------------------------------------------

void FieldPlan::Write(void* value, SerializationTree& tree) const {
    // A custom routine replaces everything, including the `beforeSerialize` hook.
    if (write) return write(value, tree);
    // The hook may change the record, so it must run before the first step looks at a field.
    if (type->beforeSerialize) type->beforeSerialize(value);
    for (const Step& step : steps) WriteStep(step, static_cast<char*>(value) + step.offset, tree);
}

void FieldPlan::WriteStep(const Step& step, void* field, SerializationTree& tree) {
    SerializationWriter& writer = tree.writer;
    if (!step.isList) {
        switch (step.kind) {
            case TypeKind::String:
                return writer.WriteStringField(step.identifier, As<std::string>(field));
            case TypeKind::Color:
                return writer.WriteColorField(step.identifier, As<Engine::Color>(field));
            case TypeKind::Enumeration: {
                // Cleared first, since a narrower enumeration fills only some of the bytes. A
                // single enumeration takes four bytes in the stream, whereas those in a list keep
                // their own size.
                int32_t number = 0;
                std::memcpy(&number, field, std::min<uint32_t>(step.size, 4));
                return writer.WriteIntField(step.identifier, number);
            }
            case TypeKind::Reference:
                // An empty reference leaves no trace, not even its identifier, so loading does not
                // touch the field.
                if (step.type->instanceId(field))
                    writer.WriteIntField(step.identifier, tree.AddReference(*step.type, field, step.entry));
                return;
            case TypeKind::Record: {
                if (step.isOptional) {
                    // Null is written explicitly: it makes loading clear the optional, while a
                    // field missing from the record would be left alone.
                    if (!step.type->count(field)) return writer.WriteNullField(step.identifier);
                    field = step.type->at(field, 0);
                }
                const int32_t start = writer.BeginObject();
                step.record->Write(field, tree);
                return writer.EndObject(step.identifier, start);
            }
            default:
                return writer.WriteUnsafeField(step.identifier, field, step.size);
        }
    }
    const Type& list = *step.type;
    const size_t count = list.count(field);
    if (step.kind == TypeKind::String) {
        writer.WriteStringListField(step.identifier, As<std::vector<std::string>>(field));
    } else if (step.kind == TypeKind::Reference) {
        // The length stands for the count: three references take 12 bytes, and reading gets the 3
        // back from that. Empty elements are written as well, so that the others keep their
        // places.
        writer.WriteHashAndLength(step.identifier, static_cast<int32_t>(4 * count));
        for (size_t i = 0; i < count; ++i)
            writer.WriteInt(tree.AddReference(*list.element, list.at(field, i), step.entry));
    } else if (step.kind == TypeKind::Record) {
        // A list of records is stored as its count, then the length and fields of each element.
        // Two optional elements of which the second is empty give 2, a length, the fields of the
        // first, and -1.
        const int32_t start = writer.BeginObject();
        writer.WriteInt(static_cast<int32_t>(count));
        for (size_t i = 0; i < count; ++i) {
            void* record = list.at(field, i);
            if (step.isOptional) {
                if (!list.element->count(record)) {
                    // Takes the place of the length, so no fields may follow it.
                    writer.WriteInt(-1);
                    continue;
                }
                record = list.element->at(record, 0);
            }
            const int32_t element = writer.BeginLengthTracker();
            step.record->Write(record, tree);
            writer.EndLengthTracker(element);
        }
        writer.EndObject(step.identifier, start);
    } else {
        // The elements lie in one block, so the address of the first is enough. An empty list has
        // no first element to ask for.
        writer.WriteUnsafeListField(step.identifier, count ? list.at(field, 0) : nullptr, count, step.size);
    }
}

// Reading -----------------------------------------------------------------------------------------------------------

void FieldPlan::Read(void* value, DeserializationTree& tree, int32_t end,
                     const std::function<void(int32_t)>& meetUnknown) const {
    // A custom routine gets `end` and must stop there itself. Neither the depth count nor the
    // `afterDeserialize` hook below applies to it.
    if (read) return read(value, tree, end);
    const Nesting nesting;
    SerializationReader& reader = tree.reader;
    size_t expected = 0;  // records mostly come in the order of the steps
    while (reader.InObject(end)) {
        const int32_t identifier = reader.ReadInt();
        // Searches onward from the step after the last match, then from the start. With steps 10,
        // 20, 30, 40 and a record holding 20, 40, 10, the first is found at index 1, the second at
        // 3 going forward, and the third only in the second pass, at 0.
        size_t found = expected;
        while (found < steps.size() && steps[found].identifier != identifier) ++found;
        if (found == steps.size())
            for (found = 0; found < expected && steps[found].identifier != identifier;) ++found;
        // If both passes fail, `found` equals `expected`, which may be one past the last step or a
        // step with another identifier; hence both tests.
        if (found < steps.size() && steps[found].identifier == identifier) {
            ReadStep(steps[found], static_cast<char*>(value) + steps[found].offset, tree);
            expected = found + 1;
        } else {
            // The callback must leave the reader where it stands, as the field is skipped from
            // there afterwards.
            if (meetUnknown) meetUnknown(identifier);
            reader.IgnoreField();
        }
    }
    // Runs once the fields are in, also for a record that had none.
    if (type->afterDeserialize) type->afterDeserialize(value);
}

// Stores a number only if the type can have it, and otherwise leaves the field as it was, so the
// caller decides the outcome by what it put there first. A type without enumerators takes any
// number.
void FieldPlan::SetEnumeration(const Type& type, void* field, int32_t number) {
    int64_t all = 0;
    bool isKnown = type.enumerators.empty(), areFlags = true;
    for (const Engine::Enumerator& known : type.enumerators) {
        isKnown = isKnown || known.value == number;
        // Holds for 0 and for single bits. With 1, 2 and 4, `all` becomes 7, so 5 is accepted as a
        // combination and 8 is refused. With 0, 1 and 2 it becomes 3, and the number 3 is refused.
        areFlags = areFlags && (known.value & (known.value - 1)) == 0;
        all |= known.value;
    }
    // 0, 1 and 2 are no flags but plain numbers.
    if (!isKnown && areFlags && all > 3) isKnown = (number & ~all) == 0;
    if (isKnown) std::memcpy(field, &number, std::min<uint32_t>(type.size, 4));
}

// Expects the identifier to have been read already and consumes the rest of the field.
void FieldPlan::ReadStep(const Step& step, void* field, DeserializationTree& tree) {
    SerializationReader& reader = tree.reader;
    const Type& type = *step.type;
    if (!step.isList) {
        switch (step.kind) {
            case TypeKind::String:
                As<std::string>(field) = reader.ReadStringField();
                return;
            case TypeKind::Boolean:
                As<bool>(field) = reader.ReadBoolField();
                return;
            case TypeKind::Color:
                As<Engine::Color>(field) = reader.ReadColorField();
                return;
            case TypeKind::Enumeration:
                return SetEnumeration(type, field, reader.ReadIntField());
            case TypeKind::Reference:
                tree.PointAt(type, field, reader.ReadIntField());
                return;
            case TypeKind::Record: {
                bool hasValue = false;
                const int32_t recordEnd = reader.BeginField(hasValue);
                if (step.isOptional) {
                    // Emptied first, so that a value already there is dropped and the new one
                    // starts afresh instead of being merged with it.
                    type.resize(field, 0);
                    type.resize(field, hasValue);
                    if (hasValue) step.record->Read(type.at(field, 0), tree, recordEnd);
                    return;
                }
                // Fields that the saved record lacks must come out as defaults and not keep what
                // was there before. A null field leaves just this fresh state.
                if (type.copy) type.copy(field, step.record->GetFresh());
                if (hasValue) step.record->Read(field, tree, recordEnd);
                return;
            }
            default:
                reader.ReadUnsafeField(field, step.size);
                return;
        }
    }
    if (step.kind == TypeKind::String) {
        As<std::vector<std::string>>(field) = reader.ReadStringListField();
    } else if (step.kind == TypeKind::Record) {
        bool hasValue = false;
        reader.BeginField(hasValue);
        // Comes before the test, so a null field yields an empty list.
        type.resize(field, 0);
        if (!hasValue) return;
        const int32_t count = reader.ReadInt();
        // Must precede the resize, or a damaged count would decide how much memory is taken. Each
        // element needs at least the 4 bytes of its length.
        reader.CheckCount(count, 4);
        type.resize(field, static_cast<size_t>(count));
        for (int32_t i = 0; i < count; ++i) {
            const int32_t elementEnd = reader.BeginField(hasValue);
            // The element stays as the resize made it; an optional one remains without a value.
            if (!hasValue) continue;
            void* record = type.at(field, static_cast<size_t>(i));
            if (step.isOptional) {
                type.element->resize(record, 1);
                record = type.element->at(record, 0);
            }
            step.record->Read(record, tree, elementEnd);
        }
    } else {
        size_t count = 0;
        const bool isReference = step.kind == TypeKind::Reference;
        // In the stream a reference is a 4-byte identifier, whatever size it has in memory.
        const void* elements = reader.ReadUnsafeListField(isReference ? 4 : step.size, count);
        // Shrinking to nothing first makes every element new, so a refused enumeration number
        // leaves a fresh value and not an old one.
        type.resize(field, 0);
        type.resize(field, count);
        if (isReference) {
            const auto* identifiers = static_cast<const uint8_t*>(elements);
            for (size_t i = 0; i < count; ++i) {
                int32_t identifier = 0;
                // Copied bytewise because the data in the stream need not be aligned for an int.
                std::memcpy(&identifier, identifiers + 4 * i, 4);
                tree.PointAt(*type.element, type.at(field, i), identifier);
            }
        } else if (step.kind == TypeKind::Enumeration) {
            // Three one-byte enumerations take 3 bytes here. Each is checked singly, so an unknown
            // number does not affect its neighbours.
            for (size_t i = 0; i < count; ++i) {
                int32_t number = 0;
                std::memcpy(&number, static_cast<const uint8_t*>(elements) + i * step.size,
                            std::min<uint32_t>(step.size, 4));
                SetEnumeration(*type.element, type.at(field, i), number);
            }
        } else if (count) {
            auto* bytes = static_cast<uint8_t*>(type.at(field, 0));
            std::memcpy(bytes, elements, count * step.size);
            // Only 1 is true; any other byte is no bool at all.
            if (step.kind == TypeKind::Boolean)
                for (size_t i = 0; i < count; ++i) bytes[i] = bytes[i] == 1;
        }
    }
}

}  // namespace FastSerializer
