#pragma once

#include <span>
#include <stdexcept>
#include <string_view>

#include "engine/reflection/Value.h"

namespace Engine {

// Calls by name, as wired events and animation clips make them. Only operations marked WIRED can be reached, and only
// public ones: content and saves come from files that others may have written.

/// An operation could not be decided on: two fit equally well, or an argument has no type. It reaches the caller.
class CallError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// The operation of exactly that name whose parameters take arguments of these types: inherited ones count, static ones
/// only of the class itself. Of several, the one with the closest parameters. Numbers widen, never narrow. None, and
/// one line in the log, where there is none. The answer is remembered, so asking again is cheap.
const Method* FindOperation(const Type& receiver, std::string_view name, std::span<const Type* const> arguments);

/// Finds the operation by the types of the values and calls it. No value for an operation without a result, and for a
/// missing one.
Value Call(Object& receiver, std::string_view name, std::span<const Value> arguments = {});

/// A message from the device: calls an operation with one text on the active object of that name. A missing object is
/// ignored.
void CallByObjectName(std::string_view object, std::string_view operation, const std::string& text);

/// Whether a parameter takes an argument of that type as it is or by widening.
bool Accepts(const Type& parameter, const Type& argument);

}  // namespace Engine
