#include <cstdlib>
#include <filesystem>

#include "content/Moments.h"
#include "content/RoomInspector.h"
#include "framework/input/InputManager.h"
#include "gifts/DailyGiftManager.h"
#include "gifts/DailyGiftSkin.h"
#include "gifts/GiftRecords.h"
#include "gifts/UnlockedRecords.h"
#include "gifts/skins/SkinRecords.h"
#include "gifts/skins/SkinsManager.h"
#include "gifts/trucks/DraggablesTruck.h"
#include "gifts/trucks/StreetTrucksManager.h"
#include "online/games/AppNavigator.h"
#include "phone/PhoneSystemManager.h"
#include "phone/vehicles/BusVehicleTask.h"
#include "phone/vehicles/GarageVehicleTask.h"
#include "phone/vehicles/SantaVehicleTask.h"
#include "phone/vehicles/TaxiVehicleTask.h"
#include "rooms/saving/SaveManager.h"
#include "touch/Draggable.h"
#include "travel/CarService.h"
#include "travel/DraggableTransferIn.h"
#include "travel/MetroHandler.h"
#include "travel/RideFixture.h"
#include "travel/lifts/Elevator.h"
#include "travel/lifts/GondolaLift.h"

// Somebody leaves, or something is given or bought, and that takes several saves. A copy of the tablet is kept from each
// moment between two of them, as if the power had gone there. Each time the town must open with everybody in it once and
// within reach, and what was given is there once or still to come. A few moments belong to the tests; for all of them:
//
//     KILLS=100 ./test KilledBetweenSaves

using namespace Framework::Core;
using namespace Framework::Custom;

namespace {

namespace fs = std::filesystem;

constexpr const char* kTown = "karrow.playroom";
constexpr const char* kFarm = "karrow.farm";
constexpr int32_t kFarmId = 2002;

}  // namespace

class KilledBetweenSaves : public RideFixture {
protected:
    static SaveManager& Saves() { return *FindManager<SaveManager>(); }

    void Close() {
        AppFileInterface::SetFileInterface(nullptr);
        world.reset();
        device.reset();
    }
    /// An app starts. All apps of this tablet share their rooms.
    void OpenApp(const std::string& app) {
        Close();
        device = std::make_unique<DesktopDevice>(folder.path);
        device->platform = Platform::Android;
        device->installedPackages = {kTown, kFarm};
        device->package.identifier = app;
        world = std::make_unique<TestWorld>();
        OpenTown(*world, "MainMenu");
    }
    void Watch() {
        files = std::make_unique<WatchedFiles>(device->filesFolder, [this](const std::string& change) {
            moments.Keep(device->package.identifier, change);
        });
        AppFileInterface::SetFileInterface(files.get());
        moments.Keep(device->package.identifier, "nothing");
    }
    /// The other app comes to the front.
    void ChangeTo(const std::string& app) {
        device->SendPause(true);
        world->StepFrames(2);
        OpenApp(app);
        Watch();
    }

    using RideFixture::Find;
    template <class T>
    T& Find() {
        T* found = world->scenes.FindFirst<T>();
        if (!found) throw std::runtime_error("There is no " + TypeOf<T>().name);
        return *found;
    }
    /// From now on a finger holds them.
    void Hold(const std::string& who) {
        auto& fingers = *FindManager<InputManager>();
        fingers.HandlePointerDown(Vector2(Find(who).GetTransform().GetPosition()) + Vector2(0, 1), {}, 5, 0);
        ASSERT_EQ(fingers.GetInputsCount(), 1);
    }

