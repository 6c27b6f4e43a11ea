#pragma once

#include "TestDisplay.h"
#include "TestFolder.h"
#include "content/OpenTown.h"
#include "engine/device/DesktopDevice.h"
#include "touch/Clickable.h"
#include "touch/sockets/DraggableSocketHandler.h"

/// Rooms of the real town, and who rides between them.
class RideFixture : public testing::Test {
protected:
    using RoomManager = Framework::Core::Managers::RoomManager;

    /// As after the app has started anew.
    void Open(const std::string& room) {
        world.reset();
        device.reset();
        device = std::make_unique<DesktopDevice>(folder.path);
        world = std::make_unique<TestWorld>();
        OpenTown(*world, room);
        world->Run(0.5f);
    }
    void GoTo(const std::string& room) {
        WaitForRoom(*world);
        Rooms().SaveUnloadAndGoToRoom(room, -1);
        Arrive(room);
    }
    void Arrive(const std::string& room) {
        for (int i = 0; i < 300 && (Rooms().GetCurrentRoomName() != room || Rooms().IsLoadingRoom()); ++i)
            world->StepFrames();
        world->Run(0.5f);
        ASSERT_EQ(Rooms().GetCurrentRoomName(), room);
    }
    void PutAsideForAMoment() {
        device->SendPause(true);
        world->StepFrames(3);
        device->SendPause(false);
        world->StepFrames(10);
    }
    static RoomManager& Rooms() { return *Framework::Core::FindManager<RoomManager>(); }
    /// By its name, or by one and the way down to a part.
    GameObject& Find(const std::string& name) {
        const size_t slash = name.find('/');
        GameObject* object = world->scenes.FindObject(name.substr(0, slash));
        if (!object) throw std::runtime_error("There is no " + name);
        return slash == std::string::npos ? *object
                                          : object->GetTransform().FindChild(name.substr(slash + 1))->GetGameObject();
    }
    void Put(const std::string& who, Framework::Core::Sockets::Socket& place) {
        using namespace Framework::Core::Sockets;
        auto* handler = Find(who).GetComponent<SocketHandlerBase>();
        handler->DiscardFromCurrentSocket(false);
        const auto atOnce = ReceivingSetting::DisableTweens();
        ASSERT_TRUE(place.TryToReceive(handler, nullptr, nullptr, &atOnce)) << who;
    }
    void Put(const std::string& who, const std::string& place) {
        Put(who, *Find(place).GetComponent<Framework::Core::Sockets::Socket>());
    }
    std::string WhereIs(const std::string& who) {
        const Transform* parent = Find(who).GetTransform().GetParent();
        return parent ? parent->GetName() : "nowhere";
    }
    void Tap(const std::string& button) {
        Find(button).GetComponent<Framework::Core::Clickable>()->SimulateTap();
        world->StepFrames(2);
    }

    TestFolder folder;
    std::unique_ptr<DesktopDevice> device;
    std::unique_ptr<TestWorld> world;
};
