#include "engine/device/Files.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <filesystem>
#include <ios>

#include "engine/core/Unicode.h"
#include "engine/core/WorkerPool.h"
#include "engine/device/FileStream.h"

namespace Engine::Files {
namespace {

namespace fs = std::filesystem;

/// Runs one call of the file system and makes its failure ours.
template <class Call>
auto Try(const char* action, const std::string& path, const Call& call) {
    std::error_code error;
    auto result = call(error);
    if (error) throw std::ios_base::failure(std::string("Cannot ") + action + " " + path, error);
    return result;
}

template <class Iterator, class Test>
void List(Iterator entry, std::error_code& error, const Test& test, std::vector<std::string>& found) {
    for (; !error && entry != Iterator(); entry.increment(error))
        if (test(*entry)) found.push_back(entry->path().string());
}

template <class Test>
std::vector<std::string> List(const std::string& folder, Levels levels, const Test& test) {
    std::vector<std::string> found = Try("list", folder, [&](std::error_code& error) {
        std::vector<std::string> found;
        if (levels == Levels::All)
            List(fs::recursive_directory_iterator(folder, error), error, test, found);
        else
            List(fs::directory_iterator(folder, error), error, test, found);
        return found;
    });
    std::sort(found.begin(), found.end());
    return found;
}

}  // namespace

bool Exists(const std::string& path) {
    std::error_code error;
    const fs::file_status status = fs::status(path, error);
    // A file that nobody can ask about just now must not count as missing: its place would be taken.
    if (status.type() == fs::file_type::none) throw std::ios_base::failure("Cannot look for " + path, error);
    return fs::is_regular_file(status);
}
int64_t GetLength(const std::string& path) {
    return Try("measure", path,
               [&](std::error_code& error) { return static_cast<int64_t>(fs::file_size(path, error)); });
}
void Delete(const std::string& path) {
    if (FolderExists(path)) {
        throw std::ios_base::failure("Cannot delete " + path, std::make_error_code(std::errc::is_a_directory));
    }
    Try("delete", path, [&](std::error_code& error) { return fs::remove(path, error); });
}
void Move(const std::string& from, const std::string& to) {
    Try("move", from + " to " + to, [&](std::error_code& error) {
        fs::rename(from, to, error);
        if (error != std::errc::cross_device_link) return true;
        // Another disk: the copy must be whole before the old file goes.
        error.clear();
        return fs::copy_file(from, to, fs::copy_options::overwrite_existing, error) && fs::remove(from, error);
    });
}

std::vector<uint8_t> Read(const std::string& path) { return FileStream(path, FileStream::Mode::ReadOnly).ReadRest(); }
std::string ReadText(const std::string& path) {
    std::vector<uint8_t> bytes = Read(path);
    const std::string_view text(reinterpret_cast<const char*>(bytes.data()), bytes.size());
    if (text.starts_with("\xEF\xBB\xBF")) return std::string(text.substr(3));
    const bool isBigEndian = text.starts_with("\xFE\xFF");
    if (isBigEndian)
        for (size_t i = 0; i + 1 < bytes.size(); i += 2) std::swap(bytes[i], bytes[i + 1]);
    if (isBigEndian || text.starts_with("\xFF\xFE")) return TextFromUnits(bytes.data() + 2, bytes.size() / 2 - 1);
    return std::string(text);
}

void Replace(const std::string& path, std::span<const uint8_t> content) {
    // Its own name for each writer: two threads or two apps may replace one file at a time.
    static std::atomic<int> last = 0;
    const std::string beside = path + "." + std::to_string(getpid()) + "-" + std::to_string(++last) + ".new";
    try {
        FileStream stream(beside, FileStream::Mode::Create);
        stream.Write(content.data(), content.size());
        stream.Sync();
        stream.Close();
        Move(beside, path);
        SyncFolder(fs::path(path).parent_path());
    } catch (...) {
        std::error_code ignored;
        fs::remove(beside, ignored);
        throw;
    }
}
void ReplaceText(const std::string& path, std::string_view text) {
    Replace(path, {reinterpret_cast<const uint8_t*>(text.data()), text.size()});
}

bool FolderExists(const std::string& path) {
    std::error_code error;
    return fs::is_directory(path, error);
}
void SyncFolder(const std::string& path) {
    WorkerPool::Run([path] {
        const int folder = open(path.empty() ? "." : path.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
        // Some file systems can't do it, and need not.
        if (folder >= 0) {
            fsync(folder);
            close(folder);
        }
    });
}
void CreateFolder(const std::string& path) {
    Try("create", path, [&](std::error_code& error) { return fs::create_directories(path, error); });
}
void DeleteFolder(const std::string& path) {
    Try("delete", path, [&](std::error_code& error) { return fs::remove_all(path, error); });
}
std::vector<std::string> ListFiles(const std::string& folder, Levels levels) {
    return List(folder, levels, [](const fs::directory_entry& entry) { return entry.is_regular_file(); });
}
std::vector<std::string> ListFolders(const std::string& folder, Levels levels) {
    return List(folder, levels, [](const fs::directory_entry& entry) { return entry.is_directory(); });
}

std::string Join(std::initializer_list<std::string_view> parts) {
    fs::path joined;
    for (std::string_view part : parts)
        if (!part.empty()) joined /= part;
    return joined.string();
}

}  // namespace Engine::Files
