#include "serializer/streams/SceneObjectSerialization.h"

#include "engine/core/GameObject.h"
#include "serializer/database/RuntimeAssetDatabase.h"
#include "serializer/streams/DeserializationTree.h"
#include "serializer/streams/SerializationTree.h"

namespace FastSerializer {
namespace {

// Scene objects -----------------------------------------------------------------------------------------------------

enum SceneObjectField { kTag = 2, kInactive = 3, kHideFlags = 4, kLayer = 5, kStatic = 6, kTransform = 7 };

void SerializeGameObject(Object& object, SerializationTree& tree, const SerializationData&) {
    auto& self = static_cast<GameObject&>(object);
    SerializationWriter& writer = tree.writer;
    if (self.GetTag() != "Untagged") writer.WriteStringField(kTag, self.GetTag());
    if (!self.IsActiveSelf()) writer.WriteEmptyField(kInactive);
    if (self.hideFlags) writer.WriteIntField(kHideFlags, self.hideFlags);
    if (self.GetLayer()) writer.WriteByteField(kLayer, static_cast<uint8_t>(self.GetLayer()));
    if (self.IsStatic()) writer.WriteBoolField(kStatic, true);
    tree.SerializeObject(kTransform, &self.GetTransform());
}

/// Switches a root on once everything of the load is in place.
class GameObjectEnabler : public DeserializeComplete {
public:
    explicit GameObjectEnabler(GameObject& object) : _object(&object) {}
    void CompletedDeserialize() override {
        if (_object) _object->SetActive(true);
    }

private:
    Ref<GameObject> _object;
};

void DeserializeGameObject(Object& object, DeserializationTree& tree, int32_t end, const SerializationData&) {
    auto& self = static_cast<GameObject&>(object);
    bool waitsForEnd = !self.IsActiveSelf();
    SerializationReader& reader = tree.reader;
    while (reader.InObject(end)) {
        switch (reader.ReadInt()) {
            case kTag:
                self.SetTag(reader.ReadStringField());
                break;
            case kInactive:
                self.SetActive(false);
                reader.IgnoreField();
                waitsForEnd = false;
                break;
            case kHideFlags:
                self.hideFlags = reader.ReadIntField();
                break;
            case kLayer:
                self.SetLayer(reader.ReadByteField());
                break;
            case kStatic:
                self.SetStatic(reader.ReadBoolField());
                break;
            case kTransform:
                tree.DeserializeObject(DeserializeLoadFlags::DependencyLoad | DeserializeLoadFlags::ForceLoad);
                break;
            default:
                reader.IgnoreField();
        }
    }
    if (waitsForEnd) tree.WhenCompletedDeserialization(std::make_unique<GameObjectEnabler>(self));
}

// Transforms: no field records, only the children's identifiers and the place ---------------------------------------

void SerializeTransform(Object& object, SerializationTree& tree, const SerializationData&) {
    auto& self = static_cast<Transform&>(object);
    SerializationWriter& writer = tree.writer;
    writer.WriteInt(self.GetChildCount());
    for (Transform* child : self.GetChildren())
        writer.WriteInt(tree.GetAssetDatabase().GetIdentifier(child->GetInstanceId()));
    writer.WriteVector3(self.GetLocalPosition());
    writer.WriteVector3(self.GetLocalScale());
    writer.WriteQuaternion(self.GetLocalRotation());
}

void DeserializeTransform(Object& object, DeserializationTree& tree, int32_t, const SerializationData&) {
    auto& self = static_cast<Transform&>(object);
    SerializationReader& reader = tree.reader;
    const int32_t count = reader.ReadInt();
    reader.CheckCount(count, 4);
    for (int32_t i = 0; i < count; ++i) {
        auto* child = Cast<Transform>(tree.GetObjectDependency(
            reader.ReadInt(), DeserializeLoadFlags::DependencyLoad | DeserializeLoadFlags::ForceLoad));
        if (child) child->SetParent(&self, Keep::LocalPlacement);
    }
    self.SetLocalPosition(reader.ReadVector3());
    self.SetLocalScale(reader.ReadVector3());
    self.SetLocalRotation(reader.ReadQuaternion());
}

}  // namespace

void SceneObjectSerialization::Register() {
    SerializationMappings::RegisterObjectSerializeDeserializeMethods(&SerializeGameObject, &DeserializeGameObject,
                                                                     TypeOf<GameObject>());
    SerializationMappings::RegisterObjectSerializeDeserializeMethods(&SerializeTransform, &DeserializeTransform,
                                                                     TypeOf<Transform>());
}

}  // namespace FastSerializer
