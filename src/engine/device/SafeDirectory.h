#pragma once

#include "engine/device/Files.h"

namespace Engine {

/// A folder that is there whenever somebody asks for its path.
class SafeDirectory {
public:
    /// One path of several parts. An absolute part starts afresh.
    SafeDirectory(std::initializer_list<std::string_view> parts) : _target(Files::Join(parts)) {}

    const std::string& GetDirectory() const {
        Files::CreateFolder(_target);
        return _target;
    }

private:
    std::string _target;
};

}  // namespace Engine
