#include "engine/device/Files.h"

#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <filesystem>

namespace Engine::Files {
namespace {

namespace fs = std::filesystem;

/// Runs one call of the file system and makes its failure ours.
template <class Call>
auto Try(const char* action, const std::string& path, const Call& call) {
    std::error_code error;
    auto result = call(error);
    if (error) throw FileError(std::string("Cannot ") + action + " " + path + ": " + error.message());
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

void AppendUtf8(std::string& text, uint32_t code) {
    if (code < 0x80) {
        text += static_cast<char>(code);
    } else if (code < 0x800) {
        text += {static_cast<char>(0xC0 | code >> 6), static_cast<char>(0x80 | (code & 0x3F))};
    } else if (code < 0x10000) {
        text += {static_cast<char>(0xE0 | code >> 12), static_cast<char>(0x80 | (code >> 6 & 0x3F)),
                 static_cast<char>(0x80 | (code & 0x3F))};
    } else {
        text += {static_cast<char>(0xF0 | code >> 18), static_cast<char>(0x80 | (code >> 12 & 0x3F)),
                 static_cast<char>(0x80 | (code >> 6 & 0x3F)), static_cast<char>(0x80 | (code & 0x3F))};
    }
}

std::string FromUtf16(std::span<const std::byte> bytes, bool bigEndian) {
    const auto unit = [&](size_t i) {
        const auto first = static_cast<uint32_t>(bytes[2 * i]), second = static_cast<uint32_t>(bytes[2 * i + 1]);
        return bigEndian ? first << 8 | second : second << 8 | first;
    };
    std::string text;
    const size_t count = bytes.size() / 2;
    for (size_t i = 0; i < count; ++i) {
        const uint32_t code = unit(i);
        const bool isHigh = code >= 0xD800 && code < 0xDC00;
        if (isHigh && i + 1 < count && unit(i + 1) >= 0xDC00 && unit(i + 1) < 0xE000)
            AppendUtf8(text, 0x10000 + ((code - 0xD800) << 10) + (unit(++i) - 0xDC00));
        else
            AppendUtf8(text, code >= 0xD800 && code < 0xE000 ? 0xFFFD : code);
    }
    return text;
}

}  // namespace

bool Exists(const std::string& path) {
    std::error_code error;
    return fs::is_regular_file(path, error);
}
int64_t GetLength(const std::string& path) {
    return Try("measure", path,
               [&](std::error_code& error) { return static_cast<int64_t>(fs::file_size(path, error)); });
}
void Delete(const std::string& path) {
    if (FolderExists(path)) throw FileError("Cannot delete " + path + ": it is a folder");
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

std::vector<std::byte> Read(const std::string& path) {
    FileStream stream = FileStream::OpenForReading(path);
    std::vector<std::byte> content(stream.GetLength());
    content.resize(stream.Read(content));
    return content;
}
std::string ReadText(const std::string& path) {
    const std::vector<std::byte> bytes = Read(path);
    const std::string_view text(reinterpret_cast<const char*>(bytes.data()), bytes.size());
    if (text.starts_with("\xEF\xBB\xBF")) return std::string(text.substr(3));
    if (text.starts_with("\xFF\xFE")) return FromUtf16(std::span(bytes).subspan(2), false);
    if (text.starts_with("\xFE\xFF")) return FromUtf16(std::span(bytes).subspan(2), true);
    return std::string(text);
}

void Replace(const std::string& path, std::span<const std::byte> content) {
    // Its own name for each writer: two threads or two apps may replace one file at a time.
    static std::atomic<int> last = 0;
    const std::string beside = path + "." + std::to_string(getpid()) + "-" + std::to_string(++last) + ".new";
    try {
        FileStream stream = FileStream::Create(beside);
        stream.Write(content);
        stream.FlushToDisk();
        stream.Close();
        Move(beside, path);
    } catch (...) {
        std::error_code ignored;
        fs::remove(beside, ignored);
        throw;
    }
}
void ReplaceText(const std::string& path, std::string_view text) { Replace(path, std::as_bytes(std::span(text))); }

bool FolderExists(const std::string& path) {
    std::error_code error;
    return fs::is_directory(path, error);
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
