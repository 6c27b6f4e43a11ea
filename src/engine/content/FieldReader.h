#pragma once

#include <string>

#include "engine/content/JsonDocument.h"
#include "engine/reflection/Type.h"

namespace Engine {

/// Sets fields from the values of a content file. What does not fit is reported with its place in the file and leaves
/// the field as it was; the rest goes on.
class FieldReader {
public:
    /// The file's name is for the log alone.
    explicit FieldReader(std::string file) : _file(std::move(file)) {}
    virtual ~FieldReader() = default;

    /// Each member of the node goes into the field of its name, except for one that means something else. The owner's
    /// own hooks are the caller's to call.
    void ReadFields(const JsonNode& node, const Type& type, void* owner, std::string_view except = {});
    bool ReadField(const JsonNode& node, const Field& field, void* owner);
    /// False where the value is of another kind. What a list holds is set as far as it fits.
    bool ReadValue(const JsonNode& node, const Type& type, void* value);

    /// Who is meant by a text that stands in the node and refers to an object of that class. Reports where there is
    /// none.
    virtual Object* FindTarget(const JsonNode& node, std::string_view path, const Type& wanted) = 0;

    void Report(const JsonNode& node, const std::string& problem) const;

    /// The file of the scene that is being read. Mistakes in the templates that it brings along are reported with it.
    static inline std::string scene;

private:
    bool ReadNumber(const JsonNode& node, const Type& type, void* value);
    bool ReadParts(const JsonNode& node, int least, int most, float* parts);
    bool ReadColor(const JsonNode& node, float* channels);
    bool ReadReference(const JsonNode& node, const Type& type, void* value);
    bool ReadRecord(const JsonNode& node, const Type& type, void* record);
    /// Gradients as [colour, ...], sets of layers as [name, ...].
    bool ReadShortForm(const JsonNode& node, const Type& type, void* record);
    bool ReadList(const JsonNode& node, const Type& type, void* list);

    std::string _file;
};

}  // namespace Engine
