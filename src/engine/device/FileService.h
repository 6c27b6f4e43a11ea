#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/device/FileStream.h"
#include "engine/device/Files.h"

namespace Engine {

/// Files that another app keeps and shares through a service of its own process. Paths begin with a slash, at the root
/// of what it shares. Any thread may ask; what the service refuses is raised as `std::ios_base::failure`.
class FileService {
public:
    using Levels = Files::Levels;

    virtual ~FileService() = default;
    /// For reading and writing, with what is in it; it can be locked. A missing file is made.
    virtual std::unique_ptr<FileStream> CreateFile(const std::string& path) = 0;
    /// The same of a file that must be there.
    virtual std::unique_ptr<FileStream> OpenFile(const std::string& path) = 0;
    /// A file or a folder.
    virtual bool Exists(const std::string& path) = 0;
    /// A file, or a folder with everything in it.
    virtual void Delete(const std::string& path) = 0;
    virtual void CreateFolder(const std::string& path) = 0;
    /// A filter keeps the files that end with it; for folders, those that contain it.
    virtual std::vector<std::string> ListFiles(const std::string& folder, const std::string& filter, Levels levels) = 0;
    virtual std::vector<std::string> ListFolders(const std::string& folder, const std::string& filter,
                                                 Levels levels) = 0;
    /// A stamp that grows with each change.
    virtual int64_t GetLastModified(const std::string& path) = 0;
};

/// Hears what becomes of a binding, on a thread of the system. One of the four comes first; an end may follow later.
class ServiceListener {
public:
    virtual ~ServiceListener() = default;
    virtual void Connected(std::shared_ptr<FileService> service) = 0;
    /// The app answers, but gives no service.
    virtual void NullBinding() = 0;
    /// The other app's process has ended.
    virtual void Died() = 0;
    virtual void Disconnected() = 0;
};

/// Holds on to a service. Dropping it lets go: the listener hears nothing more once the destructor has returned. So it
/// is never dropped inside one of the listener's calls.
class ServiceBinding {
public:
    virtual ~ServiceBinding() = default;
};

}  // namespace Engine