    /// Everybody and everything in the rooms, and what is wrong there.
    std::string Look(const std::vector<std::string>& rooms, std::map<std::string, int>& things) {
        std::string faults;
        std::map<std::string, int> toys;
        for (const std::string& room : rooms) {
            GoTo(room);
            for (const std::string& fault : FindFaults()) faults += "\n  " + room + ": " + fault;
            inspector.Count(things);
            const Scene scene = Rooms().GetCurrentRoom()->GetSaveScene();
            for (const Draggable* thing : SceneManager::FindAllIn<Draggable>(scene, Include::Inactive))
                ++toys[thing->GetName()];
            for (const auto* gift : SceneManager::FindAllIn<DailyGiftBase>(scene, Include::Inactive))
                if (gift->IsGiftFromCurrentGame() && Gifts().GiftWasReceived(*gift) != IsThere(*gift))
                    faults += "\n  " + gift->GetName() + (IsThere(*gift) ? " comes again" : " has never come");
        }
        for (const auto& bought : UnlockedRecords(Saves()).GetDraggableGifts()) {
            const auto* toy = FindManager<StreetTrucksManager>()->draggablesTruckPrefab->GetGiftWithTag(bought.keyTag);
            const int count = toys[toy->GetName() + "(Clone)"];
            if (count != (bought.delivered ? 1 : 0))
                faults += "\n  There are " + std::to_string(count) + " of " + toy->GetName() +
                          (bought.delivered ? "" : ", and another one comes");
        }
        return faults;
    }
    /// Once everything has come to rest.
    std::vector<std::string> FindFaults() {
        while (std::ranges::any_of(world->scenes.FindAll<ShareableVehicleTask>(), [](const auto* vehicle) {
            return vehicle->GetVehicleState() == ShareableVehicleTask::State::Execute;
        }))
            world->Run(0.5f);
        std::vector<std::string> faults;
        for (int i = 0; i < 12; ++i) {
            faults = inspector.FindFaults();
            if (faults.empty()) break;
            world->Run(0.7f);
        }
        return faults;
    }
    static DailyGiftManager& Gifts() { return *FindManager<DailyGiftManager>(); }
    static bool IsThere(const DailyGiftBase& gift) {
        const auto* look = dynamic_cast<const DailyGiftSkin*>(&gift);
        return look ? SkinRecords(Saves()).IsSkinDelivered(*look->skinTag) : !gift.notReceivedYet;
    }

    struct Event {
        const char* name;
        std::vector<std::string> rooms;  // where somebody may be afterwards
        std::function<void()> happen;
        std::function<std::string()> look;  // says what else is wrong afterwards; or none
        bool hasLooksFromFarm = true;       // otherwise a truck comes with them
    };

    /// Some of its moments, or as many as were asked for.
    void Try(const Event& event) {
        const char* wanted = std::getenv("KILLS");
        if (!wanted) return Try(event, 2, _chance.Integer(0, 2));
        for (const bool isFirstVisit : {false, true}) Try(event, std::atoi(wanted), isFirstVisit);
    }
    void Try(const Event& event, int kills, bool isFirstVisit) {
        SCOPED_TRACE(std::string(event.name) + (isFirstVisit ? ", in rooms that nobody has seen yet" : ""));
        Begin(event);
        _before.clear();
        ASSERT_EQ(Look(event.rooms, _before), "");
        if (isFirstVisit) Begin(event);
        GoTo(event.rooms.front());
        Watch();
        event.happen();
        const std::string last = device->package.identifier;
        moments.Keep(last, "the end");
        std::vector<Moments::Moment> chosen = moments.GetAll();
        while (std::ssize(chosen) > kills) chosen.erase(chosen.begin() + _chance.Integer(0, std::ssize(chosen)));
        for (const Moments::Moment& moment : chosen) {
            // Where two apps take part, the child may go on with either.
            for (const char* app : {kTown, kFarm}) {
                if (app != moment.app && last != kFarm) continue;
                EXPECT_EQ(GoOn(moment, app, event), "")
                    << moment.app << " was killed " << moment.change << ", then " << app << " opened";
            }
        }
        Close();
        moments.Clear();
    }

    /// In a new town.
    void Begin(const Event& event) {
        Close();
        fs::remove_all(folder.path);
        OpenApp(kTown);
        if (event.hasLooksFromFarm) SkinRecords(Saves()).AddBundleIdForReceivedGifts(kFarm);
    }

    /// Says what is wrong after the restart.
    std::string GoOn(const Moments::Moment& moment, const std::string& app, const Event& event) {
        Close();
        fs::remove_all(folder.path);
        fs::copy(moment.folder, folder.path, fs::copy_options::recursive);
        OpenApp(app);
        std::vector<std::string> rooms = event.rooms;
        if (_chance.Integer(0, 2)) std::ranges::reverse(rooms);
        std::map<std::string, int> things;
        std::string faults = Look(rooms, things);
        // Whoever is under way to the other town arrives there.
        const auto& vehicles = Saves().commonJson.shareableVehicleTasksInfos;
        if (!vehicles.empty() && vehicles.front().bundleId != app) {
            const std::string other = vehicles.front().bundleId;
            device->SendPause(true);
            OpenApp(other);
            things.clear();
            faults = Look(rooms, things);
        }
        if (event.look) faults += event.look();
        // Vehicles bring people, who stay.
        std::map<std::string, int> guests;
        for (const PhoneTaskInfo& task : FindManager<PhoneSystemManager>()->GetDataTasks())
            for (const Draggable* thing : task.Prefab->GetComponentsInChildren<Draggable>(Include::Inactive))
                ++guests[thing->GetName()];
        for (const auto& [name, count] : _before)
            if (things[name] < count || things[name] > count + guests[name])
                faults += "\n  There were " + std::to_string(count) + " of " + name + ", now there are " +
                          std::to_string(things[name]);
        return faults.empty() ? "" : faults + "\n  seen first in " + rooms.front();
    }

