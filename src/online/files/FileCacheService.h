#pragma once

#include <atomic>

#include "engine/core/ConcurrentMap.h"
#include "engine/core/Task.h"
#include "engine/device/Stream.h"
#include "framework/Namespaces.h"

namespace Services {

using namespace Framework;

/// One local copy in the index of a `FileCacheService`.
struct RECORD CacheEntry {
    std::string Key, Hash;
    /// 16 random bytes that name the file.
    std::vector<uint8_t> FileBytes;

    /// As identifiers are written: "03020100-0504-0706-0809-0a0b0c0d0e0f" for the bytes 0 to 15. Throws for any other
    /// number of bytes.
    std::string FileName() const;
};
/// The index as its file holds it.
struct RECORD CacheFile {
    std::vector<CacheEntry> Entries;
};

/// The local copies of files from a server: a folder, and an index in it that tells which file is whose. The app may be
/// killed at any moment: a copy counts once it is whole, and the one before it stays until the index knows the new one.
///
/// Only one operation at a time works on a key. It holds the key's handle for that long. Any thread may call it all.
class FileCacheService : public std::enable_shared_from_this<FileCacheService> {
public:
    /// Gives the key back when it goes.
    class Handle {
    public:
        Handle(std::shared_ptr<FileCacheService> service, std::string key)
            : _service(std::move(service)), _key(std::move(key)) {}
        Handle(const Handle&) = delete;
        ~Handle() { _service->_handles.Remove(_key); }
        const std::string& GetKey() const { return _key; }

    private:
        std::shared_ptr<FileCacheService> _service;
        std::string _key;
    };
    using HandlePointer = std::shared_ptr<const Handle>;

    /// Both are empty where there is no copy.
    struct FileInfo {
        std::string path, hash;
    };
    /// Fills the new file, which stays open meanwhile.
    using Writer = std::function<Task<>(std::shared_ptr<Stream> stream)>;
    /// What was written is of no use.
    class UnusableFile : public std::runtime_error {
    public:
        using std::runtime_error::runtime_error;
    };

    /// Begins to read the index where the folder has one.
    static std::shared_ptr<FileCacheService> Open(const std::string& folder);
    /// Deletes what the app's end has cut off, in all folders below this one that services have. For the start, before
    /// any of them is open: half a film may be what fills the device.
    static void DeleteHalfFiles(const std::string& folder);

    /// Waits until nobody else holds the key. Who has it must not ask for it again.
    Task<HandlePointer> GetHandleAsync(std::string key, CancellationToken token = {});
    FileInfo GetFileInfo(const Handle& handle) const;
    /// Puts a new copy in the place of the old one, which stays if the writer fails or writes nothing, or if a worker
    /// finds that the new file can't be used.
    Task<> AddFileAsync(HandlePointer handle, Writer writeData, std::string hash,
                        std::function<bool(const std::string& path)> isUsable = {});
    void RemoveFile(const Handle& handle);
    /// Of all copies, in no certain order.
    Task<std::vector<std::string>> GetLocalKeys(std::function<bool(const std::string& key)> isValid,
                                                CancellationToken token = {});
    Task<> DeleteAllCachedFiles();

private:
    explicit FileCacheService(const std::string& folder);

    std::string GetPath(const CacheEntry& entry) const;
    Task<> ReadCacheFile();
    void Admit(const CacheEntry& entry);
    /// Downloads that the app's end has cut off would fill the device in time.
    void DeleteNamelessFiles();
    /// Writes the index a second later, with all that changes until then.
    void RequireSave();
    Task<> SaveLater();
    void Save();
    /// Somebody may empty the app's storage while it runs: yes, and no copy is left.
    bool ForgetDeletedFolder();
    /// Leaves a line in the log where it can't.
    static void DeleteFile(const std::string& path);

    ConcurrentMap<std::string, CacheEntry> _entries;
    std::string _cacheDirectory, _cacheFilePath;
    ConcurrentMap<std::string, bool> _handles;
    Task<> _readCacheFileTask;
    std::atomic<bool> _requiresSave = false, _isSaveComing = false;
    std::mutex _saving;
    ConcurrentMap<std::string, bool> _replaced;  // files that the index on disk may still name
};

}  // namespace Services
