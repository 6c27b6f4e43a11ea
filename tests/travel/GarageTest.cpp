#include "characters/CharacterController.h"
#include "engine/content/Resources.h"
#include "framework/extensions/ComponentExtensions.h"
#include "lighting/FlatLightStatic.h"
#include "phone/PhoneFixture.h"
#include "travel/CarParts.h"
#include "travel/CarService.h"

using namespace Framework::Custom;

/// The garage of the real town.
class GarageTest : public PhoneFixture {
protected:
    GarageTest() { GoToGarage(); }

    void GoToGarage() {
        GoTo("Square");
        world->Run(1);  // the cars stand in their strip
    }
    CarService& Garage() { return *Find<CarService>(); }
    static void Tap(const Ref<Clickable>& button) { button->SimulateTap(); }
    void Tap(const std::string& name) { Find(name)->GetComponent<Clickable>()->SimulateTap(); }
    /// The car that the strip shows comes onto the lift.
    GarageVehicleTask* CallCar() {
        Tap(Garage().handScanButton);
        world->Run(4);
        return Find<GarageVehicleTask>();
    }
    static Color ColorOf(const Component& car) {
        const Ref<KeyTag> paint = Resources::Get().Load<KeyTag>("CAR_PAINT");
        return GetDayColor(*CarParts::Find(car.GetGameObject(), paint).front()->GetComponent<SpriteRenderer>());
    }
    std::vector<int> FaultsOf(const Component& car) {
        const GameObject* faults = CarParts::Find(car.GetGameObject(), Garage().issueGameObjectKeyTag).front();
        std::vector<int> found;
        for (int i = 0; i < Garage().maxNumberOfIssues; ++i)
            if (CarParts::FindFault(faults, i)->IsActiveSelf()) found.push_back(i);
        return found;
    }
    /// All of the room, also those that are not shown.
    size_t CountCars() {
        const Scene room = Framework::Core::FindManager<RoomManager>()->GetCurrentRoom()->GetSaveScene();
        return SceneManager::FindAllIn<GarageVehicleTask>(room, Include::Inactive).size();
    }
    bool IsHeard(const std::string& clip) {
        return std::ranges::any_of(world->scenes.FindAll<AudioSource>(), [&](const AudioSource* source) {
            return source->IsPlaying() && source->GetClip() && source->GetClip()->GetName() == clip;
        });
    }
    bool CanBeTapped(const Ref<Clickable>& button) { return button->clickableCollider->IsEnabled(); }
    /// The cars in the strip are seen on it only while it is down.
    bool IsShutterUp() {
        return !Find("garage door")->GetTransform().FindChild("shutter")->GetGameObject().IsActiveSelf();
    }
};

TEST_F(GarageTest, CarIsCalledMendedAndSentOut) {
    ASSERT_EQ(Garage().previewCarsPropertiesList.size(), 3u);
    for (int i = 0; i < 3; ++i) {
        EXPECT_FALSE(Garage().previewCarsPropertiesList[i].issuesIndexesToActivate.empty());
        EXPECT_EQ(FaultsOf(Garage().previewVehicles[i]->GetTransform()),
                  Garage().previewCarsPropertiesList[i].issuesIndexesToActivate);
    }
    Garage().vehiclesScrollable->NextPage();
    Tap(Garage().handScanButton);  // not while they move
    world->Run(1);
    Garage().SetWheelByIndex(2);
    const Color color = ColorOf(Garage().previewVehicles[1]->GetTransform());
    const auto faults = Garage().previewCarsPropertiesList[1].issuesIndexesToActivate;

    GarageVehicleTask* car = CallCar();
    ASSERT_TRUE(car);
    EXPECT_EQ(car->GetTaskName(), "second-car");
    EXPECT_NEAR(car->GetTransform().GetPosition().x, car->garageXGoToPosition, 0.01f);
    EXPECT_NEAR(car->GetTransform().GetPosition().y, CarService::Y_POSITION_IN_GARAGE, 0.01f);
    EXPECT_TRUE(ColorOf(*car) == color);
    EXPECT_EQ(FaultsOf(*car), faults);
    EXPECT_FALSE(CanBeTapped(Garage().handScanButton));

    // The lever is pulled twice in a hurry, and once more.
    Tap(Garage().leverClickable);
    world->Run(0.3f);
    Tap(Garage().leverClickable);
    world->Run(0.3f);
    LoseFocus();
    world->Run(1);
    EXPECT_NEAR(car->GetTransform().GetPosition().y, CarService::Y_POSITION_IN_GARAGE, 0.01f);
    Tap(Garage().leverClickable);
    world->Run(1.5f);
    EXPECT_NEAR(car->GetTransform().GetPosition().y, CarService::Y_POSITION_IN_GARAGE + CarService::PLATFORM_HEIGHT,
                0.01f);

    for (const Ref<Clickable>& tool : std::vector(Garage().maincontrolButtons)) {
        Tap(tool);
        EXPECT_FALSE(Garage().maincontrolButtons.front()->IsEnabled());
        world->Run(6.5f);
        EXPECT_TRUE(Garage().maincontrolButtons.front()->IsEnabled());
    }
    EXPECT_TRUE(FaultsOf(*car).empty());
    Tap(Garage().scanButton);
    EXPECT_EQ(Garage().screenIssuesAnimation->sprites, std::vector{Garage().doneCarSprite});
    EXPECT_FALSE(Garage().leverClickable->IsEnabled());
    Tap("sun paint");
    world->Run(6);
    EXPECT_FALSE(ColorOf(*car) == color);
    const Color painted = ColorOf(*car);

    Arrive([&] { Tap("send"); });
    world->Run(3);
    car = Find<GarageVehicleTask>();
    ASSERT_TRUE(car);
    EXPECT_EQ(car->GetVehicleState(), State::Wait);
    EXPECT_TRUE(ColorOf(*car) == painted);

    GoToGarage();
    EXPECT_EQ(CountCars(), 3u) << "each car is there once";
    EXPECT_TRUE(ColorOf(Garage().previewVehicles[1]->GetTransform()) == painted) << "it keeps its look";
    ASSERT_TRUE(CallCar()) << "the next one may come";
    GoTo("Entrance");
    EXPECT_EQ(CountCars(), 0u) << "it has left the street";
}

