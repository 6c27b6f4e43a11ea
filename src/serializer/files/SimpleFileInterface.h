#pragma once

#include "engine/device/FileStream.h"
#include "serializer/files/IFileInterface.h"

namespace Framework::Core {

struct ChangeList;

/// The device's own files below a folder. Folders that a new file lacks are made, and what stands in its way is moved
/// aside: nothing that happened to the folder may keep the town from being saved.
class SimpleFileInterface : public IFileInterface {
public:
    explicit SimpleFileInterface(std::string basePath) : _rootPath(std::move(basePath)) {}

    const std::string& RootPath() const override { return _rootPath; }
    std::unique_ptr<Engine::Stream> CreateFile(const std::string& path) override;
    std::unique_ptr<ILockFile> CreateLockFile(const std::string& path) override;
    std::unique_ptr<Engine::Stream> OpenFile(const std::string& path) override;
    void DeleteFile(const std::string& path) override;
    void MoveFile(const std::string& from, const std::string& to) override;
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
    void MakeWay(const std::string& path) const;
    void MakeFolder(const std::string& path) const;
    /// Carries out the list that lies in the folder, if there is one.
    void FinishChanges(const std::string& folder) const;
    void CarryOut(const ChangeList& list, const std::string& folder) const;
    void PutInPlace(const std::string& target, const std::string& content) const;

    std::string _rootPath;
};

/// A lock between processes, held through an open file.
class NativeLockFile : public ILockFile {
public:
    explicit NativeLockFile(const std::string& file) : _file(file, FileStream::Mode::Create) {}
    void Lock() override;
    void Unlock() override { _file.Unlock(); }

private:
    FileStream _file;
};

}  // namespace Framework::Core
