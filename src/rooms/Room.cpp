#include "rooms/Room.h"

#include <future>

#include "engine/audio/AudioSystem.h"
#include "engine/content/Resources.h"
#include "engine/core/Guard.h"
#include "engine/core/SpareTime.h"
#include "engine/core/WorkerPool.h"
#include "engine/device/Files.h"
#include "framework/core/Debug.h"
#include "rooms/RoomFiles.h"
#include "rooms/RoomManager.h"
#include "rooms/RoomSaver.h"
#include "rooms/saving/SaveManager.h"
#include "serializer/providers/SpriteProvider.h"

namespace Framework::Core::Rooms {
namespace {

/// While a room is read, its small pictures are collected on shared pages.
class SharedPages {
public:
    SharedPages() : _provider(FastSerializer::SerializationMappings::FindProvider<FastSerializer::SpriteProvider>()) {
        if (_provider) _provider->Builder = &_builder;
    }
    ~SharedPages() {
        if (!_provider) return;
        _builder.Complete();
        _provider->Builder = nullptr;
    }

private:
    FastSerializer::SpriteProvider* _provider;
    FastSerializer::AtlassBuilder _builder{2048, 2048};
};

/// The disk takes what grows in a file while the game goes on. A cheap one needs seconds for all sounds of the town: the
/// room's first save would stand still for so long.
class SyncAhead {
public:
    explicit SyncAhead(const std::string& path) : _file(Store().OpenFile(path)), _end(_file->GetLength()) {}
    /// Goes on with what came since. True once a save finds little left to wait for.
    bool GoOn() {
        constexpr int64_t kLittle = 1 << 20;
        if (_sync.valid() && _sync.wait_for(SpareTime::longest) != std::future_status::ready) return false;
        const int64_t end = _file->GetLength();
        if (end - _end < kLittle) return true;
        _end = end;
        // An app that is put aside meanwhile must not wait for the disk.
        const auto sync = std::make_shared<std::packaged_task<void()>>([file = _file] { file->Sync(); });
        _sync = sync->get_future();
        WorkerPool::Run([sync] { (*sync)(); });
        return false;
    }

private:
    std::shared_ptr<Engine::Stream> _file;
    int64_t _end;
    std::future<void> _sync;  // where it fails, the save fails too
};

/// On a new device all assets are entered into the database, with copies of the sounds: some in each frame.
Routine EnterAssets(FastSerializer::RuntimeAssetDatabase& database, std::string path,
                    std::vector<ContainerEntry> entries) {
    constexpr int kFewest = 100;  // a busy device must get on, too
    SyncAhead disk(path);
    for (std::span<const ContainerEntry> left = entries; !left.empty() && database.IsLocked();) {
        const SpareTime time;
        int count = 0;
        left = left.subspan(database.EnterAhead(left, [&] { return count++ < kFewest || !time.IsOver(); }));
        disk.GoOn();
        if (!left.empty()) co_await NextFrame{};
    }
    while (!disk.GoOn()) co_await NextFrame{};
}

}  // namespace

Room::Room() = default;
Room::~Room() = default;

void Room::InitializeRoom(RoomManager& roomManager) {
    _roomSaver = nullptr;
    _roomManager = &roomManager;
    ManagerRunner* runner = roomManager.GetManagerRunner();
    if (!runner || !runner->FillManager(_saveManager))
        throw std::logic_error("You cannot have a Room without a SaveManager!");
    if (std::abs(LeftLimit - RightLimit) < 0.001f) Debug::LogError("LeftLimit equals RightLimit", this);
    _roomSaver =
        std::make_unique<Rooms::RoomSaver>(*_saveManager, *roomManager.GetAssetDatabase(), GetRoomIdentifier());
}

namespace {

/// Without its assets a room would come back bare.
void Require(std::exception_ptr error) {
    if (error) std::rethrow_exception(error);
}

}  // namespace

Routine Room::Load() { _hasFailed = static_cast<bool>(co_await LoadScenes()); }

Routine Room::LoadScenes() {
    while (SceneLoadUtils::IsDoingWork()) co_await NextFrame{};
    if (StaticHierarchy.IsAssigned() && !StaticHierarchy.Find().IsLoaded()) {
        co_await SceneLoadUtils::LoadSceneAsync(StaticHierarchy.GetSceneName());
        co_await NextFrame{};
    }
    const bool isMainMenu = RoomType == RoomTypes::MainMenu;
    // What takes long on a new device is done while the town opens: no save of the menu waits for it, nor does a room.
    if (isMainMenu && _saveManager->saveEnabled) co_await LoadRoomContainer();
    if (IsLoaded() || !SaveHierarchy.IsAssigned()) co_return;
    const bool isSaved = _saveManager->saveEnabled && _roomSaver->IsRoomSaved();
    if (isMainMenu && (isSaved || !_saveManager->saveEnabled)) co_return;

    if (isSaved) {
        Require(co_await LoadRoomContainer());
        const SharedPages pages;
        SaveScene = _roomSaver->LoadFromDisk(SaveHierarchy.GetSceneName());
    }
    // The first visit, one after a reset, or one after the file was damaged.
    if (!IsLoaded()) {
        if (!SaveHierarchy.Find().IsLoaded()) {
            co_await SceneLoadUtils::LoadSceneAsync(SaveHierarchy.GetSceneName());
            co_await NextFrame{};
        }
        if (_saveManager->saveEnabled) Require(co_await LoadRoomContainer());
        SaveScene = SaveHierarchy.Find();
        if (!_saveManager->saveEnabled || !IsLoaded()) co_return;
        if (!isMainMenu)
            Guarded(this, "Visitors could not be brought back", [&] { _roomSaver->BringBackVisitors(SaveScene); });
        // The child can play even where nothing can be written.
        Guarded(this, "The room's first save failed", [&] { _roomSaver->Save(SaveScene); });
    }
    if (!isMainMenu)
        Guarded(this, "What was sent to this room comes at the next visit",
                [&] { _roomSaver->LoadUnlinked(SaveScene); });
}

Routine Room::LoadRoomContainer() {
    FastSerializer::RuntimeAssetDatabase& database = *_roomManager->GetAssetDatabase();
    // Rooms may share one.
    for (const Ref<Room>& room : Live(_roomManager->Rooms))
        if (room->ContainerNoRef.GetPath() == ContainerNoRef.GetPath() && room->_containerInstanceId &&
            database.ContainerWasLoaded(room->_containerInstanceId))
            co_return;
    if (!ContainerNoRef.IsAssigned()) {
        Debug::LogError("containerNoRef was not assigned!", this);
        co_return;
    }
    Ref<ResourcesContainer> container;
    if (const std::optional<std::string> name = ContainerNoRef.TryGetPathInResources()) {
        const auto request = Resources::Get().LoadLater<ResourcesContainer>(*name);
        while (!request.IsDone()) co_await NextFrame{};
        container = request.GetAsset();
    }
    if (!container) {
        Debug::LogErrorFormat("{0} failed to load {1}!", "ResourcesContainer", ContainerNoRef.GetPath());
        co_return;
    }
    const std::string file = Files::Join({_saveManager->GetRootPath(), "DiskAssets.asset"});
    co_await EnterAssets(database, file, container->Entries);
    if (!container) co_return;
    _containerInstanceId = container->GetInstanceId();
    database.LoadContainerDatas(*container);
    Resources::Get().Release(*container);
}

void Room::Unload() {
    if (SceneLoadUtils::IsDoingWork()) Debug::LogError("Should not be loading scene here!", this);
    World::Get().GetSystem<AudioSystem>().LetShortSoundsRing();
    if (const Scene scenery = StaticHierarchy.Find(); StaticHierarchy.IsAssigned() && scenery.IsLoaded())
        SceneLoadUtils::UnloadSceneAsync(scenery);
    _roomSaver->ForgetLoaded();
    // A load that was cut short leaves the scene that the room begins with.
    if (const Scene first = SaveHierarchy.Find();
        SaveHierarchy.IsAssigned() && first.IsLoaded() && !(first == SaveScene))
        SceneLoadUtils::UnloadSceneAsync(first);
    if (SaveScene.IsValid()) SceneLoadUtils::UnloadSceneAsync(std::exchange(SaveScene, {}));
}

void Room::SaveChanges() {
    if (IsLoaded()) _roomSaver->Save(SaveScene);
    RestoreQueuedObjects();
}

bool Room::IsInDestroyList(const GameObject& object) const {
    return std::any_of(ItemsToRestore.begin(), ItemsToRestore.end(),
                       [&](const auto& item) { return item.second == &object; });
}

void Room::RestoreQueuedObjects() {
    const auto items = std::exchange(ItemsToRestore, {});
    if (!items.empty()) _roomSaver->RestoreToInitialRoom(items);
}

}  // namespace Framework::Core::Rooms
