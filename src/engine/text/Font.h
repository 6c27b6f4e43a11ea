#pragma once

#include <string_view>

#include "engine/core/Object.h"

namespace Engine {

/// The letters that a text is written in, known by name. What a font lacks in some language is written in letters of
/// the same kind.
class Font final : public Object {
public:
    /// The font whose file has this name, or none (logged once). Texts without a font use the town's own.
    static Font* Find(std::string_view name);
};

}  // namespace Engine