TEST_F(GarageTest, NothingIsLostInTheMiddle) {
    // Left while the car drives out of the strip.
    Tap(Garage().handScanButton);
    world->Run(0.3f);
    GoTo("Entrance");
    GoToGarage();
    world->Run(2);
    GarageVehicleTask* car = Find<GarageVehicleTask>();
    ASSERT_TRUE(car);
    EXPECT_NEAR(car->GetTransform().GetPosition().x, car->garageXGoToPosition, 0.01f);

    // Put aside while it comes in: it arrives before this app has the rooms again.
    Arrive([&] { Tap("send"); });
    GoToGarage();
    Tap(Garage().handScanButton);
    device->SendPause(true);
    world->Run(4);
    device->SendPause(false);
    world->Run(1);
    car = Find<GarageVehicleTask>();
    ASSERT_TRUE(car);
    EXPECT_EQ(CountCars(), 1u);
    EXPECT_NEAR(car->GetTransform().GetPosition().x, car->garageXGoToPosition, 0.01f);

    // Left while a tool works, with the lift up.
    Tap(Garage().leverClickable);
    Tap("washButton");
    world->Run(0.5f);
    LoseFocus();
    GoTo("Entrance");
    GoToGarage();
    car = Find<GarageVehicleTask>();
    ASSERT_TRUE(car);
    EXPECT_NEAR(car->GetTransform().GetPosition().y, CarService::Y_POSITION_IN_GARAGE + CarService::PLATFORM_HEIGHT,
                0.01f);
    for (const Ref<Clickable>& tool : Garage().maincontrolButtons) EXPECT_TRUE(tool->IsEnabled());

    // Put aside while it sets off, drives and is gone.
    for (const int frames : {30, 36, 60}) {
        Arrive([&] {
            Tap("send");
            world->StepFrames(frames);
            LoseFocus();
        });
        world->Run(3);
        ASSERT_TRUE(Find<GarageVehicleTask>()) << frames;
        GoToGarage();
        EXPECT_EQ(CountCars(), 3u);
        EXPECT_TRUE(CanBeTapped(Garage().handScanButton));
        ASSERT_TRUE(CallCar());
    }
}

