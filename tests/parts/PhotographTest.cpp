#include "parts/Photograph.h"

#include "content/RoomInspector.h"
#include "content/TownFixture.h"
#include "gadgets/paint/PhotoCamera.h"
#include "rooms/RoomSaver.h"
#include "touch/Draggable.h"
#include "touch/sockets/DraggableSocketHandler.h"

using namespace Framework::Core;

class PhotographTest : public TownFixture {
protected:
    PhotographTest() : TownFixture("ArtRoom") {}

    /// The child puts it on the floor.
    void TakePhotograph(Vector2 place) {
        world->Run(1);
        auto* camera = Find<Framework::Custom::PhotoCamera>();
        camera->CaptureImage();
        auto* photograph = camera->imagePool->GetChild(0)->GetComponent<Draggable>();
        photograph->PointerDown(photograph->GetTransform().GetPosition(), 7, 0);
        photograph->PointerHold(place, 7, 0);
        world->StepFrames();
        photograph->PointerUp(place, 7, 0, false);
        photograph->GetGameObject().SetName("taken");
        world->Run(1);
    }
    /// The room was saved last while she still held it.
    void SendFridaAwayWithoutHerPhotograph() {
        const auto atOnce = Sockets::ReceivingSetting::DisableTweens();
        auto* photograph = Find("taken")->GetComponent<Sockets::DraggableSocketHandler>();
        for (auto* place : Find("frida")->GetComponentsInChildren<Sockets::Socket>())
            if (!photograph->InSocket()) place->TryToReceive(photograph, nullptr, nullptr, &atOnce);
        ASSERT_TRUE(photograph->InSocket());
        LoseFocus();
        photograph->DiscardFromCurrentSocket(true);
        Framework::Core::FindManager<RoomManager>()->GetCurrentRoom()->GetRoomSaver().MoveGameObjectToRoom(
            *Find("frida"), "Kitchen");
    }
};

TEST_F(PhotographTest, OnlyThoseThatAreKeptTakeSpaceOnTheDevice) {
    TakePhotograph({-1, 1});
    TakePhotograph({2, 1});
    GoTo("Kitchen");
    auto& store = *Framework::Core::FindManager<RoomManager>()->GetAssetDatabase();
    EXPECT_EQ(store.FindTextures("photograph ").size(), 2u);
    GoTo("ArtRoom");
    Find("taken")->GetComponent<Draggable>()->DestroyMe(true);
    world->Run(1);
    GoTo("Kitchen");
    GoTo("ArtRoom");  // a camera looks for old ones
    world->StepFrames();
    GoTo("Kitchen");
    EXPECT_EQ(store.FindTextures("photograph ").size(), 1u);
    GoTo("ArtRoom");
    EXPECT_TRUE(Find("taken"));
}

TEST_F(PhotographTest, OneThatWasTakenFromSomebodyWhoHasLeftOutlivesADeath) {
    const auto count = [] {
        return std::ranges::count_if(Object::FindEverywhere<GameObject>(), [](const GameObject* object) {
            return object->GetName() == "taken" && object->GetScene().IsValid();
        });
    };
    const auto saver = []() -> RoomSaver& {
        return Framework::Core::FindManager<RoomManager>()->GetCurrentRoom()->GetRoomSaver();
    };
    TakePhotograph({-1, 1});
    Find("taken")->SetName("at home here");  // it lay in the camera when the room was seen first
    TakePhotograph({2, 1});
    SendFridaAwayWithoutHerPhotograph();
    // The power goes before the room is saved again.
    SwitchOn("ArtRoom");
    EXPECT_EQ(count(), 1);
    saver().LoadCharacters();
    EXPECT_EQ(count(), 1) << "Frida would bring another one when she is called back";
    saver().EmptyShareablesDictionary();
    for (int visit = 0; visit < 2; ++visit) {
        world->Run(5);
        EXPECT_EQ(RoomInspector().FindFaults(), std::vector<std::string>());
        ASSERT_EQ(count(), 1);
        EXPECT_EQ(Find("taken")->GetTransform().GetLocalScale(), Vector3::one);
        GoTo("Kitchen");
        EXPECT_EQ(count(), 0);
        GoTo("ArtRoom");
    }
}

TEST_F(PhotographTest, OneThatWasCalledElsewhereWithItsOwnerIsNotDoubled) {
    TakePhotograph({-1, 1});
    Find("taken")->SetName("at home here");  // it lay in the camera when the room was seen first
    TakePhotograph({2, 1});
    SendFridaAwayWithoutHerPhotograph();
    // The power goes. The child begins in another room, and calls her there with all that she held.
    SwitchOn("Cafe");
    Room* cafe = Framework::Core::FindManager<RoomManager>()->GetCurrentRoom();
    for (GameObject* person : cafe->GetRoomSaver().LoadCharacters())
        if (person->GetName() == "frida") world->scenes.MoveToScene(*person, cafe->GetSaveScene());
    ASSERT_TRUE(Find("taken"));
    GoTo("ArtRoom");
    EXPECT_FALSE(Find("taken"));
    GoTo("Cafe");
    EXPECT_TRUE(Find("taken"));
}
