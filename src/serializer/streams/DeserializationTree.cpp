#include "serializer/streams/DeserializationTree.h"

#include "engine/core/Guard.h"
#include "serializer/database/RuntimeAssetDatabase.h"

namespace FastSerializer {
namespace {
constexpr int kLongestChain = 100;
}

// One record --------------------------------------------------------------------------------------------------------

Object* ObjectDeserializeData::GetObject(DeserializationTree& tree, int32_t flags) {
    if ((flags & DeserializeLoadFlags::DoNotLoad) || WasDeserialized || (IsOverflow && !LoadOverflow))
        return GetDeserialized();
    // Set before the attempt: a reference that leads back here gets the object that is already made.
    WasDeserialized = true;
    const int32_t position = tree.reader.GetPosition(), size = tree.reader.GetSize();
    ++tree._depth;
    const bool succeeded =
        Engine::Guarded(nullptr, "$$$ A saved object could not be read", [&] { Materialise(tree, flags); });
    if (tree._depth == 1) {
        for (size_t i = 0; i < tree._postponed.size(); ++i) {
            const DeserializationTree::Postponed next = tree._postponed[i];
            Engine::Guarded(nullptr, "$$$ A saved object could not be read",
                            [&] { next.record->ReadFields(tree, next.position); });
        }
        tree._postponed.clear();
    }
    --tree._depth;
    tree.reader.SetSize(size);
    tree.reader.SetPosition(position);
    return succeeded ? GetDeserialized() : nullptr;
}

void ObjectDeserializeData::Materialise(DeserializationTree& tree, int32_t flags) {
    // A damaged field must not read on into other records.
    tree.reader.SetSize(_end);
    tree.reader.SetPosition(_streamPosition);
    const InstanceProvider::Provided provided =
        _data->InstanceProvider->GetInstance(tree, *_data->Type, _runtimeIdentifier, flags);
    if (provided.tryLater) WasDeserialized = false;
    _deserialized = provided.object;
    if (!provided.object) return;
    // Saving the object again must find the same identifier, and so must a reference from its own fields.
    tree.AssetDatabase.AddExistingIdentifier(provided.object->GetInstanceId(), _runtimeIdentifier);
    if (!provided.shouldDeserialize) return;
    if (tree._depth > kLongestChain)
        tree._postponed.push_back({this, tree.reader.GetPosition()});
    else
        ReadFields(tree, tree.reader.GetPosition());
}

void ObjectDeserializeData::ReadFields(DeserializationTree& tree, int32_t position) {
    Object* object = GetDeserialized();
    if (!object) return;
    tree.reader.SetSize(_end);
    tree.reader.SetPosition(position);
    if (_data->DeserializeDelegate)
        _data->DeserializeDelegate(*object, tree, _end, *_data);
    else
        Engine::Log::Error("No deserializer for " + object->ToText() +
                           " generate a serializer or set callDeserialize false!");
}

// The stream --------------------------------------------------------------------------------------------------------

void DeserializationTree::ReadHeaders() {
    const int32_t end = reader.GetLength();
    const uint32_t count = reader.ReadUInt();
    // Sized by what the bytes can hold, whatever the count says.
    const int64_t largest = (int64_t(end) - reader.GetPosition()) / 16;
    _headerDataRemap = Index(static_cast<int32_t>(std::min<int64_t>(count, std::max<int64_t>(largest, 0))) + 128);
    for (uint32_t i = 1; reader.GetPosition() < end; ++i) {
        const int32_t identifier = reader.ReadInt();
        const int64_t typeIdentifier = reader.ReadLong();
        const int32_t recordEnd = reader.BeginField();
        const int32_t position = reader.GetPosition();
        reader.SetPosition(recordEnd);
        if (!identifier || _headerDataRemap.ContainsKey(identifier)) continue;
        const SerializationData* data = SerializationMappings::GetObjectSerializer(typeIdentifier);
        if (data)
            _headerDataRemap.Add(
                identifier, std::make_unique<ObjectDeserializeData>(position, recordEnd, identifier, i > count, data));
        else
            Engine::Log::Error("Deserializer for " + std::to_string(typeIdentifier) + " not found, skipping object!");
    }
}

Object* DeserializationTree::GetObjectDependency(int32_t runtimeIdentifier, int32_t flags) {
    const auto* record = _headerDataRemap.Find(runtimeIdentifier);
    return record ? (*record)->GetObject(*this, flags) : nullptr;
}

Object* DeserializationTree::DeserializeObject(int32_t flags) {
    return GetObjectDependency(reader.ReadIntField(), flags);
}

std::vector<Object*> DeserializationTree::DeserializeListObject(int32_t flags) {
    std::vector<Object*> objects;
    for (const int32_t identifier : reader.ReadIntListField())
        objects.push_back(GetObjectDependency(identifier, flags));
    return objects;
}

void DeserializationTree::Complete(const BeforeLoadCompleted& beforeLoadCompleted) {
    if (beforeLoadCompleted) beforeLoadCompleted(*this, _headerDataRemap);
    // Callbacks may add others, which run as well.
    for (uint32_t i = 0; i < completedDeserialization.GetCount(); ++i)
        completedDeserialization.GetAtIndex(i)->CompletedDeserialize();
}

Object* DeserializationTree::LoadObject(int32_t runtimeIdentifier, const Type& type,
                                        const BeforeLoadCompleted& beforeLoadCompleted) {
    ReadHeaders();
    Object* object = GetObjectDependency(runtimeIdentifier, DeserializeLoadFlags::RootObjectLoad);
    if (!object || !object->GetType().Is(type)) {
        Engine::Log::Error("$$$ result is null in LoadObject");
        return nullptr;
    }
    Complete(beforeLoadCompleted);
    return object;
}

std::vector<Object*> DeserializationTree::LoadObjects(const std::vector<int32_t>& runtimeIdentifiers, const Type& type,
                                                      const BeforeLoadCompleted& beforeLoadCompleted) {
    ReadHeaders();
    std::vector<Object*> objects;
    for (const int32_t identifier : runtimeIdentifiers) {
        Object* object = GetObjectDependency(identifier, DeserializeLoadFlags::RootObjectLoad);
        objects.push_back(object && object->GetType().Is(type) ? object : nullptr);
    }
    Complete(beforeLoadCompleted);
    return objects;
}

void DeserializationTree::LoadAllObjectsOfType(const Type& type) {
    _headerDataRemap.Foreach([&](int32_t, const std::unique_ptr<ObjectDeserializeData>& record) {
        if (!record->WasDeserialized && record->GetObjectType().Is(type))
            record->GetObject(*this, DeserializeLoadFlags::RootObjectLoad);
    });
}

bool DeserializationTree::RemoveObjects(SerializationReader& reader, uint8_t* buffer,
                                        const NonZeroIntSet& identifiers) {
    bool anyRemoved = false;
    reader.ReadUInt();
    while (reader.GetPosition() < reader.GetLength()) {
        const int32_t position = reader.GetPosition();
        if (identifiers.Contains(reader.ReadInt())) {
            std::memset(buffer + position, 0, 4);
            anyRemoved = true;
        }
        reader.ReadLong();
        reader.SetPosition(reader.BeginField());
    }
    return anyRemoved;
}

}  // namespace FastSerializer
