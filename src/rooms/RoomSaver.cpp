#include "rooms/RoomSaver.h"

#include "engine/core/Guard.h"
#include "engine/core/World.h"
#include "engine/graphics/Camera.h"
#include "framework/core/Debug.h"
#include "framework/core/IIrreplaceable.h"
#include "rooms/RoomFiles.h"
#include "rooms/RoomSaveHandler.h"
#include "rooms/saving/SaveManager.h"
#include "rooms/sharing/ShareableFiles.h"
#include "serializer/files/FileInterfaceExtensions.h"
#include "serializer/files/FileInterfaceSandbox.h"
#include "serializer/streams/RuntimePrefab.h"
#include "touch/Draggable.h"

namespace Framework::Core::Rooms {
namespace {

using namespace FastSerializer;

/// New objects go to another scene for a while.
class ActiveScene {
public:
    explicit ActiveScene(Scene scene) : _before(Scenes().GetActive()) { Scenes().SetActive(scene); }
    ~ActiveScene() { Scenes().SetActive(_before); }
    static SceneManager& Scenes() { return World::Get().scenes; }

private:
    Scene _before;
};

/// Destroys the scene's roots behind the first ones.
void ClearScene(Scene scene, size_t kept = 0) {
    while (scene.GetRoots().size() > kept) Object::DestroyNow(scene.GetRoots().back());
}

/// Damaged files may still help somebody to find out what happened, but nothing reads them again.
void KeepAside(const std::string& path) { Store().MoveFile(path, path + ".damaged"); }

}  // namespace

RoomSaver::RoomSaver(SaveManager& saveManager, RuntimeAssetDatabase& database, int32_t roomIdentifier)
    : _saveManager(saveManager), _database(database), _roomIdentifier(roomIdentifier) {}

// This room ---------------------------------------------------------------------------------------------------------

bool RoomSaver::IsRoomSaved() const { return Store().FileExists(_saveManager.GetRoomFilePath(_roomIdentifier)); }

void RoomSaver::CheckFile() const {
    if (IsRoomSaved()) FileInterfaceExtensions::ReadAllBytes(Store(), _saveManager.GetRoomFilePath(_roomIdentifier));
}

void RoomSaver::Change(const std::function<void()>& work) {
    // Something may still be on its way into a chute when the child comes back and another app has not let go yet.
    if (!_database.IsLocked()) throw std::runtime_error("Another app has the rooms at the moment");
    const int64_t index = _saveManager.commonJson.SaveIndex, seenIndex = _saveManager.currentSaveIndex;
    try {
        FileInterfaceSandbox::Run([&] {
            // Other apps may have one of these rooms in memory. They must not save it over what happens here.
            _saveManager.IncrementSaveIndex();
            work();
        });
    } catch (...) {
        _saveManager.commonJson.SaveIndex = index;
        _saveManager.currentSaveIndex = seenIndex;
        throw;
    }
}

void RoomSaver::Save(Scene saveScene) {
    const auto sharedBefore = LoadedShareableObjects;
    _unsavedScene = saveScene;
    try {
        Change([&] {
            RoomSaveHandler(*this, _saveManager, _database, _roomIdentifier).Save(saveScene);
            if (!_newlyAtHome.empty())
                RoomFiles::AddInitialIdentifiers(_saveManager.GetInitialIdentifiersFilePath(_roomIdentifier),
                                                 _newlyAtHome);
        });
        _newlyAtHome.clear();
        LoadedUnlinked.clear();
        _unsavedScene = {};
    } catch (...) {
        LoadedShareableObjects = sharedBefore;
        throw;
    }
}

Scene RoomSaver::LoadFromDisk(const std::string& originalSceneName) {
    const std::string path = _saveManager.GetRoomFilePath(_roomIdentifier);
    const std::vector<uint8_t> content = FileInterfaceExtensions::ReadAllBytes(Store(), path);
    const Scene scene = ActiveScene::Scenes().Create(originalSceneName + "Load(" + std::to_string(_loadCount++) + ")");
    const ActiveScene active(scene);
    std::vector<GameObject*> unlinked;
    try {
        SerializationReader reader(content.data(), static_cast<int32_t>(content.size()));
        DeserializationTree tree(reader, _database);
        RuntimePrefab::DeserializeGameObjects(tree, &unlinked);
    } catch (const std::exception& error) {
        Debug::LogErrorCat("The room file ", path, " is damaged, the room starts anew: ", error.what());
        ClearScene(scene);
        ActiveScene::Scenes().Unload(scene);
        KeepAside(path);
        return {};
    }
    HandleUnlinkedObjects(unlinked);
    return scene;
}

void RoomSaver::LoadUnlinked(Scene saveScene) {
    const std::string path = _saveManager.GetAppendedObjectsFilePath(_roomIdentifier);
    if (!Store().FileExists(path)) return;
    const std::vector<uint8_t> content = FileInterfaceExtensions::ReadAllBytes(Store(), path);
    // Made in the room's own scene, they are saved with it even where nobody finds them a better place.
    const ActiveScene active(saveScene);
    const size_t rootCount = saveScene.GetRoots().size();
    std::vector<GameObject*> unlinked;
    try {
        SerializationReader reader(content.data(), static_cast<int32_t>(content.size()));
        DeserializationTree tree(reader, _database);
        tree.LoadObjects({}, TypeOf<GameObject>(), RuntimePrefab::ComponentLoader(&unlinked, false));
    } catch (const std::exception& error) {
        Debug::LogErrorCat("What was sent to this room in ", path, " is damaged: ", error.what());
        ClearScene(saveScene, rootCount);
        KeepAside(path);
        return;
    }
    LoadedUnlinked = path;
    HandleUnlinkedObjects(unlinked);
}

void RoomSaver::HandleUnlinkedObjects(const std::vector<GameObject*>& objects) {
    if (objects.empty()) return;
    NonZeroIntSet initial;
    const bool isKnown = Guarded(nullptr, "Nobody can tell who is at home in this room", [&] {
        initial = RoomFiles::LoadInitialIdentifiers(_saveManager.GetInitialIdentifiersFilePath(_roomIdentifier));
    });
    const std::vector<Ref<GameObject>> all(objects.begin(), objects.end());
    for (const Ref<GameObject>& object : Live(all)) {
        // One that fails costs itself alone.
        Guarded(object.Get(), "An object that came to this room could not be placed", [&] {
            const int32_t identifier = _database.GetIdentifier(object->GetInstanceId());
            const bool isFromHere = initial.Contains(identifier);
            if (handledUnlinked.AnyTrue(object.Get(), identifier, isFromHere) || !object) return;
            if (!isKnown) return;
            if (isFromHere)
                Debug::LogErrorCat("Framework.Core.Rooms.RoomSaver",
                                   " Unlinked GameObject original from this game was not handled: ", object->ToText());
            else if (!KeepHere(*object, identifier))
                RestoreToInitialRoom(*object, identifier);
        });
    }
}

bool RoomSaver::KeepHere(GameObject& object, int32_t unlinkedId) {
    // People are never kept so: a copy of somebody who lives elsewhere may hold a photograph.
    if (!object.IsSaved() || !object.IsActiveSelf() || !object.GetComponent<Draggable>() ||
        !object.GetComponentInChildren<IIrreplaceable>(Include::Inactive) ||
        object.GetComponentInChildren<Shareable>(Include::Inactive) ||
        !RoomFiles::GetInitialIdentifiersFileFromIdentifier(_saveManager.GetRoomsPath(), unlinkedId).empty())
        return false;
    // Whoever held it may have been called there from the shared folder, and have brought it.
    if (RoomFiles::IsInAnotherRoom(_saveManager.GetRoomsPath(), _saveManager.GetRoomFilePath(_roomIdentifier),
                                   unlinkedId))
        return false;
    // It still has the place and the size that it had in the hand of whoever has left without it.
    Transform& transform = object.GetTransform();
    const Camera* camera = Camera::GetMain();
    transform.SetPosition(camera ? Vector3(Vector2(camera->GetTransform().GetPosition())) : Vector3());
    transform.SetLocalRotation({});
    transform.SetLocalScale(Vector3::one);
    // Whoever that was may be called from the shared folder before the next save there, and would bring another one.
    const NonZeroIntSet identifiers = GetIdentifiers(object);
    Change([&] {
        for (const std::string& path : Store().GetFiles(
                 _saveManager.GetSharablesPath(), SaveManager::ShareablesExtension, SearchOption::TopDirectoryOnly))
            ShareableFiles::DeleteIdentifiersFromShareableFile(path, identifiers);
    });
    return true;
}

void RoomSaver::ForgetLoaded() {
    // After a reset, a file of this name holds other things, which nobody has read.
    LoadedUnlinked.clear();
    _newlyAtHome.clear();
    _unsavedScene = {};
    EmptyShareablesDictionary();
}

void RoomSaver::MakeAtHome(const GameObject& object) {
    GetIdentifiers(object).Foreach([&](int32_t identifier, char) { _newlyAtHome.push_back(identifier); });
}

void RoomSaver::EmptyShareablesDictionary() {
    for (const LoadedShareableData& loaded : std::exchange(LoadedShareableObjects, {}))
        if (loaded.RootGameObject) Object::DestroyNow(loaded.RootGameObject.Get());
}

// Things that change rooms ------------------------------------------------------------------------------------------

void RoomSaver::MoveGameObjectToRoom(GameObject& object, const std::string& roomName) {
    InternalMoveGameObjectToRoom(object, _saveManager.GetRoomFilePath(GetInt32Hash(roomName)));
}

FastSerializer::NonZeroIntSet RoomSaver::GetIdentifiers(const GameObject& object) const {
    NonZeroIntSet identifiers;
    for (const Transform* transform : object.GetTransform().GetHierarchy()) {
        identifiers.Insert(_database.GetIdentifier(transform->GetGameObject().GetInstanceId()));
        for (const Component* component : transform->GetGameObject().GetComponents())
            identifiers.Insert(_database.GetIdentifier(component->GetInstanceId()));
    }
    return identifiers;
}

void RoomSaver::InternalMoveGameObjectToRoom(GameObject& object, const std::string& roomPath) {
    // A room whose first save has failed begins anew next time, with this object in it.
    if (_unsavedScene.IsLoaded() && !IsRoomSaved()) Save(_unsavedScene);
    const NonZeroIntSet identifiers = GetIdentifiers(object);
    Change([&] {
        RoomFiles::DeleteIdentifiersFromAllRooms(_saveManager.GetRoomsPath(), identifiers);
        std::string target = roomPath;
        const bool isVisited = Store().FileExists(target);
        if (!isVisited) target = RoomFiles::WithExtension(target, SaveManager::RoomAppendedObjectsExtension);
        const bool isNew = !isVisited && !Store().FileExists(target);
        const auto stream = isNew ? Store().CreateFile(target) : Store().OpenFile(target);
        stream->Seek(stream->GetLength());
        SerializationWriter writer(1024);
        SerializationTree(writer, _database)
            .WriteObject(*stream, object, 4 * static_cast<int32_t>(object.GetTransform().GetHierarchy().size()), isNew);
        stream->Close();
        ShareableFiles::ChangeRoom(_saveManager.GetSharablesPath(), identifiers, roomPath);
    });
    Object::DestroyNow(&object);
}

void RoomSaver::RestoreToInitialRoom(GameObject& object, int32_t unlinkedId) {
    if (!object.IsAlive() || !object.IsSaved()) return;
    const std::string file =
        RoomFiles::GetInitialIdentifiersFileFromIdentifier(_saveManager.GetRoomsPath(), unlinkedId);
    if (file.empty())
        Object::DestroyNow(&object);
    else
        InternalMoveGameObjectToRoom(object, RoomFiles::WithExtension(file, SaveManager::RoomExtension));
}

void RoomSaver::RestoreToInitialRoom(const std::map<int32_t, Ref<GameObject>>& objects) {
    for (const auto& [identifier, object] : objects) {
        if (object) RestoreToInitialRoom(*object, identifier);
        if (object) Object::DestroyNow(object.Get());
    }
}

}  // namespace Framework::Core::Rooms
