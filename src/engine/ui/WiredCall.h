#pragma once

#include <string>
#include <vector>

#include "engine/core/Ref.h"
#include "engine/reflection/Value.h"

namespace Engine {

/// What a wired call hands over. The numbers are stored.
enum class WiredArgument { None = 0, Given = 1, Flag = 2, Integer = 3, Number = 4, Text = 5, Object = 6 };

/// One operation that a scene has wired to what happens to a widget, by name. Only operations marked WIRED can be
/// reached.
struct RECORD WiredCall {
    Ref<Object> target;
    std::string operation;
    /// Given: what the widget itself tells, such as the new state of a toggle.
    WiredArgument argument = WiredArgument::None;
    Ref<Object> object;
    int integer = 0;
    float number = 0;
    std::string text;
    bool flag = false;

    /// Content writes a call as "map.Open" or as {"call": "map.SetActive", "with": false}. Without `with` the operation
    /// gets what the widget tells, if it takes a value at all.
    bool ReadContent(const JsonNode& node, FieldReader& reader);

    /// Harmless without a target. Logged where the target has no such operation.
    void Run(const Value& given = {}) const;
    /// In their order, as they stand now. An error ends the call that it is in.
    static void RunAll(const std::vector<WiredCall>& calls, const Value& given = {});

private:
    bool ReadTarget(const JsonNode& node, FieldReader& reader);
    bool ReadArgument(const JsonNode& node, FieldReader& reader);
};

/// What scenes wire to a widget: a list of calls, or a single one.
struct WiredCalls : std::vector<WiredCall> {
    using vector::vector;
    bool ReadContent(const JsonNode& node, FieldReader& reader);
};

}  // namespace Engine
