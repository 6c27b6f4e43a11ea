#pragma once

#include <exception>
#include <string>
#include <system_error>

namespace Engine {

/// What went wrong, for those who don't own the device: the names of its folders are none of their business.
inline std::string TellWithoutPaths(const std::exception& exception) {
    const auto* error = dynamic_cast<const std::system_error*>(&exception);
    return error ? error->code().message() : exception.what();
}

}  // namespace Engine
