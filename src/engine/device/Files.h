#pragma once

#include <cstdint>
#include <initializer_list>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// Whole files and folders. Questions answer; what cannot be done raises `std::ios_base::failure`.
namespace Files {

/// Whether there is a file, and not a folder, at the path.
bool Exists(const std::string& path);
int64_t GetLength(const std::string& path);
/// A missing file is fine.
void Delete(const std::string& path);
/// Takes the place of a file that is there.
void Move(const std::string& from, const std::string& to);

std::vector<uint8_t> Read(const std::string& path);
/// As UTF-8, without the mark that some editors put at the start. A mark of UTF-16 is heeded.
std::string ReadText(const std::string& path);

/// Puts the new content in place in one step: whatever happens meanwhile, the file holds all of the old or all of
/// the new.
void Replace(const std::string& path, std::span<const uint8_t> content);
void ReplaceText(const std::string& path, std::string_view text);

enum class Levels { One, All };

bool FolderExists(const std::string& path);
/// Has the disk note within moments which files are in the folder, so that new, renamed and deleted ones survive a loss
/// of power. Nobody waits for it: file systems write such changes down in their order.
void SyncFolder(const std::string& path);
/// With all missing parents. One that is there is fine.
void CreateFolder(const std::string& path);
/// With everything in it. A missing one is fine.
void DeleteFolder(const std::string& path);
/// Full paths, in the order of their names' bytes, so that every device lists alike.
std::vector<std::string> ListFiles(const std::string& folder, Levels levels = Levels::One);
std::vector<std::string> ListFolders(const std::string& folder, Levels levels = Levels::One);

/// One path of several parts. An absolute part starts afresh.
std::string Join(std::initializer_list<std::string_view> parts);

}  // namespace Files
}  // namespace Engine
