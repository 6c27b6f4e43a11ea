#include "serializer/database/FileLock.h"

#include <exception>
#include <utility>

namespace FastSerializer {

bool FileLock::Lock(const std::string& filePath) {
    Framework::Core::IFileInterface* files = Framework::Core::AppFileInterface::GetFileInterface();
    if (!files) return false;
    try {
        auto lockFile = files->CreateLockFile(filePath);
        lockFile->Lock();
        _lockFile = std::move(lockFile);
        return true;
    } catch (const std::exception&) {
        return false;
    }
}

void FileLock::Unlock() {
    // Closing the file drops the lock even where releasing it fails.
    if (const auto lockFile = std::exchange(_lockFile, nullptr)) lockFile->Unlock();
}

}  // namespace FastSerializer
