#include "serializer/streams/SerializationTree.h"

#include "engine/core/Log.h"
#include "serializer/database/RuntimeAssetDatabase.h"

namespace FastSerializer {
namespace {

/// The writer's content goes to the stream in pieces a little larger than this.
constexpr int32_t SplitWriteSize = 10000;

}  // namespace

SerializationTree::SerializationTree(SerializationWriter& writer, RuntimeAssetDatabase& assetDatabase)
    : writer(writer), _assetDatabase(assetDatabase), _toBeSerialized(2) {}

int32_t SerializationTree::AddReference(Object* object, const SerializationData* data) {
    if (!object || !object->IsAlive() || !object->IsSaved()) return 0;
    const int32_t identifier = _assetDatabase.GetIdentifier(object->GetInstanceId());
    if (_toBeSerialized.Insert(identifier)) {
        if (data)
            _toSerialize.push_back({object, data, identifier});
        else
            AddElementForObject(*object, identifier);
    }
    return identifier;
}

int32_t SerializationTree::AddReference(const Type& type, const void* reference, const SerializationData* data) {
    if (Object* object = type.target(reference)) return AddReference(object, data);
    const int32_t instanceId = type.instanceId(reference);
    const auto* absent = instanceId ? _assetDatabase.FindAbsentAsset(instanceId) : nullptr;
    if (!absent) return 0;
    if (_toBeSerialized.Insert(absent->runtimeIdentifier))
        _toSerialize.push_back({nullptr, nullptr, absent->runtimeIdentifier, instanceId});
    return absent->runtimeIdentifier;
}

void SerializationTree::SerializeObject(int32_t hash, Object* object, const SerializationData* data) {
    writer.WriteIntField(hash, AddReference(object, data));
}

void SerializationTree::SerializeListObject(int32_t hash, const std::vector<Object*>& objects,
                                            const SerializationData* data) {
    writer.WriteHashAndLength(hash, static_cast<int32_t>(4 * objects.size()));
    for (Object* object : objects) writer.WriteInt(AddReference(object, data));
}

void SerializationTree::AddElementForObject(Object& object, int32_t runtimeIdentifier) {
    const SerializationData* data = SerializationMappings::GetObjectSerializer(object.GetType());
    if (data)
        _toSerialize.push_back({&object, data, runtimeIdentifier});
    else
        Engine::Log::Error("No serializeData was found for " + object.ToText() + " " + object.GetType().fullName,
                           &object);
}

void SerializationTree::AddRoots(GameObject& object) {
    if (!object.IsSaved()) return;
    static const SerializationData* const sceneObject =
        SerializationMappings::GetObjectSerializer(TypeOf<GameObject>());
    const int32_t identifier = _assetDatabase.GetIdentifier(object.GetInstanceId());
    _toBeSerialized.Insert(identifier);
    _toSerialize.push_back({&object, sceneObject, identifier});
    for (Transform* child : object.GetTransform().GetChildren()) AddRoots(child->GetGameObject());
    for (Component* component : object.GetComponents()) {
        if (!component->IsAlive() || !component->IsSaved()) continue;
        const int32_t own = _assetDatabase.GetIdentifier(component->GetInstanceId());
        _toBeSerialized.Insert(own);
        AddElementForObject(*component, own);
    }
}

bool SerializationTree::WriteRecord(const ObjectAndSerializer& next, bool isRoot) {
    if (next.absentInstanceId) {
        const auto& absent = *_assetDatabase.FindAbsentAsset(next.absentInstanceId);
        writer.WriteInt(absent.runtimeIdentifier);
        writer.WriteLong(absent.typeIdentifier);
        writer.WriteByteList(absent.record);
        return true;
    }
    const SerializationData& data = *next.serializer;
    if (!data.InstanceProvider->ShouldWrite(*next.object, next.runtimeIdentifier, *this, isRoot)) return false;
    writer.WriteInt(next.runtimeIdentifier);
    writer.WriteLong(data.TypeId);
    const int32_t start = writer.BeginLengthTracker();
    if (data.InstanceProvider->SetupInstance(*next.object, next.runtimeIdentifier, *this, isRoot)) {
        if (data.SerializeDelegate)
            data.SerializeDelegate(*next.object, *this, data);
        else
            Engine::Log::Error("No serialize method was found for " + next.object->ToText() +
                               " generate one or set callSerialize to false!");
    }
    writer.EndLengthTracker(start);
    return true;
}

void SerializationTree::WriteObjects(Engine::Stream& stream, const std::vector<GameObject*>& objects, int32_t capacity,
                                     bool writeObjectCount) {
    struct Cleaner {
        SerializationTree& tree;
        ~Cleaner() {
            tree.writer.Clear();
            tree._toSerialize.clear();
        }
    } cleaner{*this};
    // The hint counts objects; each has some components.
    const int32_t records = 8 * std::max(capacity, 1);
    _toBeSerialized = NonZeroIntSet(records);
    _toSerialize.reserve(static_cast<size_t>(records));
    for (GameObject* object : objects) AddRoots(*object);
    const size_t rootCount = _toSerialize.size();

    const int64_t start = stream.GetPosition();
    uint32_t count = 0;
    if (writeObjectCount) stream.Write(&count, 4);
    // References that are met on the way are added behind.
    for (size_t i = 0; i < _toSerialize.size(); ++i) {
        const ObjectAndSerializer next = _toSerialize[i];
        if (!WriteRecord(next, i < rootCount)) continue;
        ++count;
        if (writer.GetLength() > SplitWriteSize) writer.FlushContent(stream);
    }
    writer.FlushContent(stream);
    // The identifiers in this stream must never be handed out again, even if the app is killed right now.
    _assetDatabase.SaveCounters();
    if (writeObjectCount) {
        stream.Seek(start);
        stream.Write(&count, 4);
    }
}

}  // namespace FastSerializer
