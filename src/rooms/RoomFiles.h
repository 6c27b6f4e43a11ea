#pragma once

#include <string>
#include <vector>

#include "serializer/files/IFileInterface.h"
#include "serializer/format/OpenTable.h"

namespace Framework::Core::Rooms {

using FastSerializer::NonZeroIntSet;

/// The current file layer.
inline IFileInterface& Store() { return *AppFileInterface::GetFileInterface(); }

/// Edits the files of rooms that are not loaded, through the current file layer.
namespace RoomFiles {

/// The path of the room's other file, the one with this extension.
std::string WithExtension(const std::string& path, const char* extension);

/// Blanks the records of these objects, whether the room has been visited or not: readers skip them. A damaged file is
/// logged and stays as it is; one that can't be read or written is an error.
void DeleteIdentifiersFromRoomFile(const std::string& path, const NonZeroIntSet& identifiers);
void DeleteIdentifiersFromAllRooms(const std::string& directory, const NonZeroIntSet& identifiers);

/// Whether the object waits in this ".append" file.
bool HasParcel(const std::string& path, int32_t identifier);
/// Whether a room holds the object, or has it waiting, other than the one with this file.
bool IsInAnotherRoom(const std::string& directory, const std::string& roomFile, int32_t identifier);

/// Everyone who was in the room at its first visit. Empty where there is no such file.
NonZeroIntSet LoadInitialIdentifiers(const std::string& path);
void AddInitialIdentifiers(const std::string& path, const std::vector<int32_t>& identifiers);
/// The ".ids" file that holds the identifier; empty where none does, and an error where one that may can't be read.
std::string GetInitialIdentifiersFileFromIdentifier(const std::string& directory, int32_t identifier);

/// Collects what is to be blanked in which file, so that each file is written once.
class RoomIdentifiersDeleteBatch {
public:
    NonZeroIntSet& GetForFile(const std::string& path);
    void Complete();

private:
    std::vector<std::pair<std::string, NonZeroIntSet>> _files;
};

}  // namespace RoomFiles
}  // namespace Framework::Core::Rooms
