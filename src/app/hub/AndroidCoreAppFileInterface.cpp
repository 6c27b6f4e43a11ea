#include "app/hub/AndroidCoreAppFileInterface.h"

#include <ios>

#include "engine/device/Device.h"
#include "engine/device/Files.h"

namespace Framework::Core::App {
namespace {

const std::string kRoot = "Root";

std::vector<std::string> WithRoot(std::vector<std::string> paths) {
    for (std::string& path : paths) path.insert(0, kRoot);
    return paths;
}
Files::Levels LevelsOfSearch(SearchOption option) {
    return option == SearchOption::AllDirectories ? Files::Levels::All : Files::Levels::One;
}

std::unique_ptr<FileStream> CreateEmpty(FileService& service, const std::string& path) {
    std::unique_ptr<FileStream> file = service.CreateFile(path);
    file->SetLength(0);
    return file;
}

/// The same lock that the other app's own files have.
class ParcelStreamFileLock : public ILockFile {
public:
    explicit ParcelStreamFileLock(std::unique_ptr<FileStream> stream) : _parcelStream(std::move(stream)) {}
    void Lock() override {
        if (!_parcelStream->TryLock()) throw std::ios_base::failure("Cannot lock file");
    }
    void Unlock() override { _parcelStream->Unlock(); }

private:
    std::unique_ptr<FileStream> _parcelStream;
};

}  // namespace

const std::string& AndroidCoreAppFileInterface::RootPath() const { return kRoot; }
bool AndroidCoreAppFileInterface::IsLocal() const { return _packageName == Device::Get().GetPackage().identifier; }

std::string AndroidCoreAppFileInterface::ToServicePath(const std::string& path) {
    if (path.empty()) throw std::ios_base::failure("path is empty");
    if (!path.starts_with(kRoot)) throw std::ios_base::failure(path + " does not start with root");
    return path == kRoot ? "/" : path.substr(kRoot.size());
}

void AndroidCoreAppFileInterface::Dispose() {
    const std::lock_guard guard(_lock);
    _clientFileService = nullptr;
}

int64_t AndroidCoreAppFileInterface::LastModified(const std::string& path) const {
    const std::string servicePath = ToServicePath(path);
    return GetService()->GetLastModified(servicePath);
}

std::unique_ptr<Engine::Stream> AndroidCoreAppFileInterface::CreateFile(const std::string& path) {
    const std::string servicePath = ToServicePath(path);
    return CreateEmpty(*GetService(), servicePath);
}
std::unique_ptr<ILockFile> AndroidCoreAppFileInterface::CreateLockFile(const std::string& path) {
    const std::string servicePath = ToServicePath(path);
    return std::make_unique<ParcelStreamFileLock>(CreateEmpty(*GetService(), servicePath));
}
std::unique_ptr<Engine::Stream> AndroidCoreAppFileInterface::OpenFile(const std::string& path) {
    const std::string servicePath = ToServicePath(path);
    return GetService()->OpenFile(servicePath);
}
void AndroidCoreAppFileInterface::DeleteFile(const std::string& path) {
    const std::string servicePath = ToServicePath(path);
    const auto service = GetService();
    if (service->Exists(servicePath)) service->Delete(servicePath);
}
bool AndroidCoreAppFileInterface::FileExists(const std::string& path) const {
    const std::string servicePath = ToServicePath(path);
    return GetService()->Exists(servicePath);
}
void AndroidCoreAppFileInterface::CreateDirectory(const std::string& path) {
    const std::string servicePath = ToServicePath(path);
    GetService()->CreateFolder(servicePath);
}
void AndroidCoreAppFileInterface::DeleteDirectory(const std::string& path) { DeleteFile(path); }
bool AndroidCoreAppFileInterface::DirectoryExists(const std::string& path) const { return FileExists(path); }

std::vector<std::string> AndroidCoreAppFileInterface::GetFiles(const std::string& path, const std::string& filter,
                                                               SearchOption option) const {
    const std::string servicePath = ToServicePath(path);
    return WithRoot(GetService()->ListFiles(servicePath, filter, LevelsOfSearch(option)));
}
std::vector<std::string> AndroidCoreAppFileInterface::GetDirectories(const std::string& path, const std::string& filter,
                                                                     SearchOption option) const {
    const std::string servicePath = ToServicePath(path);
    return WithRoot(GetService()->ListFolders(servicePath, filter, LevelsOfSearch(option)));
}

}  // namespace Framework::Core::App
