#include "travel/BubbleRoomHelper.h"

#include "app/GiftParts.h"
#include "app/hub/CoreAppConnectionHandler.h"
#include "framework/input/InputManager.h"
#include "menus/MenuManager.h"
#include "phone/PhoneFixture.h"
#include "serializer/files/SimpleFileInterface.h"
#include "touch/TouchFixture.h"
#include "travel/BubbleRoomAppHandler.h"

using namespace Framework::Core;
using namespace Framework::Custom;
using Framework::Core::App::CoreAppConnectionHandler;

/// The doors in the street, and what is behind the one of this app.
class BubbleRoomTest : public PhoneFixture {
protected:
    void Tap(const std::string& door) { Find(door)->GetComponent<Clickable>()->SimulateTap(); }
    std::string GetRoom() { return FindManager<RoomManager>()->GetCurrentRoomName(); }

    /// What the child finds: "book", "menus" and "fingers".
    std::string GetState() {
        std::string state;
        if (Find("big-book")) state += "book ";
        const auto* fan = FindManager<MenuManager>()->GetMenuMain();
        if (fan && fan->GetGameObject().IsActiveInHierarchy()) state += "menus ";
        auto& inputs = *FindManager<InputManager>();
        const Vector2 place = Find("suri")->GetTransform().GetPosition();
        inputs.HandlePointerDown(place, {}, 77, 0);
        if (inputs.GetInputsCount()) state += "fingers ";
        world->Run(0.2f);  // no tap
        inputs.HandlePointerUp(place, 77, 0);
        world->StepFrames();
        return state;
    }
};

TEST_F(BubbleRoomTest, ThisAppsDoorLeadsIntoTheBubble) {
    Arrive([&] { Tap("door-reef"); });
    EXPECT_EQ(GetRoom(), "BubbleRoom");
    const Room& room = *FindManager<RoomManager>()->GetCurrentRoom();
    EXPECT_LT(Camera::GetMain()->GetTransform().GetPosition().x, (room.LeftLimit + room.RightLimit) / 2);
}

TEST_F(BubbleRoomTest, WhoIsHeldMeanwhileComesAlong) {
    auto& fingers = *FindManager<InputManager>();
    const Vector2 place = Vector2(Find("karim")->GetTransform().GetPosition()) + Vector2(0, 1);
    fingers.HandlePointerDown(place, {}, 5, 0);
    ASSERT_EQ(fingers.GetInputsCount(), 1);
    Arrive([&] { Tap("door-reef"); });
    EXPECT_EQ(GetRoom(), "BubbleRoom");
    EXPECT_TRUE(Find("karim"));
}

TEST_F(BubbleRoomTest, AnotherAppsDoorOpensThatAppOrTellsOfIt) {
    Tap("door-clouds");
    Tap("door-frost");
    world->StepFrames();
    ASSERT_EQ(world->scenes.FindAll<StreetPopUp>().size(), 1u);
    EXPECT_EQ(Find<StreetPopUp>()->Icon->sprite->GetName(), "town-hearthstead");
    EXPECT_TRUE(device->launches.empty());
    // Whatever ends the window, the next one can come.
    GameObject& doors = *Find("bubble-doors");
    doors.SetActive(false);
    world->Run(0.5f);
    doors.SetActive(true);
    Tap("door-frost");
    EXPECT_EQ(Find<StreetPopUp>()->Icon->sprite->GetName(), "town-frost");

    device->platform = Platform::Android;
    device->installedPackages = {"karrow.hearthstead"};
    Tap("door-clouds");
    world->Run(1);
    EXPECT_EQ(device->launches, std::vector<std::string>{"karrow.hearthstead"});
    const auto* saves = FindManager<SaveManager>();
    EXPECT_EQ(saves->GetGoToRoomNameJSON(), "BubbleRoom");
    EXPECT_NEAR(saves->GetGoToRoomStartLocationJSON(), 0.7f, 1e-4f);
    EXPECT_FALSE(Find("bubble-doors")) << "the room is saved and gone";
    LoseFocus();
    world->Run(2);
    EXPECT_TRUE(Find("bubble-doors")) << "and there again for who comes back";
}

