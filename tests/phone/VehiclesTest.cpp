#include <set>

#include "characters/CharacterController.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "framework/input/InputManager.h"
#include "menus/MenuManager.h"
#include "phone/PhoneFixture.h"
#include "phone/VehicleNavigatorUIButton.h"
#include "phone/VehicleParts.h"
#include "phone/buttons/PizzaSelectUIButton.h"
#include "phone/vehicles/AmbulanceVehicleTask.h"
#include "phone/vehicles/BusVehicleTask.h"
#include "phone/vehicles/PizzaVehicleTask.h"
#include "phone/vehicles/SantaVehicleTask.h"
#include "phone/vehicles/SimpleVehicleTask.h"
#include "touch/sockets/SocketHandlerBase.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class VehiclesTest : public PhoneFixture {
protected:
    static bool IsIn(const GameObject* person, const Ref<Socket>& seat) {
        const auto* item = person ? person->GetComponent<SocketHandlerBase>() : nullptr;
        return item && item->GetCurrentSocket() == seat.Get();
    }
    static Vector2 GetView() { return FindManager<RoomManager>()->GetGameCameraController().GetWorldPosition(); }
};

TEST_F(VehiclesTest, ABusStopsAtItsStopAndTakesThreePeople) {
    world->Spawn<BusStopSign>("sign", {6, 1});
    auto* bus = Cast<BusVehicleTask>(Call("bus"));
    ASSERT_TRUE(bus);
    EXPECT_FALSE(bus->firstRowChair->zone->zoneCollider->IsEnabled());
    bus->SetCalledFromStation(true);
    world->Run(4);
    EXPECT_NEAR(bus->GetTransform().GetPosition().x, 6, 0.01f);
    const std::pair<const char*, Ref<Socket>> riders[] = {
        {"karim", bus->firstRowChair}, {"lotte", bus->secondRowChair}, {"zoe", bus->thirdRowChair}};
    for (const auto& [name, seat] : riders) {
        EXPECT_TRUE(seat->zone->zoneCollider->IsEnabled());
        EXPECT_TRUE(seat->TryToReceive(Find(name)));
    }
    world->Run(1);
    bus->doorClickable->SimulateTap();
    world->Run(0.3f);
    EXPECT_TRUE(IsIn(Find("zoe"), bus->thirdRowChair));
    world->Run(5);
    EXPECT_EQ(bus->GetVehicleState(), State::Left);
    for (const auto& [name, seat] : riders) EXPECT_FALSE(Find(name)->GetComponent<SocketHandlerBase>()->InSocket());
    for (const auto* sound : bus->GetGameObject().GetComponentsInChildren<AudioController>())
        EXPECT_FALSE(sound->IsPlaying()) << sound->GetName();
}

TEST_F(VehiclesTest, SomebodyLiesDownInTheAmbulanceAndItsDoorIsShut) {
    auto* ambulance = Cast<AmbulanceVehicleTask>(Call("ambulance"));
    ASSERT_TRUE(ambulance);
    EXPECT_FALSE(ambulance->sleepingSocket->zone->zoneCollider->IsEnabled());
    world->Run(3);
    EXPECT_NEAR(ambulance->GetTransform().GetPosition().x, GetView().x, 0.01f);
    EXPECT_TRUE(IsIn(Find("farah"), ambulance->chairSocket));
    EXPECT_TRUE(ambulance->rearDoorAnimator->IsOn());
    ASSERT_TRUE(ambulance->sleepingSocket->TryToReceive(Find("karim")));
    world->Run(1);
    EXPECT_TRUE(Find("karim")->GetComponent<CharacterController>()->IsSleeping());
    auto* door = ambulance->rearDoorAnimator->GetComponent<Clickable>();
    for (const bool isOpen : {false, true, false}) {
        door->SimulateTap();
        world->Run(0.5f);
        EXPECT_EQ(ambulance->rearDoorAnimator->IsOn(), isOpen);
    }
    // One beacon is lit at any time, also after a second call.
    const auto countLit = [&] {
        int lit = 0;
        for (const char* beacon : {"lit", "also lit"}) lit += Find(beacon) && Find(beacon)->IsActiveInHierarchy();
        return lit;
    };
    ambulance->StartLeaveTheSceneProcess();
    world->Run(0.1f);
    EXPECT_EQ(countLit(), 1);
    const bool isRear = Find("lit");
    world->Run(0.1f);
    EXPECT_EQ(countLit(), 1);
    EXPECT_NE(isRear, Find("lit") != nullptr);
}

