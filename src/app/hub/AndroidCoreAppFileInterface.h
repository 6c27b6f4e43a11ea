#pragma once

#include <atomic>
#include <mutex>

#include "engine/device/FileService.h"
#include "serializer/files/IFileInterface.h"

namespace Framework::Core::App {

/// The files of another app of the series, through the service that it offers. Their root is called "Root".
///
/// The service can only create, open and delete. So that a kill loses and doubles nothing, every change goes through the
/// same journal as on the device's own files.
class AndroidCoreAppFileInterface : public IFileInterface {
public:
    AndroidCoreAppFileInterface(std::string packageName, std::shared_ptr<FileService> service)
        : _packageName(std::move(packageName)), _clientFileService(std::move(service)) {}

    const std::string& GetPackageName() const { return _packageName; }
    /// Whether it is this very app's service.
    bool IsLocal() const;
    /// A stamp that grows with each change of the file.
    int64_t LastModified(const std::string& path) const;
    /// From now on every call is an error. Open files stay usable. Any thread may call it.
    void Dispose();

    const std::string& RootPath() const override;
    std::unique_ptr<Engine::Stream> CreateFile(const std::string& path) override;
    std::unique_ptr<ILockFile> CreateLockFile(const std::string& path) override;
    std::unique_ptr<Engine::Stream> OpenFile(const std::string& path) override;
    void DeleteFile(const std::string& path) override;
    bool FileExists(const std::string& path) const override;
    void CreateDirectory(const std::string& path) override;
    void DeleteDirectory(const std::string& path) override;
    bool DirectoryExists(const std::string& path) const override;
    std::vector<std::string> GetFiles(const std::string& path, const std::string& filter,
                                      SearchOption option) const override;
    std::vector<std::string> GetDirectories(const std::string& path, const std::string& filter,
                                            SearchOption option) const override;
    void ReplaceFile(const std::string& path, std::span<const uint8_t> content) override;
    void Apply(const std::vector<FileChange>& changes) override;
    void FinishInterruptedChanges() override;

private:
    /// The path as the service knows it. One outside of the root is an error.
    static std::string ToServicePath(const std::string& path);
    /// The service, ready for the next call.
    std::shared_ptr<FileService> GetService() const;

    /// A file with its new content; without any, it goes.
    struct Change {
        std::string servicePath;
        std::function<std::vector<uint8_t>()> read;
    };
    void Save(const std::vector<Change>& changes);

    std::string _packageName;
    mutable std::mutex _lock;  // guards the pointer below
    std::shared_ptr<FileService> _clientFileService;
    /// A save counts already, but could not be carried out to its end. Until it is, nobody may read what is there.
    mutable std::atomic<bool> _isHalfDone = false;
};

}  // namespace Framework::Core::App
