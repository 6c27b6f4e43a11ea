#include "content/TownFixture.h"
#include "gifts/DraggableBuyHandler.h"
#include "gifts/SkinBuyHandler.h"
#include "gifts/skins/Skin.h"
#include "gifts/skins/SkinRecords.h"
#include "gifts/skins/SkinsManager.h"
#include "gifts/trucks/SkinTruckBox.h"
#include "gifts/trucks/StreetTrucksManager.h"
#include "menus/MenuManager.h"
#include "phone/PhoneRecords.h"
#include "phone/PhoneSystemManager.h"
#include "phone/vehicles/BusVehicleTask.h"
#include "rooms/RoomSaver.h"
#include "rooms/navigation/GoToSpawnPoint.h"
#include "rooms/saving/SaveManager.h"
#include "touch/PlacementCollider.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class StreetTrucksTest : public TownFixture {
protected:
    StreetTrucksTest() : TownFixture("Cafe") {}

    void InstallFarm() {
        device->platform = Platform::Android;
        device->installedPackages.insert("karrow.farm");
    }
    static SaveManager& Saves() { return *FindManager<SaveManager>(); }
    static std::string GetRoom() { return FindManager<RoomManager>()->GetCurrentRoomName(); }
    void BuyThing(const std::string& tag) {
        Shop<DraggableBuyHandler>().UnlockItem(*Resources::Get().Load<KeyTag>(tag));
    }
    void BuyLook(const std::string& tag, const std::string& room) {
        Shop<SkinBuyHandler>().UnlockItem(*Resources::Get().Load<SkinTag>(tag), room);
    }
    template <class T>
    T& Shop() {
        T* shop = Find<T>();
        return shop ? *shop : world->Spawn<T>("shop");
    }
    /// What a truck brings; empty without one.
    std::string GetTruck() {
        const auto* looks = Find<SkinTruck>();
        if (looks) return looks->type == LoadType::Gifts ? "Gifts" : "Bought";
        return Find<DraggablesTruck>() ? "Things" : "";
    }
    int Count(const std::string& name) {
        int count = 0;
        for (const Draggable* thing : world->scenes.FindAll<Draggable>(Include::Inactive))
            count += thing->GetName() == name + "(Clone)";
        return count;
    }
    /// Looks that the armchair has, wherever it stands.
    static size_t CountLooks() {
        for (const SkinStateInfo& state : Saves().commonJson.skinStateInfos)
            if (state.key == "armchair") return state.skinTags.size();
        return 0;
    }

    static constexpr float kDriving = 6, kThrown = 12.5f, kOpen = 14.8f, kUnpacked = 17;
};

TEST_F(StreetTrucksTest, WhatWasBoughtLiesInTheStreetOnceHoweverTheVisitEnds) {
    BuyThing("TOY_TOP");
    BuyThing("TOY_WHALE");
    // Whoever leaves early sees the truck again. Nothing of it comes along.
    for (const float seconds : {kDriving, kThrown, kOpen}) {
        GoTo("Entrance");
        world->Run(seconds);
        EXPECT_TRUE(Find<StreetTruckBox>()) << seconds;
        GoTo("Cafe");
        world->StepFrames(3);
        EXPECT_FALSE(Find<StreetTruck>() || Find<StreetTruckBox>()) << seconds;
    }
    GoTo("Entrance");
    world->Run(kUnpacked);
    EXPECT_EQ(Count("toy-top") + Count("toy-whale"), 2);
    EXPECT_FALSE(Find<StreetTruckBox>());
    EXPECT_TRUE(Find("toy-top(Clone)")->GetTransform().GetParent()->GetComponent<PlacementCollider>());
    // If the battery died now, the toys would be gone, so the truck would have to come again.
    const CommonData beforeSave = Saves().commonJson;
    Saves().LoadCommon();
    EXPECT_FALSE(Saves().commonJson.unlockedDraggablesStatus[0].delivered);
    Saves().commonJson = beforeSave;

    GoTo("Cafe");
    Saves().LoadCommon();
    EXPECT_TRUE(Shop<DraggableBuyHandler>().IsItemDelivered(*Resources::Get().Load<KeyTag>("TOY_WHALE")));
    GoTo("Entrance");
    EXPECT_EQ(GetTruck(), "");
    EXPECT_EQ(Count("toy-top") + Count("toy-whale"), 2);
}

TEST_F(StreetTrucksTest, AParcelStaysWhileTheTabletIsPutAside) {
    BuyThing("TOY_TOP");
    GoTo("Entrance");
    world->Run(kThrown);
    LoseFocus();
    EXPECT_FALSE(Find<StreetTruck>());
    EXPECT_TRUE(Find<StreetTruckBox>());
    world->Run(kUnpacked - kThrown);
    EXPECT_EQ(Count("toy-top"), 1);
    // The battery dies before the toy has been saved. It comes again, and the old parcel is gone.
    world.reset();
    world = std::make_unique<TestWorld>();
    OpenTown(*world, "Entrance");
    world->StepFrames(3);
    EXPECT_EQ(world->scenes.FindAll<StreetTruckBox>(Include::Inactive).size(), 1u);
    EXPECT_EQ(GetTruck(), "Things");
    EXPECT_EQ(Count("toy-top"), 0);
}

