#include "rooms/RoomsContainer.h"

#include "engine/content/Resources.h"
#include "framework/core/Debug.h"

namespace Framework::Core::Rooms {
namespace {

constexpr const char* kTownContainer = "Assets/Resources/TownContainer.asset";

std::string ToPlaceInContent(const Room& room) {
    const std::string* file = Resources::Get().GetFiles().Find("assets", room.GetName());
    return "The room " + room.GetName() + " (content/" + (file ? *file : "") + ")";
}

}  // namespace

std::vector<Room*> FindRooms(std::string_view folder) {
    const ContentFiles& files = Resources::Get().GetFiles();
    std::vector<Room*> rooms;
    for (const std::string& name : files.GetNames("assets")) {
        const std::string& file = *files.Find("assets", name);
        if (!file.starts_with("assets/" + std::string(folder) + "/")) continue;
        if (Room* room = Resources::Get().Load<Room>(name))
            rooms.push_back(room);
        else
            Debug::LogErrorCat("content/", file, " describes no room");
    }
    for (Room* room : rooms)
        if (!room->ContainerNoRef.IsAssigned()) room->ContainerNoRef.Parse(kTownContainer);
    std::stable_sort(rooms.begin(), rooms.end(),
                     [](const Room* a, const Room* b) { return a->PlaceInList < b->PlaceInList; });
    return rooms;
}

void RoomsContainer::OnCreate() {
    const ContentFiles& files = Resources::Get().GetFiles();
    for (const Room* room : FindRooms(roomFolder)) {
        const std::string container = room->ContainerNoRef.TryGetPathInResources().value_or("");
        if (!files.Find("assets", container))
            Debug::LogErrorCat(ToPlaceInContent(*room),
                               " names a container that is not there: ", room->ContainerNoRef.GetPath());
        if (container != GetName() || !room->SaveHierarchy.IsAssigned()) continue;
        const std::string scene = room->SaveHierarchy.GetSceneName();
        if (files.Find("scenes", scene))
            scenes.push_back(scene);
        else
            Debug::LogErrorCat(ToPlaceInContent(*room), " names a scene that is not there: ", scene);
    }
    ResourcesContainer::OnCreate();
}

}  // namespace Framework::Core::Rooms
