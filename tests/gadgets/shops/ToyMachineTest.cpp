#include "gadgets/shops/ToyMachine.h"

#include "TestFolder.h"
#include "engine/device/DesktopDevice.h"
#include "engine/device/Preferences.h"
#include "gadgets/shops/ShopFixture.h"

using namespace Framework::Core;
using namespace Framework::Custom;

/// There before the world, and after it.
struct HomeOfToyMachine {
    TestFolder folder;
    DesktopDevice device{folder.path};
};

class ToyMachineTest : private HomeOfToyMachine, public ShopFixture {
protected:
    ToyMachineTest() { SetTime(22, 23, 59, 58); }
    void SetTime(int day, int hour, int minute = 0, int second = 0) {
        device.time = DateTime(2026, 12, day, hour, minute, second);
    }
    ToyMachine& SpawnMachine(int toys) {
        GameObject& object = world.Spawn("machine", {0, 3});
        object.SetActive(false);
        auto& machine = object.AddComponent<ToyMachine>();
        machine.triggerButton = &SpawnButton(&object.GetTransform());
        machine.greenSr = &world.Spawn<SpriteRenderer>("green", {}, &object.GetTransform());
        machine.redSr = &world.Spawn<SpriteRenderer>("red", {}, &object.GetTransform());
        Socket& socket = SpawnSlot("toys", {0, 3}, {1, 1}, &object.GetTransform());
        for (int i = 0; i < toys; ++i) SpawnThing("toy", {0, 3}, &socket.GetTransform(), &tag);
        machine.toySpawner = &socket.GetGameObject().AddComponent<SocketCustomDisplay>();
        machine.toySpawner->socket = &socket;
        machine.toySpawner->refillWhenAllDestroyed = machine.toySpawner->generateAtPointer = false;
        machine.toySpawner->shouldReceive = SocketCustomDisplay::ShouldReceiveOptions::ByRespawn;
        machine.toySpawner->beginFallAfter = true;
        machine.candySpawner = &world.Spawn<SimpleSpawner>("sweets", {}, &object.GetTransform());
        machine.candySpawner->item = &MakeTemplate("sweet");
        machine.candySpawner->spawnTransform = &machine.candySpawner->GetTransform();
        machine.candySpawner->spawnTimeLimit = 0;
        machine.candySpawner->onlySpawnInEmptyTransforms = false;
        object.SetActive(true);
        world.StepFrames(2);
        return machine;
    }
    /// The next visit to its room.
    ToyMachine& Visit(ToyMachine& machine) { return *Reenter(machine.GetGameObject()).GetComponent<ToyMachine>(); }
    int CountToys() const { return CountLoose("toy"); }
    int CountSweets() const { return CountLoose("sweet"); }

private:
    int CountLoose(const std::string& name) const {
        const auto things = world.scenes.FindAll<Draggable>();
        return static_cast<int>(
            std::ranges::count_if(things, [&](const Draggable* thing) { return thing->GetName().starts_with(name); }));
    }
};

TEST_F(ToyMachineTest, OnePresentADayToysBeforeSweets) {
    ToyMachine* machine = &SpawnMachine(1);
    EXPECT_TRUE(machine->greenSr->IsEnabled());
    Tap(machine->triggerButton);
    Tap(machine->triggerButton);
    EXPECT_EQ(CountToys(), 1);
    EXPECT_TRUE(machine->redSr->IsEnabled());
    BringEverythingToRest();
    EXPECT_NEAR(machine->triggerButton->GetTransform().GetLocalEulerAngles().z, 0, 0.01f);

    machine = &Visit(*machine);
    EXPECT_TRUE(machine->redSr->IsEnabled()) << "still the same day";
    SetTime(23, 0);
    Tap(machine->triggerButton);
    EXPECT_EQ(CountSweets(), 0) << "it looks at the date when somebody enters the room";
    machine = &Visit(*machine);
    EXPECT_TRUE(machine->greenSr->IsEnabled());
    Tap(machine->triggerButton);
    EXPECT_EQ(CountSweets(), 1);
    EXPECT_EQ(CountToys(), 1);

    SetTime(20, 12);
    EXPECT_TRUE(Visit(*machine).redSr->IsEnabled()) << "the clock was put back";
}

TEST_F(ToyMachineTest, AToyThatCameHomeIsGivenAgain) {
    ToyMachine* machine = &SpawnMachine(2);
    Tap(machine->triggerButton);
    ASSERT_EQ(CountToys(), 1);
    Draggable* toy = nullptr;
    for (Draggable* thing : world.scenes.FindAll<Draggable>())
        if (thing->GetName() == "toy") toy = thing;
    // It comes home by itself.
    machine->toySpawner->socket->HoldMe(&toy->GetGameObject());
    world.StepFrames(3);
    EXPECT_EQ(machine->toySpawner->socket->GetCount(), 2);
    EXPECT_EQ(CountToys(), 0) << "it is out of sight again";
    for (int day = 23; day < 25; ++day) {
        SetTime(day, 9);
        machine = &Visit(*machine);
        Tap(machine->triggerButton);
    }
    EXPECT_EQ(CountToys(), 2);
    EXPECT_EQ(CountSweets(), 0);
}
