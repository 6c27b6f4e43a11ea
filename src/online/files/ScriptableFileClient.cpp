#include "online/files/ScriptableFileClient.h"

#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "framework/core/Debug.h"

namespace Services {

void ScriptableWebFileClient::OverrideConfigFileUrl(const std::string& configFileUrl) {
    if (configFileUrl.empty())
        Debug::LogWarning("Will not set config url to empty value. Using default!", this);
    else
        _configFileUrl = configFileUrl;
}

Task<> ScriptableWebFileClient::CheckCreatedClient() {
    if (_webClient) co_return;
    const std::string folder = Files::Join({Device::Get().GetFilesFolder(), _cacheSubfolder});
    _webClient = std::make_shared<WebFileClient>(_configFileUrl, folder);
    _webClient->InitStateChanged.Add(this, &ScriptableWebFileClient::StateChanged);
}

void ScriptableWebFileClient::StateChanged(InitializationState state) {
    SetInitState(state);
    SendInitStateChanged(state);
}

Task<> ScriptableWebFileClient::InitializeAsync(bool force, CancellationToken token) {
    const Ref<ScriptableWebFileClient> self(this);
    co_await CheckCreatedClient();
    co_await self->_webClient->InitializeAsync(force, token);
}
Task<std::string> ScriptableWebFileClient::GetFileAsync(std::shared_ptr<GetFileParameters> parameters,
                                                        CancellationToken token) {
    const Ref<ScriptableWebFileClient> self(this);
    co_await CheckCreatedClient();
    co_return co_await self->_webClient->GetFileAsync(parameters, token);
}
Task<bool> ScriptableWebFileClient::ProcessFile(std::string key, PreprocessDelegate preprocess,
                                                CancellationToken token) {
    const Ref<ScriptableWebFileClient> self(this);
    co_await CheckCreatedClient();
    co_return co_await self->_webClient->ProcessFile(key, preprocess, token);
}
Task<FileState> ScriptableWebFileClient::GetFileState(std::string key, CancellationToken token) {
    const Ref<ScriptableWebFileClient> self(this);
    co_await CheckCreatedClient();
    co_return co_await self->_webClient->GetFileState(key, token);
}
Task<std::vector<std::string>> ScriptableWebFileClient::ListFilesAsync(std::string directory, CancellationToken token) {
    const Ref<ScriptableWebFileClient> self(this);
    co_await CheckCreatedClient();
    co_return co_await self->_webClient->ListFilesAsync(directory, token);
}
Task<> ScriptableWebFileClient::DeleteCache() {
    const Ref<ScriptableWebFileClient> self(this);
    co_await CheckCreatedClient();
    co_await self->_webClient->DeleteCache();
}

// A folder ----------------------------------------------------------------------------------------------------------

std::string DirectoryFileClient::GetPath(const std::string& key) const {
    const auto path = std::filesystem::path(_basePath + "/" + key).lexically_normal();
    const auto inside = path.lexically_relative(std::filesystem::path(_basePath + "/").lexically_normal());
    return inside.empty() || *inside.begin() == ".." ? "" : path.string();
}

Task<> DirectoryFileClient::InitializeAsync(bool, CancellationToken token) { co_await Delay(1, token); }

Task<std::string> DirectoryFileClient::GetFileAsync(std::shared_ptr<GetFileParameters> parameters, CancellationToken) {
    std::string path = GetPath(parameters->Key);
    if (!Files::Exists(path)) path.clear();
    co_return path;
}

Task<bool> DirectoryFileClient::ProcessFile(std::string key, PreprocessDelegate preprocess, CancellationToken token) {
    const std::string path = GetPath(key);
    if (!Files::Exists(path)) co_return false;
    const std::string result = co_await preprocess(path, token);
    if (result != path) Files::Move(result, path);
    co_return true;
}

Task<FileState> DirectoryFileClient::GetFileState(std::string, CancellationToken) { co_return FileState::Ready; }

Task<std::vector<std::string>> DirectoryFileClient::ListFilesAsync(std::string directory, CancellationToken) {
    const std::string root = GetPath("."), folder = GetPath(directory);
    co_await OnWorker{};
    std::vector<std::string> keys;
    if (folder.empty() || !Files::FolderExists(folder)) co_return keys;
    for (const std::string& path : Files::ListFiles(folder, Files::Levels::All))
        keys.push_back(std::filesystem::path(path).lexically_relative(root).generic_string());
    co_return keys;
}

Task<> DirectoryFileClient::DeleteCache() { co_return; }

}  // namespace Services
