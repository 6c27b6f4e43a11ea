#pragma once

#include <gtest/gtest.h>

#include <functional>
#include <map>

#include "TestFolder.h"
#include "TestWorld.h"
#include "engine/device/DesktopDevice.h"
#include "rooms/RoomManager.h"
#include "rooms/RoomSaver.h"
#include "rooms/saving/SaveManager.h"
#include "serializer/files/SimpleFileInterface.h"

/// A town of three rooms, "Street", "Kitchen" and "Pond", with two things in each: "Street 1", "Street 2". It lives in
/// a folder: a second town on the same folder is the next run of the app.
class TestTown {
public:
    using Room = Framework::Core::Rooms::Room;
    using RoomManager = Framework::Core::Managers::RoomManager;
    using SaveManager = Framework::Core::Managers::SaveManager;

    struct Options {
        std::string bundle = "town.playroom";
        std::string buildVersion = "1";
        int things = 2;
        /// Every second thing also lies in the shared folder, under a tag with its name.
        bool shares = false;
        /// What the rooms' things refer to besides the rooms themselves, as content writes it: "apple:Sprite".
        std::vector<std::string> assets;
        /// What else stands in a room at its first visit.
        std::function<void(GameObject& root, const std::string& room)> furnish;
        /// A manager besides those of rooms and saves.
        std::function<Framework::Core::ManagerBase&()> makeManager;
        /// Begins with the boot scene, as one of several apps on a tablet that the folder stands for, and so can start
        /// anew. The saves are where the app finds them.
        bool boots = false;
    };

    explicit TestTown(const std::string& folder) : TestTown(folder, Options()) {}
    TestTown(const std::string& folder, Options options);
    ~TestTown();

    /// Goes there and waits until the room is shown.
    void Enter(Room& room);
    /// Frames until no room is on its way.
    void Wait();
    /// Goes there with the thing in the child's hand.
    void Carry(GameObject& thing, Room& target);
    void PutAside() { device.SendPause(true); }
    void ComeBack();

    /// A thing in the room that is shown, or none.
    GameObject* Find(const std::string& name) const;
    /// What is wrong with the town; empty when everything is there once, in whatever room.
    std::string Inspect();
    /// Names of all things in the room that is shown, sorted.
    std::vector<std::string> GetThings() const;
    const Framework::Core::ShareableTag& GetTag(const std::string& name);
    std::string RoomFile(const Room& room, const char* extension) const;

    DesktopDevice device;
    Framework::Core::SimpleFileInterface store;
    TestWorld world;
    Options options;
    Room *street, *kitchen, *pond;
    RoomManager* rooms = nullptr;
    SaveManager* saves = nullptr;

private:
    std::map<std::string, Ref<Framework::Core::ShareableTag>> _tags;
    class Scenes;
    Room& MakeRoom(const std::string& name);
    void Furnish(std::vector<GameObject*>& roots, const std::string& room);
    GameObject& MakeThing(const std::string& name);
    void WriteContainers();
    void MakeManagers();
    GameObject& MakeGame();
    /// Others may have the rooms.
    void WaitForLock();
    void FindManagers();

    std::vector<Ref<Framework::Core::ManagerBase>> _managers;
};
