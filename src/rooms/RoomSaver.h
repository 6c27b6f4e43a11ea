#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/core/GameObject.h"
#include "engine/graphics/Texture2D.h"
#include "framework/core/Interogation.h"
#include "framework/core/Tags.h"
#include "rooms/sharing/LoadedShareableData.h"
#include "serializer/format/OpenTable.h"

namespace FastSerializer {
class RuntimeAssetDatabase;
}

namespace Framework::Core {
namespace Managers {
class SaveManager;
}

namespace Rooms {
using namespace Managers;

/// One room's files, and what can be done with the files of all rooms.
///
/// - ".room": everything in the room, and behind it what other rooms have sent since.
/// - ".ids": who was there at the very first visit. Things that get lost go home by it.
/// - ".append": what was sent to a room that has not been visited yet.
///
/// Each operation that changes several files changes all of them or none.
class RoomSaver {
public:
    /// Asked for each object that came with the room without standing in it: the object, its identifier in saves, and
    /// whether it is at home here. Whoever says yes has taken care of it.
    Interogation<GameObject*, int32_t, bool> handledUnlinked;
    /// Trees from the shared folder that have come into this room since it was loaded.
    std::vector<Sharing::LoadedShareableData> LoadedShareableObjects;
    /// The ".append" file whose objects are in the room, but not yet in its own file.
    std::string LoadedUnlinked;

    RoomSaver(SaveManager& saveManager, FastSerializer::RuntimeAssetDatabase& database, int32_t roomIdentifier);

    // This room ------------------------------------------------------------------------------------------------------

    bool IsRoomSaved() const;
    /// An error means that the room can't be opened at the moment.
    void CheckFile() const;
    /// An error means that nothing was changed.
    void Save(Scene saveScene);
    /// A new scene with all that was saved. Invalid where the file is damaged: it is then kept aside, and the room is
    /// as if it had never been visited. An error means that the file could not be read, which says nothing about what
    /// is in it.
    Scene LoadFromDisk(const std::string& originalSceneName);
    /// Brings in what was sent here before the first visit.
    void LoadUnlinked(Scene saveScene);
    void HandleUnlinkedObjects(const std::vector<GameObject*>& objects);
    /// For a room without a file, before its first save: who visited it when the file was lost comes back from the
    /// shared folder. Who is at home here and visits another room is not here as well.
    void BringBackVisitors(Scene saveScene);
    /// A new thing, with all that is below it, is at home here from the next save on: wherever it gets lost, it comes
    /// back.
    void MakeAtHome(const GameObject& object);
    /// Destroys what has come from the shared folder and was not kept.
    void EmptyShareablesDictionary();
    /// The room is being unloaded, saved or not.
    void ForgetLoaded();

    // Things that change rooms ---------------------------------------------------------------------------------------

    /// Takes the object out of every room's file, puts it behind the target's and destroys it.
    void MoveGameObjectToRoom(GameObject& object, const std::string& roomName);
    /// Sends it to the room that it was first saved in. One that is at home nowhere is destroyed.
    void RestoreToInitialRoom(GameObject& object, int32_t unlinkedId);
    void RestoreToInitialRoom(const std::map<int32_t, Ref<GameObject>>& objects);

    // The shared folder. Each loaded tree stands at the top of the active scene until somebody takes it. -------------

    /// Writes the object's own file now, in the name of this room; it must be shareable. One that does not stand here
    /// is lost with the room's next save.
    void SaveShareableToDisk(GameObject& object);
    /// Keeps the mark as a favourite of an object that is only shown here: in its own file, and in the room that it
    /// belongs to. Everything else stays as it was stored.
    void SaveFavoriteToDisk(GameObject& object);
    void SaveTextureToDisk(const Texture2D& texture);
    void DeleteShareableFile(GameObject& object);

    GameObject* LoadShareable(const ShareableTag& tag);
    GameObject* LoadShareableTask(const std::string& taskId, bool printFilesInFolder = false);
    std::vector<GameObject*> LoadShareableTasks();
    Texture2D* LoadShareableTaskTexture(const std::string& taskId);
    std::vector<Texture2D*> LoadShareableTasksTextures();
    GameObject* LoadCharacter(const std::string& characterTag);
    /// With a tag, only those of that name.
    std::vector<GameObject*> LoadCharacters(const CharacterTag* tag = nullptr);
    /// Those of one page of the drawer, or the favourites of all pages.
    std::vector<GameObject*> LoadCharactersForCategory(int32_t category, bool loadFavorites);

private:
    /// Changes files: all of them or none. Other apps notice it.
    void Change(const std::function<void()>& work);
    /// Of the object, its components, and all below it.
    FastSerializer::NonZeroIntSet GetIdentifiers(const GameObject& object) const;
    void InternalMoveGameObjectToRoom(GameObject& object, const std::string& roomPath);
    /// For what nothing can replace, and what is at home nowhere: it falls down in the middle of the view, and belongs to
    /// this room from now on. False for everything else.
    bool KeepHere(GameObject& object, int32_t unlinkedId);

    SaveManager& _saveManager;
    FastSerializer::RuntimeAssetDatabase& _database;
    int32_t _roomIdentifier;
    Scene _unsavedScene;                // of a room whose last save has failed
    int32_t _loadCount = 0;             // scenes made from the room's file
    std::vector<int32_t> _newlyAtHome;  // identifiers, until they are saved
};

}  // namespace Rooms
using namespace Rooms;
}  // namespace Framework::Core
