#include "serializer/streams/DeserializationTree.h"

#include <utility>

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
    const bool succeeded = tree.Step([&] {
        if (!Make(tree, flags)) return;
        if (tree._depth > kLongestChain)
            tree._postponed.push_back(this);
        else
            ReadFields(tree);
    });
    return succeeded ? GetDeserialized() : nullptr;
}

bool ObjectDeserializeData::Make(DeserializationTree& tree, int32_t flags) {
    // Set before the attempt: a reference that leads back here gets the object that is already made.
    WasDeserialized = true;
    // A damaged field must not read on into other records.
    tree.reader.SetSize(_end);
    tree.reader.SetPosition(_streamPosition);
    const InstanceProvider::Provided provided =
        _data->InstanceProvider->GetInstance(tree, *_data->Type, _runtimeIdentifier, flags);
    if (provided.tryLater) WasDeserialized = false;
    _deserialized = provided.object;
    if (!provided.object) return false;
    // Saving the object again must find the same identifier, and so must a reference from its own fields.
    tree.AssetDatabase.AddExistingIdentifier(provided.object->GetInstanceId(), _runtimeIdentifier);
    if (provided.shouldDeserialize) _streamPosition = tree.reader.GetPosition();
    return provided.shouldDeserialize;
}

void ObjectDeserializeData::ReadFields(DeserializationTree& tree) {
    Object* object = GetDeserialized();
    if (!object) return;
    tree.reader.SetSize(_end);
    tree.reader.SetPosition(_streamPosition);
    if (_data->DeserializeDelegate)
        _data->DeserializeDelegate(*object, tree, _end, *_data);
    else
        Engine::Log::Error("No deserializer for " + object->ToText() +
                           " generate a serializer or set callDeserialize false!");
}

template <class Work>
bool DeserializationTree::Step(const Work& work) {
    const int32_t position = reader.GetPosition(), size = reader.GetSize();
    constexpr const char* kError = "$$$ A saved object could not be read";
    ++_depth;
    const bool succeeded = Engine::Guarded(nullptr, kError, work);
    if (_depth == 1) {
        for (size_t i = 0; i < _postponed.size(); ++i)
            Engine::Guarded(nullptr, kError, [&, record = _postponed[i]] { record->ReadFields(*this); });
        _postponed.clear();
    }
    --_depth;
    reader.SetSize(size);
    reader.SetPosition(position);
    return succeeded;
}

// The stream --------------------------------------------------------------------------------------------------------

void DeserializationTree::ReadHeaders() {
    const int32_t end = reader.GetLength();
    const uint32_t count = reader.ReadUInt();
    _headerDataRemap = {};
    for (uint32_t i = 1; reader.GetPosition() < end; ++i) {
        const int32_t identifier = reader.ReadInt();
        const int64_t typeIdentifier = reader.ReadLong();
        const int32_t recordEnd = reader.BeginField();
        const int32_t position = reader.GetPosition();
        reader.SetPosition(recordEnd);
        // What was taken out still has its type. The disk has lost the rest of this file.
        if (!identifier && !typeIdentifier) throw std::out_of_range("There are zeros in place of records");
        if (!identifier || _headerDataRemap.Find(identifier)) continue;
        if (const SerializationData* data = SerializationMappings::GetObjectSerializer(typeIdentifier))
            _headerDataRemap.Add({position, recordEnd, identifier, i > count, data});
        else
            Engine::Log::Error("Deserializer for " + std::to_string(typeIdentifier) + " not found, skipping object!");
    }
}

Object* DeserializationTree::GetObjectDependency(int32_t runtimeIdentifier, int32_t flags) {
    ObjectDeserializeData* record = _headerDataRemap.Find(runtimeIdentifier);
    return record ? record->GetObject(*this, flags) : nullptr;
}

