/*
 * Turns an asset's project path into the bare name that the store loads by, and logs an error when
 * the path holds no such folder.
 */
#include "framework/core/ObjectPath.h"

#include "framework/core/Debug.h"

namespace Framework::Utility {

std::optional<std::string> ObjectPath::TryGetPathInResources() const {
    constexpr std::string_view folder = "Resources";
    const size_t start = _objectPath.rfind(folder);
    if (start == std::string::npos) return std::nullopt;
    // The path "Art/Resources/Icons/star.png" becomes "Icons/star.png", then "star.png", then
    // "star". The min keeps substr from throwing when the path ends with the folder's name.
    std::string name = _objectPath.substr(std::min(start + folder.size() + 1, _objectPath.size()));
    name = name.substr(name.find_last_of('/') + 1);
    return name.substr(0, name.find_last_of('.'));
}

Object* ObjectPath::Load(const Type& type) const {
    if (!IsAssigned()) return nullptr;
    if (const std::optional<std::string> name = TryGetPathInResources()) return Resources::Get().Load(type, *name);
    Debug::LogErrorFormat("{0} is not in resources folder!", type.fullName);
    return nullptr;
}

}  // namespace Framework::Utility
