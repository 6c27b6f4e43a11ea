#include "serializer/streams/EngineFields.h"

#include <cmath>
#include <map>

#include "engine/core/Log.h"
#include "engine/reflection/Temporary.h"
#include "serializer/streams/DeserializationTree.h"
#include "serializer/streams/FieldPlan.h"
#include "serializer/streams/SerializationMappings.h"
#include "serializer/streams/SerializationTree.h"

namespace FastSerializer {
namespace {

using Engine::Field;
using Engine::TypeKind;

/// When a field is written, and how.
enum class When {
    Always,
    IfSet,  // a reference that is not empty
    IfNotZero,
    IfNotOne,
    IfTrue,       // with its value
    IfFalse,      // with its value
    MarkIfTrue,   // an empty field that stands for true
    MarkIfFalse,  // an empty field that stands for false
    AsByte,       // a number in one byte
    AsByteIfNotZero,
    AsByteIfNotOne,
    AsBodyType,      // in one byte; a static body is kept as a kinematic one
    AsInt,           // a mask as the number it holds
    AsFirstOfList,   // of a list of references, only the first one
    UnlessInfinite,  // written always, but an infinite value is not taken back
    AsStartColor,    // of a line, one byte a channel; coming back it colours the whole line
    FromZero,        // written always; missing in a record, it is 0
    ObjectName,      // no property: the name of the asset itself
};

struct Entry {
    int32_t identifier;
    const char* property;  // as scenes name it
    When when = When::Always;
};

struct EngineClass {
    const char* name;
    std::vector<Entry> fields;  // in the order of writing
};

using enum When;

// The numbers are file format: what is once given to a property stays.
const EngineClass kClasses[] = {
    {"Animator",
     {{1, "controller"},
      {2, "rootPosition"},
      {3, "rootRotation"},
      {4, "applyRootMotion"},
      {5, "layersAffectMassCenter"},
      {6, "logWarnings"},
      {7, "fireEvents"},
      {8, "enabled"},
      {9, "feetPivotActive"},
      {10, "speed"},
      {11, "recorderStartTime"},
      {12, "recorderStopTime"},
      {13, "updateMode"},
      {14, "cullingMode"}}},
    {"LineRenderer",
     {{1, "shadowCastingMode"},
      {2, "receiveShadows"},
      {3, "allowOcclusionWhenDynamic"},
      {4, "motionVectorMode"},
      {5, "sharedMaterials"},
      {6, "positions"},
      {7, "usingWorldSpace"},
      {8, "loop"},
      {9, "widthMultiplier"},
      {10, "startColor", AsStartColor},
      {11, "cornerVertices"},
      {12, "capVertices"},
      {13, "alignment"},
      {14, "textureMode"},
      {15, "generateLightingData"},
      {16, "sortingLayerName"},
      {17, "sortingOrder"},
      {18, "lightProbeUsage"},
      {19, "reflectionProbeUsage"},
      {20, "enabled"},
      {21, "widthCurve"}}},
    {"TextMesh",
     {{1, "text"},
      {2, "offsetZ"},
      {3, "characterSize"},
      {4, "lineSpacing"},
      {5, "anchor"},
      {6, "alignment"},
      {7, "tabSize"},
      {8, "fontSize"},
      {9, "fontStyle"},
      {10, "richText"},
      {11, "font"},
      {12, "color"}}},
    {"AudioSource",
     {{18, "enabled"},
      {1, "mute"},
      {2, "bypassEffects"},
      {3, "bypassListenerEffects"},
      {4, "bypassReverbZones"},
      {5, "playOnWake"},
      {6, "loop"},
      {7, "priority"},
      {8, "volume"},
      {9, "pitch"},
      {10, "stereoPan"},
      {11, "spatialBlend"},
      {12, "reverbZoneMix"},
      {13, "dopplerLevel"},
      {14, "spread"},
      {15, "rolloffMode"},
      {16, "minDistance"},
      {17, "maxDistance"},
      {19, "clip"},
      {20, "outputMixerGroup"}}},
    {"BoxCollider2D",
     {{1, "material", IfSet},
      {2, "trigger", MarkIfTrue},
      {3, "usedByEffector", MarkIfTrue},
      {4, "usedByComposite", MarkIfTrue},
      {5, "autoTiling", MarkIfTrue},
      {6, "offset"},
      {7, "size"},
      {8, "edgeRadius", IfNotZero},
      {9, "enabled", MarkIfFalse}}},
    {"CapsuleCollider2D",
     {{1, "material"},
      {2, "trigger"},
      {3, "usedByEffector"},
      {4, "offset"},
      {5, "size"},
      {6, "direction"},
      {7, "enabled"}}},
    {"CircleCollider2D",
     {{1, "material"}, {2, "trigger"}, {3, "usedByEffector"}, {4, "offset"}, {5, "radius"}, {6, "enabled"}}},
    {"EdgeCollider2D",
     {{1, "material", IfSet},
      {2, "trigger", IfTrue},
      {3, "usedByEffector", IfTrue},
      {4, "offset"},
      {5, "edgeRadius", IfNotZero},
      {6, "enabled", IfFalse},
      {7, "points"}}},
    {"PolygonCollider2D",
     {{1, "material", IfSet},
      {2, "trigger"},
      {3, "usedByEffector"},
      {4, "usedByComposite", IfTrue},
      {5, "autoTiling", IfTrue},
      {6, "offset"},
      {7, "points"},
      {8, "enabled", IfFalse}}},
    {"AreaEffector2D",
     {{1, "useColliderMask"},
      {2, "useGlobalAngle"},
      {3, "forceAngle"},
      {4, "forceMagnitude"},
      {5, "forceVariation"},
      {6, "forceTarget"},
      {7, "drag"},
      {8, "angularDrag"},
      {9, "enabled"}}},
    {"PlatformEffector2D",
     {{1, "useColliderMask"},
      {2, "colliderMask", AsInt},
      {3, "rotationalOffset"},
      {4, "useOneWay"},
      {5, "useOneWayGrouping"},
      {6, "surfaceArc"},
      {7, "useSideFriction"},
      {8, "useSideBounce"},
      {9, "sideArc"}}},
    {"SurfaceEffector2D",
     {{1, "useColliderMask"},
      {2, "colliderMask", AsInt},
      {3, "speed"},
      {4, "speedVariation"},
      {5, "forceScale"},
      {6, "useContactForce"},
      {7, "useFriction"},
      {8, "useBounce"},
      {9, "enabled"}}},
    {"AnchoredJoint2D",
     {{1, "anchor"},
      {2, "connectedAnchor"},
      {3, "autoConfigureConnectedAnchor"},
      {4, "breakForce"},
      {5, "breakTorque"},
      {6, "connectedBody"},
      {7, "enableCollision"},
      {8, "enabled"}}},
    {"DistanceJoint2D",
     {{1, "enableCollision"},
      {2, "connectedBody"},
      {3, "autoConfigureConnectedAnchor"},
      {4, "anchor"},
      {5, "connectedAnchor"},
      {6, "autoConfigureDistance"},
      {7, "distance"},
      {8, "maxDistanceOnly"},
      {9, "breakForce"},
      {10, "enabled"}}},
    {"HingeJoint2D",
     {{1, "motorSpeed", FromZero},
      {2, "maxMotorTorque", FromZero},
      {3, "useMotor", FromZero},
      {4, "lowerAngle", FromZero},
      {5, "upperAngle", FromZero},
      {6, "useLimits", FromZero},
      {7, "anchor"},
      {8, "connectedAnchor"},
      {9, "autoConfigureConnectedAnchor"},
      {10, "breakForce", UnlessInfinite},
      {11, "breakTorque", UnlessInfinite},
      {12, "connectedBody"},
      {13, "enableCollision"},
      {14, "enabled"}}},
    {"TargetJoint2D",
     {{1, "anchor"},
      {2, "target"},
      {3, "autoConfigureTarget"},
      {4, "maxForce"},
      {5, "dampingRatio"},
      {6, "frequency"},
      {7, "breakForce"},
      {8, "enabled"}}},
    {"MeshRenderer",
     {{1, "lightProbeUsage"},
      {2, "reflectionProbeUsage"},
      {3, "probeAnchor"},
      {4, "shadowCastingMode"},
      {5, "receiveShadows"},
      {6, "motionVectorMode"},
      {7, "sharedMaterials"},
      {8, "lightProbeProxyVolumeOverride"},
      {9, "enabled"}}},
    {"SortingGroup", {{1, "sortingLayerId"}, {3, "sortingOrder"}, {4, "enabled"}}},
    {"SpriteMask",
     {{1, "alphaCutoff"},
      {2, "isCustomRangeActive"},
      {3, "enabled"},
      {4, "frontSortingLayerId"},
      {5, "frontSortingOrder"},
      {6, "backSortingLayerId"},
      {7, "backSortingOrder"},
      {8, "sprite"}}},
    {"SpriteRenderer",
     {{1, "color"},
      {2, "flippedX", MarkIfTrue},
      {3, "flippedY", MarkIfTrue},
      {4, "sharedMaterials", AsFirstOfList},
      {5, "drawMode", IfNotZero},
      {6, "sortingLayerId"},
      {7, "sortingOrder"},
      {8, "maskInteraction"},
      {9, "enabled", MarkIfFalse},
      {10, "sprite"},
      {11, "size"}}},
    {"Rigidbody2D",
     {{1, "bodyType", AsBodyType},
      {2, "material", IfSet},
      {3, "simulated", MarkIfFalse},
      {4, "autoMass", MarkIfTrue},
      {5, "mass"},
      {6, "drag"},
      {7, "angularDrag"},
      {8, "gravityScale"},
      {9, "detection", AsByte},
      {10, "sleepMode", AsByteIfNotOne},
      {11, "interpolation", AsByteIfNotZero},
      {12, "constraints", AsByteIfNotZero}}},
    {"PhysicsMaterial2D", {{1, "bounciness"}, {2, "friction"}, {3, nullptr, ObjectName}}},
};

// One walk over the table -------------------------------------------------------------------------------------------

}  // namespace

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

constexpr size_t kLargestPlain = 16;

bool IsPlain(const Type& type) {
    const bool isValue =
        type.kind >= TypeKind::Boolean && type.kind <= TypeKind::Color32 && type.kind != TypeKind::String;
    return (isValue || type.kind == TypeKind::Enumeration) && type.size <= kLargestPlain;
}

/// Enumerations and switches take one byte or four.
int32_t AsNumber(const Type& type, const void* value) {
    return type.size == 1 ? *static_cast<const uint8_t*>(value) : *static_cast<const int32_t*>(value);
}

/// Whether the field is written with its value; a mark is written here.
bool WritesValue(const Property& property, void* value, SerializationWriter& writer) {
    const Type& type = *property.field->type;
    const int32_t identifier = property.entry.identifier;
    const When when = property.entry.when;
    if (when == Always) return true;
    const int32_t number = type.kind == TypeKind::Reference ? 0 : AsNumber(type, value);
    switch (when) {
        case Always:
        case UnlessInfinite:
        case FromZero:
        case AsFirstOfList:
        case ObjectName:
            return true;
        case AsStartColor:
            writer.WriteColor32Field(identifier, Engine::ToColor32(*static_cast<const Color*>(value)));
            return false;
        case IfSet:
            return type.target(value) != nullptr;
        case IfNotZero:
            return number != 0;
        case IfNotOne:
            return number != 1;
        case IfTrue:
            return number != 0;
        case IfFalse:
            return number == 0;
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
        case AsByte:
            writer.WriteByteField(identifier, static_cast<uint8_t>(number));
            return false;
        case AsBodyType:
            writer.WriteByteField(identifier, number == 0 ? 0 : 1);
            return false;
        case AsInt:
            writer.WriteIntField(identifier, number);
            return false;
    }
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
        Engine::Temporary value(type);
        property.field->Get(&object, value.Get());
        if (property.entry.when == AsFirstOfList) {
            Object* first = type.count(value.Get()) ? type.element->target(type.at(value.Get(), 0)) : nullptr;
            tree.SerializeObject(property.entry.identifier, first);
        } else if (!WritesValue(property, value.Get(), tree.writer)) {
            continue;
        } else if (type.kind == TypeKind::Reference) {
            // An empty one is written too, as 0.
            tree.SerializeObject(property.entry.identifier, type.target(value.Get()), property.step.entry);
        } else {
            FieldPlan::WriteStep(property.step, value.Get(), tree);
        }
    }
}

