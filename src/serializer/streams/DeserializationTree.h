#pragma once

#include <functional>
#include <memory>
#include <string>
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

    bool IsRoot = false;  // the load asked for it by name

    int32_t GetRuntimeIdentifier() const { return _runtimeIdentifier; }
    const Type& GetObjectType() const { return *_data->Type; }
    Object* GetDeserialized() const { return _deserialized.Get(); }
    bool WasSuccessfullyDeserialized() const { return WasDeserialized && _deserialized; }

    /// The object; materialised now where the flags allow it. An error in it is logged and costs only this object.
    Object* GetObject(DeserializationTree& tree, int32_t flags);

    /// The first half of that: the object without its fields. False where there is nothing more to be read.
    bool Make(DeserializationTree& tree, int32_t flags);
    /// The second half.
    void ReadFields(DeserializationTree& tree);

private:
    friend class DeserializationTree;

    int32_t _streamPosition;  // of the payload, and of the fields once the object is made
    int32_t _end;
    int32_t _runtimeIdentifier;
    const SerializationData* _data;
    Ref<Object> _deserialized;
};

/// The records of one stream, in its order, found by identifier.
class ObjectRecords {
public:
    void Add(const ObjectDeserializeData& record) {
        _places.Add(record.GetRuntimeIdentifier(), static_cast<int32_t>(_records.size()));
        _records.push_back(record);
    }
    ObjectDeserializeData* Find(int32_t identifier) {
        const int32_t* place = _places.Find(identifier);
        return place ? &_records[static_cast<size_t>(*place)] : nullptr;
    }
    int32_t GetCount() const { return _places.GetCount(); }
    std::vector<ObjectDeserializeData>::iterator begin() { return _records.begin(); }
    std::vector<ObjectDeserializeData>::iterator end() { return _records.end(); }

private:
    std::vector<ObjectDeserializeData> _records;
    IntDictionary<int32_t> _places{128};
};

/// Something to do once a load has everything in place.
class DeserializeComplete {
public:
    virtual ~DeserializeComplete() = default;
    virtual void CompletedDeserialize() = 0;
};

/// Turns an object stream back into engine objects. It first notes where each record lies; an object is made when it is
/// asked for, as a root or because a field refers to it. Scene objects sleep until everything is in place, so their
/// hooks find all fields read. A tree serves one load; one that fails leaves nothing behind.
class DeserializationTree {
public:
    using Index = ObjectRecords;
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
    /// Materialises, as roots, all records of the class that nobody has asked for yet. All are made in the order of the
    /// stream before the first one's fields are read: components stand on their object as they did.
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
    /// Sets a `Ref` of any kind to the object with the identifier. A packaged asset that this app lacks reads as none,
    /// and is saved again with the reference.
    void PointAt(const Type& type, void* reference, int32_t runtimeIdentifier);
    /// The object wakes at the end of the load.
    void WakeWhenCompleted(GameObject& object) { _sleeping.push_back(&object); }
    /// The whole load fails: the stream is damaged in a way that no single record can be blamed for.
    void Refuse(std::string reason) { _refusal = std::move(reason); }

    /// Blanks the records of these identifiers in the reader's memory. True when there were any.
    static bool RemoveObjects(SerializationReader& reader, uint8_t* buffer, const NonZeroIntSet& identifiers);

private:
    friend class ObjectDeserializeData;

    /// Does one step of the reading, wherever the reader stands. An error in it is logged and costs only this step.
    template <class Work>
    bool Step(const Work& work);
    void LoadRoots(const std::vector<int32_t>& runtimeIdentifiers);
    void Complete(const BeforeLoadCompleted& beforeLoadCompleted);
    void CheckRefusal() const;
    void WakeAll();
    void DestroyAll();

    SimpleList<std::unique_ptr<DeserializeComplete>> completedDeserialization;
    Index _headerDataRemap;
    /// Objects that were found at the end of a long chain of references. They are there, but their fields are read once
    /// the chain has been walked back: a room's longest chain must fit on every device's stack.
    std::vector<ObjectDeserializeData*> _postponed;
    std::vector<Ref<GameObject>> _sleeping;
    std::string _refusal;
    int _depth = 0;  // of the chain of references that is being followed
};

}  // namespace FastSerializer
