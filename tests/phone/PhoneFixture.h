#pragma once

#include <gtest/gtest.h>

#include "TestDisplay.h"
#include "TestFolder.h"
#include "content/OpenTown.h"
#include "engine/device/DesktopDevice.h"
#include "phone/PhoneRecords.h"
#include "phone/PhoneSystemManager.h"
#include "phone/PhoneUI.h"
#include "phone/vehicles/ShareableVehicleTask.h"
#include "rooms/saving/SaveManager.h"

/// The street of the real town. The main menu has published what the phone can call.
class PhoneFixture : public testing::Test {
protected:
    using State = Framework::Custom::ShareableVehicleTask::State;
    using RoomManager = Framework::Core::Managers::RoomManager;

    PhoneFixture() {
        TestDisplay();
        device = std::make_unique<DesktopDevice>(folder.path);
        world = std::make_unique<TestWorld>();
        OpenTown(*world, "MainMenu");
        GoTo("Entrance");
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

    static Framework::Custom::PhoneSystemManager& Phone() {
        return *Framework::Core::FindManager<Framework::Custom::PhoneSystemManager>();
    }
    static Framework::Core::Managers::PhoneRecords Records() {
        return Framework::Core::Managers::PhoneRecords(
            *Framework::Core::FindManager<Framework::Core::Managers::SaveManager>());
    }
    static Framework::Custom::ShareableVehicleTask* Call(const std::string& taskId, const std::string& bundle = "") {
        return dynamic_cast<Framework::Custom::ShareableVehicleTask*>(Phone().StartTask(taskId, bundle));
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
