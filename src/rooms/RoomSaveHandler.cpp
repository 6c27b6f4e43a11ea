/*
 * Writes a room's scene to the room file and its shareable trees to the shared folder, so that no
 * object stays behind in the file it came from. Save drives the order: objects that have moved in
 * are cut out of their former files, then shareables, room and, on a first save, the home
 * identifiers are written. RoomSaver::LoadedShareableObjects links these steps, as it tells which
 * trees came from outside.
 */
#include "rooms/RoomSaveHandler.h"

#include "rooms/RoomFiles.h"
#include "rooms/saving/SaveManager.h"
#include "rooms/sharing/ShareableFiles.h"
#include "serializer/files/FileInterfaceExtensions.h"
#include "serializer/streams/RuntimePrefab.h"

namespace Framework::Core::Rooms {

using namespace FastSerializer;

void RoomSaveHandler::Save(Scene saveScene) {
    const std::string roomFile = _saveManager.GetRoomFilePath(_roomIdentifier);
    const std::string identifiersFile = _saveManager.GetInitialIdentifiersFilePath(_roomIdentifier);
    // Asked before CreateFile below makes the room file, which would hide that it was missing.
    // Either missing file counts as a first save.
    const bool isFirstSave = !Store().FileExists(roomFile) || !Store().FileExists(identifiersFile);

    // Collected now because RemoveNewOwnedIdentifiersFromOriginalFiles may erase the records that
    // name these roots.
    std::vector<GameObject*> visitors;
    for (const LoadedShareableData& loaded : _roomSaver.LoadedShareableObjects)
        visitors.push_back(loaded.RootGameObject.Get());

    const auto stream = Store().CreateFile(roomFile);
    ShareableFiles::DeleteShareablesBelongingToRoom(_saveManager.GetSharablesPath(), _roomIdentifier);
    RemoveNewOwnedIdentifiersFromOriginalFiles(saveScene);

    const std::vector<GameObject*> roots = saveScene.GetRoots();
    SerializationWriter writer(20000);
    ShareableFiles::SaveShareables(_saveManager.GetSharablesPath(), roots, _roomIdentifier, writer, _database);
    writer.Clear();
    RuntimePrefab::SerializeGameObjects(*stream, writer, _database, roots);
    stream->Close();
    if (isFirstSave) SaveInitialIdentifiers(identifiersFile, saveScene, visitors);
    // Its objects stand in the scene and so are in the room file now; left behind, it could bring
    // them in a second time.
    if (!_roomSaver.LoadedUnlinked.empty() && Store().FileExists(_roomSaver.LoadedUnlinked))
        Store().DeleteFile(_roomSaver.LoadedUnlinked);
}

void RoomSaveHandler::SaveInitialIdentifiers(const std::string& path, Scene saveScene,
                                             const std::vector<GameObject*>& visitors) {
    SerializationWriter writer(2048);
    // The room begins anew. Who left it before is still from here.
    RoomFiles::LoadInitialIdentifiers(path).Foreach([&](int32_t identifier, char) { writer.WriteInt(identifier); });
    const std::vector<GameObject*>& roots = saveScene.GetRoots();
    for (auto root = roots.rbegin(); root != roots.rend(); ++root) {
        // An entry in this list would make this room the home of somebody who only came through
        // the shared folder.
        if (std::ranges::find(visitors, *root) != visitors.end()) continue;
        const auto components = (*root)->GetComponentsInChildren<Component>(Include::Inactive);
        for (auto component = components.rbegin(); component != components.rend(); ++component) {
            // The Transform stands for its GameObject, whose identifier is thus written once: an
            // object with a Transform and two other components gives four numbers.
            if (Cast<Transform>(*component))
                writer.WriteInt(_database.GetIdentifier((*component)->GetGameObject().GetInstanceId()));
            writer.WriteInt(_database.GetIdentifier((*component)->GetInstanceId()));
        }
    }
    FileInterfaceExtensions::WriteAllBytes(Store(), path,
                                           {writer.GetBuffer(), static_cast<size_t>(writer.GetLength())});
}

void RoomSaveHandler::RemoveNewOwnedIdentifiersFromOriginalFiles(Scene saveScene) {
    RoomFiles::RoomIdentifiersDeleteBatch batch;
    std::erase_if(_roomSaver.LoadedShareableObjects, [&](LoadedShareableData& loaded) {
        NonZeroIntSet moved;
        for (const Object* object : loaded.DeleteNewOwnedIdentifiers(saveScene))
            moved.Insert(_database.GetIdentifier(object->GetInstanceId()));
        if (!moved.GetCount()) return loaded.IsEmpty();
        // This room's own file is being written anew.
        if (loaded.WriterGameIdentifier != _roomIdentifier) {
            // Trees from the same room add to one set, which is applied by Complete after the
            // loop.
            NonZeroIntSet& inRoom = batch.GetForFile(_saveManager.GetRoomFilePath(loaded.WriterGameIdentifier));
            moved.Foreach([&](int32_t identifier, char) { inRoom.Insert(identifier); });
        }
        ShareableFiles::DeleteIdentifiersFromShareableFile(loaded.OriginalFile, moved);
        return loaded.IsEmpty();
    });
    batch.Complete();
}

}  // namespace Framework::Core::Rooms