void DeserializationTree::PointAt(const Type& type, void* reference, int32_t runtimeIdentifier) {
    ObjectDeserializeData* record = _headerDataRemap.Find(runtimeIdentifier);
    Object* object = record ? record->GetObject(*this, DeserializeLoadFlags::DependencyLoad) : nullptr;
    if (object || !record || runtimeIdentifier > 0) return type.pointAt(reference, object);
    const int32_t start = record->_streamPosition;
    const std::span bytes(reader.GetBuffer() + start, static_cast<size_t>(record->_end - start));
    type.pointAtAbsent(reference, AssetDatabase.KeepAbsentAsset(runtimeIdentifier, record->_data->TypeId, bytes));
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

void DeserializationTree::LoadRoots(const std::vector<int32_t>& runtimeIdentifiers) {
    ReadHeaders();
    for (const int32_t identifier : runtimeIdentifiers) {
        ObjectDeserializeData* record = _headerDataRemap.Find(identifier);
        // One that has left and come back stands behind the others, and is no root any more.
        if (record) record->IsRoot = record->GetObject(*this, DeserializeLoadFlags::RootObjectLoad) != nullptr;
    }
}

void DeserializationTree::Complete(const BeforeLoadCompleted& beforeLoadCompleted) {
    try {
        CheckRefusal();
        if (beforeLoadCompleted) beforeLoadCompleted(*this, _headerDataRemap);
        CheckRefusal();
    } catch (...) {
        DestroyAll();
        throw;
    }
    WakeAll();
    // Callbacks may add others, which run as well.
    for (uint32_t i = 0; i < completedDeserialization.GetCount(); ++i)
        completedDeserialization.GetAtIndex(i)->CompletedDeserialize();
}

void DeserializationTree::CheckRefusal() const {
    if (!_refusal.empty()) throw std::out_of_range(_refusal);
}

void DeserializationTree::WakeAll() {
    // Those at the top come last, and wake whole.
    const std::vector<Ref<GameObject>> sleeping = std::exchange(_sleeping, {});
    for (const bool isTop : {false, true})
        for (const Ref<GameObject>& object : Live(sleeping))
            if (!object->GetTransform().GetParent() == isTop) object->SetActive(true);
}

void DeserializationTree::DestroyAll() {
    for (const ObjectDeserializeData& record : _headerDataRemap)
        if (auto* object = Cast<GameObject>(record.GetDeserialized()); object && object->GetScene().IsValid())
            Object::DestroyNow(&object->GetTransform().GetRoot().GetGameObject());
}

Object* DeserializationTree::LoadObject(int32_t runtimeIdentifier, const Type& type,
                                        const BeforeLoadCompleted& beforeLoadCompleted) {
    LoadRoots({runtimeIdentifier});
    const Ref<Object> object = GetObjectDependency(runtimeIdentifier, DeserializeLoadFlags::DoNotLoad);
    if (!object || !object->GetType().Is(type)) {
        DestroyAll();
        Engine::Log::Error("$$$ result is null in LoadObject");
        return nullptr;
    }
    Complete(beforeLoadCompleted);
    return object.Get();
}

std::vector<Object*> DeserializationTree::LoadObjects(const std::vector<int32_t>& runtimeIdentifiers, const Type& type,
                                                      const BeforeLoadCompleted& beforeLoadCompleted) {
    LoadRoots(runtimeIdentifiers);
    Complete(beforeLoadCompleted);
    std::vector<Object*> objects;
    for (const int32_t identifier : runtimeIdentifiers) {
        Object* object = GetObjectDependency(identifier, DeserializeLoadFlags::DoNotLoad);
        objects.push_back(object && object->GetType().Is(type) ? object : nullptr);
    }
    return objects;
}

void DeserializationTree::LoadAllObjectsOfType(const Type& type) {
    std::vector<ObjectDeserializeData*> made;
    for (ObjectDeserializeData& record : _headerDataRemap) {
        if (record.WasDeserialized || (record.IsOverflow && !record.LoadOverflow) || !record.GetObjectType().Is(type))
            continue;
        bool hasFields = false;
        Step([&] { hasFields = record.Make(*this, DeserializeLoadFlags::RootObjectLoad); });
        if (hasFields) made.push_back(&record);
    }
    for (ObjectDeserializeData* record : made) Step([&] { record->ReadFields(*this); });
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
