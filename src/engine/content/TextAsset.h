#pragma once

#include "engine/core/Object.h"

namespace Engine {

/// A file below content/texts/ as it is: word lists, tables in a form of their own.
class TextAsset : public Object {
public:
    std::string text;
};

}  // namespace Engine
