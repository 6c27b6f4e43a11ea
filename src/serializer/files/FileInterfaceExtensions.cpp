#include "serializer/files/FileInterfaceExtensions.h"

#include <ios>

namespace Framework::Core::FileInterfaceExtensions {
namespace {

void CheckIsBelowRoot(const IFileInterface& fileInterface, const std::string& path) {
    if (!path.starts_with(fileInterface.RootPath())) throw std::ios_base::failure("Using bad path: " + path);
}

}  // namespace

std::vector<uint8_t> ReadAllBytes(IFileInterface& fileInterface, const std::string& path) {
    CheckIsBelowRoot(fileInterface, path);
    return fileInterface.OpenFile(path)->ReadRest();
}
std::string ReadAllText(IFileInterface& fileInterface, const std::string& path) {
    const std::vector<uint8_t> bytes = ReadAllBytes(fileInterface, path);
    return {bytes.begin(), bytes.end()};
}
void WriteAllBytes(IFileInterface& fileInterface, const std::string& path, std::span<const uint8_t> bytes) {
    CheckIsBelowRoot(fileInterface, path);
    fileInterface.ReplaceFile(path, bytes);
}
void WriteAllText(IFileInterface& fileInterface, const std::string& path, std::string_view text) {
    WriteAllBytes(fileInterface, path, {reinterpret_cast<const uint8_t*>(text.data()), text.size()});
}

}  // namespace Framework::Core::FileInterfaceExtensions
