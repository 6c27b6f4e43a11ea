#pragma once

#include "rooms/RoomSaver.h"
#include "serializer/database/RuntimeAssetDatabase.h"

namespace Framework::Core::Rooms {

/// Writes a room and what it shares. It works while all writing is staged: the caller applies everything or nothing.
class RoomSaveHandler {
public:
    RoomSaveHandler(RoomSaver& roomSaver, SaveManager& saveManager, FastSerializer::RuntimeAssetDatabase& database,
                    int32_t roomIdentifier)
        : _roomSaver(roomSaver), _saveManager(saveManager), _database(database), _roomIdentifier(roomIdentifier) {}

    void Save(Scene saveScene);

private:
    void SaveInitialIdentifiers(const std::string& path, Scene saveScene, const std::vector<GameObject*>& visitors);
    /// What came from the shared folder and stands in this room now is cut out of the files that it came from.
    void RemoveNewOwnedIdentifiersFromOriginalFiles(Scene saveScene);

    RoomSaver& _roomSaver;
    SaveManager& _saveManager;
    FastSerializer::RuntimeAssetDatabase& _database;
    int32_t _roomIdentifier;
};

}  // namespace Framework::Core::Rooms