TEST_F(BubbleRoomTest, ADoorThatOpensNothingLeavesTheChildInTheStreet) {
    device->platform = Platform::Android;
    device->installedPackages = {"karrow.hearthstead"};
    Arrive([&] {
        Tap("door-clouds");
        device->installedPackages.clear();  // at that very moment
    });
    EXPECT_TRUE(device->launches.empty());
    EXPECT_EQ(FindManager<SaveManager>()->GetGoToRoomNameJSON(), "");
    EXPECT_EQ(GetRoom(), "Entrance");
    EXPECT_TRUE(Find("bubble-doors"));
}

TEST_F(BubbleRoomTest, ADoorThatCannotTellTheOtherAppWhereToGoLeavesTheChildInTheStreet) {
    struct FullDisk : SimpleFileInterface {
        using SimpleFileInterface::SimpleFileInterface;
        void ReplaceFile(const std::string& path, std::span<const uint8_t> content) override {
            const std::string_view text(reinterpret_cast<const char*>(content.data()), content.size());
            if (text.find("\"BubbleRoom\"") != text.npos) throw std::ios_base::failure("The disk is full");
            SimpleFileInterface::ReplaceFile(path, content);
        }
    };
    IFileInterface& usual = CoreAppConnectionHandler::GetLocalFiles();
    FullDisk disk(usual.RootPath());
    device->platform = Platform::Android;
    device->installedPackages = {"karrow.hearthstead"};
    Arrive([&] {
        AppFileInterface::SetFileInterface(&disk);
        Tap("door-clouds");
    });
    AppFileInterface::SetFileInterface(&usual);
    EXPECT_TRUE(world->TakeLog("The disk is full"));
    EXPECT_TRUE(device->launches.empty());
    EXPECT_TRUE(Find("bubble-doors"));
}

TEST_F(BubbleRoomTest, TheBookNeverKeepsMenusOrFingers) {
    GoTo("BubbleRoom");
    ASSERT_EQ(GetState(), "menus fingers ");
    const std::pair<const char*, std::function<void()>> endings[] = {
        {"a tap", [&] { Tap("big-book"); }},
        {"the back key",
         [&] {
             Input::Get().SetBackKey(true);
             world->StepFrames();
             Input::Get().SetBackKey(false);
         }},
        {"a pause", [&] { LoseFocus(); }},
    };
    for (const auto& [name, end] : endings) {
        SCOPED_TRACE(name);
        Tap("small-book");
        world->Run(2);
        EXPECT_EQ(GetState(), "book fingers ") << "the fingers feel the book alone";
        world->Run(0.5f);
        end();
        world->Run(2);
        EXPECT_EQ(GetState(), "menus fingers ");
    }
    const std::function<void()> interruptions[] = {[&] { LoseFocus(); }, [&] { GoTo("Kitchen"), GoTo("BubbleRoom"); }};
    for (const auto& interrupt : interruptions) {
        Tap("small-book");
        world->Run(0.1f);
        EXPECT_EQ(GetState(), "menus ") << "it opens";
        interrupt();
        world->Run(2);
        EXPECT_EQ(GetState(), "menus fingers ") << "and was closed";
    }
}

class PictureBookTest : public TouchFixture {
protected:
    TestGifts& gifts = AddManager<TestGifts>();
};

TEST_F(PictureBookTest, MakesWayForAGift) {
    auto& helper = world.Spawn("helper").AddComponent<BubbleRoomHelper>();
    helper.bigBook = &world.Spawn("big book").GetTransform();
    const Draggable& thing = SpawnThing("cup", {0, 1});
    world.StepFrames();
    helper.DisableInputs();
    Down(PlaceOf(thing) + Vector2(0, 0.5f));
    EXPECT_FALSE(thing.IsInHand());
    Lift(PlaceOf(thing));
    gifts.OnWindowShow();
    EXPECT_FALSE(helper.bigBook->GetGameObject().IsActiveSelf());
    Down(PlaceOf(thing) + Vector2(0, 0.5f));
    EXPECT_TRUE(thing.IsInHand());
}
