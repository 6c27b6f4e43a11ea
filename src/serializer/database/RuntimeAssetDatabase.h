#pragma once

#include <functional>
#include <memory>
#include <span>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "engine/content/ResourcesContainer.h"
#include "engine/core/Object.h"
#include "engine/device/Stream.h"
#include "serializer/database/FileLock.h"
#include "serializer/format/OpenTable.h"

namespace FastSerializer {

/// Owns the identity of everything that is saved. Saves never name an object by its identifier in this run but by a
/// runtime identifier from this database:
///
/// - 0 is no object;
/// - a positive one is something the game makes and saves itself, numbered one after another;
/// - a negative one is an asset packaged with an app: -(k+1) is the k-th asset of the database file.
///
/// All apps of a save group share the file. Only the holder of its lock reads or writes it, and the file only grows.
/// Readable textures and sounds are copied into it, so that an app that lacks an asset can still show or play it.
class RuntimeAssetDatabase {
public:
    /// Touches no file yet.
    RuntimeAssetDatabase(std::string databaseFile, std::string lockFile);
    ~RuntimeAssetDatabase();

    // The file -------------------------------------------------------------------------------------------------------

    /// True when the database is locked afterwards. Never waits.
    bool TryLockDatabaseFile();
    bool IsLocked() const { return _dataStream != nullptr; }
    /// Whether the counters continue those of the file. Until then no number may be handed out.
    bool IsCaughtUp() const { return _isCaughtUp; }
    /// Writes the counters back and lets others in.
    void UnlockDatabaseFile();
    /// Takes over what other apps have added, and repairs what a cut write left behind. Requires the lock.
    void LoadChanges();
    /// Writes the counters when an identifier was handed out that the file doesn't count yet, or an asset entered: none may
    /// ever be given twice.
    void SaveCounters();
    /// Forgets everything held in memory; the file stays.
    void Reset();
    /// Empties the file and forgets everything. Requires the lock.
    void DeleteExistingDataAndReset();

    // Objects --------------------------------------------------------------------------------------------------------

    /// The instance's runtime identifier; a new one when it has none yet.
    int32_t GetIdentifier(int32_t instanceId);
    bool TryGetIdentifier(int32_t instanceId, int32_t& identifier);
    bool ContainsObject(int32_t instanceId) {
        return _instanceToIdentifier.ContainsKey(instanceId) || BindIfPackaged(instanceId);
    }
    void AddExistingIdentifier(int32_t instanceId, int32_t runtimeIdentifier);
    /// The live object with this runtime identifier, or none.
    Object* FindObjectFromRuntimeIdentifier(int32_t runtimeIdentifier);
    /// Drops the identifiers of objects that are gone.
    void CleanInstancesCache();

    // Assets ---------------------------------------------------------------------------------------------------------

    /// Gives each asset of a room's container its identifier, once in a run. Requires the lock. Those that the container
    /// only names are loaded when a save refers to them.
    void LoadContainerDatas(ResourcesContainer& container);
    /// Enters what a container lists into the file, which takes a while on a new device: one asset after another, as long as
    /// there is time. Answers how many entries are done; where one fails, none of them counts.
    size_t EnterAhead(std::span<const ContainerEntry> entries, const std::function<bool()>& hasTime);
    bool ContainerWasLoaded(int32_t instanceId) const { return _alreadyLoadedContainers.contains(instanceId); }
    /// Whether this app ships the asset.
    bool IsLocalAsset(int32_t runtimeIdentifier) const;
    /// This app's own asset.
    Object* GetLocalAsset(int32_t runtimeIdentifier);
    /// The asset as the file keeps it, decoded once.
    Object* GetCachedDiskAsset(int32_t runtimeIdentifier);
    /// Decoded anew at each call.
    Object* ReadDiskAsset(int32_t runtimeIdentifier);
    /// The pictures in the file whose name begins so. Those that are shown at present, and those whose space was freed,
    /// are left out.
    std::vector<int32_t> FindTextures(std::string_view prefix);
    /// Gives the space of a picture that nobody needs any more back to the disk. Its identifier stays taken, and stands
    /// for an empty picture.
    void FreeTexture(int32_t runtimeIdentifier);
    /// The object that stands for the asset at present, or none.
    Object* GetCachedAsset(int32_t runtimeIdentifier);
    void SetCachedAsset(int32_t runtimeIdentifier, int32_t instanceId);

