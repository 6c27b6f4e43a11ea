#include "serializer/database/FileLock.h"

#include <exception>
#include <utility>

#include "engine/core/Log.h"

namespace FastSerializer {

bool FileLock::Lock(const std::string& filePath) {
    Framework::Core::IFileInterface* files = Framework::Core::AppFileInterface::GetFileInterface();
    if (!files) return false;
    std::unique_ptr<Framework::Core::ILockFile> lockFile;
    try {
        lockFile = files->CreateLockFile(filePath);
        _isBroken = false;
    } catch (const std::exception& error) {
        // Nobody holds it: this won't end by waiting alone.
        if (!std::exchange(_isBroken, true))
            Engine::Log::Error("The rooms can't be locked: " + std::string(error.what()));
        return false;
    }
    try {
        lockFile->Lock();
    } catch (const std::exception&) {
        return false;
    }
    _lockFile = std::move(lockFile);
    return true;
}

void FileLock::Unlock() {
    // Closing the file drops the lock even where releasing it fails.
    if (const auto lockFile = std::exchange(_lockFile, nullptr)) lockFile->Unlock();
}

}  // namespace FastSerializer
