#include "serializer/files/SimpleFileInterface.h"

#include <sys/file.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <ios>

#include "engine/device/FileStream.h"

namespace Framework::Core {
namespace {

namespace fs = std::filesystem;

/// All entries for which `wanted` holds, in a stable order.
template <class Wanted>
std::vector<std::string> List(const std::string& path, SearchOption option, const Wanted& wanted) {
    std::vector<std::string> found;
    auto take = [&](const fs::directory_entry& entry) {
        if (wanted(entry)) found.push_back(entry.path().string());
    };
    if (option == SearchOption::AllDirectories)
        std::ranges::for_each(fs::recursive_directory_iterator(path), take);
    else
        std::ranges::for_each(fs::directory_iterator(path), take);
    std::sort(found.begin(), found.end());
    return found;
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
void SimpleFileInterface::DeleteFile(const std::string& path) { fs::remove(path); }
bool SimpleFileInterface::FileExists(const std::string& path) const { return fs::is_regular_file(path); }
void SimpleFileInterface::CreateDirectory(const std::string& path) { fs::create_directories(path); }
void SimpleFileInterface::DeleteDirectory(const std::string& path) { fs::remove_all(path); }
bool SimpleFileInterface::DirectoryExists(const std::string& path) const { return fs::is_directory(path); }

std::vector<std::string> SimpleFileInterface::GetFiles(const std::string& path, const std::string& filter,
                                                       SearchOption option) const {
    return List(path, option, [&](const fs::directory_entry& entry) {
        return entry.is_regular_file() && entry.path().string().ends_with(filter);
    });
}
std::vector<std::string> SimpleFileInterface::GetDirectories(const std::string& path, const std::string& filter,
                                                             SearchOption option) const {
    return List(path, option, [&](const fs::directory_entry& entry) {
        return entry.is_directory() && entry.path().string().find(filter) != std::string::npos;
    });
}

NativeLockFile::NativeLockFile(const std::string& file) : _file(std::fopen(file.c_str(), "w+e")) {
    if (!_file) throw std::ios_base::failure("Failed to open file! " + file);
}
NativeLockFile::~NativeLockFile() { std::fclose(_file); }
void NativeLockFile::Apply(int operation) {
    if (flock(fileno(_file), operation) != 0) throw std::ios_base::failure("Cannot lock file");
}
void NativeLockFile::Lock() { Apply(LOCK_EX | LOCK_NB); }
void NativeLockFile::Unlock() { Apply(LOCK_UN); }

}  // namespace Framework::Core
