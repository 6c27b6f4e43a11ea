#include "online/files/FileClientWrapper.h"

#include "framework/core/Debug.h"
#include "online/files/FileClientCore.h"

namespace Services {
namespace {

IFileClient& CheckClient(IFileClient* client) {
    if (!client) throw std::invalid_argument("Missing: client");
    return *client;
}

}  // namespace

FileClientWrapper::FileClientWrapper(IFileClient* client, std::string localPath)
    : _client(CheckClient(client)), _localPath(std::move(localPath)) {
    _listening = _client.InitStateChanged.Add([this](InitializationState state) { InitStateChanged(state); });
}

IFileClient& FileClientCore::GetFileClient() {
    const Ref<ScriptableFileClient>& client = Debug::isDebugBuild() ? _developmentClient : _releaseFileClient;
    if (!_fileClient) _fileClient = std::make_unique<FileClientWrapper>(client.Get(), _localPathInProvider);
    return *_fileClient;
}

}  // namespace Services
