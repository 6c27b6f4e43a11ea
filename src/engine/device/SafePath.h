#pragma once

#include <string>

namespace Engine::Files {

/// Whether the path, counted from the folder, stays below it. Neither ".." nor a link on the way may lead out: for
/// paths that others have written.
bool StaysInside(const std::string& folder, const std::string& path);

}  // namespace Engine::Files