TEST_F(VehiclesTest, WhoeverIsCalledLeavesTheFingerThatHoldsThem) {
    GameObject* zoe = Find("zoe");
    const Vector2 place = Vector2(zoe->GetTransform().GetPosition()) + Vector2(0, 0.8f);
    const Camera& camera = *Camera::GetMain();
    Input::Get().PutFingerDown(3, camera.WorldToScreenPoint(place));
    world->StepFrames(3);
    Input::Get().MoveFinger(3, camera.WorldToScreenPoint(place + Vector2(1.8f, 0.2f)));
    world->StepFrames(10);
    ASSERT_EQ(FindManager<InputManager>()->GetInputs().size(), 1u);
    auto* car = Cast<SimpleVehicleTask>(Call("car-zoe"));
    world->Run(3);
    EXPECT_TRUE(IsIn(zoe, car->sockets[0]));
    EXPECT_NEAR(zoe->GetTransform().GetPosition().x, car->sockets[0]->GetTransform().GetPosition().x, 0.1f);
}

TEST_F(VehiclesTest, GuestsOfAVehicleThatHasLeftStandAtTheEndOfTheStreet) {
    auto* bus = Cast<BusVehicleTask>(Call("bus"));
    world->Run(4);
    ASSERT_TRUE(bus->firstRowChair->TryToReceive(Find("karim")));
    ASSERT_TRUE(bus->thirdRowChair->TryToReceive(Find("bird")));
    world->Run(1);
    bus->StartLeaveTheSceneProcess();
    for (int i = 0; i < 600 && bus->GetVehicleState() != State::Left; ++i) world->StepFrames();
    for (int i = 0; i < 600 && Phone().GetCurrentlyStartedTask(); ++i) world->StepFrames();
    GoTo("Kitchen");
    GoTo("Entrance");
    const Room& street = *FindManager<RoomManager>()->GetCurrentRoom();
    for (const char* guest : {"karim", "bird"})
        EXPECT_LT(Find(guest)->GetTransform().GetPosition().x, street.RightLimit) << guest;
}

TEST_F(VehiclesTest, TheNextVehicleCanBeSentAwayThoughTheLastIsStillLeaving) {
    Call("taxi");
    world->Run(3);
    Find<VehicleNavigatorUIButton>()->cancelVehicleTaskButton->Click();
    world->Run(0.3f);
    Call("bus");
    world->Run(5);
    EXPECT_TRUE(Find<VehicleNavigatorUIButton>());
}

/// Saved at any moment, each vehicle leaves a street that can be played in.
TEST_F(VehiclesTest, TheStreetIsInOrderWheneverItIsSaved) {
    const Room& street = *FindManager<RoomManager>()->GetCurrentRoom();
    const auto isInView = [&](const Component& thing) {
        const float x = thing.GetTransform().GetPosition().x;
        return x > street.LeftLimit && x < street.RightLimit;
    };
    for (const char* id : {"bus", "ambulance", "pizza_vehicle", "car", "car-zoe"}) {
        for (const bool isLeaving : {false, true}) {
            SCOPED_TRACE(std::string(id) + (isLeaving ? " leaves" : " comes"));
            ShareableVehicleTask* called = Call(id);
            ASSERT_TRUE(called);
            if (isLeaving) {
                world->Run(4);
                called->StartLeaveTheSceneProcess();
            }
            world->Run(0.6f);
            LoseFocus();
            if (!isLeaving) {
                EXPECT_LT(std::abs(called->GetTransform().GetPosition().x - GetView().x), 6);
            }
            GoTo("Kitchen");
            GoTo("Entrance");
            for (ShareableVehicleTask* vehicle : world->scenes.FindAll<ShareableVehicleTask>()) {
                EXPECT_EQ(isInView(*vehicle), vehicle->GetVehicleState() == State::Wait) << vehicle->GetName();
                if (vehicle->GetVehicleState() == State::Wait) vehicle->StartLeaveTheSceneProcess();
            }
            world->Run(4);
            EXPECT_FALSE(Phone().GetCurrentlyStartedTask());
            std::set<std::string> people;
            for (const auto* person : world->scenes.FindAll<CharacterController>(Include::Inactive))
                EXPECT_TRUE(people.insert(person->GetName()).second) << person->GetName() << " is there twice";
        }
    }
}

