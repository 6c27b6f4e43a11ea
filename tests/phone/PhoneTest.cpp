#include "app/gate/ParentalGate.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "menus/MenuManager.h"
#include "phone/PhoneFixture.h"
#include "phone/VehicleNavigatorUIButton.h"
#include "phone/buttons/TaskSelectUIButton.h"
#include "phone/screens/GoToStoreScreen.h"
#include "phone/screens/TooltipsScreen.h"
#include "phone/vehicles/GarageVehicleTask.h"
#include "phone/vehicles/TaxiVehicleTask.h"
#include "rooms/RoomSaver.h"
#include "rooms/sharing/Shareable.h"
#include "touch/sockets/SocketHandlerBase.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class PhoneTest : public PhoneFixture {
protected:
    static bool CanOpenPhone() {
        const auto* button = FindManager<MenuManager>()->GetMenuMain()->GetButton(MenuMain::Item::Phone);
        return button && button->button->IsEnabled();
    }
    int Count(const std::string& person) {
        int count = 0;
        for (const Shareable* one : world->scenes.FindAll<Shareable>(Include::Inactive))
            count += one->shareableTag && one->shareableTag->GetName() == person;
        return count;
    }
    bool IsInView(const GameObject& object) {
        const Room& room = *FindManager<RoomManager>()->GetCurrentRoom();
        const float x = object.GetTransform().GetPosition().x;
        return x > room.LeftLimit && x < room.RightLimit;
    }
};

TEST_F(PhoneTest, VehiclesOnTheirWayAreForgottenTogether) {
    const std::string own = device->GetPackage().identifier;
    for (const char* id : {"taxi", "taxi", "bus", "taxi"}) Records().SaveVehicleTaskInfo(id, own);
    Records().SaveVehicleTaskInfo("taxi", "town.other");
    Records().EndShareableTask("taxi", own);
    ASSERT_EQ(Records().GetShareableVehicleTasksInfos().size(), 1u);
    EXPECT_EQ(Records().GetNextTaskForCurrentGame()->taskId, "bus");
    EXPECT_EQ(FindManager<SaveManager>()->commonJson.shareableVehicleTasksInfos.size(), 2u);
    EXPECT_TRUE(Records().PhoneTaskExistsOnDisk("taxi"));
    EXPECT_FALSE(Records().PhoneTaskExistsOnDisk("../SharableObjects/taxi"));
}

TEST_F(PhoneTest, ThePhoneOffersATaskOnceAndWritesItOnce) {
    const auto* saves = FindManager<SaveManager>();
    const size_t published = saves->commonJson.savedPhoneTaskInfos.size();
    EXPECT_EQ(published, Phone().GetDataTasks().size());
    const std::string file = FindManager<SaveManager>()->GetSharablesPath() + "/taxi.task";
    const auto written = std::filesystem::last_write_time(file);
    GoTo("MainMenu");
    EXPECT_EQ(std::filesystem::last_write_time(file), written);
    EXPECT_EQ(saves->commonJson.savedPhoneTaskInfos.size(), published);
}

TEST_F(PhoneTest, ThePhoneOffersWhatAnotherAppHasPublishedMeanwhile) {
    Records().SavePhoneTask("submarine", "town.other", ScreenType::Mixed, false, false);
    Phone().ShowPhoneUI();
    EXPECT_TRUE(Find("submarine-button"));
    const size_t icons = Phone().LoadTasksSprites().size();
    const std::string folder = FindManager<SaveManager>()->GetSharablesPath();
    std::filesystem::copy_file(folder + "/taxi.tex2d", folder + "/submarine.tex2d");
    EXPECT_EQ(Phone().LoadTasksSprites().size(), icons + 1);
}

