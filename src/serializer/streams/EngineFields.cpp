/*
 * Saves and loads the engine's own classes through their reflected properties, led by a table of
 * numbered entries. Registration looks up each entry once, prepares a step for it and hands the
 * finished list to the serialization mappings together with one writing and one reading function,
 * which get it back as `data.Numbered`. Apart from an object's name, a value passes through a
 * temporary: the property's getter fills it on saving, and the setter takes it on loading. The
 * entry's `When` picks the stored form in both directions, so the two switches over it must agree.
 */
#include "serializer/streams/EngineFields.h"

#include <cmath>

#include "engine/core/Log.h"
#include "engine/reflection/Temporary.h"
#include "serializer/streams/DeserializationTree.h"
#include "serializer/streams/EngineFieldTable.h"
#include "serializer/streams/FieldPlan.h"
#include "serializer/streams/SerializationMappings.h"
#include "serializer/streams/SerializationTree.h"

namespace FastSerializer {

using Engine::Field;
using Engine::TypeKind;
using EngineFields::EngineClass;
using EngineFields::Entry;
using EngineFields::When;
using enum EngineFields::When;

// The step's offset is 0, because it is applied to a temporary and not to the object. An
// `ObjectName` entry has neither a field nor a usable step, so code that walks the list must test
// for it before it follows `field`.
struct Property {
    Entry entry;
    const Engine::Field* field;
    FieldPlan::Step step;
    bool isPlain = false;  // no more than its bytes
};

/// The saved fields of one engine class, found in its table once.
struct NumberedFields {
    std::vector<Property> properties;
};

namespace {

// Also the size of the stack buffer in `Serialize`, so a type that passes `IsPlain` is certain to
// fit there.
constexpr size_t kLargestPlain = 16;

// Depends on the order of the `TypeKind` enumerators, since everything from `Boolean` to `Color32`
// except strings counts as a value. A kind added inside that range must be nothing but bytes,
// because `Serialize` gives it a raw buffer and runs no constructor or destructor on it.
bool IsPlain(const Type& type) {
    const bool isValue =
        type.kind >= TypeKind::Boolean && type.kind <= TypeKind::Color32 && type.kind != TypeKind::String;
    return (isValue || type.kind == TypeKind::Enumeration) && type.size <= kLargestPlain;
}

/// Enumerations and switches take one byte or four.
int32_t AsNumber(const Type& type, const void* value) {
    // A type that is not one byte wide must have at least four, as that many are read.
    // `WritesValue` calls this for every rule but `Always`, including those that then ignore the
    // number.
    return type.size == 1 ? *static_cast<const uint8_t*>(value) : *static_cast<const int32_t*>(value);
}

/// Whether the field is written with its value; a mark is written here.
bool WritesValue(const Property& property, void* value, SerializationWriter& writer) {
    const Type& type = *property.field->type;
    const int32_t identifier = property.entry.identifier;
    const When when = property.entry.when;
    if (when == Always) return true;
    const int32_t number = AsNumber(type, value);
    switch (when) {
        case Always:
        case UnlessInfinite:
        case FromZero:
        case AsFirstOfList:
        case ObjectName:
        case IfSet:
            return true;
        case AsStartColor:
            writer.WriteColor32Field(identifier, Engine::ToColor32(*static_cast<const Color*>(value)));
            return false;
        case IfNotZero:
            return number != 0;
        case IfNotOne:
            return number != 1;
        case IfTrue:
            return number != 0;
        case IfFalse:
            return number == 0;
        // A missing mark is not read back as the opposite value: loading then leaves the property
        // untouched.
        case MarkIfTrue:
            if (number) writer.WriteEmptyField(identifier);
            return false;
        case MarkIfFalse:
            if (!number) writer.WriteEmptyField(identifier);
            return false;
        case AsByteIfNotZero:
            if (number) writer.WriteByteField(identifier, static_cast<uint8_t>(number));
            return false;
        case AsByteIfNotOne:
            if (number != 1) writer.WriteByteField(identifier, static_cast<uint8_t>(number));
            return false;
        // Only the low byte survives: 300 is written as 44, and -1 comes back as 255.
        case AsByte:
            writer.WriteByteField(identifier, static_cast<uint8_t>(number));
            return false;
        // The values 0, 1 and 2 are written as 0, 1 and 1.
        case AsBodyType:
            writer.WriteByteField(identifier, number == 0 ? 0 : 1);
            return false;
        case AsInt:
            writer.WriteIntField(identifier, number);
            return false;
    }
    // Reached only by a value outside the enumeration. The switch has no default, so compilers can
    // warn when a new rule is left out of it.
    return true;
}

void Serialize(Object& object, SerializationTree& tree, const SerializationData& data) {
    for (const Property& property : data.Numbered->properties) {
        if (property.entry.when == ObjectName) {
            tree.writer.WriteStringField(property.entry.identifier, object.GetName());
            continue;
        }
        const Type& type = *property.field->type;
        if (property.isPlain) {
            // Most are numbers and switches: no need to build and tear down a value for them.
            alignas(std::max_align_t) std::byte value[kLargestPlain];
            property.field->Get(&object, value);
            if (WritesValue(property, value, tree.writer)) FieldPlan::WriteStep(property.step, value, tree);
            continue;
        }
        // Strings, lists, references and larger values need a real instance, not just raw bytes.
        Engine::Temporary value(type);
        property.field->Get(&object, value.Get());
        if (property.entry.when == AsFirstOfList) {
            // The reference is taken out of the list and written as a single identifier; an empty
            // list gives 0.
            const int32_t first =
                type.count(value.Get()) ? tree.AddReference(*type.element, type.at(value.Get(), 0)) : 0;
            tree.writer.WriteIntField(property.entry.identifier, first);
        } else if (type.kind == TypeKind::Reference) {
            // `AddReference` comes before the test because its result tells whether there is a
            // target. The step's serializer entry is filled in only where the referenced class is
            // sealed.
            const int32_t target = tree.AddReference(type, value.Get(), property.step.entry);
            // Most are written empty too, as 0.
            if (target || property.entry.when != IfSet) tree.writer.WriteIntField(property.entry.identifier, target);
        } else if (WritesValue(property, value.Get(), tree.writer)) {
            FieldPlan::WriteStep(property.step, value.Get(), tree);
        }
    }
}

// Fills `value` from the payload that follows an identifier. Rules that store a number in a form
// of their own collect it in `number` and share the conversion at the end; the others fill the
// value themselves and return early.
void ReadProperty(const Property& property, void* value, DeserializationTree& tree) {
    SerializationReader& reader = tree.reader;
    const Type& type = *property.field->type;
    int32_t number = 0;
    switch (property.entry.when) {
        case MarkIfTrue:
        case MarkIfFalse:
            // The field's presence is the whole message, yet it must still be skipped so that the
            // reader stands on the next identifier.
            reader.IgnoreField();
            number = property.entry.when == MarkIfTrue;
            break;
        case AsByte:
        case AsByteIfNotZero:
        case AsByteIfNotOne:
        case AsBodyType:
            number = reader.ReadByteField();
            break;
        case AsInt:
            number = reader.ReadIntField();
            break;
        case AsStartColor:
            *static_cast<Color*>(value) = Engine::ToColor(reader.ReadColor32Field());
            return;
        case AsFirstOfList:
            // Makes the one element that the reference is then put into.
            type.resize(value, 1);
            tree.PointAt(*type.element, type.at(value, 0), reader.ReadIntField());
            return;
        default:
            FieldPlan::ReadStep(property.step, value, tree);
            return;
    }
    // An enumeration is checked first, and a number it does not know leaves `value` as the caller
    // filled it. A one-byte switch takes just the first byte of the number, which on a
    // little-endian machine holds the 0 or 1.
    if (type.kind == TypeKind::Enumeration)
        FieldPlan::SetEnumeration(type, value, number);
    else
        std::memcpy(value, &number, std::min<uint32_t>(type.size, 4));
}

void Deserialize(Object& object, DeserializationTree& tree, int32_t end, const SerializationData& data) {
    const auto& properties = data.Numbered->properties;
    // Must run before the fields are read, since it would otherwise overwrite them.
    for (const Property& property : properties)
        if (property.entry.when == FromZero)
            property.field->Set(&object, Engine::Temporary(*property.field->type).Get());
    while (tree.reader.InObject(end)) {
        // Fields may come in any order, and one that occurs twice is set twice, so the last one
        // counts. Each round has to consume exactly one field's payload, as the next `ReadInt`
        // takes whatever follows for an identifier.
        const int32_t identifier = tree.reader.ReadInt();
        const auto property = std::find_if(properties.begin(), properties.end(),
                                           [=](const Property& p) { return p.entry.identifier == identifier; });
        if (property == properties.end()) {
            tree.reader.IgnoreField();
            continue;
        }
        if (property->entry.when == ObjectName) {
            object.SetName(tree.reader.ReadStringField());
            continue;
        }
        Engine::Temporary value(*property->field->type);
        // A number that the enumeration lacks changes nothing.
        if (property->field->type->kind == TypeKind::Enumeration) property->field->Get(&object, value.Get());
        ReadProperty(*property, value.Get(), tree);
        // The rule is tested first because only then is the value known to be a float.
        const bool isInfinite =
            property->entry.when == UnlessInfinite && std::isinf(*static_cast<const float*>(value.Get()));
        if (!isInfinite) property->field->Set(&object, value.Get());
        // A class with an `AsStartColor` entry must therefore have an `endColor` property of the
        // same type; it receives the very value that was just set.
        if (property->entry.when == AsStartColor) data.Type->FindField("endColor")->Set(&object, value.Get());
    }
}

}  // namespace

// A class or property that the engine lacks costs an error line and is left out; the rest is
// registered all the same.
void EngineFields::Register() {
    for (const EngineClass& engineClass : GetClasses()) {
        const Type* type = Type::Find(std::string("Engine.") + engineClass.name);
        if (!type) {
            Engine::Log::Error(std::string("The engine has no class ") + engineClass.name + " to be saved");
            continue;
        }
        auto* numbered = new NumberedFields;  // lives as long as the registry
        std::vector<Property>& properties = numbered->properties;
        for (const Entry& entry : engineClass.fields) {
            if (entry.when == ObjectName) {
                // No field and an empty step: both directions handle the name on the object
                // itself.
                properties.push_back({entry, nullptr, {}});
                continue;
            }
            const Field* field = type->FindField(entry.property);
            if (field)
                properties.push_back(
                    {entry, field, FieldPlan::MakeStep(entry.identifier, 0, *field->type), IsPlain(*field->type)});
            else
                Engine::Log::Error(type->fullName + " has no property \"" + entry.property + "\" to be saved");
        }
        // The same two functions serve every class in the table; what differs is `numbered`.
        SerializationMappings::RegisterObjectSerializeDeserializeMethods(&Serialize, &Deserialize, *type, numbered);
    }
}

}  // namespace FastSerializer
