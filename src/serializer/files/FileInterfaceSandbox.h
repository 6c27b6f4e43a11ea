#pragma once

#include <functional>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "serializer/files/IFileInterface.h"

namespace Framework::Core {

/// Collects a whole save in a staging folder and hands it to the real file layer only at the end, so that a save that
/// fails halfway changes nothing:
///
///     FileInterfaceSandbox::Run([&] { ...write through the current file layer... });
///
/// There is one staging folder, so one sandbox at a time.
class FileInterfaceSandbox : public IFileInterface {
public:
    /// Makes a sandbox over the current file layer the current one, runs the work and applies what it wrote. An error
    /// leaves the store as it was and reaches the caller. Inside another run, the work joins that one.
    static void Run(const std::function<void()>& work);

    /// Leftovers of an interrupted save disappear.
    explicit FileInterfaceSandbox(IFileInterface& original);
    /// Gives the staging folder the folders of the store.
    void CreateDirectories();
    /// Applies everything to the store. The sandbox is as new afterwards.
    void Finish();

    const std::string& RootPath() const override { return _originalFileInterface.RootPath(); }
    std::unique_ptr<Engine::Stream> CreateFile(const std::string& path) override;
    std::unique_ptr<ILockFile> CreateLockFile(const std::string& path) override;
    /// Changes stay in the sandbox: the file is copied when the first one is made.
    std::unique_ptr<Engine::Stream> OpenFile(const std::string& path) override;
    void DeleteFile(const std::string& path) override;
    bool FileExists(const std::string& path) const override;
    void CreateDirectory(const std::string& path) override;
    /// Only one that was made here: others are left alone.
    void DeleteDirectory(const std::string& path) override;
    bool DirectoryExists(const std::string& path) const override;
    std::vector<std::string> GetFiles(const std::string& path, const std::string& filter,
                                      SearchOption option) const override;
    std::vector<std::string> GetDirectories(const std::string& path, const std::string& filter,
                                            SearchOption option) const override;

private:
    class StagedStream;
    /// Keeps the order in which its keys came.
    template <class Value>
    using OrderedMap = std::vector<std::pair<std::string, Value>>;

    std::string GetRelative(const std::string& path) const;
    std::string GetMirror(const std::string& directory) const;
    /// The staged file that stands for the path from now on.
    const std::string& Stage(const std::string& path);

    IFileInterface& _originalFileInterface;
    std::string _localCachePath;
    OrderedMap<std::optional<std::string>> _originalToSandboxFile;  // none: to be deleted
    OrderedMap<bool> _directories;                                  // to be created, or to be deleted
    int _lastNumber = 0;
};

}  // namespace Framework::Core
