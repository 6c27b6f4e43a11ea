#include "online/files/FileCacheService.h"

#include <random>
#include <set>

#include "engine/device/FileStream.h"
#include "engine/device/Files.h"
#include "engine/reflection/Json.h"
#include "framework/core/Debug.h"

namespace Services {
namespace {

constexpr double kSecondsUntilSave = 1;
constexpr const char* kFolder = "CacheFilesV2";
constexpr const char* kHalfFile = ".part";

std::vector<uint8_t> MakeFileBytes() {
    std::vector<uint8_t> bytes(16);
    std::random_device chance;
    for (uint8_t& byte : bytes) byte = static_cast<uint8_t>(chance());
    bytes[7] = (bytes[7] & 0x0f) | 0x40;  // a random identifier of the usual kind
    bytes[8] = (bytes[8] & 0x3f) | 0x80;
    return bytes;
}

}  // namespace

std::string CacheEntry::FileName() const {
    if (FileBytes.size() != 16) throw std::invalid_argument("The file of " + Key + " has no valid name");
    std::string name;
    for (int i : {3, 2, 1, 0, 5, 4, 7, 6, 8, 9, 10, 11, 12, 13, 14, 15}) {
        constexpr char digits[] = "0123456789abcdef";
        if (i == 5 || i == 7 || i == 8 || i == 10) name += '-';
        name += digits[FileBytes[i] >> 4];
        name += digits[FileBytes[i] & 15];
    }
    return name;
}

FileCacheService::FileCacheService(const std::string& folder)
    : _cacheDirectory(Files::Join({folder, kFolder})),
      _cacheFilePath(Files::Join({_cacheDirectory, "CacheFile.json"})) {}

std::shared_ptr<FileCacheService> FileCacheService::Open(const std::string& folder) {
    const std::shared_ptr<FileCacheService> service(new FileCacheService(folder));
    Files::CreateFolder(service->_cacheDirectory);
    service->_readCacheFileTask = service->ReadCacheFile();
    return service;
}

void FileCacheService::DeleteHalfFiles(const std::string& folder) {
    if (!Files::FolderExists(folder)) return;
    for (const std::string& client : Files::ListFolders(folder)) {
        const std::string cache = Files::Join({client, kFolder});
        if (!Files::FolderExists(cache)) continue;
        for (const std::string& path : Files::ListFiles(cache))
            if (path.ends_with(kHalfFile)) DeleteFile(path);
    }
}

std::string FileCacheService::GetPath(const CacheEntry& entry) const {
    return Files::Join({_cacheDirectory, entry.FileName()});
}

void FileCacheService::DeleteFile(const std::string& path) {
    try {
        Files::Delete(path);
    } catch (const std::exception& error) {
        Debug::LogError(error.what());
    }
}

// The index ---------------------------------------------------------------------------------------------------------

Task<> FileCacheService::ReadCacheFile() {
    const auto self = shared_from_this();
    co_await OnWorker{};
    try {
        if (Files::Exists(_cacheFilePath)) {
            const std::string text = Files::ReadText(_cacheFilePath);
            const std::optional<CacheFile> file = Json::Read<CacheFile>(text);
            if (!file) throw std::runtime_error("The file is empty");
            for (const CacheEntry& entry : file->Entries) Admit(entry);
        }
        DeleteNamelessFiles();
    } catch (const std::exception& error) {
        Debug::LogErrorFormat("Exception while reading cache file:{0}", error.what());
    }
}

void FileCacheService::Admit(const CacheEntry& entry) {
    try {
        const std::string path = GetPath(entry);
        if (!Files::Exists(path)) return;
        if (Files::GetLength(path) == 0)
            Files::Delete(path);
        else
            _entries.AddIfAbsent(entry.Key, entry);
    } catch (const std::exception& error) {
        Debug::LogError(error.what());
    }
}

void FileCacheService::DeleteNamelessFiles() {
    std::set<std::string> named{_cacheFilePath};
    for (const auto& [_, entry] : _entries.GetSnapshot()) named.insert(GetPath(entry));
    for (const std::string& path : Files::ListFiles(_cacheDirectory))
        if (!named.contains(path)) DeleteFile(path);
}

void FileCacheService::RequireSave() {
    _requiresSave = true;
    if (!_isSaveComing.exchange(true)) SaveLater();
}

Task<> FileCacheService::SaveLater() {
    const auto self = shared_from_this();
    co_await Delay(kSecondsUntilSave);
    co_await _readCacheFileTask;
    co_await OnWorker{};
    _isSaveComing = false;
    Save();
}

void FileCacheService::Save() {
    std::lock_guard guard(_saving);
    if (ForgetDeletedFolder()) return;
    // Before the look at the entries: what changes from here on asks for a save of its own.
    if (!_requiresSave.exchange(false)) return;
    try {
        const auto replaced = _replaced.GetSnapshot();
        CacheFile file;
        for (auto& [key, entry] : _entries.GetSnapshot()) file.Entries.push_back(std::move(entry));
        Files::ReplaceText(_cacheFilePath, Json::Write(file));
        for (const auto& [path, _] : replaced) {
            DeleteFile(path);
            _replaced.Remove(path);
        }
    } catch (const std::exception& error) {
        // The folder may have gone at this very moment.
        if (!ForgetDeletedFolder()) Debug::LogError(error.what());
    }
}

bool FileCacheService::ForgetDeletedFolder() {
    if (Files::FolderExists(_cacheDirectory)) return false;
    _entries.Clear();
    Debug::LogInfo("Cache directory was deleted, cleaning entries!!");
    return true;
}

// Copies ------------------------------------------------------------------------------------------------------------

Task<FileCacheService::HandlePointer> FileCacheService::GetHandleAsync(std::string key, CancellationToken token) {
    const auto self = shared_from_this();
    co_await _readCacheFileTask;
    token.ThrowIfCancelled();
    while (!_handles.AddIfAbsent(key, true)) {
        co_await NextFrame{};
        token.ThrowIfCancelled();
    }
    co_return std::make_shared<const Handle>(self, key);
}

FileCacheService::FileInfo FileCacheService::GetFileInfo(const Handle& handle) const {
    const std::optional<CacheEntry> entry = _entries.Find(handle.GetKey());
    if (!entry) return {};
    std::string path = GetPath(*entry);
    if (!Files::Exists(path)) return {};
    return {std::move(path), entry->Hash};
}

Task<> FileCacheService::AddFileAsync(HandlePointer handle, Writer writeData, std::string hash,
                                      std::function<bool(const std::string& path)> isUsable) {
    const auto self = shared_from_this();
    const std::string key = handle->GetKey();
    const CacheEntry entry{key, hash, MakeFileBytes()};
    const std::string path = GetPath(entry), half = path + kHalfFile;
    std::shared_ptr<Stream> stream;
    try {
        Files::CreateFolder(_cacheDirectory);
        stream = std::make_shared<FileStream>(half, FileStream::Mode::Create);
        co_await writeData(stream);
        if (stream->GetLength() == 0) {
            Debug::LogError("Downloaded " + key + " but stream size is 0!");
            throw std::runtime_error("The server sent nothing for " + key);
        }
        stream->Close();
        const auto check = [half, isUsable] { return !isUsable || isUsable(half); };
        const bool isOfUse = co_await RunOnWorker(check);
        if (!isOfUse) throw UnusableFile("The server's file " + key + " is of no use");
        Files::Move(half, path);
    } catch (...) {
        stream = nullptr;
        DeleteFile(half);
        throw;
    }
    if (const std::optional<CacheEntry> old = _entries.Find(key)) _replaced.Set(GetPath(*old), true);
    _entries.Set(key, entry);
    RequireSave();
}

void FileCacheService::RemoveFile(const Handle& handle) {
    const std::optional<CacheEntry> entry = _entries.Remove(handle.GetKey());
    if (!entry) return;
    RequireSave();
    DeleteFile(GetPath(*entry));
}

Task<std::vector<std::string>> FileCacheService::GetLocalKeys(std::function<bool(const std::string&)> isValid,
                                                              CancellationToken token) {
    const auto self = shared_from_this();
    co_await _readCacheFileTask;
    token.ThrowIfCancelled();
    std::vector<std::string> keys;
    for (const auto& [key, _] : _entries.GetSnapshot())
        if (isValid(key)) keys.push_back(key);
    co_return keys;
}

Task<> FileCacheService::DeleteAllCachedFiles() {
    const auto self = shared_from_this();
    co_await _readCacheFileTask;
    co_await OnWorker{};
    for (const auto& [_, entry] : _entries.GetSnapshot()) DeleteFile(GetPath(entry));
    _entries.Clear();
    _requiresSave = true;
    Save();
}

}  // namespace Services
