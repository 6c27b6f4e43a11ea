#include "serializer/files/SimpleFileInterface.h"

#include <ios>

#include "engine/device/Files.h"

namespace Framework::Core {
namespace {

Files::Levels LevelsOf(SearchOption option) {
    return option == SearchOption::AllDirectories ? Files::Levels::All : Files::Levels::One;
}

}  // namespace

std::unique_ptr<Engine::Stream> SimpleFileInterface::CreateFile(const std::string& path) {
    return std::make_unique<FileStream>(path, FileStream::Mode::Create);
}
std::unique_ptr<Engine::Stream> SimpleFileInterface::OpenFile(const std::string& path) {
    return std::make_unique<FileStream>(path, FileStream::Mode::OpenExisting);
}
std::unique_ptr<ILockFile> SimpleFileInterface::CreateLockFile(const std::string& path) {
    return std::make_unique<NativeLockFile>(path);
}
void SimpleFileInterface::DeleteFile(const std::string& path) { Files::Delete(path); }
bool SimpleFileInterface::FileExists(const std::string& path) const { return Files::Exists(path); }
void SimpleFileInterface::CreateDirectory(const std::string& path) { Files::CreateFolder(path); }
void SimpleFileInterface::DeleteDirectory(const std::string& path) { Files::DeleteFolder(path); }
bool SimpleFileInterface::DirectoryExists(const std::string& path) const { return Files::FolderExists(path); }

std::vector<std::string> SimpleFileInterface::GetFiles(const std::string& path, const std::string& filter,
                                                       SearchOption option) const {
    std::vector<std::string> files = Files::ListFiles(path, LevelsOf(option));
    std::erase_if(files, [&](const std::string& file) { return !file.ends_with(filter); });
    return files;
}
std::vector<std::string> SimpleFileInterface::GetDirectories(const std::string& path, const std::string& filter,
                                                             SearchOption option) const {
    std::vector<std::string> folders = Files::ListFolders(path, LevelsOf(option));
    std::erase_if(folders, [&](const std::string& folder) { return folder.find(filter) == std::string::npos; });
    return folders;
}

void NativeLockFile::Lock() {
    if (!_file.TryLock()) throw std::ios_base::failure("Another app holds the lock");
}

}  // namespace Framework::Core