TEST_F(PhoneTest, ATaxiComesWaitsAndLeaves) {
    ShareableVehicleTask* taxi = Call("taxi");
    ASSERT_TRUE(taxi);
    EXPECT_FALSE(IsInView(taxi->GetGameObject()));
    EXPECT_FALSE(CanOpenPhone());
    for (const SpriteRenderer* part : taxi->GetGameObject().GetComponentsInChildren<SpriteRenderer>(Include::Inactive))
        EXPECT_TRUE(part->GetSprite()) << part->GetName();
    world->Run(3);
    EXPECT_EQ(taxi->GetVehicleState(), State::Wait);
    EXPECT_TRUE(IsInView(taxi->GetGameObject()));
    EXPECT_TRUE(Find<VehicleNavigatorUIButton>());
    taxi->StartLeaveTheSceneProcess();
    world->Run(4);
    EXPECT_EQ(taxi->GetVehicleState(), State::Left);
    EXPECT_FALSE(IsInView(taxi->GetGameObject()));
    EXPECT_TRUE(CanOpenPhone());
    EXPECT_FALSE(Phone().GetCurrentlyStartedTask());
    EXPECT_EQ(Call("taxi"), taxi);  // the same one
}

TEST_F(PhoneTest, WhenTheRoomIsSavedNobodyIsLostAndThePhoneStaysOfUse) {
    struct Moment {
        const char* name;
        float seconds;  // after the call, or after it was sent away
        bool isSentAway, isCancelled;
        State atOnce;
    };
    for (const Moment& moment :
         {Moment{"driving in", 0.3f, false, false, State::Wait}, Moment{"waiting", 3, false, false, State::Wait},
          Moment{"driving out", 0.3f, true, false, State::Left},
          Moment{"cancelled", 0.3f, true, true, State::Cancel}}) {
        SCOPED_TRACE(moment.name);
        auto* taxi = Cast<TaxiVehicleTask>(Call("taxi"));
        ASSERT_TRUE(taxi);
        if (moment.isSentAway) {
            world->Run(3);
            GameObject* karim = Find("karim");
            ASSERT_TRUE(karim && taxi->sockets[0]->TryToReceive(karim));
            world->Run(1);
            if (moment.isCancelled) taxi->Cancel();
            taxi->StartLeaveTheSceneProcess();
        }
        world->Run(moment.seconds);
        LoseFocus();
        EXPECT_EQ(taxi->GetVehicleState(), moment.atOnce);
        EXPECT_TRUE(moment.atOnce != State::Wait || IsInView(taxi->GetGameObject()));
        GoTo("Kitchen");
        GoTo("Entrance");
        EXPECT_EQ(Count("Karim"), 1);
        auto* again = Find<TaxiVehicleTask>();
        ASSERT_TRUE(again);
        EXPECT_EQ(again->sockets[0]->GetCount(), 0);
        if (moment.atOnce == State::Wait) {
            EXPECT_EQ(Phone().GetActiveVehicle(), again);
            again->StartLeaveTheSceneProcess();
            world->Run(4);
        }
        EXPECT_FALSE(IsInView(again->GetGameObject()));
        EXPECT_TRUE(CanOpenPhone());
    }
}

TEST_F(PhoneTest, WhatIsCalledElsewhereComesInTheStreet) {
    GoTo("Kitchen");
    Phone().ShowPhoneUI();
    PhoneUI& phone = *Phone().GetPhoneUI();
    phone.SetCurrentTaskId("taxi");
    Arrive([&] { EXPECT_FALSE(phone.RunCurrentTask("", nullptr)); });
    EXPECT_TRUE(Phone().GetActiveVehicle());
    EXPECT_FALSE(Phone().HasScheduledTask());
    world->Run(3);
    EXPECT_EQ(Phone().GetActiveVehicle()->GetVehicleState(), State::Wait);
}

TEST_F(PhoneTest, AVehicleThatThisAppLacksStandsInNobodysWay) {
    const std::string own = device->GetPackage().identifier;
    Records().SaveVehicleTaskInfo("submarine", own);
    Records().SaveVehicleTaskInfo("taxi", own);
    EXPECT_FALSE(Phone().StartTask("submarine", own));
    EXPECT_TRUE(CanOpenPhone());
    GoTo("Kitchen");
    GoTo("Entrance");
    ASSERT_TRUE(Phone().GetActiveVehicle());
    EXPECT_EQ(Phone().GetActiveVehicle()->GetTaskName(), "taxi");
    world->Run(3);
    EXPECT_FALSE(Phone().HasScheduledTask());
}