TEST_F(StreetTrucksTest, ATruckWaitsForWhoeverIsChoosingPeopleOrHasCalledATaxi) {
    BuyThing("TOY_TOP");
    GoTo("Entrance");
    auto& drawer = *FindManager<MenuManager>()->GetMenuCharacter();
    drawer.Show(0, true);
    world->Run(kDriving);
    const Transform& truck = Find<StreetTruck>()->GetTransform();
    const float street = FindManager<RoomManager>()->GetCurrentRoom()->LeftLimit;
    EXPECT_LT(truck.GetPosition().x, street);
    PhoneRecords(Saves()).SetQueuedTaskId("taxi");
    drawer.HideInstant(true);
    world->Run(kDriving);
    EXPECT_LT(truck.GetPosition().x, street);
    PhoneRecords(Saves()).RemoveQueuedTaskId();
    world->Run(kDriving - 2);
    EXPECT_GT(truck.GetPosition().x, street);
}

TEST_F(StreetTrucksTest, WhatIsCalledWhileATruckDrivesComesAfterIt) {
    GoTo("MainMenu");  // publishes what the phone calls
    BuyThing("TOY_TOP");
    const auto call = [&](const char* vehicle) {
        GoTo("Entrance");
        world->Run(kDriving);
        ASSERT_TRUE(Find<StreetTruck>()) << vehicle;
        EXPECT_FALSE(FindManager<PhoneSystemManager>()->StartTask(vehicle, "")) << vehicle;
    };
    const auto isComing = [&](const char* vehicle) {
        const auto* active = FindManager<PhoneSystemManager>()->GetActiveVehicle();
        return active && active->GetTaskName() == vehicle;
    };
    // Whatever ends the truck's way lets the vehicle in.
    call("taxi");
    GoTo("Cafe");
    GoTo("Entrance");
    EXPECT_TRUE(isComing("taxi"));
    EXPECT_EQ(GetTruck(), "");
    world->Run(4);
    FindManager<PhoneSystemManager>()->GetActiveVehicle()->StartLeaveTheSceneProcess();
    world->Run(4);
    GoTo("Cafe");

    call("santa_sleigh_vehicle");
    LoseFocus();
    EXPECT_TRUE(isComing("santa_sleigh_vehicle"));
    GoTo("Cafe");
    GoTo("Entrance");
    world->Run(1);
    FindManager<PhoneSystemManager>()->GetActiveVehicle()->StartLeaveTheSceneProcess();
    world->Run(16);
    GoTo("Cafe");

    call("bus");
    const auto* bus = Find<BusVehicleTask>();
    ASSERT_TRUE(bus);
    constexpr float kLengths = 6;  // half of the truck and half of the bus
    while (const auto* truck = Find<StreetTruck>()) {
        const float between = truck->GetTransform().GetPosition().x - bus->GetTransform().GetPosition().x;
        ASSERT_GT(between, kLengths);
        world->StepFrames();
    }
    EXPECT_TRUE(isComing("bus"));
    EXPECT_EQ(bus->GetVehicleState(), ShareableVehicleTask::State::Wait);
}

TEST_F(StreetTrucksTest, ATruckWaitsUntilNothingOfTheSleighIsSeen) {
    GoTo("MainMenu");
    BuyThing("TOY_TOP");
    GoTo("Entrance");
    auto* sleigh =
        dynamic_cast<ShareableVehicleTask*>(FindManager<PhoneSystemManager>()->StartTask("santa_sleigh_vehicle", ""));
    ASSERT_TRUE(sleigh);
    const Transform& truck = Find<StreetTruck>()->GetTransform();
    const float street = FindManager<RoomManager>()->GetCurrentRoom()->LeftLimit;
    world->Run(kDriving);
    EXPECT_EQ(sleigh->GetVehicleState(), ShareableVehicleTask::State::Start);  // high above
    EXPECT_LT(truck.GetPosition().x, street);
    world->Run(12);
    ASSERT_EQ(sleigh->GetVehicleState(), ShareableVehicleTask::State::Wait);
    sleigh->StartLeaveTheSceneProcess();
    world->Run(2.5f);
    EXPECT_LT(truck.GetPosition().x, street);
    world->Run(20);
    EXPECT_FALSE(Find<StreetTruck>() && truck.GetPosition().x < street);
}

TEST_F(StreetTrucksTest, AGameOnThePhoneIsPlayedToItsEnd) {
    BuyLook("TABLE_PLUM", "Kitchen");
    GoTo("Entrance");
    world->Run(kThrown);
    FindManager<DailyGiftManager>()->enableDailyGifts = false;
    world->Run(10);
    EXPECT_EQ(GetRoom(), "Entrance");
    FindManager<DailyGiftManager>()->enableDailyGifts = true;
    Arrive([&] { world->Run(2); });
    EXPECT_EQ(GetRoom(), "Kitchen");
}

