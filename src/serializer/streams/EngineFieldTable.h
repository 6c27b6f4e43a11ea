#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace FastSerializer::EngineFields {

/// When a field is written, and how.
enum class When {
    Always,
    IfSet,  // a reference that is not empty
    IfNotZero,
    IfNotOne,
    IfTrue,       // with its value
    IfFalse,      // with its value
    MarkIfTrue,   // an empty field that stands for true
    MarkIfFalse,  // an empty field that stands for false
    AsByte,       // a number in one byte
    AsByteIfNotZero,
    AsByteIfNotOne,
    AsBodyType,      // in one byte; a static body is kept as a kinematic one
    AsInt,           // a mask as the number it holds
    AsFirstOfList,   // of a list of references, only the first one
    UnlessInfinite,  // written always, but an infinite value is not taken back
    AsStartColor,    // of a line, one byte a channel; coming back it colours the whole line
    FromZero,        // written always; missing in a record, it is 0
    ObjectName,      // no property: the name of the asset itself
};

struct Entry {
    int32_t identifier;
    const char* property;  // as scenes name it
    When when = When::Always;
};

struct EngineClass {
    const char* name;
    std::vector<Entry> fields;  // in the order of writing
};

/// Every engine class that is saved, with its fields.
std::span<const EngineClass> GetClasses();

}  // namespace FastSerializer::EngineFields
