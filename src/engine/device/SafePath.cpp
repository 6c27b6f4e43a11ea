#include "engine/device/SafePath.h"

#include <algorithm>
#include <filesystem>

namespace Engine::Files {

bool StaysInside(const std::string& folder, const std::string& path) {
    const std::filesystem::path relative = path;
    if (relative.empty() || relative.is_absolute() ||
        std::find(relative.begin(), relative.end(), "..") != relative.end())
        return false;
    std::error_code error;
    const std::filesystem::path parent = std::filesystem::weakly_canonical(folder / relative.parent_path(), error);
    const std::filesystem::path top = std::filesystem::canonical(folder, error);
    return !error && std::mismatch(top.begin(), top.end(), parent.begin(), parent.end()).first == top.end();
}

}  // namespace Engine::Files
