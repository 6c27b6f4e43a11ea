#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/reflection/Type.h"

namespace FastSerializer {

class DeserializationTree;
class SerializationTree;
struct SerializationData;

/// The saved fields of a class or record, laid out for the one writer and the one reader that serve all of them. Some
/// records are written by routines of their own instead.
struct FieldPlan {
    struct Step {
        int32_t identifier;
        uint32_t offset;
        Engine::TypeKind kind;  // of the field, or of its elements for a list
        bool isList;
        bool isOptional;                 // the record, or each of a list, may be absent
        uint32_t size;                   // of one value
        const Engine::Type* type;        // the field's
        const FieldPlan* record;         // for records and lists of them
        const SerializationData* entry;  // for references to a class without subclasses: spares a look-up
    };
    using WriteRecord = void (*)(const void* record, SerializationTree& tree);
    using ReadRecord = void (*)(void* record, DeserializationTree& tree, int32_t end);

    const Engine::Type* type = nullptr;
    std::vector<Step> steps;
    WriteRecord write = nullptr;
    ReadRecord read = nullptr;

    /// Writes the value's field records at the writer's place.
    void Write(void* value, SerializationTree& tree) const;
    /// Reads field records up to `end`. Fields without a record keep their values.
    /// `meetUnknown` hears of identifiers that are no field's, before their record is skipped.
    void Read(void* value, DeserializationTree& tree, int32_t end,
              const std::function<void(int32_t identifier)>& meetUnknown = {}) const;

    /// A new record as its constructor leaves it: what reading starts from.
    const void* GetFresh() const { return _fresh.get(); }

    /// The plan of a class or record; made with all it needs on first use, while the registry is being filled.
    static const FieldPlan& Get(const Engine::Type& type);
    /// Gives a record type routines of its own.
    static void SetRoutines(const Engine::Type& type, WriteRecord write, ReadRecord read);

    // One field alone.
    static Step MakeStep(int32_t identifier, uint32_t offset, const Engine::Type& type);
    static void WriteStep(const Step& step, void* field, SerializationTree& tree);
    /// Leaves the field as it is where the enumeration has no such number: code may choose from an array by it.
    static void SetEnumeration(const Engine::Type& type, void* field, int32_t number);
    static void ReadStep(const Step& step, void* field, DeserializationTree& tree);

private:
    void Build();

    std::unique_ptr<char[]> _fresh;
};

}  // namespace FastSerializer