void ReadProperty(const Property& property, void* value, DeserializationTree& tree) {
    SerializationReader& reader = tree.reader;
    const Type& type = *property.field->type;
    int32_t number = 0;
    switch (property.entry.when) {
        case MarkIfTrue:
        case MarkIfFalse:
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
            type.resize(value, 1);
            type.element->pointAt(type.at(value, 0), tree.DeserializeObject(DeserializeLoadFlags::DependencyLoad));
            return;
        default:
            FieldPlan::ReadStep(property.step, value, tree);
            return;
    }
    if (type.kind == TypeKind::Enumeration)
        FieldPlan::SetEnumeration(type, value, number);
    else
        std::memcpy(value, &number, std::min<uint32_t>(type.size, 4));
}

void Deserialize(Object& object, DeserializationTree& tree, int32_t end, const SerializationData& data) {
    const auto& properties = data.Numbered->properties;
    for (const Property& property : properties)
        if (property.entry.when == FromZero)
            property.field->Set(&object, Engine::Temporary(*property.field->type).Get());
    while (tree.reader.InObject(end)) {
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
        const bool isInfinite =
            property->entry.when == UnlessInfinite && std::isinf(*static_cast<const float*>(value.Get()));
        if (!isInfinite) property->field->Set(&object, value.Get());
        if (property->entry.when == AsStartColor) data.Type->FindField("endColor")->Set(&object, value.Get());
    }
}

}  // namespace

void EngineFields::Register() {
    for (const EngineClass& engineClass : kClasses) {
        const Type* type = Type::Find(std::string("Engine.") + engineClass.name);
        if (!type) {
            Engine::Log::Error(std::string("The engine has no class ") + engineClass.name + " to be saved");
            continue;
        }
        auto* numbered = new NumberedFields;  // lives as long as the registry
        std::vector<Property>& properties = numbered->properties;
        for (const Entry& entry : engineClass.fields) {
            if (entry.when == ObjectName) {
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
        SerializationMappings::RegisterObjectSerializeDeserializeMethods(&Serialize, &Deserialize, *type, numbered);
    }
}

}  // namespace FastSerializer
