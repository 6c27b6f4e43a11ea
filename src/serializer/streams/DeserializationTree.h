#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "serializer/format/OpenTable.h"
#include "serializer/format/SerializationReader.h"
#include "serializer/format/SimpleList.h"
#include "serializer/streams/SerializationMappings.h"

namespace FastSerializer {

class RuntimeAssetDatabase;

/// One record of a stream: where it lies, and the object once something has asked for it.
class ObjectDeserializeData {
public:
    bool IsOverflow = false;       // appended to the stream after it was written
    bool WasDeserialized = false;  // its object has been asked for
    bool LoadOverflow = false;     // it may be materialised although it was appended

    ObjectDeserializeData(int32_t position, int32_t end, int32_t runtimeIdentifier, bool isOverflow,
                          const SerializationData* data)
        : IsOverflow(isOverflow),
          _streamPosition(position),
          _end(end),
          _runtimeIdentifier(runtimeIdentifier),
          _data(data) {}

    int32_t GetRuntimeIdentifier() const { return _runtimeIdentifier; }
    const Type& GetObjectType() const { return *_data->Type; }
    Object* GetDeserialized() const { return _deserialized.Get(); }
    bool WasSuccessfullyDeserialized() const { return WasDeserialized && _deserialized; }

    /// The object; materialised now where the flags allow it. An error in it is logged and costs only this object.
    Object* GetObject(DeserializationTree& tree, int32_t flags);

private:
    void Materialise(DeserializationTree& tree, int32_t flags);
    void ReadFields(DeserializationTree& tree, int32_t position);

    int32_t _streamPosition;  // of the payload
    int32_t _end;
    int32_t _runtimeIdentifier;
    const SerializationData* _data;
    Ref<Object> _deserialized;
};

/// Something to do once a load has everything in place.
class DeserializeComplete {
public:
    virtual ~DeserializeComplete() = default;
    virtual void CompletedDeserialize() = 0;
};

/// Turns an object stream back into engine objects. It first notes where each record lies; an object is made when it is
/// asked for, as a root or because a field refers to it. A tree serves one load.
class DeserializationTree {
public:
    using Index = IntDictionary<std::unique_ptr<ObjectDeserializeData>>;
    /// Runs after the roots have been materialised and before the load is completed.
    using BeforeLoadCompleted = std::function<void(DeserializationTree& tree, Index& loadedObjects)>;

    SerializationReader& reader;
    RuntimeAssetDatabase& AssetDatabase;

    DeserializationTree(SerializationReader& reader, RuntimeAssetDatabase& assetDatabase)
        : reader(reader), AssetDatabase(assetDatabase) {}

    // Loading --------------------------------------------------------------------------------------------------------

    /// One object and what it needs. None, and an error line, where there is no such record.
    Object* LoadObject(int32_t runtimeIdentifier, const Type& type,
                       const BeforeLoadCompleted& beforeLoadCompleted = {});
    template <class T>
    T* LoadObject(int32_t runtimeIdentifier, const BeforeLoadCompleted& beforeLoadCompleted = {}) {
        return static_cast<T*>(LoadObject(runtimeIdentifier, TypeOf<T>(), beforeLoadCompleted));
    }
    /// One entry for each identifier, none where it could not be loaded.
    std::vector<Object*> LoadObjects(const std::vector<int32_t>& runtimeIdentifiers, const Type& type,
                                     const BeforeLoadCompleted& beforeLoadCompleted = {});
    /// Materialises, as roots, all records of the class that nobody has asked for yet.
    void LoadAllObjectsOfType(const Type& type);
    /// Notes all records from the reader's place on.
    void ReadHeaders();
    /// The records of the last load.
    Index& GetLoadedObjects() { return _headerDataRemap; }
    void WhenCompletedDeserialization(std::unique_ptr<DeserializeComplete> callback) {
        completedDeserialization.Add(std::move(callback));
    }

    // For those who read fields --------------------------------------------------------------------------------------

    /// The object that a field refers to; its identifier has been read.
    Object* DeserializeObject(int32_t flags);
    template <class T>
    T* DeserializeObject(int32_t flags) {
        return Cast<T>(DeserializeObject(flags));
    }
    std::vector<Object*> DeserializeListObject(int32_t flags);
    Object* GetObjectDependency(int32_t runtimeIdentifier, int32_t flags);

    /// Blanks the records of these identifiers in the reader's memory. True when there were any.
    static bool RemoveObjects(SerializationReader& reader, uint8_t* buffer, const NonZeroIntSet& identifiers);

private:
    friend class ObjectDeserializeData;

    /// An object that was found at the end of a long chain of references. It is there, but its fields are read once
    /// the chain has been walked back: a room's longest chain must fit on every device's stack.
    struct Postponed {
        ObjectDeserializeData* record;
        int32_t position;
    };

    void Complete(const BeforeLoadCompleted& beforeLoadCompleted);

    SimpleList<std::unique_ptr<DeserializeComplete>> completedDeserialization;
    Index _headerDataRemap{128};
    std::vector<Postponed> _postponed;
    int _depth = 0;  // of the chain of references that is being followed
};

}  // namespace FastSerializer
