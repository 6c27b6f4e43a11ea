#pragma once

#include <gtest/gtest.h>

#include "TestDisplay.h"
#include "TestFolder.h"
#include "content/OpenTown.h"
#include "engine/device/DesktopDevice.h"

/// The real town on a tablet of its own, with the child in a room.
class TownFixture : public testing::Test {
protected:
    using RoomManager = Framework::Core::Managers::RoomManager;

    explicit TownFixture(const std::string& room) {
        TestDisplay();
        SwitchOn(room);
    }

    /// Where it is on already, the power goes first, and nothing is saved.
    void SwitchOn(const std::string& room) {
        world.reset();
        device.reset();
        device = std::make_unique<DesktopDevice>(folder.path);
        world = std::make_unique<TestWorld>();
        OpenTown(*world, room);
    }

    void GoTo(const std::string& room) {
        auto* rooms = Framework::Core::FindManager<RoomManager>();
        Arrive([&] { rooms->SaveUnloadAndGoToRoom(room, -1); });
    }
    /// Until the next room is shown.
    void Arrive(const std::function<void()>& leave) {
        bool isThere = false;
        auto* rooms = Framework::Core::FindManager<RoomManager>();
        rooms->OnRoomLoaded.Add(rooms, [&](Framework::Core::Room*) { isThere = true; });
        leave();
        for (int i = 0; i < 300 && !isThere; ++i) world->StepFrames();
        rooms->OnRoomLoaded.RemoveLastOf(rooms);
        EXPECT_TRUE(isThere);
    }
    /// The tablet is put aside for a moment.
    void LoseFocus() {
        device->SendPause(true);
        world->StepFrames(3);
        device->SendPause(false);
        world->StepFrames(10);
    }

    template <class T>
    T* Find() {
        return world->scenes.FindFirst<T>();
    }
    GameObject* Find(const std::string& name) { return world->scenes.FindObject(name); }

    TestFolder folder;
    std::unique_ptr<DesktopDevice> device;
    std::unique_ptr<TestWorld> world;
};
