#pragma once

#include "engine/core/DataAsset.h"
#include "engine/core/Ref.h"
#include "online/files/WebFileClient.h"

namespace Services {

/// A file client that designers choose by its name. Everybody who names the same one shares its copies.
class ScriptableFileClient : public DataAsset, public IFileClient {
public:
    InitializationState GetInitState() const override { return _initState; }

protected:
    /// Tells nobody.
    void SetInitState(InitializationState state) { _initState = state; }
    void SendInitStateChanged(InitializationState state) { InitStateChanged(state); }

private:
    InitializationState _initState = InitializationState::NotInitialized;
};

/// Fetches files from a server, from the first request on.
class ScriptableWebFileClient : public ScriptableFileClient {
public:
    /// The address of the list of files.
    std::string _configFileUrl;
    /// Below the app's folder for files. No other client may have the same.
    std::string _cacheSubfolder = "WebFileClient";

    /// Counts until the first request only.
    void OverrideConfigFileUrl(const std::string& configFileUrl);
    bool IsClientCreated() const { return _webClient != nullptr; }

    Task<> InitializeAsync(bool force, CancellationToken token = {}) override;
    Task<std::string> GetFileAsync(std::shared_ptr<GetFileParameters> parameters,
                                   CancellationToken token = {}) override;
    Task<bool> ProcessFile(std::string key, PreprocessDelegate preprocess, CancellationToken token = {}) override;
    Task<FileState> GetFileState(std::string key, CancellationToken token = {}) override;
    Task<std::vector<std::string>> ListFilesAsync(std::string directory, CancellationToken token = {}) override;
    Task<> DeleteCache() override;

protected:
    /// Every request waits for it: there is a client afterwards.
    virtual Task<> CheckCreatedClient();

private:
    void StateChanged(InitializationState state);

    std::shared_ptr<WebFileClient> _webClient;
};

/// Serves files that lie in a folder, for those who work on them.
class DirectoryFileClient : public ScriptableFileClient {
public:
    std::string _basePath;

    Task<> InitializeAsync(bool force, CancellationToken token = {}) override;
    Task<std::string> GetFileAsync(std::shared_ptr<GetFileParameters> parameters,
                                   CancellationToken token = {}) override;
    Task<bool> ProcessFile(std::string key, PreprocessDelegate preprocess, CancellationToken token = {}) override;
    Task<FileState> GetFileState(std::string key, CancellationToken token = {}) override;
    Task<std::vector<std::string>> ListFilesAsync(std::string directory, CancellationToken token = {}) override;
    Task<> DeleteCache() override;

private:
    /// Empty for a key that leads out of the folder: keys come out of files that others write.
    std::string GetPath(const std::string& key) const;
};

}  // namespace Services
