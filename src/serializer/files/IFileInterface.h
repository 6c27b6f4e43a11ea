#pragma once

#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/device/Stream.h"

namespace Framework::Core {

/// An exclusive lock on a whole file, among all apps of the device. It never waits.
class ILockFile {
public:
    /// Closes the file, and with it ends a lock that is still held.
    virtual ~ILockFile() = default;
    /// An error when another holder has it.
    virtual void Lock() = 0;
    virtual void Unlock() = 0;
};

enum class SearchOption { TopDirectoryOnly = 0, AllDirectories = 1 };

/// One file of a save that reaches the store as a whole.
struct FileChange {
    std::string path;
    /// A finished file on this device that takes the path's place. None: the path's file goes.
    std::optional<std::string> staged;
};

/// The file layer that every save goes through: the app's local files, the hub app's file service, or a staging area
/// that applies a whole save at its end. Paths are full and begin with the root. Failures are raised as
/// `std::ios_base::failure`.
class IFileInterface {
public:
    virtual ~IFileInterface() = default;
    virtual const std::string& RootPath() const = 0;
    /// A new file; an existing one is emptied.
    virtual std::unique_ptr<Engine::Stream> CreateFile(const std::string& path) = 0;
    virtual std::unique_ptr<ILockFile> CreateLockFile(const std::string& path) = 0;
    /// An existing file, for reading and, where this app may, for writing.
    virtual std::unique_ptr<Engine::Stream> OpenFile(const std::string& path) = 0;
    virtual void DeleteFile(const std::string& path) = 0;
    /// Takes the place of a file that is there. An error leaves the first one where it was.
    virtual void MoveFile(const std::string& from, const std::string& to);
    virtual bool FileExists(const std::string& path) const = 0;
    virtual void CreateDirectory(const std::string& path) = 0;
    virtual void DeleteDirectory(const std::string& path) = 0;
    virtual bool DirectoryExists(const std::string& path) const = 0;
    /// Full paths in a stable order. A filter keeps those that end with it; for folders, those that contain it.
    virtual std::vector<std::string> GetFiles(const std::string& path, const std::string& filter,
                                              SearchOption option) const = 0;
    virtual std::vector<std::string> GetDirectories(const std::string& path, const std::string& filter,
                                                    SearchOption option) const = 0;

    /// The whole content of a file, new or not. Where the store can, it holds all of the old or all of the new
    /// whatever happens meanwhile.
    virtual void ReplaceFile(const std::string& path, std::span<const uint8_t> content);
    /// Carries out the changes in their order; where the store can, either all of them count or none. The staged files
    /// are used up.
    virtual void Apply(const std::vector<FileChange>& changes);
    /// Carries out what an app that was killed in the middle of `Apply` had already decided. For the one app that may
    /// write at the moment, before it reads.
    virtual void FinishInterruptedChanges() {}
};

/// The app-wide current file layer. None until the boot scene sets it.
class AppFileInterface {
public:
    static IFileInterface* GetFileInterface();
    /// Setting the one that is there already does nothing. The caller keeps it alive for as long as it is set.
    static void SetFileInterface(IFileInterface* fileInterface);
    static Event<IFileInterface*>& FileInterfaceChanged();
};

}  // namespace Framework::Core
