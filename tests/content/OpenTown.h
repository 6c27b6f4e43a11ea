#pragma once

#include "Start.h"
#include "TestWorld.h"
#include "engine/content/ContentFiles.h"
#include "engine/content/ContentScenes.h"
#include "engine/content/Resources.h"
#include "rooms/RoomManager.h"

/// All rooms that there are, without a world to ask.
inline std::vector<std::string> FindRoomNames() {
    std::vector<std::string> names;
    const ContentFiles files;
    for (const std::string& name : files.GetNames("assets"))
        if (files.Find("assets", name)->starts_with("assets/rooms/") && name != "MainMenu") names.push_back(name);
    return names;
}

/// Until the child stands in a room.
inline void WaitForRoom(TestWorld& world) {
    using namespace Framework::Core;
    for (int i = 0; i < 300; ++i) {
        world.StepFrames();
        const ManagerRunner* runner = ManagerRunner::FindManagerRunner();
        const auto* manager = runner ? runner->GetManager<Managers::RoomManager>() : nullptr;
        if (manager && manager->GetCurrentRoom() && !manager->IsLoadingRoom()) break;
    }
}

/// Starts the real town, from its first scene on, with the child on the way to this room. It needs a device.
inline void BeginTown(TestWorld& world, const std::string& room) {
    using namespace Framework::Core;
    world.scenes.SetSource(std::make_unique<ContentScenes>());
    auto* manager = Resources::Get().Load<Managers::RoomManager>("RoomManager");
    manager->StartRoom = Resources::Get().Load<Rooms::Room>(room);
    world.scenes.Load(0);
    world.scenes.ApplyChanges();
    Start::AfterFirstScene();
}
/// With the child in this room.
inline void OpenTown(TestWorld& world, const std::string& room) {
    BeginTown(world, room);
    WaitForRoom(world);
}
