#pragma once

#include <set>
#include <unordered_map>

#include "online/files/FileCacheService.h"
#include "online/files/IFileClient.h"

namespace Services {

/// The list of a server's files, as that server tells it.
struct RECORD DataHostingConfig {
    struct RECORD FileInfo {
        std::string Key, Hash;
    };
    /// Keys count from here.
    std::string BaseUrl;
    std::vector<FileInfo> FileInfos;
};

/// Fetches files from a server and keeps them. One is fetched again only when the server lists it with another hash.
/// Main thread only.
class WebFileClient : public IFileClient, public std::enable_shared_from_this<WebFileClient> {
public:
    /// Downloads at a time.
    static constexpr size_t MaxDownloads = 4;

    /// Neither may be empty. Make it with `std::make_shared`.
    WebFileClient(std::string configFileUrl, const std::string& cacheDirectory);

    InitializationState GetInitState() const override { return _initState; }
    Task<> InitializeAsync(bool force, CancellationToken token = {}) override;
    Task<std::string> GetFileAsync(std::shared_ptr<GetFileParameters> parameters,
                                   CancellationToken token = {}) override;
    Task<bool> ProcessFile(std::string key, PreprocessDelegate preprocess, CancellationToken token = {}) override;
    Task<FileState> GetFileState(std::string key, CancellationToken token = {}) override;
    Task<std::vector<std::string>> ListFilesAsync(std::string directory, CancellationToken token = {}) override;
    Task<> DeleteCache() override { return _cacheService->DeleteAllCachedFiles(); }

    /// With everything but plain visible characters escaped.
    static std::string EncodePath(const std::string& path);

private:
    void SetInitState(InitializationState state);
    Task<> UpdateExistingObjectsAsync();
    struct FileList;
    /// For a worker: such a list may be long.
    static FileList ReadList(std::span<const uint8_t> text);
    /// The hash that the server lists. None also while nobody knows where its files are.
    const std::string* FindListedHash(const std::string& key) const;
    Task<> Download(FileCacheService::HandlePointer handle, std::string hash,
                    std::shared_ptr<const GetFileParameters> parameters, CancellationToken token);
    static Task<std::string> RunStep(PreprocessDelegate preprocess, std::string path, CancellationToken token);
    static Task<> Drop(std::shared_ptr<FileCacheService> cache, std::string key, std::string path);
    /// Some ask again every few seconds: each line is written once, until the next success.
    bool IsNews(const std::string& line) { return _told.insert(line).second; }
    void Warn(const std::string& line);

    std::string _basePath, _configFileUrl;
    std::shared_ptr<FileCacheService> _cacheService;
    std::unordered_map<std::string, std::string> _existingObjects;  // key -> hash
    std::vector<std::string> _existingKeys;                         // in the server's order
    std::set<std::string> _downloading;
    Task<> _updateExistingTask;
    InitializationState _initState = InitializationState::NotInitialized;
    std::set<std::string> _told;
};

}  // namespace Services
