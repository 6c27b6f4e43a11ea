#include "TestDisplay.h"
#include "TestFolder.h"
#include "content/OpenTown.h"
#include "engine/device/DesktopDevice.h"
#include "engine/graphics/Camera.h"
#include "rooms/RoomSaver.h"
#include "travel/TransferCharacterToSocket.h"
#include "travel/lifts/Escalator.h"
#include "travel/lifts/GondolaLift.h"

using namespace Framework::Core;
using namespace Framework::Custom;

/// The square, the beach and the metro of the real town.
class RidesTest : public testing::Test {
protected:
    void Open(const std::string& room) {
        world.reset();
        device.reset();
        device = std::make_unique<DesktopDevice>(folder.path);
        world = std::make_unique<TestWorld>();
        OpenTown(*world, room);
        world->Run(0.5f);
    }
    void GoTo(const std::string& room) {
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
    static RoomManager& Rooms() { return *FindManager<RoomManager>(); }
    GameObject& Find(const std::string& name) { return *world->scenes.FindObject(name); }
    void Put(const std::string& who, const std::string& place) {
        auto* handler = Find(who).GetComponent<SocketHandlerBase>();
        const auto atOnce = ReceivingSetting::DisableTweens();
        ASSERT_TRUE(Find(place).GetComponent<Socket>()->TryToReceive(handler, nullptr, nullptr, &atOnce));
    }
    std::string WhereIs(const std::string& who) {
        const Transform* parent = Find(who).GetTransform().GetParent();
        return parent ? parent->GetName() : "nowhere";
    }
    static float GetViewHeight() { return Camera::GetMain()->GetTransform().GetPosition().y; }

    TestFolder folder;
    std::unique_ptr<DesktopDevice> device;
    std::unique_ptr<TestWorld> world;
};

TEST_F(RidesTest, AGondolaThatIsPutAsideIsBackAtItsStationAndTheNextRideArrives) {
    Open("Square");
    const float height = GetViewHeight();
    auto& gondola = *world->scenes.FindFirst<GondolaLift>();
    Put("ulla", "left seat");
    gondola.StartMovingFrontCabin();
    world->Run(6);
    EXPECT_GT(GetViewHeight(), height + 2);
    EXPECT_TRUE(gondola.blockerClickable->clickableCollider->IsEnabled());
    PutAsideForAMoment();
    world->Run(2);
    EXPECT_EQ(WhereIs("ulla"), "floor");
    EXPECT_NEAR(GetViewHeight(), height, 0.01f);
    EXPECT_FALSE(Rooms().GetCurrentRoom()->enableVerticalSlide);
    EXPECT_FALSE(gondola.blockerClickable->clickableCollider->IsEnabled());
    EXPECT_NEAR(gondola.GetTransform().GetLocalPosition().y, 0, 0.001f);

    Put("ulla", "left seat");
    gondola.StartMovingFrontCabin();
    world->Run(10.1f);
    Arrive("Beach");
    EXPECT_EQ(WhereIs("ulla"), "left seat");
    // Who stays in it until the child goes elsewhere gets off.
    GoTo("Underwater");
    GoTo("Beach");
    EXPECT_EQ(WhereIs("ulla"), "floor");
}

TEST_F(RidesTest, WhoRodeUpWhenThePowerWentGetsOffAtTheTop) {
    Open("Kr1MetroRoom");
    Put("selma", "foot");
    auto& escalator = *world->scenes.FindFirst<Escalator>();
    auto* foot = escalator.mainSocket->GetComponent<Collider2D>();
    EXPECT_FALSE(foot->IsEnabled());
    world->Run(1.5f);
    EXPECT_EQ(WhereIs("selma"), "escalator-step(Clone)");
    EXPECT_TRUE(foot->IsEnabled()) << "the next one may come";
    device->SendPause(true);
    Open("Kr1MetroRoom");
    world->Run(4);
    EXPECT_EQ(WhereIs("selma"), "landing");
    EXPECT_EQ(world->scenes.FindFirst<Escalator>()->socketsParent->GetChildCount(), 0);
}

TEST_F(RidesTest, TheBellCallsOneBabyAndTheDrawerKeepsTheOthers) {
    Open("Laundry");  // a baby lives here, and another one in the kitchen
    GoTo("Kitchen");
    GoTo("Beach");
    auto& bell = *world->scenes.FindFirst<TransferCharacterToSocket>();
    bell.selectedCharacterType = {};
    EXPECT_FALSE(bell.GetRandomCharacterAndAddItToSocket());
    bell.selectedCharacterType = static_cast<TransferCharacterToSocket::CharacterType>(192);
    ASSERT_TRUE(bell.GetRandomCharacterAndAddItToSocket());
    EXPECT_FALSE(bell.GetRandomCharacterAndAddItToSocket()) << "the seat is taken";
    const auto* rider = bell.socket->ElementAt(0)->GetComponent<CharacterController>();
    EXPECT_EQ(rider->GetAge(), CharacterAge::Baby);
    EXPECT_NEAR(rider->Head()->GetTransform().GetPosition().y, bell.socket->GetTransform().GetPosition().y, 0.02f);
    Room& room = *Rooms().GetCurrentRoom();
    EXPECT_EQ(rider->GetScene(), room.GetSaveScene());
    EXPECT_EQ(room.GetRoomSaver().LoadCharactersForCategory(rider->GetShareableCategory(), false).size(), 1u);
}
