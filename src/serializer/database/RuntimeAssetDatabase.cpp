#include "serializer/database/RuntimeAssetDatabase.h"

#include <array>
#include <cstring>
#include <stdexcept>

#include "engine/content/Resources.h"
#include "engine/core/Guard.h"
#include "engine/device/Device.h"
#include "engine/device/FileStream.h"
#include "serializer/database/AudioClipEncoder.h"
#include "serializer/database/TextureEncoder.h"
#include "serializer/providers/SpriteProvider.h"
#include "serializer/streams/SerializationMappings.h"

namespace FastSerializer {
namespace {

constexpr int kCountersSize = 8, kHeaderSize = 9, kEmptyHeaderSize = 5;
/// More missing assets than this are no cut write: the file is something else.
constexpr int kMostMissingHeaders = 4096;
/// Nobody makes more things than this before the counters are written.
constexpr int32_t kLargestCounterStep = 1 << 20;
/// So many numbers count as taken before they are, so that few saves wait for the disk here. A kill wastes them.
constexpr int32_t kNumbersAhead = 10000;
/// The saved counter while the disk may lack new assets: it is waited for before the first room that refers to them.
constexpr int32_t kNotSynced = -1;

/// The buffer for encoding assets: smaller on tablets with little memory.
size_t GetDataBufferSize() {
    const int megabytes = Device::Exists() ? Device::Get().GetMemoryMegabytes() : INT32_MAX;
    return megabytes < 750 ? 100000 : megabytes < 1500 ? 500000 : 1000000;
}

/// Whether the asset's content is copied into the file.
bool IsMedia(const ContainerEntry& entry) {
    return entry.Identity.starts_with("AudioClip:") || entry.Identity.starts_with("Texture2D:");
}

/// False at the end of the file.
template <class T>
bool ReadValue(Engine::Stream& stream, T& value) {
    return stream.Read(&value, sizeof(T)) == sizeof(T);
}

}  // namespace

RuntimeAssetDatabase::RuntimeAssetDatabase(std::string databaseFile, std::string lockFile)
    : _databaseFile(std::move(databaseFile)), _lockFile(std::move(lockFile)), _dataBuffer(GetDataBufferSize()) {}

RuntimeAssetDatabase::~RuntimeAssetDatabase() {
    Engine::Guarded(nullptr, "The asset database could not be closed", [&] { UnlockDatabaseFile(); });
}

Engine::Stream& RuntimeAssetDatabase::RequireStream() const {
    if (!_dataStream) throw std::logic_error("The asset database is not locked");
    return *_dataStream;
}

// The lock ----------------------------------------------------------------------------------------------------------

bool RuntimeAssetDatabase::TryLockDatabaseFile() {
    if (IsLocked()) {
        Engine::Log::Info("Database already locked!");
        return true;
    }
    if (!_fileLock.Lock(_lockFile)) return false;
    try {
        auto* files = Framework::Core::AppFileInterface::GetFileInterface();
        _dataStream =
            files->FileExists(_databaseFile) ? files->OpenFile(_databaseFile) : files->CreateFile(_databaseFile);
        _hasFailed = false;
    } catch (const std::exception& error) {
        _dataStream = nullptr;
        _fileLock.Unlock();
        if (!std::exchange(_hasFailed, true))
            Engine::Log::Error("The asset database can't be opened: " + std::string(error.what()));
        return false;
    }
    Engine::Log::Info("Locked database file!");
    // An app that was killed since may have added assets without telling anyone.
    if (_isCaughtUp) Engine::Guarded(nullptr, "The asset database could not be read", [&] { LoadChanges(); });
    return true;
}

void RuntimeAssetDatabase::UnlockDatabaseFile() {
    if (!IsLocked()) return;
    const auto stream = std::move(_dataStream);
    // Others get in whatever happens to the file.
    struct Release {
        FileLock& lock;
        ~Release() {
            Engine::Guarded(nullptr, "The lock of the asset database could not be released", [&] { lock.Unlock(); });
        }
    } release{_fileLock};
    // Counters that never came from the file would undo what is in it.
    if (_isCaughtUp) WriteCounters(*stream);
    stream->Close();
}

void RuntimeAssetDatabase::WriteCounters(Engine::Stream& stream) {
    stream.Seek(0);
    stream.Write(&_objectCounter, 4);
    stream.Write(&_assetCounter, 4);
    stream.Flush();
    _savedObjectCounter = _objectCounter;
}

void RuntimeAssetDatabase::SaveCounters() {
    if (!IsLocked() || _objectCounter <= _savedObjectCounter) return;
    WriteCounters(*_dataStream);
    const int32_t ahead = _objectCounter + kNumbersAhead;
    _dataStream->Seek(0);
    _dataStream->Write(&ahead, 4);
    // The room that follows is synced too, and must not outlive its numbers when the power fails.
    _savedObjectCounter = kNotSynced;
    _dataStream->Sync();
    _savedObjectCounter = ahead;
}

// Catching up -------------------------------------------------------------------------------------------------------

void RuntimeAssetDatabase::LoadChanges() {
    Engine::Stream& stream = RequireStream();
    _isCaughtUp = false;
    if (stream.GetLength() < kCountersSize) {
        stream.SetLength(0);
        StartAnew(stream);
        return;
    }
    stream.Seek(0);
    ReadValue(stream, _objectCounter);
    ReadValue(stream, _assetCounter);
    // Whoever wrote that may have left, or been killed, before it reached the disk.
    _savedObjectCounter = kNotSynced;
    if (_objectCounter < 0 || _assetCounter > 0 || _assetCounter == INT32_MIN)
        throw std::out_of_range("The counters of the asset database are damaged");
    // An app that was killed while it added an asset leaves a piece behind the last one that counts.
    const bool isKnown =
        static_cast<int64_t>(_metadata.size()) == -int64_t(_assetCounter) && stream.GetLength() == _end;
    if (!isKnown) ReadHeaders(-_assetCounter);
    _isCaughtUp = true;
}

void RuntimeAssetDatabase::StartAnew(Engine::Stream& stream) {
    _objectCounter = _assetCounter = 0;
    _metadata.clear();
    _end = kCountersSize;
    WriteCounters(stream);
    _isCaughtUp = true;
}

void RuntimeAssetDatabase::ReadHeaders(int32_t announced) {
    Engine::Stream& stream = RequireStream();
    const int64_t length = stream.GetLength();
    std::vector<AssetMetadata> headers;
    int64_t end = kCountersSize;  // behind the last whole header
    int32_t cutHash = 0;          // of the one that follows, when its data was cut off
    while (static_cast<int32_t>(headers.size()) < announced) {
        stream.Seek(end);
        uint8_t type = 0;
        AssetMetadata header;
        if (!ReadValue(stream, type) || !ReadValue(stream, header.AssetHashCode)) break;
        if (!header.AssetHashCode) header.AssetHashCode = -static_cast<int32_t>(headers.size()) - 1;
        if (type != 0) {
            const bool isWhole = ReadValue(stream, header.DataSize) && header.DataSize >= 0 &&
                                 end + kHeaderSize + header.DataSize <= length;
            if (!isWhole) {
                cutHash = header.AssetHashCode;
                break;
            }
            header.TypeId = static_cast<AssetType>(type);
        }
        header.StreamPosition = end + (type ? kHeaderSize : kEmptyHeaderSize);
        end = header.StreamPosition + header.DataSize;
        headers.push_back(header);
    }
    const int64_t missing = int64_t(announced) - static_cast<int64_t>(headers.size());
    if (missing > kMostMissingHeaders)
        throw std::out_of_range("The asset database lacks " + std::to_string(missing) + " assets");
    if (missing > 0 || end != length) {
        Engine::Log::Error("The asset database was cut short while it was written and has been repaired: " +
                           std::to_string(missing) + " assets lost their copies");
        stream.SetLength(end);
        stream.Seek(end);
        // Their numbers stay taken. Its own number serves as the hash of an asset that nobody can name any more.
        while (static_cast<int32_t>(headers.size()) < announced) {
            const int32_t hash = cutHash ? cutHash : -static_cast<int32_t>(headers.size()) - 1;
            cutHash = 0;
            stream.Write("", 1);
            stream.Write(&hash, 4);
            end += kEmptyHeaderSize;
            headers.push_back({end, 0, hash});
        }
        stream.Flush();
    }
    _metadata = std::move(headers);
    _end = end;
}

void RuntimeAssetDatabase::Reset() {
    SpriteProvider::ResetCache();
    _instanceToIdentifier.Clear();
    _identifierToInstance.Clear();
    _runtimeIdentifierToLocalObject.Clear();
    _packaged.clear();
    _absentAssets.clear();
    _alreadyLoadedContainers.clear();
    _metadata.clear();
    _objectCounter = _savedObjectCounter = _assetCounter = 0;
    _isCaughtUp = false;
}

void RuntimeAssetDatabase::DeleteExistingDataAndReset() {
    if (!IsLocked()) {
        Engine::Log::Error("Could not DeleteExistingDataAndReset because not locked!");
        return;
    }
    _dataStream->SetLength(0);
    Reset();
    StartAnew(*_dataStream);
}

// Objects -----------------------------------------------------------------------------------------------------------

int32_t RuntimeAssetDatabase::GetIdentifier(int32_t instanceId) {
    if (!_instanceToIdentifier.ContainsKey(instanceId)) BindIfPackaged(instanceId);
    int32_t identifier = _objectCounter + 1;
    if (_instanceToIdentifier.TrySetOrGet(instanceId, identifier)) {
        _identifierToInstance.Set(identifier, instanceId);
        _objectCounter = identifier;
    }
    return identifier;
}

bool RuntimeAssetDatabase::TryGetIdentifier(int32_t instanceId, int32_t& identifier) {
    return ContainsObject(instanceId) && _instanceToIdentifier.TryGetValue(instanceId, identifier);
}

void RuntimeAssetDatabase::AddExistingIdentifier(int32_t instanceId, int32_t runtimeIdentifier) {
    _instanceToIdentifier.Set(instanceId, runtimeIdentifier);
    if (runtimeIdentifier) _identifierToInstance.Set(runtimeIdentifier, instanceId);
    // The counters may be older than the rooms. A number from a damaged record must not use them up.
    if (runtimeIdentifier > _objectCounter && runtimeIdentifier - _objectCounter <= kLargestCounterStep)
        _objectCounter = runtimeIdentifier;
}

Object* RuntimeAssetDatabase::FindObjectFromRuntimeIdentifier(int32_t runtimeIdentifier) {
    if (FindPackaged(runtimeIdentifier)) return GetLocalAsset(runtimeIdentifier);
    const int32_t* last = _identifierToInstance.Find(runtimeIdentifier);
    if (!last) return nullptr;
    const int32_t* own = _instanceToIdentifier.Find(*last);
    Object* found = own && *own == runtimeIdentifier ? Object::Find(*last) : nullptr;
    if (found) return found;
    // A destroyed object and its reloaded successor may both be there, and the one that came last be the one that is gone.
    _instanceToIdentifier.Foreach([&](int32_t instanceId, int32_t identifier) {
        if (identifier == runtimeIdentifier) found = Object::Find(instanceId);
        return found != nullptr;
    });
    return found;
}

void RuntimeAssetDatabase::CleanInstancesCache() {
    AtlassBuilder::DestroyUnused();
    _instanceToIdentifier.RemoveItems([&](int32_t instanceId, int32_t identifier) {
        const auto* local = _runtimeIdentifierToLocalObject.Find(identifier);
        return !Object::IsAlive(instanceId) && !(local && local->GetInstanceId() == instanceId);
    });
    _identifierToInstance.Clear();
    _instanceToIdentifier.Foreach([&](int32_t instanceId, int32_t identifier) {
        if (identifier) _identifierToInstance.Set(identifier, instanceId);
    });
    SpriteProvider::CleanUnusedCacheEntries();
}

// Assets ------------------------------------------------------------------------------------------------------------

RuntimeAssetDatabase::AssetMetadata* RuntimeAssetDatabase::FindMetadata(int32_t runtimeIdentifier) {
    const int64_t index = -int64_t(runtimeIdentifier) - 1;
    return index >= 0 && index < static_cast<int64_t>(_metadata.size()) ? &_metadata[static_cast<size_t>(index)]
                                                                        : nullptr;
}

bool RuntimeAssetDatabase::IsLocalAsset(int32_t runtimeIdentifier) const {
    return runtimeIdentifier < 0 &&
           (_runtimeIdentifierToLocalObject.ContainsKey(runtimeIdentifier) || FindPackaged(runtimeIdentifier));
}

Object* RuntimeAssetDatabase::GetCachedAsset(int32_t runtimeIdentifier) {
    AssetMetadata* metadata = FindMetadata(runtimeIdentifier);
    if (!metadata || !metadata->LoadedInstanceID) return nullptr;
    Object* object = Object::Find(metadata->LoadedInstanceID);
    if (!object) metadata->LoadedInstanceID = 0;
    return object;
}

void RuntimeAssetDatabase::SetCachedAsset(int32_t runtimeIdentifier, int32_t instanceId) {
    if (AssetMetadata* metadata = FindMetadata(runtimeIdentifier)) metadata->LoadedInstanceID = instanceId;
}

const RuntimeAssetDatabase::Packaged* RuntimeAssetDatabase::FindPackaged(int32_t runtimeIdentifier) const {
    const int64_t index = -int64_t(runtimeIdentifier) - 1;
    if (index < 0 || index >= static_cast<int64_t>(_metadata.size())) return nullptr;
    const auto found = _packaged.find(_metadata[static_cast<size_t>(index)].AssetHashCode);
    return found != _packaged.end() && found->second.runtimeIdentifier == runtimeIdentifier ? &found->second : nullptr;
}

Object* RuntimeAssetDatabase::LoadPackaged(int32_t runtimeIdentifier) {
    const Packaged* packaged = FindPackaged(runtimeIdentifier);
    Object* asset = packaged ? ResourcesContainer::FindAsset(packaged->identity) : nullptr;
    if (!asset) return nullptr;
    _runtimeIdentifierToLocalObject.Set(runtimeIdentifier, asset);
    AddExistingIdentifier(asset->GetInstanceId(), runtimeIdentifier);
    return asset;
}

bool RuntimeAssetDatabase::BindIfPackaged(int32_t instanceId) {
    Object* object = _packaged.empty() ? nullptr : Object::Find(instanceId);
    if (!object) return false;
    const auto* component = Cast<Component>(object);
    const auto* part = component ? &component->GetGameObject() : Cast<GameObject>(object);
    if (part) {
        // Things in rooms and those that are just being read are no templates, whatever their names are.
        if (part->GetScene().IsValid()) return false;
        const GameObject& root = part->GetTransform().GetRoot().GetGameObject();
        if (Resources::Get().FindLoaded(TypeOf<GameObject>(), root.GetName()) != &root) return false;
    }
    const auto found = _packaged.find(GetInt32Hash(ResourcesContainer::GetIdentity(*object)));
    return found != _packaged.end() && ResourcesContainer::FindAsset(found->second.identity) == object &&
           LoadPackaged(found->second.runtimeIdentifier) == object;
}

Object* RuntimeAssetDatabase::GetLocalAsset(int32_t runtimeIdentifier) {
    if (!FindMetadata(runtimeIdentifier)) return nullptr;
    if (Object* cached = GetCachedAsset(runtimeIdentifier)) return cached;
    const auto* local = _runtimeIdentifierToLocalObject.Find(runtimeIdentifier);
    Object* object = local ? local->Get() : nullptr;
    if (!object) object = LoadPackaged(runtimeIdentifier);
    if (object) SetCachedAsset(runtimeIdentifier, object->GetInstanceId());
    return object;
}

Object* RuntimeAssetDatabase::ReadDiskAsset(int32_t runtimeIdentifier) {
    const AssetMetadata* metadata = FindMetadata(runtimeIdentifier);
    if (!metadata || metadata->TypeId == AssetType::None || metadata->DataSize == 0) return nullptr;
    Engine::Stream& stream = RequireStream();
    stream.Seek(metadata->StreamPosition);
    switch (metadata->TypeId) {
        case AssetType::Texture:
            return TextureEncoder::Deserialize(stream, metadata->DataSize, _dataBuffer);
        case AssetType::Sound:
            return AudioClipEncoder::Deserialize(stream, metadata->DataSize, _dataBuffer);
        default:
            throw std::invalid_argument("The asset database has an asset of an unknown kind");
    }
}

Object* RuntimeAssetDatabase::GetCachedDiskAsset(int32_t runtimeIdentifier) {
    if (Object* cached = GetCachedAsset(runtimeIdentifier)) return cached;
    Object* object = ReadDiskAsset(runtimeIdentifier);
    if (object) {
        AddExistingIdentifier(object->GetInstanceId(), runtimeIdentifier);
        SetCachedAsset(runtimeIdentifier, object->GetInstanceId());
    }
    return object;
}

std::vector<int32_t> RuntimeAssetDatabase::FindTextures(std::string_view prefix) {
    Engine::Stream& stream = RequireStream();
    std::vector<int32_t> found;
    for (int32_t identifier = -1; const AssetMetadata* asset = FindMetadata(identifier); --identifier) {
        const auto* local = _runtimeIdentifierToLocalObject.Find(identifier);
        if (asset->TypeId != AssetType::Texture || (local && local->Get()) || GetCachedAsset(identifier)) continue;
        stream.Seek(asset->StreamPosition);
        const auto name = TextureEncoder::ReadName(stream, asset->DataSize, _dataBuffer);
        uint32_t pixel = 0;
        if (name && name->starts_with(prefix) && ReadValue(stream, pixel) && pixel) found.push_back(identifier);
    }
    return found;
}

void RuntimeAssetDatabase::FreeTexture(int32_t runtimeIdentifier) {
    auto* file = dynamic_cast<Engine::FileStream*>(&RequireStream());
    const AssetMetadata* asset = FindMetadata(runtimeIdentifier);
    if (!file || !asset || asset->TypeId != AssetType::Texture) return;
    file->Seek(asset->StreamPosition);
    if (!TextureEncoder::ReadName(*file, asset->DataSize, _dataBuffer)) return;
    const int64_t pixels = file->GetPosition();
    file->FreeSpace(pixels, asset->StreamPosition + asset->DataSize - pixels);
}

int32_t RuntimeAssetDatabase::KeepAbsentAsset(int32_t runtimeIdentifier, int64_t typeIdentifier,
                                              std::span<const uint8_t> record) {
    for (const auto& [instanceId, asset] : _absentAssets)
        if (asset.runtimeIdentifier == runtimeIdentifier) return instanceId;
    const int32_t instanceId = Object::ReserveInstanceId();
    _absentAssets.emplace(instanceId, AbsentAsset{runtimeIdentifier, typeIdentifier, {record.begin(), record.end()}});
    return instanceId;
}

const RuntimeAssetDatabase::AbsentAsset* RuntimeAssetDatabase::FindAbsentAsset(int32_t instanceId) const {
    const auto found = _absentAssets.find(instanceId);
    return found != _absentAssets.end() ? &found->second : nullptr;
}

void RuntimeAssetDatabase::LoadContainerDatas(ResourcesContainer& container) {
    if (!_isCaughtUp) LoadChanges();
    const int32_t id = container.GetInstanceId();
    if (_alreadyLoadedContainers.contains(id)) return;
    EnterAhead(container.Entries, [] { return true; });
    BindContainer(container);
    _alreadyLoadedContainers.insert(id);
}

size_t RuntimeAssetDatabase::EnterAhead(std::span<const ContainerEntry> entries, const std::function<bool()>& hasTime) {
    if (!_isCaughtUp) LoadChanges();
    const NativeIntIntDictionary hashes = IndexHashes();
    const size_t known = _metadata.size();
    const int64_t end = _end;
    size_t done = 0;
    try {
        while (done < entries.size() && hasTime()) {
            const ContainerEntry& entry = entries[done++];
            const bool isAsset = entry.Asset || !entry.Identity.empty();
            if (isAsset && !hashes.ContainsKey(entry.Hash)) Enter(entry);
        }
        if (_metadata.size() == known) return done;
        WriteCounters(RequireStream());
        _savedObjectCounter = kNotSynced;
    } catch (...) {
        // The disk is full, and what it lacks may be any of these. Rooms must not refer to them.
        _metadata.resize(known);
        _assetCounter = -static_cast<int32_t>(known);
        _end = end;
        throw;
    }
    return done;
}

NativeIntIntDictionary RuntimeAssetDatabase::IndexHashes() const {
    NativeIntIntDictionary hashes(static_cast<int32_t>(2 * _metadata.size() + 1));
    for (size_t i = 0; i < _metadata.size(); ++i) hashes.Add(_metadata[i].AssetHashCode, -static_cast<int32_t>(i) - 1);
    return hashes;
}

void RuntimeAssetDatabase::BindContainer(const ResourcesContainer& container) {
    const NativeIntIntDictionary hashes = IndexHashes();
    for (const ContainerEntry& entry : container.Entries) {
        Object* asset = entry.Asset.Get();
        if (!asset && entry.Identity.empty()) continue;
        int32_t identifier = 0;
        hashes.TryGetValue(entry.Hash, identifier);
        if (!asset) {
            _packaged.insert_or_assign(entry.Hash, Packaged{entry.Identity, identifier});
            continue;
        }
        // One that was unloaded with its room gives way to its successor.
        const auto* known = _runtimeIdentifierToLocalObject.Find(identifier);
        if (!known || !known->Get()) _runtimeIdentifierToLocalObject.Add(identifier, asset);
        AddExistingIdentifier(asset->GetInstanceId(), identifier);
    }
}

void RuntimeAssetDatabase::Enter(const ContainerEntry& entry) {
    Object* asset = entry.Asset.Get();
    _metadata.push_back(
        AppendHeader(!asset && IsMedia(entry) ? ResourcesContainer::FindAsset(entry.Identity) : asset, entry.Hash));
    --_assetCounter;
}

RuntimeAssetDatabase::AssetMetadata RuntimeAssetDatabase::AppendHeader(Object* asset, int32_t hash) {
    Engine::Stream& stream = RequireStream();
    // What an append that failed has left there is overwritten.
    const int64_t start = _end;
    if (stream.GetLength() != start) stream.SetLength(start);
    stream.Seek(start);
    // Only these very kinds are copied, not kinds derived from them.
    auto* texture = asset && &asset->GetType() == &TypeOf<Texture2D>() ? static_cast<Texture2D*>(asset) : nullptr;
    auto* clip = asset && &asset->GetType() == &TypeOf<AudioClip>() ? static_cast<AudioClip*>(asset) : nullptr;
    AssetType type = AssetType::None;
    if (texture && TextureEncoder::CanSerialize(*texture)) type = AssetType::Texture;
    if (clip && AudioClipEncoder::CanSerialize(*clip)) type = AssetType::Sound;

    std::array<char, kHeaderSize> head{static_cast<char>(type)};
    std::memcpy(&head[1], &hash, 4);
    if (type == AssetType::None) {
        stream.Write(head.data(), kEmptyHeaderSize);
        _end = start + kEmptyHeaderSize;
        return {start + kEmptyHeaderSize, 0, hash};
    }
    stream.Write(head.data(), kHeaderSize);
    if (texture)
        TextureEncoder::Serialize(*texture, stream, _dataBuffer);
    else
        AudioClipEncoder::Serialize(*clip, stream, _dataBuffer);
    const auto size = static_cast<int32_t>(stream.GetLength() - start - kHeaderSize);
    stream.Seek(start + 5);
    stream.Write(&size, 4);
    _end = start + kHeaderSize + size;
    return {start + kHeaderSize, size, hash, type};
}

}  // namespace FastSerializer
