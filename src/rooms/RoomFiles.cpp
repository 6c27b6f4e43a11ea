#include "rooms/RoomFiles.h"

#include <ios>
#include <set>

#include "engine/core/Guard.h"
#include "framework/core/Debug.h"
#include "rooms/saving/SaveManager.h"
#include "serializer/files/FileInterfaceExtensions.h"
#include "serializer/streams/RuntimePrefab.h"

namespace Framework::Core::Rooms::RoomFiles {
namespace {

using namespace FastSerializer;

/// Reads the file, has the records blanked and writes it back where any was.
template <class Remove>
void Edit(const std::string& path, const Remove& remove) {
    try {
        std::vector<uint8_t> content = FileInterfaceExtensions::ReadAllBytes(Store(), path);
        if (remove(content)) FileInterfaceExtensions::WriteAllBytes(Store(), path, content);
    } catch (const std::ios_base::failure&) {
        // What is in there would stay in there and be somewhere else as well.
        throw;
    } catch (const std::exception& error) {
        Debug::LogFrameworkError("Objects could not be taken out of " + path + ": " + error.what(), nullptr,
                                 Debug::SAVE_TEXT_COLOR);
    }
}

}  // namespace

std::string WithExtension(const std::string& path, const char* extension) {
    return path.substr(0, path.rfind('.')) + extension;
}

void DeleteIdentifiersFromRoomFile(const std::string& path, const NonZeroIntSet& identifiers) {
    if (Store().FileExists(path))
        Edit(path, [&](std::vector<uint8_t>& content) {
            return RuntimePrefab::RemoveIdentifiersFromGameObjects(content, identifiers);
        });
    // What came before the first visit stays in its own file until the room is saved.
    const std::string appended = WithExtension(path, SaveManager::RoomAppendedObjectsExtension);
    if (Store().FileExists(appended))
        Edit(appended, [&](std::vector<uint8_t>& content) {
            SerializationReader reader(content.data(), static_cast<int32_t>(content.size()));
            return DeserializationTree::RemoveObjects(reader, content.data(), identifiers);
        });
}

void DeleteIdentifiersFromAllRooms(const std::string& directory, const NonZeroIntSet& identifiers) {
    std::set<std::string> rooms;
    for (const char* extension : {SaveManager::RoomExtension, SaveManager::RoomAppendedObjectsExtension})
        for (const std::string& path : Store().GetFiles(directory, extension, SearchOption::TopDirectoryOnly))
            rooms.insert(WithExtension(path, SaveManager::RoomExtension));
    for (const std::string& room : rooms) DeleteIdentifiersFromRoomFile(room, identifiers);
}

bool HasParcel(const std::string& path, int32_t identifier) {
    if (!Store().FileExists(path)) return false;
    std::vector<uint8_t> content = FileInterfaceExtensions::ReadAllBytes(Store(), path);
    SerializationReader reader(content.data(), static_cast<int32_t>(content.size()));
    NonZeroIntSet wanted;
    wanted.Insert(identifier);
    return DeserializationTree::RemoveObjects(reader, content.data(), wanted);
}

bool IsInAnotherRoom(const std::string& directory, const std::string& roomFile, int32_t identifier) {
    NonZeroIntSet wanted;
    wanted.Insert(identifier);
    bool isThere = false;
    for (const std::string& path :
         Store().GetFiles(directory, SaveManager::RoomExtension, SearchOption::TopDirectoryOnly)) {
        if (path == roomFile) continue;
        Guarded(nullptr, "Nobody can tell who is in a room", [&] {
            std::vector<uint8_t> content = FileInterfaceExtensions::ReadAllBytes(Store(), path);
            isThere = isThere || RuntimePrefab::RemoveIdentifiersFromGameObjects(content, wanted);
        });
    }
    for (const std::string& path :
         Store().GetFiles(directory, SaveManager::RoomAppendedObjectsExtension, SearchOption::TopDirectoryOnly))
        if (WithExtension(path, SaveManager::RoomExtension) != roomFile)
            Guarded(nullptr, "Nobody can tell who waits for a room",
                    [&] { isThere = isThere || HasParcel(path, identifier); });
    return isThere;
}

NonZeroIntSet LoadInitialIdentifiers(const std::string& path) {
    NonZeroIntSet identifiers;
    if (!Store().FileExists(path)) return identifiers;
    const std::vector<uint8_t> content = FileInterfaceExtensions::ReadAllBytes(Store(), path);
    for (size_t i = 0; i + 4 <= content.size(); i += 4) {
        int32_t identifier = 0;
        std::memcpy(&identifier, &content[i], 4);
        if (identifier) identifiers.Insert(identifier);
    }
    return identifiers;
}

void AddInitialIdentifiers(const std::string& path, const std::vector<int32_t>& identifiers) {
    std::vector<uint8_t> content;
    if (Store().FileExists(path)) content = FileInterfaceExtensions::ReadAllBytes(Store(), path);
    const auto* added = reinterpret_cast<const uint8_t*>(identifiers.data());
    content.insert(content.end(), added, added + identifiers.size() * sizeof(int32_t));
    FileInterfaceExtensions::WriteAllBytes(Store(), path, content);
}

std::string GetInitialIdentifiersFileFromIdentifier(const std::string& directory, int32_t identifier) {
    bool isKnown = true;
    for (const std::string& path :
         Store().GetFiles(directory, SaveManager::InitialIdentifiersExtension, SearchOption::TopDirectoryOnly)) {
        try {
            const std::vector<uint8_t> content = FileInterfaceExtensions::ReadAllBytes(Store(), path);
            if (content.size() < 5) continue;
            if (content.size() % 4) {
                Debug::LogError("InitialIdentifiers file don t have a length multiple of 4!");
                continue;
            }
            for (size_t i = 0; i < content.size(); i += 4)
                if (std::memcmp(&content[i], &identifier, 4) == 0) return path;
        } catch (const std::exception&) {
            Debug::LogError("Could not open InitialIdentifiers file " + path);
            isKnown = false;
        }
    }
    if (!isKnown) throw std::ios_base::failure("Nobody can tell where an object is at home");
    return {};
}

NonZeroIntSet& RoomIdentifiersDeleteBatch::GetForFile(const std::string& path) {
    for (auto& [file, identifiers] : _files)
        if (file == path) return identifiers;
    return _files.emplace_back(path, NonZeroIntSet()).second;
}
void RoomIdentifiersDeleteBatch::Complete() {
    for (const auto& [path, identifiers] : _files)
        if (identifiers.GetCount()) DeleteIdentifiersFromRoomFile(path, identifiers);
    _files.clear();
}

}  // namespace Framework::Core::Rooms::RoomFiles
