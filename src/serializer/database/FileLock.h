#pragma once

#include <memory>
#include <string>

#include "serializer/files/IFileInterface.h"

namespace FastSerializer {

/// Holds the exclusive lock on one file of the current file layer, so that of all apps that share a save folder only
/// one at a time uses the asset database. It never waits: the caller decides when to try again.
class FileLock {
public:
    /// False when another app has the lock, or when the file can't be opened, which is logged once.
    bool Lock(const std::string& filePath);
    /// Whatever happens, the lock is gone afterwards.
    void Unlock();
    bool IsLocked() const { return _lockFile != nullptr; }

private:
    std::unique_ptr<Framework::Core::ILockFile> _lockFile;
    bool _isBroken = false;  // it could not be opened the last time
};

}  // namespace FastSerializer
