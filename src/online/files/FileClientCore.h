#pragma once

#include "engine/core/Component.h"
#include "online/files/FileClientWrapper.h"
#include "online/files/ScriptableFileClient.h"

namespace Services {

/// Where the objects around it find the file client that they share.
class FileClientCore : public Behaviour {
public:
    Ref<ScriptableFileClient> _releaseFileClient, _developmentClient;
    /// Kept for content; nothing asks for it.
    Ref<ScriptableFileClient> _localClient;
    std::string _localPathInProvider = "CrossPromo/";

    /// Fails where the scene names no client.
    IFileClient& GetFileClient();

private:
    std::unique_ptr<FileClientWrapper> _fileClient;
};

}  // namespace Services
