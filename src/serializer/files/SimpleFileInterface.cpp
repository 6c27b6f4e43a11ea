/*
 * Maps the file layer onto the device's files, mostly by passing calls straight on to `Files`.
 * Calls that make a file, a lock file or a folder first go through `MakeWay` or `MakeFolder`,
 * which build missing parent folders and rename whatever of the wrong kind holds the name. Opening
 * falls back to read-only access when writing is refused. Listings are fetched whole and filtered
 * afterwards.
 */
#include "serializer/files/SimpleFileInterface.h"

#include <filesystem>
#include <ios>

#include "engine/core/Log.h"
#include "engine/device/Files.h"

namespace Framework::Core {
namespace {

Files::Levels LevelsOf(SearchOption option) {
    return option == SearchOption::AllDirectories ? Files::Levels::All : Files::Levels::One;
}

void MoveAside(const std::string& path) {
    std::string aside = path + ".aside";
    // Earlier leftovers are kept: if `x.aside` is taken, `x.aside2` is tried, then `x.aside3`.
    for (int number = 2; std::filesystem::exists(aside); ++number) aside = path + ".aside" + std::to_string(number);
    Log::Error(path + " was in the way of a save, and is now called " + aside);
    Files::Move(path, aside);
}

bool MayOnlyRead(const std::error_code& error) {
    return error == std::errc::permission_denied || error == std::errc::operation_not_permitted ||
           error == std::errc::read_only_file_system;
}

}  // namespace

// Parents come before children. With root `/a` and nothing there yet, a call for `/a/b/c` recurses
// to `/a/b` and `/a`, where the length check ends the climb, and the folders are then created on
// the way back.
void SimpleFileInterface::MakeFolder(const std::string& path) const {
    if (Files::FolderExists(path)) return;
    if (path.size() > _rootPath.size()) MakeFolder(std::filesystem::path(path).parent_path().string());
    // No folder has this name, so whatever exists here is something else and would block the new
    // folder.
    if (Files::Exists(path)) MoveAside(path);
    Files::CreateFolder(path);
}
void SimpleFileInterface::MakeWay(const std::string& path) const {
    MakeFolder(std::filesystem::path(path).parent_path().string());
    // Only a folder is moved; a plain file of that name stays where it is.
    if (Files::FolderExists(path)) MoveAside(path);
}

std::unique_ptr<Engine::Stream> SimpleFileInterface::CreateFile(const std::string& path) {
    MakeWay(path);
    return std::make_unique<FileStream>(path, FileStream::Mode::Create);
}
std::unique_ptr<Engine::Stream> SimpleFileInterface::OpenFile(const std::string& path) {
    try {
        return std::make_unique<FileStream>(path, FileStream::Mode::OpenExisting);
    } catch (const std::ios_base::failure& error) {
        // Other failures, such as a missing file, must still reach the caller; only refused write
        // access earns a second try.
        if (!MayOnlyRead(error.code())) throw;
        return std::make_unique<FileStream>(path, FileStream::Mode::ReadOnly);
    }
}
std::unique_ptr<ILockFile> SimpleFileInterface::CreateLockFile(const std::string& path) {
    MakeWay(path);
    return std::make_unique<NativeLockFile>(path);
}
void SimpleFileInterface::DeleteFile(const std::string& path) { Files::Delete(path); }
bool SimpleFileInterface::FileExists(const std::string& path) const { return Files::Exists(path); }
void SimpleFileInterface::MoveFile(const std::string& from, const std::string& to) { Files::Move(from, to); }
void SimpleFileInterface::CreateDirectory(const std::string& path) { MakeFolder(path); }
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
