#pragma once

#include <string>

namespace Engine {

/// What the store says about the age of the one who plays.
struct AgeAnswer {
    /// The text tells an error; otherwise what is known.
    bool isError = false;
    /// A JSON object.
    std::string text;
};

}  // namespace Engine
