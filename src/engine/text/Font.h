#pragma once

#include <string_view>

#include "engine/core/Object.h"

namespace Engine {

/// The letters that a text is written in, known by name. What a font lacks in some language is written in letters of
/// the same kind.
class Font final : public Object {
public:
    /// The font whose file has this name. Always one: where the file is missing, its texts use the town's own font.
    static Font& Find(std::string_view name);
};

}  // namespace Engine