TEST_F(PhoneTest, VehiclesMoveOnlyInTheStreet) {
    GoTo("Kitchen");
    auto& car = world->Spawn<GarageVehicleTask>("car", {2, 1});
    car.MoveToInitialPosition();
    EXPECT_EQ(car.GetTransform().GetPosition().x, 2);
    car.garageXStartPosition = 3;
    car.garageXGoToPosition = -1;
    car.Execute(0);
    world->Run(2);
    EXPECT_EQ(car.GetVehicleState(), State::Wait);
    EXPECT_NEAR(car.GetTransform().GetPosition().x, -1, 0.01f);
}

TEST_F(PhoneTest, AGarageCarLeavesOnTheSideThatItLooksTo) {
    auto& car = world->Spawn<GarageVehicleTask>("car");
    EXPECT_NEAR(car.GetTransform().GetPosition().y, GarageVehicleTask::DEFAULT_Y_POSITION_ON_STREET, 0.01f);
    for (const bool looksLeft : {true, false}) {
        car.GetTransform().SetLocalX(looksLeft ? 10 : -10);  // of the middle of the view
        car.Execute(0);
        world->Run(3);
        ASSERT_EQ(car.GetVehicleState(), State::Wait);
        car.StartLeaveTheSceneProcess();
        world->Run(0.3f);
        const float x = car.GetTransform().GetPosition().x;
        world->Run(0.1f);
        EXPECT_EQ(car.GetTransform().GetPosition().x < x, looksLeft);
        LoseFocus();  // its drive is not forgotten
        EXPECT_EQ(car.GetVehicleState(), State::Left);
    }
}

TEST_F(PhoneTest, ATaxiTakesItsGuestToAnotherApp) {
    constexpr const char* kOther = "karrow.hearthstead";
    device->platform = Platform::Android;
    device->installedPackages.insert(kOther);
    auto* taxi = Cast<TaxiVehicleTask>(Call("taxi"));
    world->Run(3);
    ASSERT_TRUE(taxi->sockets[0]->TryToReceive(Find("karim")));
    world->Run(1);
    taxi->SetGameId(FindManager<AppManager>()->GetGameIdFromIdentifier(kOther));
    taxi->StartLeaveTheSceneProcess();
    world->Run(4);
    EXPECT_EQ(device->launches, std::vector<std::string>{kOther});
    EXPECT_EQ(FindManager<SaveManager>()->GetGoToRoomNameJSON(), "Entrance");
    device->SendPause(true);

    const auto openOther = [&] {
        world = nullptr;
        device = nullptr;
        device = std::make_unique<DesktopDevice>(folder.path);
        device->package.identifier = kOther;
        world = std::make_unique<TestWorld>();
        OpenTown(*world, "MainMenu");
        GoTo("Entrance");
    };
    openOther();
    ASSERT_TRUE(Phone().GetActiveVehicle());
    world->Run(4);
    taxi = Cast<TaxiVehicleTask>(Phone().GetActiveVehicle());
    ASSERT_TRUE(taxi);
    EXPECT_EQ(taxi->GetVehicleState(), State::Wait);
    EXPECT_EQ(taxi->sockets[0]->GetCount(), 1);
    EXPECT_EQ(Count("Karim"), 1);
    EXPECT_FALSE(Phone().HasScheduledTask());
    openOther();  // the tablet went out before the street was saved
    EXPECT_EQ(Count("Karim"), 1);
    EXPECT_TRUE(IsInView(*Find("karim")));
}