    /// A packaged asset that a save refers to and that this app lacks, as its record in the save describes it.
    struct AbsentAsset {
        int32_t runtimeIdentifier;
        int64_t typeIdentifier;
        std::vector<uint8_t> record;
    };
    /// Keeps it, so that it can be written back: an app that has the asset shows it again. The answer is an instance
    /// identifier for references, which read as none.
    int32_t KeepAbsentAsset(int32_t runtimeIdentifier, int64_t typeIdentifier, std::span<const uint8_t> record);
    /// None where the identifier stands for no such asset.
    const AbsentAsset* FindAbsentAsset(int32_t instanceId) const;

    bool ContainsAnyData() const { return _runtimeIdentifierToLocalObject.GetCount() > 0 || !_packaged.empty(); }

private:
    enum class AssetType : uint8_t { None = 0, Texture = 1, Sound = 2 };
    struct AssetMetadata {
        int64_t StreamPosition = 0;  // of the first data byte
        int32_t DataSize = 0;
        int32_t AssetHashCode = 0;
        AssetType TypeId = AssetType::None;
        int32_t LoadedInstanceID = 0;  // the object that stands for the asset, never stored
    };

    Engine::Stream& RequireStream() const;
    AssetMetadata* FindMetadata(int32_t runtimeIdentifier);
    void WriteCounters(Engine::Stream& stream);
    void StartAnew(Engine::Stream& stream);
    void ReadHeaders(int32_t announced);
    /// Without an asset for kinds that are not copied.
    AssetMetadata AppendHeader(Object* asset, int32_t hash);
    /// Enters what the entry stands for. It counts with the next counters: what a kill leaves behind the last asset that
    /// counts is cut off.
    void Enter(const ContainerEntry& entry);
    NativeIntIntDictionary IndexHashes() const;
    /// An asset that this app ships, loaded or not.
    struct Packaged {
        std::string identity;
        int32_t runtimeIdentifier;
    };
    const Packaged* FindPackaged(int32_t runtimeIdentifier) const;
    Object* LoadPackaged(int32_t runtimeIdentifier);
    /// Whether the object is one of them.
    bool BindIfPackaged(int32_t instanceId);
    void BindContainer(const ResourcesContainer& container);

    std::string _databaseFile, _lockFile;
    IntDictionary<int32_t> _instanceToIdentifier;
    IntDictionary<int32_t> _identifierToInstance;  // the one that came last
    IntDictionary<Ref<Object>> _runtimeIdentifierToLocalObject;
    std::unordered_map<int32_t, AbsentAsset> _absentAssets;  // by instance identifier
    std::unordered_set<int32_t> _alreadyLoadedContainers;
    std::vector<uint8_t> _dataBuffer;  // lent to the encoders
    FileLock _fileLock;
    std::vector<AssetMetadata> _metadata;
    int32_t _objectCounter = 0;  // the last positive identifier handed out
    int32_t _savedObjectCounter = 0;
    int32_t _assetCounter = 0;                        // minus the number of assets
    int64_t _end = 0;                                 // of the file, behind the last asset that counts
    bool _isCaughtUp = false;                         // the counters continue those of the file
    bool _hasFailed = false;                          // the file could not be opened the last time
    std::unique_ptr<Engine::Stream> _dataStream;      // open while the database is locked
    std::unordered_map<int32_t, Packaged> _packaged;  // by hash
};

}  // namespace FastSerializer
