// Engine values whose records have small fixed numbers instead of hashed ones.
#include "serializer/streams/ValueSerializers.h"

#include "engine/math/AnimationCurve.h"
#include "engine/physics/Layers.h"
#include "engine/ui/LayoutGroup.h"
#include "serializer/streams/DeserializationTree.h"
#include "serializer/streams/FieldPlan.h"
#include "serializer/streams/SerializationTree.h"

namespace FastSerializer {
namespace {

// Curves ------------------------------------------------------------------------------------------------------------

enum CurveField { kKeys = 1, kBefore = 2, kAfter = 3 };

void WriteCurve(const void* record, SerializationTree& tree) {
    const auto& curve = *static_cast<const AnimationCurve*>(record);
    SerializationWriter& writer = tree.writer;
    const int32_t start = writer.BeginObject();
    writer.WriteInt(static_cast<int32_t>(curve.keys.size()));
    for (const Keyframe& key : curve.keys) {
        const int32_t element = writer.BeginLengthTracker();
        for (const float value : {key.time, key.value, key.inTangent, key.outTangent, key.inWeight, key.outWeight})
            writer.WriteFloat(value);
        writer.WriteByte(static_cast<uint8_t>(key.weightedMode));
        writer.EndLengthTracker(element);
    }
    writer.EndObject(kKeys, start);
    writer.WriteIntField(kBefore, static_cast<int32_t>(curve.before));
    writer.WriteIntField(kAfter, static_cast<int32_t>(curve.after));
}

void ReadCurve(void* record, DeserializationTree& tree, int32_t end) {
    auto& curve = *static_cast<AnimationCurve*>(record);
    curve.keys.clear();
    SerializationReader& reader = tree.reader;
    while (reader.InObject(end)) {
        switch (reader.ReadInt()) {
            case kBefore:
                curve.before = static_cast<WrapMode>(reader.ReadIntField());
                break;
            case kAfter:
                curve.after = static_cast<WrapMode>(reader.ReadIntField());
                break;
            case kKeys: {
                bool hasValue = false;
                reader.BeginField(hasValue);
                const int32_t count = hasValue ? reader.ReadInt() : 0;
                reader.CheckCount(count, 4);
                for (int32_t i = 0; i < count; ++i) {
                    reader.ReadInt();  // the length of a key, always the same
                    Keyframe key;
                    for (float* value :
                         {&key.time, &key.value, &key.inTangent, &key.outTangent, &key.inWeight, &key.outWeight})
                        *value = reader.ReadFloat();
                    key.weightedMode = static_cast<WeightedMode>(reader.ReadByte());
                    curve.AddKey(key);
                }
                break;
            }
            default:
                reader.IgnoreField();
        }
    }
}

// Layer masks -------------------------------------------------------------------------------------------------------

void WriteMask(const void* record, SerializationTree& tree) {
    tree.writer.WriteIntField(1, static_cast<const LayerMask*>(record)->bits);
}
void ReadMask(void* record, DeserializationTree& tree, int32_t end) {
    auto& mask = *static_cast<LayerMask*>(record);
    mask = {};
    while (tree.reader.InObject(end)) {
        if (tree.reader.ReadInt() == 1)
            mask.bits = tree.reader.ReadIntField();
        else
            tree.reader.IgnoreField();
    }
}

// Distances from the edges of a rectangle ---------------------------------------------------------------------------

/// Numbered from 1.
constexpr int RectOffset::*kEdges[] = {&RectOffset::left, &RectOffset::right, &RectOffset::top, &RectOffset::bottom};

void WriteOffset(const void* record, SerializationTree& tree) {
    int32_t identifier = 0;
    for (const auto edge : kEdges)
        tree.writer.WriteIntField(++identifier, static_cast<const RectOffset*>(record)->*edge);
}
void ReadOffset(void* record, DeserializationTree& tree, int32_t end) {
    auto& offset = *static_cast<RectOffset*>(record);
    offset = {};
    while (tree.reader.InObject(end)) {
        const int32_t identifier = tree.reader.ReadInt();
        if (identifier >= 1 && identifier <= 4)
            offset.*kEdges[identifier - 1] = tree.reader.ReadIntField();
        else
            tree.reader.IgnoreField();
    }
}

}  // namespace

void ValueSerializers::Register() {
    FieldPlan::SetRoutines(TypeOf<AnimationCurve>(), &WriteCurve, &ReadCurve);
    FieldPlan::SetRoutines(TypeOf<LayerMask>(), &WriteMask, &ReadMask);
    FieldPlan::SetRoutines(TypeOf<RectOffset>(), &WriteOffset, &ReadOffset);
}

}  // namespace FastSerializer
