/*
 * Plain fallbacks built from the store's own create, open and delete calls, applied one by one, so
 * an error midway leaves the earlier changes in place.
 */
#include "serializer/files/IFileInterface.h"

#include "engine/device/Files.h"

namespace Framework::Core {

void IFileInterface::ReplaceFile(const std::string& path, std::span<const uint8_t> content) {
    const auto stream = CreateFile(path);
    stream->Write(content.data(), content.size());
    stream->Close();
}

void IFileInterface::MoveFile(const std::string& from, const std::string& to) {
    // The opened stream is a temporary that ends with this statement, before the delete.
    ReplaceFile(to, OpenFile(from)->ReadRest());
    DeleteFile(from);
}

void IFileInterface::Apply(const std::vector<FileChange>& changes) {
    for (const FileChange& change : changes) {
        if (change.staged) {
            ReplaceFile(change.path, Files::Read(*change.staged));
            Files::Delete(*change.staged);
        } else if (FileExists(change.path)) {
            DeleteFile(change.path);
        }
    }
}

}  // namespace Framework::Core