class PizzaTest : public VehiclesTest {
protected:
    PizzaVehicleTask* Order(int32_t index) {
        for (auto* button : world->scenes.FindAll<PizzaSelectUIButton>(Include::Inactive)) {
            if (button->index != index) continue;
            button->OnPointerClick({});
            return dynamic_cast<PizzaVehicleTask*>(Phone().GetActiveVehicle());
        }
        return nullptr;
    }
    PizzaTest() { Phone().ShowPhoneUI(); }
};

TEST_F(PizzaTest, ThePizzaThatWasOrderedComesAndItsRiderLeavesWithoutIt) {
    PizzaVehicleTask* scooter = Order(2);
    ASSERT_TRUE(scooter);
    world->Run(0.2f);
    GameObject* imani = Find("imani");
    EXPECT_TRUE(IsIn(imani, scooter->chairSocket));
    GameObject* box = Find("olive box(Clone)");
    ASSERT_TRUE(box);
    EXPECT_TRUE(box->GetTransform().IsBelow(imani->GetTransform()));
    world->Run(3);
    EXPECT_FALSE(IsIn(imani, scooter->chairSocket));

    // Whoever sits there meanwhile has to get out.
    ASSERT_TRUE(scooter->chairSocket->TryToReceive(Find("karim")));
    world->Run(1);
    scooter->StartLeaveTheSceneProcess();
    EXPECT_FALSE(IsIn(Find("karim"), scooter->chairSocket));
    EXPECT_TRUE(IsIn(imani, scooter->chairSocket));
    EXPECT_FALSE(box->GetTransform().IsBelow(imani->GetTransform()));
    world->Run(4);
    EXPECT_FALSE(imani->IsActiveInHierarchy());
    EXPECT_FALSE(Phone().GetCurrentlyStartedTask());
    EXPECT_EQ(Order(0), scooter);
    EXPECT_TRUE(IsIn(imani, scooter->chairSocket));
    EXPECT_TRUE(Find("salami box(Clone)"));
}

TEST_F(PizzaTest, WithoutARiderACancelledScooterLeavesAlone) {
    PizzaVehicleTask* scooter = Order(0);
    ASSERT_TRUE(scooter);
    world->Run(3);
    Object::DestroyNow(Find("imani"));
    scooter->StartLeaveTheSceneProcess();
    EXPECT_TRUE(world->TakeLog("Could not load character with tag Imani"));
    EXPECT_EQ(scooter->GetVehicleState(), State::Wait);
    Find<VehicleNavigatorUIButton>()->cancelVehicleTaskButton->Click();
    EXPECT_TRUE(world->TakeLog("Could not load character with tag Imani"));
    world->Run(4);
    EXPECT_EQ(scooter->GetVehicleState(), State::Start);
    EXPECT_TRUE(Call("taxi"));
}

class SleighTest : public VehiclesTest {
protected:
    using Flight = SantaVehicleTask::SantaVehicleStates;

    SantaVehicleTask* Call() { return Cast<SantaVehicleTask>(PhoneFixture::Call("santa_sleigh_vehicle")); }
    void RunUntil(const SantaVehicleTask& sleigh, Flight flight) {
        for (int i = 0; i < 2000 && sleigh.GetFlight() != flight; ++i) world->StepFrames();
        EXPECT_EQ(sleigh.GetFlight(), flight);
        world->Run(0.3f);
    }
    static bool CanTouch() {
        auto* inputs = FindManager<InputManager>();
        const int before = inputs->GetInputsCount();
        inputs->HandlePointerDown(GetView() + Vector2(0, 2), {683, 200}, 7, 0);
        const bool isFelt = inputs->GetInputsCount() > before;
        inputs->HandlePointerUp(GetView(), 7, 0);
        return isFelt;
    }
};

