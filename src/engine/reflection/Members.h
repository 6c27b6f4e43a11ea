#pragma once

#include <optional>
#include <string_view>

#include "engine/reflection/Value.h"

namespace Engine {

// Public fields, properties and events by name, for rules that designers write.

/// The public field or property of that name, bases included. None where there is none.
const Field* FindPublicField(const Type& type, std::string_view name);

/// A value of that type as it lies in memory. No value for lists and records.
Value LoadValue(const Type& type, const void* place);
/// What the field holds. No value for lists and records.
Value ReadField(const Field& field, const Object& owner);
/// The number of elements of a list; nothing for any other field.
std::optional<size_t> CountElements(const Field& field, const Object& owner);
/// False where the field refuses such a value.
bool WriteField(const Field& field, Object& owner, const Value& value);

/// Gives one object the other's public fields, as they are: references point where the original's do. Both are of one
/// class.
void CopyPublicFields(const Object& from, Object& to);

/// The public event of that name, bases included. None where there is none.
const EventMember* FindEvent(const Type& type, std::string_view name);

}  // namespace Engine
