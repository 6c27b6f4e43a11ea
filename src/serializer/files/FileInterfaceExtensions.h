#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "serializer/files/IFileInterface.h"

namespace Framework::Core {

/// Whole files through any file layer. A path outside of its root is an error, as is everything that the layer can't
/// do.
namespace FileInterfaceExtensions {

std::vector<uint8_t> ReadAllBytes(IFileInterface& fileInterface, const std::string& path);
/// As UTF-8.
std::string ReadAllText(IFileInterface& fileInterface, const std::string& path);
void WriteAllBytes(IFileInterface& fileInterface, const std::string& path, std::span<const uint8_t> bytes);
void WriteAllText(IFileInterface& fileInterface, const std::string& path, std::string_view text);

}  // namespace FileInterfaceExtensions
}  // namespace Framework::Core