TEST_F(GarageTest, TheShutterTakesItsTimeAndCatchesNoCar) {
    const auto watch = [&](float seconds) {
        for (float i = 0; i < seconds * 30; ++i, world->StepFrames()) {
            const auto* car = Find<GarageVehicleTask>();
            if (IsShutterUp() || !car || car->GetTransform().GetPosition().x > -4.4f) continue;
            const Rect seen = Framework::Extensions::CalculateBoundsFromRenderers(*car);
            EXPECT_GT(Find("shutter")->GetTransform().GetPosition().y, seen.y + seen.height / 2);
        }
    };
    EXPECT_FALSE(IsShutterUp());
    Tap(Garage().handScanButton);
    world->Run(0.9f);
    EXPECT_TRUE(IsHeard("garage-door"));
    watch(1.2f);
    EXPECT_FALSE(IsShutterUp());

    // Left while it is on its way.
    for (int i = 0; i < 2; ++i) {
        GoTo("Entrance");
        GoToGarage();
        world->Run(1);
        EXPECT_TRUE(IsShutterUp());
        EXPECT_TRUE(Find<GarageVehicleTask>());
    }
    for (const char* paint : {"sun paint", "sky paint"}) Tap(paint);
    EXPECT_TRUE(IsHeard("car-polish"));
    EXPECT_FALSE(IsHeard("winch"));
    Tap(Garage().leverClickable);
    EXPECT_TRUE(IsHeard("winch"));
    Arrive([&] {
        Tap("send");
        world->Run(0.95f);
        watch(1);
        EXPECT_FALSE(IsShutterUp());
    });
    GoToGarage();
    EXPECT_FALSE(IsShutterUp());
    EXPECT_EQ(Find("shutter")->GetTransform().GetLocalScale().y, 1);
    Tap(Garage().handScanButton);
    world->Run(4);
    EXPECT_TRUE(IsShutterUp());
}

TEST_F(GarageTest, AfterThePowerWentWhileACarCameOrLeftAnotherOneMayCome) {
    for (const bool isLeaving : {false, true}) {
        ASSERT_TRUE(CallCar());
        if (isLeaving) {
            LoseFocus();  // a save knows that it is here
            Tap("send");
            world->Run(1.5f);
        }
        SwitchOn("Entrance");
        GoToGarage();
        EXPECT_FALSE(IsShutterUp()) << isLeaving;
        EXPECT_TRUE(CanBeTapped(Garage().handScanButton));
        EXPECT_EQ(Garage().carPreviewGameObjects[0]->GetTransform().GetLocalPosition().x, 0) << "the car is seen";
        EXPECT_EQ(CountCars(), 3u);
    }
    EXPECT_TRUE(CallCar());
}

TEST_F(GarageTest, GuestsComeAlongToTheStreet) {
    const auto countRafael = [&] {
        const Scene room = Framework::Core::FindManager<RoomManager>()->GetCurrentRoom()->GetSaveScene();
        return std::ranges::count_if(SceneManager::FindAllIn<CharacterController>(room, Include::Inactive),
                                     [](const auto* person) { return person->GetName() == "rafael"; });
    };
    for (const bool isKilled : {true, false}) {
        GarageVehicleTask* car = CallCar();
        ASSERT_TRUE(car);
        ASSERT_TRUE(car->sockets.front()->TryToReceive(Find("rafael")));
        world->Run(0.5f);
        Arrive([&] { Tap("send"); });
        world->Run(3);
        car = Find<GarageVehicleTask>();
        ASSERT_TRUE(car && Find("rafael"));
        EXPECT_TRUE(Find("rafael")->GetTransform().IsBelow(car->GetTransform()));
        if (isKilled) SwitchOn("MainMenu");  // before the street knows of him
        GoToGarage();
        EXPECT_EQ(CountCars(), 3u);
        EXPECT_EQ(countRafael(), isKilled ? 1 : 0);
        EXPECT_FALSE(isKilled && Find("rafael")->GetComponentInParent<GarageVehicleTask>());
    }
    GoTo("Entrance");
    EXPECT_EQ(countRafael(), 1);
}

TEST_F(GarageTest, TheScreenShowsOnlyFaultsThatThereAre) {
    Garage().previewCarsPropertiesList[0].issuesIndexesToActivate = {-7, 2, 700};  // from a damaged save
    ASSERT_TRUE(CallCar());
    Tap(Garage().scanButton);
    EXPECT_EQ(Garage().screenIssuesAnimation->sprites, std::vector{Garage().spriteIssues[2]});
}

TEST_F(GarageTest, CarThatCannotComeGivesWayToOthers) {
    auto& unknown = DataAsset::Make<ShareableTag>("nobody's car");
    Garage().carsShareableTags[0] = &unknown;
    CallCar();
    EXPECT_TRUE(world->TakeLog("Could not start task with id nobody's car"));
    EXPECT_TRUE(world->TakeLog("Could not load car with tag nobody's car"));
    EXPECT_FALSE(Garage().previewVehicles[0]);
    EXPECT_TRUE(CanBeTapped(Garage().handScanButton));
    Tap(Garage().handScanButton);
    world->Run(2);
    EXPECT_FALSE(Garage().carWasCalled) << "an empty place can't be called";
    Garage().vehiclesScrollable->NextPage();
    world->Run(1);
    Tap(Garage().handScanButton);
    world->Run(4);
    ASSERT_EQ(CountCars(), 1u);
    EXPECT_EQ(Find<GarageVehicleTask>()->GetTaskName(), "second-car");
}