TEST_F(PhoneTest, ATaxiLeavesOnceAlsoWhereItsAppIsPutAsideAtOnce) {
    device->platform = Platform::Android;
    device->installedPackages.insert("karrow.hearthstead");
    device->whenLaunched = [&](const std::string&) { device->SendPause(true); };
    ShareableVehicleTask* taxi = Call("taxi");
    world->Run(3);
    taxi->SetGameId(FindManager<AppManager>()->GetGameIdFromIdentifier("karrow.hearthstead"));
    taxi->StartLeaveTheSceneProcess();
    world->Run(4);
    EXPECT_EQ(device->launches, std::vector<std::string>{"karrow.hearthstead"});
    EXPECT_EQ(FindManager<SaveManager>()->commonJson.shareableVehicleTasksInfos.size(), 1u);  // with its guests
}

TEST_F(PhoneTest, NobodyFindsARequestThatTheOtherAppDidNotAnswer) {
    ShareableVehicleTask* taxi = Call("taxi");
    world->Run(3);
    taxi->SetGameId(FindManager<AppManager>()->GetGameIdFromIdentifier("karrow.hearthstead"));
    taxi->StartLeaveTheSceneProcess();
    world->Run(4);
    EXPECT_EQ(taxi->GetVehicleState(), State::Start);
    EXPECT_EQ(FindManager<SaveManager>()->GetGoToRoomNameJSON(), "");
}

TEST_F(PhoneTest, TheButtonsOfAWaitingTaxiLieBehindDrawerAndGiftBook) {
    const ShareableVehicleTask* taxi = Call("taxi");
    world->Run(3);
    const auto tapCancel = [&] {
        const Transform& button = Find<VehicleNavigatorUIButton>()->cancelVehicleTaskButton->GetTransform();
        const bool isOnScreen = Canvas::FindAbove(button)->GetRoot().mode == CanvasMode::Overlay;
        const Vector2 place =
            isOnScreen ? button.GetPosition() : Camera::GetMain()->WorldToScreenPoint(button.GetPosition());
        Input::Get().PutFingerDown(3, place);
        world->StepFrames(3);
        Input::Get().LiftFinger(3, place);
        world->Run(1);
    };
    auto& menus = *FindManager<MenuManager>();
    menus.GetMenuCharacter()->Show(0, true);
    world->Run(1);
    tapCancel();
    EXPECT_EQ(taxi->GetVehicleState(), State::Wait);
    menus.GetMenuCharacter()->HideInstant(true);
    menus.OpenGiftBook();
    world->Run(1);
    tapCancel();  // closes the book
    EXPECT_EQ(taxi->GetVehicleState(), State::Wait);
    world->Run(1);
    tapCancel();
    EXPECT_NE(taxi->GetVehicleState(), State::Wait);
}

// The phone itself ----------------------------------------------------------------------------------------------------

class PhoneButtonsTest : public PhoneTest {
protected:
    PhoneButtonsTest() { Phone().ShowPhoneUI(); }
    void Tap(const std::string& button) {
        GameObject* object = Find(button);
        ASSERT_TRUE(object) << button;
        object->GetComponent<PhoneSystemUIButton>()->OnPointerClick({});
    }
    ScreenType GetScreen() const { return Phone().GetPhoneUI()->GetActiveScreen()->screenType; }
    std::vector<ShareableVehicleTask*> GetVehicles() { return world->scenes.FindAll<ShareableVehicleTask>(); }
};

TEST_F(PhoneButtonsTest, EachTaskHasOneButtonAndTwoQuickTapsBringOneVehicle) {
    int buttons = 0;
    for (const auto* button : world->scenes.FindAll<TaskSelectUIButton>(Include::Inactive))
        buttons += button->GetTaskInfo().taskId == "taxi";
    EXPECT_EQ(buttons, 1);
    Tap("taxi-button");
    world->Run(0.1f);
    Tap("car-button");
    world->Run(0.6f);
    ASSERT_EQ(GetVehicles().size(), 1u);
    EXPECT_EQ(GetVehicles()[0]->GetTaskName(), "taxi");
    EXPECT_EQ(Phone().GetPhoneUI()->GetCurrentTaskId(), "taxi");
    EXPECT_FALSE(Phone().IsPhoneVisible());
}

