#pragma once

#include <vector>

#include "engine/core/GameObject.h"
#include "serializer/format/OpenTable.h"
#include "serializer/format/SerializationWriter.h"
#include "serializer/streams/SerializationMappings.h"

namespace FastSerializer {

class RuntimeAssetDatabase;

/// Writes a graph of engine objects as one stream of records: [identifier][type][length][payload]. It starts from root
/// scene objects, takes everything below them, and follows the references that it meets while writing fields. Each
/// object is written once.
class SerializationTree {
public:
    /// Where the records are built; shared with the caller.
    SerializationWriter& writer;

    SerializationTree(SerializationWriter& writer, RuntimeAssetDatabase& assetDatabase);

    /// Writes the roots with all that they need. With a count in front, the stream stands right behind that count
    /// afterwards, not at its end. An error leaves nothing behind in the writer and reaches the caller.
    void WriteObjects(Engine::Stream& stream, const std::vector<GameObject*>& objects, int32_t capacity,
                      bool writeObjectCount);
    void WriteObject(Engine::Stream& stream, GameObject& object, int32_t capacity, bool writeObjectCount) {
        WriteObjects(stream, {&object}, capacity, writeObjectCount);
    }

    // For those who write fields -----------------------------------------------------------------------------------

    /// A field that refers to an object, which joins the stream. None, a destroyed object and one that is never saved
    /// are written as 0.
    void SerializeObject(int32_t hash, Object* object, const SerializationData* data = nullptr);
    void SerializeListObject(int32_t hash, const std::vector<Object*>& objects,
                             const SerializationData* data = nullptr);
    /// The identifier that stands for the object in a field, or 0; the object joins the stream.
    int32_t AddReference(Object* object, const SerializationData* data = nullptr);
    /// The same for a `Ref` of any kind. One to an asset that this app lacks keeps the asset's identifier and record.
    int32_t AddReference(const Type& type, const void* reference, const SerializationData* data = nullptr);
    int32_t AddObjectDependency(Object& object) { return AddReference(&object); }
    void AddObjectDependencys(const std::vector<Object*>& objects) {
        for (Object* object : objects) AddReference(object);
    }

    RuntimeAssetDatabase& GetAssetDatabase() const { return _assetDatabase; }

private:
    struct ObjectAndSerializer {
        Object* object;
        const SerializationData* serializer;
        int32_t runtimeIdentifier;
        int32_t absentInstanceId = 0;  // in place of an object
    };

    void AddRoots(GameObject& object);
    void AddElementForObject(Object& object, int32_t runtimeIdentifier);
    bool WriteRecord(const ObjectAndSerializer& next, bool isRoot);

    RuntimeAssetDatabase& _assetDatabase;
    // Everything of the running write, in the order in which it is written.
    std::vector<ObjectAndSerializer> _toSerialize;
    NonZeroIntSet _toBeSerialized;
};

}  // namespace FastSerializer