    void Call(const std::string& vehicle) {
        FindManager<PhoneSystemManager>()->StartTask(vehicle, "");
        world->Run(4);
    }
    void SendToFarm() {
        FindManager<PhoneSystemManager>()->GetActiveVehicle()->Execute(kFarmId);
        for (int i = 0; i < 600 && device->launches.empty(); ++i) world->StepFrames();
        ChangeTo(kFarm);
        GoTo("Entrance");
        world->Run(5);
        GoTo("Cafe");
    }
    App::AppNavigator& FindDoorToFarm() {
        for (App::AppNavigator* door : world->scenes.FindAll<App::AppNavigator>())
            if (door->goToApp && door->goToApp->GetBundleId() == kFarm && door->goToRoomName == "BubbleRoom")
                return *door;
        throw std::runtime_error("no door to the farm");
    }
    void TakeLift(const std::string& who, const std::string& room) {
        world->Run(5);  // it comes from where it was
        auto& lift = Find<Elevator>();
        Put(who, *lift.cabinTransform->GetComponentInChildren<Socket>());
        for (const auto& floor : lift.floorButtons)
            if (floor.roomName == room) floor.clickable->SimulateTap();
        world->Run(5);
        Arrive(room);
        world->Run(5);
    }
    /// As if all up to this one had been collected, the last one yesterday.
    void Collect(int32_t index, float seconds) {
        Gifts().giftIndex = index - 1;
        Gifts().SaveDailyGiftIndex();
        GiftRecords(Saves()).SetDailyGiftTimer(GiftRecords::GetToday() - 1);
        Gifts().TryToCollectGift();
        world->Run(seconds);
        EXPECT_EQ(Gifts().giftIndex, index);
        GoTo("Cafe");
    }

    Moments moments{folder.path};
    std::unique_ptr<WatchedFiles> files;
    RoomInspector inspector;

private:
    Random _chance = Random::Unpredictable();
    std::map<std::string, int> _before;
};

TEST_F(KilledBetweenSaves, LosesNobodyOnTheWayToAnotherTown) {
    const Event events[] = {
        {"a taxi",
         {"Entrance"},
         [&] {
             Call("taxi");
             Put("karim", *Find<TaxiVehicleTask>().sockets[0]);
             SendToFarm();
         }},
        {"a bus",
         {"Entrance"},
         [&] {
             Call("bus");
             Put("karim", *Find<BusVehicleTask>().firstRowChair);
             SendToFarm();
         }},
        {"the metro",
         {"Kr1MetroRoom"},
         [&] {
             Find<MetroHandler>().OnDestinationChecked(kFarmId, "Kr1MetroRoom");
             world->Run(13);
             Put("viktor", "seat 1");
             Find<MetroHandler>().door->SimulateTap();
             world->Run(7);
             ChangeTo(kFarm);
             GoTo("Kr1MetroRoom");
             world->Run(20);
             GoTo("Cafe");
         }},
        {"a door to another town",
         {"Entrance", "BubbleRoom"},
         [&] {
             Hold("karim");
             FindDoorToFarm().Navigate();
             world->Run(1);
             ChangeTo(kFarm);
             GoTo("BubbleRoom");
         }},
    };
    for (const Event& event : events) Try(event);
}

