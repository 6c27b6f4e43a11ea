#include "engine/graphics/Camera.h"
#include "menus/MenuCharacterBase.h"
#include "menus/MenuManager.h"
#include "rooms/RoomSaver.h"
#include "travel/RideFixture.h"
#include "travel/TransferCharacterToSocket.h"
#include "travel/lifts/Escalator.h"
#include "travel/lifts/GondolaLift.h"

using namespace Framework::Core;
using namespace Framework::Custom;

/// The square, the beach and the metro.
class RidesTest : public RideFixture {
protected:
    static float GetViewHeight() { return Camera::GetMain()->GetTransform().GetPosition().y; }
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

TEST_F(RidesTest, AGondolaLeavesTheDrawerBehind) {
    Open("Square");
    const float height = GetViewHeight();
    auto& gondola = *world->scenes.FindFirst<GondolaLift>();
    MenuCharacterBase& drawer = *FindManager<MenuManager>()->GetMenuCharacter();
    drawer.Show(0, true);
    world->Run(1);
    ASSERT_LT(GetViewHeight(), height - 1);
    gondola.StartMovingFrontCabin();
    world->StepFrames(2);
    EXPECT_GE(GetViewHeight(), height - 0.01f) << "nobody sees what is below the room";
    world->Run(3);
    gondola.ResetCabin();
    EXPECT_NEAR(GetViewHeight(), height, 0.01f);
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
