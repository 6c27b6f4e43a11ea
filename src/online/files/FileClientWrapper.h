#pragma once

#include "online/files/IFileClient.h"

namespace Services {

/// Shows one folder of a file client as a client of its own. The other has to outlive it.
class FileClientWrapper : public IFileClient {
public:
    /// Each key gets the prefix, also that in the caller's own request.
    FileClientWrapper(IFileClient* client, std::string localPath);

    InitializationState GetInitState() const override { return _client.GetInitState(); }
    Task<> InitializeAsync(bool force, CancellationToken token = {}) override {
        return _client.InitializeAsync(force, token);
    }
    Task<std::string> GetFileAsync(std::shared_ptr<GetFileParameters> parameters,
                                   CancellationToken token = {}) override {
        parameters->Key = _localPath + parameters->Key;
        return _client.GetFileAsync(parameters, token);
    }
    Task<bool> ProcessFile(std::string key, PreprocessDelegate preprocess, CancellationToken token = {}) override {
        return _client.ProcessFile(_localPath + key, preprocess, token);
    }
    Task<FileState> GetFileState(std::string key, CancellationToken token = {}) override {
        return _client.GetFileState(_localPath + key, token);
    }
    /// The answered keys keep the prefix.
    Task<std::vector<std::string>> ListFilesAsync(std::string directory, CancellationToken token = {}) override {
        return _client.ListFilesAsync(_localPath + directory, token);
    }
    /// Of the whole client, not only below the prefix.
    Task<> DeleteCache() override { return _client.DeleteCache(); }

private:
    IFileClient& _client;
    std::string _localPath;
    Subscription _listening;
};

}  // namespace Services