TEST_F(SleighTest, ASleighLandsInTheMiddleOfTheStreetAndFliesAway) {
    SantaVehicleTask* sleigh = Call();
    ASSERT_TRUE(sleigh);
    world->Run(0.5f);
    EXPECT_FALSE(CanTouch());
    EXPECT_NEAR(GetView().y, sleigh->topYPosition, 0.01f);
    RunUntil(*sleigh, Flight::Landed);
    const Room& street = *FindManager<RoomManager>()->GetCurrentRoom();
    EXPECT_NEAR(GetView().x, (street.LeftLimit + street.RightLimit) / 2, 0.01f);
    EXPECT_NEAR(GetView().y, 3.84f, 0.01f);
    EXPECT_TRUE(CanTouch());
    EXPECT_TRUE(IsIn(Find("nikolas"), sleigh->characterSocket));
    ASSERT_TRUE(sleigh->bagSocket->TryToReceive(Find("skateboard")));
    world->Run(1);
    GameObject* driver = Find("nikolas");
    Find<VehicleNavigatorUIButton>()->cancelVehicleTaskButton->Click();
    world->Run(0.3f);
    EXPECT_FALSE(CanTouch());
    RunUntil(*sleigh, Flight::Finished);
    EXPECT_TRUE(CanTouch());
    EXPECT_NEAR(GetView().y, 3.84f, 0.01f);
    EXPECT_FALSE(driver->IsActiveInHierarchy());
    GoTo("Kitchen");
    GoTo("Entrance");
    EXPECT_EQ(Call()->bagSocket->GetCount(), 3);  // with what the child has put in
    world->Run(1);
    EXPECT_TRUE(IsIn(Find("nikolas"), Find<SantaVehicleTask>()->characterSocket));
}

TEST_F(SleighTest, ASaveEndsEachPartOfTheFlight) {
    for (const Flight flight :
         {Flight::LeftRightAnimation, Flight::GoingDown, Flight::Landed, Flight::GoingUp, Flight::CameraGoingDown}) {
        SCOPED_TRACE(static_cast<int>(flight));
        SantaVehicleTask* sleigh = Call();
        ASSERT_TRUE(sleigh);
        const bool isArriving = flight <= Flight::Landed;
        if (!isArriving) {
            RunUntil(*sleigh, Flight::Landed);
            sleigh->StartLeaveTheSceneProcess();
        }
        world->Run(0.1f);
        RunUntil(*sleigh, flight);
        LoseFocus();
        EXPECT_TRUE(CanTouch());
        EXPECT_EQ(sleigh->GetFlight(), isArriving ? Flight::Landed : Flight::Finished);
        EXPECT_EQ(IsIn(Find("nikolas"), sleigh->characterSocket), isArriving);
        GoTo("Kitchen");
        GoTo("Entrance");
        const auto sleighs = world->scenes.FindAll<SantaVehicleTask>();
        ASSERT_EQ(sleighs.size(), 1u);
        EXPECT_NEAR(GetView().y, 3.84f, 0.01f);
        if (isArriving) {
            EXPECT_EQ(Phone().GetActiveVehicle(), sleighs[0]);
            sleighs[0]->StartLeaveTheSceneProcess();
            RunUntil(*sleighs[0], Flight::Finished);
        }
        EXPECT_FALSE(Phone().GetCurrentlyStartedTask());
    }
}

TEST_F(SleighTest, ItLandsWhenTheTabletIsPutAsideThoughItWasCalledFromAnotherRoom) {
    SantaVehicleTask* sleigh = Call();
    RunUntil(*sleigh, Flight::Landed);
    sleigh->StartLeaveTheSceneProcess();
    RunUntil(*sleigh, Flight::Finished);
    GoTo("Kitchen");
    Phone().PrepareTask("santa_sleigh_vehicle", "");
    GoTo("Entrance");
    world->Run(1);
    EXPECT_TRUE(IsIn(Find("nikolas"), Find<SantaVehicleTask>()->characterSocket));
    LoseFocus();
    EXPECT_EQ(Find<SantaVehicleTask>()->GetFlight(), Flight::Landed);
    EXPECT_TRUE(CanTouch());
}