TEST_F(PhoneButtonsTest, ADotStaysUntilSomebodyWasCalled) {
    const auto hasDot = [&](const std::string& button) {
        return Find(button)->GetComponent<PhoneSystemUIButton>()->notificationImage->IsEnabled();
    };
    EXPECT_TRUE(hasDot("contacts-button(Clone)"));
    Tap("contacts-button(Clone)");
    EXPECT_EQ(GetScreen(), ScreenType::Contacts);
    EXPECT_TRUE(hasDot("car-zoe-button"));
    EXPECT_FALSE(hasDot("car-otto-button"));
    Tap("car-zoe-button");
    world->Run(3.5f);
    ASSERT_EQ(GetVehicles().size(), 1u);
    EXPECT_TRUE(Find("zoe")->GetComponent<SocketHandlerBase>()->InSocket());
    EXPECT_TRUE(Records().PhoneTaskWasCalledAtLeastOnce("car-zoe"));
    LoseFocus();  // the buttons are made anew
    Phone().ShowPhoneUI();
    EXPECT_FALSE(hasDot("car-zoe-button"));
}

TEST_F(PhoneButtonsTest, AVehicleThatWaitsIsSentToAnotherTownOrAway) {
    Tap("taxi-button");
    world->Run(3.5f);
    auto* navigator = Find<VehicleNavigatorUIButton>();
    ASSERT_TRUE(navigator);
    navigator->goToPhoneInstalledAppsScreenButton->Click();
    EXPECT_EQ(GetScreen(), ScreenType::InstalledGames);
    world->StepFrames(2);
    EXPECT_FALSE(Find("playroom"));  // this very town
    Tap("back");
    world->Run(0.3f);
    EXPECT_FALSE(Phone().IsPhoneVisible());
    navigator->cancelVehicleTaskButton->Click();
    EXPECT_FALSE(Find<VehicleNavigatorUIButton>());
    world->Run(4);
    EXPECT_TRUE(CanOpenPhone());
}

TEST_F(PhoneButtonsTest, AVehicleThatWaitsDrivesToTheTownThatIsChosen) {
    Tap("taxi-button");
    world->Run(3.5f);
    Find<VehicleNavigatorUIButton>()->goToPhoneInstalledAppsScreenButton->Click();
    world->StepFrames(2);
    Tap("hearthstead");  // not on this tablet yet: a grown-up is asked
    world->Run(0.5f);
    EXPECT_TRUE(world->scenes.FindFirst<ParentalGate>());
    EXPECT_EQ(GetVehicles()[0]->GetVehicleState(), State::Wait);

    device->platform = Platform::Android;
    device->installedPackages.insert("karrow.hearthstead");
    Tap("hearthstead");
    world->Run(5);
    EXPECT_EQ(device->launches, std::vector<std::string>{"karrow.hearthstead"});
    EXPECT_FALSE(Phone().IsPhoneVisible());
}

TEST_F(PhoneButtonsTest, ATipAndTheWayToTheStoreHaveTheirScreens) {
    PhoneUI& phone = *Phone().GetPhoneUI();
    phone.ShowTooltipScreen("Hold the cup");
    EXPECT_EQ(GetScreen(), ScreenType::Tooltips);
    EXPECT_EQ(Find<TooltipsScreen>()->GetComponentInChildren<Text>()->text, "Hold the cup");
    phone.ShowGoToStoreScreen(77);  // nobody knows that app
    EXPECT_FALSE(Find<PhoneScreen>());
    phone.ShowGoToStoreScreen(2001);
    ASSERT_TRUE(Find<GoToStoreScreen>());
    Find<GoToStoreScreen>()->button->Click();
    EXPECT_FALSE(Find<GoToStoreScreen>());
    EXPECT_EQ(GetScreen(), ScreenType::Mixed);
}
