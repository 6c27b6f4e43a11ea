#pragma once

#include <optional>
#include <string>

#include "engine/content/Resources.h"
#include "framework/Namespaces.h"

namespace Framework::Utility {

/// Where an asset lies in the project, as content names it. Only assets that lie directly in a folder called
/// "Resources" are found: the name alone counts.
struct RECORD ObjectPath {
    const std::string& GetPath() const { return _objectPath; }
    bool IsAssigned() const { return !_objectPath.empty(); }
    /// The name under which the resources store knows the asset; nothing for a path outside of it.
    std::optional<std::string> TryGetPathInResources() const;
    /// None, and a line in the log, for a path outside of the store.
    template <class T>
    T* LoadFromResources() const {
        return Cast<T>(Load(TypeOf<T>()));
    }
    bool Parse(std::string_view text) {
        _objectPath = text;
        return true;
    }

private:
    Object* Load(const Type& type) const;

    SAVED std::string _objectPath;
};

}  // namespace Framework::Utility
