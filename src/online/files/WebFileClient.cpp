#include "online/files/WebFileClient.h"

#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/MemoryStream.h"
#include "engine/reflection/Json.h"
#include "framework/core/Debug.h"
#include "online/files/DownloadHandlerStream.h"

namespace Services {
namespace {

/// Between two looks for a free place among the downloads.
constexpr double kSecondsBetweenLooks = 0.2;
constexpr uint64_t kMostBytesOfList = 1 << 20;
/// The town needs room to be saved, also after the largest files that come at a time.
constexpr int64_t kMegabytesKeptFree = 300;

bool IsDeviceOffline() { return Device::Get().GetNetwork() == Network::None; }

Task<> Fetch(std::string address, std::shared_ptr<BodyReceiver> receiver) {
    const HttpResponse response = co_await Http::Get(address, receiver);
    if (!response.succeeded) throw std::runtime_error(response.error);
}

std::string_view NameOf(InitializationState state) {
    constexpr std::string_view names[] = {"NotInitialized", "NoInternet", "Initializing", "Initialized", "Failed"};
    return names[static_cast<int>(state)];
}

}  // namespace

WebFileClient::WebFileClient(std::string configFileUrl, const std::string& cacheDirectory)
    : _configFileUrl(std::move(configFileUrl)) {
    if (_configFileUrl.empty()) throw std::invalid_argument("Missing: configFileUrl");
    if (cacheDirectory.empty()) throw std::invalid_argument("Missing: cacheDirectory");
    _cacheService = FileCacheService::Open(cacheDirectory);
}

std::string WebFileClient::EncodePath(const std::string& path) {
    std::string encoded;
    for (const char c : path) {
        const auto byte = static_cast<uint8_t>(c);
        constexpr char digits[] = "0123456789abcdef";
        if (byte >= 33 && byte <= 126)
            encoded += c;
        else
            (encoded += '%') += {digits[byte >> 4], digits[byte & 15]};
    }
    return encoded;
}

void WebFileClient::SetInitState(InitializationState state) {
    if (std::exchange(_initState, state) != state) InitStateChanged(state);
}

void WebFileClient::Warn(const std::string& line) {
    if (IsNews(line)) Debug::LogWarning(line);
}

// The list of files -------------------------------------------------------------------------------------------------

Task<> WebFileClient::InitializeAsync(bool force, CancellationToken) {
    const auto self = shared_from_this();
    if (_initState == InitializationState::Initialized && !force) co_return;
    if (IsDeviceOffline()) {
        SetInitState(InitializationState::NoInternet);
        co_return;
    }
    if (_updateExistingTask.IsDone()) {
        _updateExistingTask = UpdateExistingObjectsAsync();
        SetInitState(InitializationState::Initializing);
    }
    co_await _updateExistingTask;
}

struct WebFileClient::FileList {
    std::string basePath;
    std::unordered_map<std::string, std::string> hashes;
    std::vector<std::string> keys;
};

WebFileClient::FileList WebFileClient::ReadList(std::span<const uint8_t> text) {
    const std::optional<DataHostingConfig> config =
        Json::Read<DataHostingConfig>({reinterpret_cast<const char*>(text.data()), text.size()});
    // Also a login page may be JSON. Without an address it is no list, and must not count as one until the next start.
    if (!config || config->BaseUrl.empty()) throw std::runtime_error("The server sent no hosting config");
    FileList list{config->BaseUrl};
    for (const auto& [key, hash] : config->FileInfos) {
        if (!list.hashes.try_emplace(key, hash).second)
            throw std::runtime_error("The hosting config lists " + key + " twice");
        list.keys.push_back(key);
    }
    return list;
}

Task<> WebFileClient::UpdateExistingObjectsAsync() {
    const auto self = shared_from_this();
    co_await NextFrame{};  // whoever began it tells of it first
    try {
        const auto text = std::make_shared<MemoryStream>();
        co_await Fetch(_configFileUrl, std::make_shared<DownloadHandlerStream>(text, kMostBytesOfList));
        const auto read = [text] { return ReadList(text->bytes); };
        FileList list = co_await RunOnWorker(read);
        // Until here the last list counts.
        _existingObjects = std::move(list.hashes);
        _existingKeys = std::move(list.keys);
        _basePath = std::move(list.basePath);
        _told.clear();
        SetInitState(InitializationState::Initialized);
    } catch (const TaskCancelled&) {
        throw;
    } catch (const std::exception& error) {
        SetInitState(InitializationState::Failed);
        if (!IsNews("hosting config")) co_return;
        Debug::LogError(std::string("Failed to get hosting config") + error.what());
        Debug::LogException(error);
    }
}

const std::string* WebFileClient::FindListedHash(const std::string& key) const {
    const auto found = _existingObjects.find(key);
    return found == _existingObjects.end() || _basePath.empty() ? nullptr : &found->second;
}

Task<std::vector<std::string>> WebFileClient::ListFilesAsync(std::string directory, CancellationToken token) {
    const auto self = shared_from_this();
    if (_initState != InitializationState::Initialized && !IsDeviceOffline()) {
        co_await InitializeAsync(false, token);
        token.ThrowIfCancelled();
    }
    if (_initState != InitializationState::Initialized) {  // offline, or a login page in place of the server's list
        const std::function<bool(const std::string&)> isBelow = [directory](const std::string& key) {
            return key.starts_with(directory);
        };
        co_return co_await _cacheService->GetLocalKeys(isBelow, token);
    }
    std::vector<std::string> keys;
    for (const std::string& key : _existingKeys)
        if (key.starts_with(directory)) keys.push_back(key);
    co_return keys;
}

// Files -------------------------------------------------------------------------------------------------------------

Task<std::string> WebFileClient::GetFileAsync(std::shared_ptr<GetFileParameters> parameters, CancellationToken token) {
    const auto self = shared_from_this();
    const std::string key = parameters->Key;
    const bool isOffline = IsDeviceOffline();
    const bool asksServer = !parameters->OnlyLocal && (!isOffline || _initState == InitializationState::Initialized);
    if (asksServer) {
        co_await InitializeAsync(false, token);
        token.ThrowIfCancelled();
    }
    const FileCacheService::HandlePointer handle = co_await _cacheService->GetHandleAsync(key, token);
    FileCacheService::FileInfo copy = _cacheService->GetFileInfo(*handle);
    const std::string* listed = FindListedHash(key);
    const std::string listedHash = listed ? *listed : "";
    parameters->IsCurrent = listed && !copy.path.empty() && copy.hash == listedHash;
    bool isFinal = !asksServer || parameters->IsCurrent;
    if (!isFinal && !listed) {
        Warn(key + " does not exist in _existingObjects dictionary! Init state is " + std::string(NameOf(_initState)) +
             " dictionary size is " + std::to_string(_existingObjects.size()));
    } else if (!isFinal && isOffline) {
        copy = {};
        isFinal = true;
    } else if (!isFinal) {
        try {
            co_await Download(handle, listedHash, parameters, token);
            copy = _cacheService->GetFileInfo(*handle);
            parameters->IsCurrent = true;
            if (copy.path.empty()) Debug::LogError("Just downloaded " + key + " but file does not exist!");
        } catch (const FileCacheService::UnusableFile&) {
            isFinal = true;  // the last copy is better than none
        } catch (const TaskCancelled&) {
            throw;
        } catch (const std::exception& error) {
            if (copy.path.empty()) throw;
            Warn(key + " can't be fetched, the last copy serves: " + error.what());
            isFinal = true;
        }
        token.ThrowIfCancelled();
    }
    if (copy.path.empty()) {
        if (isOffline) Warn("Internet not reachable");
        co_return copy.path;
    }
    parameters->DropCopy = [cache = _cacheService, key, path = copy.path] { return Drop(cache, key, path); };
    if (!isFinal && parameters->Preprocess) co_await RunStep(parameters->Preprocess, copy.path, token);
    co_return copy.path;
}

Task<> WebFileClient::Download(FileCacheService::HandlePointer handle, std::string hash,
                               std::shared_ptr<const GetFileParameters> parameters, CancellationToken token) {
    const auto self = shared_from_this();
    while (_downloading.size() >= MaxDownloads) co_await Delay(kSecondsBetweenLooks, token);
    const std::string key = handle->GetKey();
    if (Device::Get().GetFreeStorageMegabytes() < kMegabytesKeptFree) {
        Warn("The device has no room for files from the server");
        throw FileCacheService::UnusableFile(key + " has no room");
    }
    const std::string address = _basePath + "/" + EncodePath(key);
    const FileCacheService::Writer write = [address, most = parameters->MostBytes](std::shared_ptr<Stream> stream) {
        return Fetch(address, std::make_shared<DownloadHandlerStream>(stream, most));
    };
    // The key leaves the list however this ends.
    const std::shared_ptr<void> place(nullptr, [self, key](void*) { self->_downloading.erase(key); });
    _downloading.insert(key);
    co_await _cacheService->AddFileAsync(handle, write, hash, parameters->IsUsable);
}

Task<std::string> WebFileClient::RunStep(PreprocessDelegate preprocess, std::string path, CancellationToken token) {
    const std::string result = co_await preprocess(path, token);
    if (result != path) Files::Move(result, path);
    co_return path;
}

Task<> WebFileClient::Drop(std::shared_ptr<FileCacheService> cache, std::string key, std::string path) {
    const FileCacheService::HandlePointer handle = co_await cache->GetHandleAsync(key);
    if (cache->GetFileInfo(*handle).path == path) cache->RemoveFile(*handle);
}

Task<bool> WebFileClient::ProcessFile(std::string key, PreprocessDelegate preprocess, CancellationToken token) {
    const auto self = shared_from_this();
    const FileCacheService::HandlePointer handle = co_await _cacheService->GetHandleAsync(key, token);
    const std::string path = _cacheService->GetFileInfo(*handle).path;
    if (path.empty()) co_return false;
    co_await RunStep(preprocess, path, token);
    co_return true;
}

Task<FileState> WebFileClient::GetFileState(std::string key, CancellationToken token) {
    const auto self = shared_from_this();
    if (_downloading.contains(key)) co_return FileState::Downloading;
    const FileCacheService::HandlePointer handle = co_await _cacheService->GetHandleAsync(key, token);
    const FileCacheService::FileInfo copy = _cacheService->GetFileInfo(*handle);
    if (copy.path.empty()) co_return FileState::None;
    if (!_updateExistingTask.IsDone()) co_await _updateExistingTask;
    token.ThrowIfCancelled();
    const std::string* listed = FindListedHash(key);
    co_return !listed || *listed == copy.hash ? FileState::Ready : FileState::RequireUpdate;
}

}  // namespace Services
