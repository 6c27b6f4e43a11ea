#pragma once

#include "engine/content/FieldReader.h"
#include "framework/events/FrameworkEventListener.h"

namespace Framework::Core {

/// Reads the calls that content wires to a happening: "bell.Ring", or {"call": "lamp.SetColor", "with": ["#FFD166"]}.
/// content/scenes/README.md describes the form. What does not fit is reported and costs that one call.
class CallReader {
public:
    /// `provided` are the classes of the happening's own arguments.
    explicit CallReader(FieldReader& reader, FrameworkEventListener::Types provided = {},
                        FrameworkEventListener::MethodFilter filter = nullptr)
        : _reader(reader), _provided(provided), _filter(filter) {}

    /// One call, or a list of them.
    bool Read(const JsonNode& node, std::vector<FrameworkEventListener>& listeners);
    bool Read(const JsonNode& node, FrameworkEventListener& listener);

private:
    std::vector<const Method*> FindMethods(const Type& type, std::string_view name) const;
    bool ReadTarget(const JsonNode& node, FrameworkEventListener& listener);
    bool ReadArguments(const std::vector<const JsonNode*>& values, const Method& method,
                       FrameworkEventListener& listener);
    /// `type` is that of the stored value, from which the call widens to the parameter.
    bool ReadArgument(const JsonNode& node, int index, const Type& parameter, const Type& type,
                      FrameworkEventListener& listener);

    FieldReader& _reader;
    FrameworkEventListener::Types _provided;
    FrameworkEventListener::MethodFilter _filter;
    std::vector<const Method*> _methods;  // those that the text may mean
};

}  // namespace Framework::Core