TEST_F(KilledBetweenSaves, LosesNobodyOnTheWayToAnotherRoom) {
    const Event events[] = {
        {"the bubble door",
         {"Entrance", "BubbleRoom"},
         [&] {
             Hold("karim");
             Tap("door-reef");
             Arrive("BubbleRoom");
         }},
        {"the shuttle bus",
         {"Playground", "Square"},
         [&] {
             Put("samira", *Find("shuttle").GetTransform().FindChild("seat")->GetComponent<Socket>());
             Put("kite", *Find("shuttle").GetTransform().FindChild("inside the boot")->GetComponent<Socket>());
             Find("shuttle trip").GetComponent<Clickable>()->PointerDown({}, 0, 0);
             world->Run(4.5f);
             Arrive("Square");
             world->Run(5);
             GoTo("Playground");
         }},
        {"the gondola",
         {"Square", "Beach"},
         [&] {
             Put("ulla", "left seat");
             Find<GondolaLift>().StartMovingFrontCabin();
             world->Run(10.1f);
             Arrive("Beach");
             GoTo("Square");
         }},
        {"the zip line and the hanger",
         {"Helipad", "Square"},
         [&] {
             Put("quirin", "handle/straps");
             world->Run(3.4f);
             Arrive("Square");
             world->Run(6);
             GoTo("Helipad");
         }},
        {"a helicopter",
         {"Helipad", "Square"},
         [&] {
             Put("yuki", "pilot's seat");
             Tap("start lever");
             world->Run(10);
             GoTo("Square");
         }},
        {"the pulley",
         {"Helipad", "Entrance"},
         [&] {
             Put("roof watering can", "luggage");
             Put("quirin", "people");
             Tap("pulley/lever");
             world->Run(4);
             Arrive("Entrance");
             GoTo("Helipad");
         }},
        {"the lift",
         {"Helipad", "Square"},
         [&] {
             TakeLift("quirin", "Square");
             GoTo("Cafe");
         }},
        {"the chute",
         {"Salon", "Laundry"},
         [&] {
             for (Draggable* thing : world->scenes.FindAll<Draggable>())
                 if (Find<DraggableTransferIn>().socket->TryToReceive(&thing->GetGameObject())) break;
             world->Run(2);
             Arrive("Laundry");
             GoTo("Cafe");
         }},
        {"a car from the garage",
         {"Square", "Entrance"},
         [&] {
             world->Run(1);
             Find<CarService>().handScanButton->SimulateTap();
             world->Run(4);
             Put("rafael", *Find<GarageVehicleTask>().sockets.front());
             Tap("send");
             world->Run(2);
             Arrive("Entrance");
             world->Run(4);
             GoTo("Square");
         }},
        {"the sleigh",
         {"Entrance"},
         [&] {
             Call("santa_sleigh_vehicle");
             auto& sleigh = Find<SantaVehicleTask>();
             while (sleigh.GetFlight() != SantaVehicleTask::SantaVehicleStates::Landed) world->StepFrames();
             GoTo("Cafe");
         },
         nullptr,
         false},  // the truck waits for the sleigh
    };
    for (const Event& event : events) Try(event);
}

TEST_F(KilledBetweenSaves, LosesNothingThatIsGivenOrBought) {
    constexpr float kUnpacked = 17;  // seconds in the street
    const auto unpackLooks = [&] {
        GoTo("Entrance");
        world->Run(kUnpacked);
        Arrive("Kitchen");
        world->Run(5);
        GoTo("Cafe");
    };
    const auto waitsForTomorrow = [](int32_t gift) {
        return [gift]() -> std::string {
            const bool isLate =
                Gifts().giftIndex == gift && GiftRecords(Saves()).GetDailyGiftTimer() != GiftRecords::GetToday();
            return isLate ? "\n  The next gift comes on the same day" : "";
        };
    };
    const auto comeOnce = [] {
        std::string faults;
        const SkinRecords records(Saves());
        for (const SkinData* look : FindManager<SkinsManager>()->data->GetSkinDataByGameBundleID(kFarm))
            if (records.IsSkinDelivered(*look->skinTag) != records.ReceivedSkinsFromGame(kFarm))
                faults += "\n  " + look->skinTag->GetName() + " comes again, or never";
        return faults;
    };
    const Event events[] = {
        {"a toy that grows", {"Kitchen"}, [&] { Collect(0, 3); }, waitsForTomorrow(0)},
        {"a gift in a chest", {"Underwater"}, [&] { Collect(5, 7); }, waitsForTomorrow(5)},
        {"a look as a gift", {"Bedroom"}, [&] { Collect(4, 6); }, waitsForTomorrow(4)},
        {"a toy from a truck",
         {"Entrance"},
         [&] {
             GoTo("Cafe");
             UnlockedRecords(Saves()).UnlockDraggable(*Resources::Get().Load<KeyTag>("TOY_TOP"));
             GoTo("Entrance");
             world->Run(kUnpacked);
             GoTo("Cafe");
         }},
        {"a look from a truck",
         {"Kitchen"},
         [&] {
             SkinRecords(Saves()).BuySkin({"ARMCHAIR_BEE", "Kitchen", kTown});
             unpackLooks();
         }},
        {"looks from another town", {"Kitchen"}, unpackLooks, comeOnce, false},
    };
    for (const Event& event : events) Try(event);
}
