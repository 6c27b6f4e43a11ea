#pragma once

#include <span>

#include "engine/reflection/Type.h"

namespace Engine::Json {

/// How small values such as vectors look in JSON: objects of numbers that lie side by side in memory.
struct Parts {
    std::span<const std::string_view> names;  // none for a value that is written in another way
    const Type* type = nullptr;               // of each number
};

Parts PartsOf(TypeKind kind);

}  // namespace Engine::Json
