#include "travel/NavigatorWithAnimation.h"

#include "characters/CharacterController.h"
#include "engine/graphics/Camera.h"
#include "framework/core/SocketTagValues.h"
#include "touch/Draggable.h"
#include "travel/RideFixture.h"

using namespace Framework::Core;
using namespace Framework::Custom;

/// A stop at the laundry's bench, from where one goes to the bedroom.
class NavigatorWithAnimationTest : public RideFixture {
protected:
    void SetUp() override {
        Open("Laundry");
        GameObject& object = GameObject::Create("stop");
        object.SetActive(false);
        world->scenes.MoveToScene(object, Rooms().GetCurrentRoom()->GetSaveScene());
        stop = &object.AddComponent<NavigatorWithAnimation>();
        stop->destinationGameId = 2012;
        stop->roomName = "Bedroom";
        stop->animationCameraPosition = {60, 3.84f};
        stop->transferingSockets = {&MakeSeat()};
        object.SetActive(true);
        world->StepFrames();
    }
    Socket& MakeSeat() {
        GameObject& seat = GameObject::Create("seat at the stop");
        world->scenes.MoveToScene(seat, Rooms().GetCurrentRoom()->GetSaveScene());
        auto& socket = seat.AddComponent<Socket>();
        socket.tags = {SocketTagValues::AREA_CHARACTER_STANDING()};
        socket.receiveData.snapTransform = &seat.GetTransform();
        return socket;
    }
    void Give(const std::string& who, const std::string& what) {
        GameObject& thing = Find(what);
        thing.GetComponent<SocketHandlerBase>()->DiscardFromCurrentSocket(false);
        ASSERT_TRUE(Find(who).GetComponent<CharacterController>()->socketData.handLeft->TryToReceive(&thing)) << what;
        world->Run(0.3f);
    }
    static float GetView() { return Camera::GetMain()->GetTransform().GetPosition().x; }

    Ref<NavigatorWithAnimation> stop;
};

TEST_F(NavigatorWithAnimationTest, WhoSitsThereArrivesWithAllThatIsHeld) {
    Put("iris", "seat at the stop");
    Give("iris", "noah");
    Give("noah", "duck");
    // The child has just looked who else might come along.
    auto* drawer = FindManager<MenuManager>()->GetMenuCharacter();
    drawer->Show(0, true);
    world->Run(1);
    ASSERT_TRUE(Rooms().GetGameCameraController().isMenuCharacterOpen);
    stop->Navigate();
    world->Run(3.8f);
    EXPECT_NEAR(GetView(), 60, 0.01f);
    EXPECT_EQ(Rooms().GetCurrentRoomName(), "Laundry");
    Arrive("Bedroom");
    for (const char* name : {"iris", "noah", "duck"}) EXPECT_TRUE(world->scenes.FindObject(name)) << name;
}

TEST_F(NavigatorWithAnimationTest, PutAsideOnTheWayNothingHasMovedAndTheNextTripTakesOnlyItsOwn) {
    Put("iris", "seat at the stop");
    const float view = GetView();
    stop->AddToTransferList(Find("noah").GetComponent<Draggable>());  // a finger holds him
    stop->Navigate();
    world->Run(2);
    PutAsideForAMoment();
    world->Run(5);
    EXPECT_EQ(Rooms().GetCurrentRoomName(), "Laundry");
    EXPECT_EQ(WhereIs("iris"), "seat at the stop");
    EXPECT_NEAR(GetView(), view, 7) << "back in the room";
    stop->Navigate();
    Arrive("Bedroom");
    EXPECT_TRUE(world->scenes.FindObject("iris"));
    EXPECT_FALSE(world->scenes.FindObject("noah"));
}

TEST_F(NavigatorWithAnimationTest, WithoutSuchARoomOrAppEverybodyStays) {
    Put("iris", "seat at the stop");
    stop->roomName = "Cellar";
    stop->Navigate();
    world->Run(5);
    EXPECT_EQ(WhereIs("iris"), "seat at the stop");
    stop->roomName = "Bedroom";
    stop->destinationGameId = 4711;
    stop->Navigate();
    world->Run(5);
    EXPECT_EQ(Rooms().GetCurrentRoomName(), "Laundry");
    EXPECT_EQ(WhereIs("iris"), "seat at the stop");
}