TEST_F(StreetTrucksTest, ADeliveredToyThatGetsLostElsewhereComesHome) {
    BuyThing("TOY_SNAIL");
    GoTo("Entrance");
    world->Run(kUnpacked);
    Room& street = *FindManager<RoomManager>()->GetCurrentRoom();
    // Carried away at once, before the street was saved with it.
    GameObject& toy = *Find("toy-snail(Clone)");
    toy.AddComponent<GoToSpawnPoint>().spawnFromRoom = &street;
    street.GetRoomSaver().MoveGameObjectToRoom(toy, "Cafe");
    GoTo("Cafe");
    ASSERT_TRUE(Find("toy-snail(Clone)"));
    Find("toy-snail(Clone)")->GetComponent<Draggable>()->DestroyMe();
    GoTo("Entrance");
    world->StepFrames(5);
    ASSERT_TRUE(Find("toy-snail(Clone)"));
    EXPECT_LT(Find("toy-snail(Clone)")->GetTransform().GetPosition().y, 2);
}

TEST_F(StreetTrucksTest, OneTruckComesAtATimeAndOnlyWithWhatItCanDeliver) {
    struct Case {
        const char* name;
        std::function<void()> prepare;
        std::string truck;
    };
    const std::vector<Case> cases = {
        {"nothing waits", [] {}, ""},
        {"nobody brings that", [&] { BuyThing("HAMMER"); }, ""},
        {"no such room", [&] { BuyLook("BENCH_SKY", "Moon"); }, ""},
        {"bought looks", [&] { BuyLook("BENCH_CORAL", "Playground"); }, "Bought"},
        {"a sibling's look comes first", [&] { InstallFarm(); }, "Gifts"},
        {"things come before looks", [&] { BuyThing("TOY_RINGS"); }, "Things"},
        {"a taxi is on its way", [] { PhoneRecords(Saves()).SetQueuedTaskId("taxi"); }, ""},
        {"the screen is busy", [] { FindManager<DailyGiftManager>()->enableDailyGifts = false; }, ""},
    };
    for (const Case& c : cases) {
        c.prepare();
        GoTo("Entrance");
        EXPECT_EQ(GetTruck(), c.truck) << c.name;
        GoTo("Cafe");
    }
}

TEST_F(StreetTrucksTest, BoughtLooksComeThreeAtATimeToTheRoomThatTheyAreFor) {
    for (const char* look : {"ARMCHAIR_STRAWBERRY", "ARMCHAIR_BEE", "ARMCHAIR_NIGHT", "ARMCHAIR_CLOUD"})
        BuyLook(look, "Kitchen");
    BuyLook("BOOKCASE_MINT", "Bedroom");
    EXPECT_EQ(FindManager<StreetTrucksManager>()->GetSkinDataForBoughtSkins().size(), 4u);
    // Called away while the parcel opens, the child has none of them yet.
    for (const bool isCalledAway : {true, false}) {
        GoTo("Entrance");
        world->Run(kThrown);
        Arrive([&] { Find<SkinTruckBox>()->GetComponent<Draggable>()->onPointerTap({}); });
        EXPECT_EQ(GetRoom(), "Kitchen");
        world->Run(1);
        if (isCalledAway) GoTo("Cafe");
        world->Run(4);
        EXPECT_EQ(CountLooks(), isCalledAway ? 1u : 4u);
    }
    const auto rest = FindManager<StreetTrucksManager>()->GetSkinDataForBoughtSkins();
    ASSERT_EQ(rest.size(), 1u);
    EXPECT_EQ(rest[0].skinTag->GetName(), "ARMCHAIR_CLOUD");
    // What somebody has is not for sale.
    BuyLook("ARMCHAIR_BEE", "Bedroom");
    EXPECT_EQ(SkinRecords(Saves()).GetBoughtSkins().size(), 5u);
}

TEST_F(StreetTrucksTest, ALookWaitsForTheRoomThatItIsFor) {
    BuyLook("TABLE_PLUM", "Kitchen");
    BuyLook("ARMCHAIR_BEE", "Bedroom");
    GoTo("Entrance");
    Arrive([&] { world->Run(kUnpacked); });
    world->Run(5);
    EXPECT_EQ(GetRoom(), "Kitchen");
    EXPECT_EQ(CountLooks(), 1u) << "though an armchair is here, too";
    GoTo("Entrance");
    EXPECT_EQ(GetTruck(), "Bought");
}

TEST_F(StreetTrucksTest, ASiblingAppsLookIsGivenOnce) {
    InstallFarm();
    GoTo("Entrance");
    Arrive([&] { world->Run(kUnpacked); });  // the parcel opens by itself
    world->Run(5);
    EXPECT_EQ(GetRoom(), "Kitchen");
    EXPECT_EQ(Find("table")->GetComponent<Skin>()->GetReceivedSkinsCount(), 2);
    EXPECT_TRUE(SkinRecords(Saves()).ReceivedSkinsFromGame("karrow.farm"));
    GoTo("Entrance");
    EXPECT_EQ(GetTruck(), "");
}
