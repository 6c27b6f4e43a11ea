#include "gadgets/shops/VendingMachine.h"

#include "engine/core/GameObject.h"
#include "engine/graphics/SortingGroup.h"
#include "gadgets/shops/ShopFixture.h"
#include "gadgets/shops/VendingMachineItemAnimator.h"
#include "gadgets/shops/VendingMachineNew.h"
#include "rules/actions/ActionTransformCurves.h"
#include "rules/events/EventDelayer.h"
#include "touch/sockets/SocketHandlerBase.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class VendingMachineTest : public ShopFixture {
protected:
    /// Two snacks on one shelf.
    VendingMachine& SpawnMachine() {
        GameObject& object = world.Spawn("machine");
        object.SetActive(false);
        Transform& parent = object.GetTransform();
        auto& machine = object.AddComponent<VendingMachine>();
        Socket& shelf = SpawnSlot("shelf", {0, 5}, {1, 1}, &parent);
        machine.machineItems.push_back(
            {.buttonClickable = &SpawnButton(&parent), .itemPrefab = &MakeTemplate("snack"), .socket = &shelf});
        for (float x : {0.2f, -0.2f})
            machine.machineItems[0].items.push_back(
                &SpawnThing("snack", {x, 5}, &shelf.GetTransform(), &tag).GetTransform());
        machine.endSocket = &SpawnSlot("tray", {0, 2}, {1, 1}, &parent);
        machine.coinSocket = &SpawnSlot("slot", {2, 3}, {1, 1}, &parent);
        machine.gameObjectsToEnableWhenOn = {&world.Spawn("light", {}, &parent)};
        machine.itemFallEndPosition = {0, 2};
        machine.coinEndPosition = {2, 4};
        machine.itemsAnimationDuration = machine.coinAnimationDuration = 0.5f;
        object.SetActive(true);
        world.StepFrames(2);
        return machine;
    }
    Draggable& InsertCoin(VendingMachine& machine) {
        Draggable& coin = SpawnThing("coin", {2, 3}, nullptr, &tag);
        coin.destroyForever = true;
        machine.coinSocket->TryToReceive(&coin.GetGameObject());
        world.StepFrames();
        return coin;
    }
    static size_t CountSnacks(const VendingMachine& machine) { return machine.machineItems[0].items.size(); }
};

TEST_F(VendingMachineTest, ACoinBuysOneSnackAndANewOneTakesItsPlace) {
    VendingMachine& machine = SpawnMachine();
    const Ref<GameObject> light = machine.gameObjectsToEnableWhenOn[0];
    Tap(machine.machineItems[0].buttonClickable);
    world.Run(2);
    EXPECT_EQ(CountSnacks(machine), 2u) << "nothing is free";
    const Ref<Draggable> coin = &InsertCoin(machine);
    world.Run(1);
    EXPECT_FALSE(coin);
    EXPECT_TRUE(light->IsActiveSelf());
    Tap(machine.machineItems[0].buttonClickable);
    Tap(machine.machineItems[0].buttonClickable);
    world.Run(2);
    EXPECT_EQ(CountSnacks(machine), 1u);
    EXPECT_EQ(machine.endSocket->GetCount(), 1);
    EXPECT_FALSE(light->IsActiveSelf());
    EXPECT_TRUE(machine.endSocket->ElementAt(0)->GetComponent<Draggable>()->destroyForever);
    world.Run(10);
    EXPECT_EQ(CountSnacks(machine), 2u);
    EXPECT_NEAR(machine.machineItems[0].items[1]->GetPosition().x, 0.2f, 0.01f);
}

TEST_F(VendingMachineTest, WhatItHasSoldLiesSideBySide) {
    VendingMachine& machine = SpawnMachine();
    Socket& tray = *machine.endSocket;
    tray.maxAcceptedItems = 3;
    const auto buy = [&] {
        InsertCoin(machine);
        world.Run(1);
        Tap(machine.machineItems[0].buttonClickable);
        world.Run(2);
    };
    const auto getGap = [&] {
        return tray.ElementAt(0)->GetTransform().GetPosition().x - tray.ElementAt(1)->GetTransform().GetPosition().x;
    };
    buy();
    buy();
    EXPECT_GT(getGap(), 0.3f);
    ASSERT_TRUE(tray.TryToRemove(tray.ElementAt(0), true, false));
    world.Run(10);
    buy();
    EXPECT_GT(getGap(), 0.3f) << "after the first one was taken";
}

TEST_F(VendingMachineTest, NothingIsLostOrDoubledWhenItIsSavedAtAnyMoment) {
    for (const float moment : {0.2f, 0.4f, 1.f, 1.2f, 1.7f, 3.f}) {
        VendingMachine* machine = &SpawnMachine();
        InsertCoin(*machine);
        bool isTapped = false;
        for (float time = 0; time < moment; time += 0.1f) {
            if (time >= 0.9f && !std::exchange(isTapped, true)) Tap(machine->machineItems[0].buttonClickable);
            world.Run(0.1f);
        }
        machine = Reenter(machine->GetGameObject()).GetComponent<VendingMachine>();
        EXPECT_EQ(machine->coinSocket->GetCount(), 0) << moment;
        EXPECT_TRUE(machine->coinSocket->zone->zoneCollider->IsEnabled()) << moment;
        EXPECT_EQ(machine->endSocket->GetCount(), isTapped ? 1 : 0) << moment;
        world.Run(11);
        EXPECT_EQ(CountSnacks(*machine), 2u) << moment;
        EXPECT_EQ(machine->machineItems[0].socket->GetCount(), 2) << moment;
        EXPECT_EQ(machine->machineItems[0].socket->GetComponent<SortingGroup>()->GetSortingOrder(), 0) << moment;
        for (int visit = 0; visit < 3; ++visit)
            machine = Reenter(machine->GetGameObject()).GetComponent<VendingMachine>();
        world.Run(11);
        EXPECT_EQ(CountSnacks(*machine), 2u) << moment;
        Object::DestroyNow(&machine->GetGameObject());
    }
}

TEST_F(VendingMachineTest, WhatOnlySeemsToFallIsBackAfterAWhileOrAtOnceForASave) {
    using namespace Framework::Actions;
    auto& machine = world.Spawn<VendingMachineItemAnimator>("machine");
    machine.itemRevertPositionDelay = 0.5f;
    GameObject& ball = world.Spawn("ball", {}, &machine.GetTransform());
    machine.itemGroups.resize(1);
    machine.itemGroups[0].items = {&ball.GetTransform()};
    auto& fall = ball.AddComponent<ActionTransformCurves>();
    fall.property.duration = 0.3f;
    fall.curves.modules.resize(1);
    fall.curves.modules[0].type = ActionTransformCurves::AnimationType::LocalPosition;
    fall.curves.modules[0].value = {0, -1};
    auto& delayer = ball.AddComponent<EventDelayer>();
    delayer.modules.resize(1);
    delayer.modules[0].minimumDelay = 2;
    delayer.modules[0].events.listeners = {{&ball, "SetActive", {true}}};
    world.StepFrames();
    for (const bool isSaved : {false, true}) {
        machine.StartItemDrop(0);
        world.Run(0.4f);
        EXPECT_NEAR(PlaceOf(fall).y, -1, 0.01f);
        EXPECT_FALSE(machine.GetActiveItemFromGroup(0));
        world.Run(0.2f);
        EXPECT_FALSE(ball.IsActiveSelf());
        isSaved ? BringEverythingToRest() : world.Run(2.1f);
        EXPECT_TRUE(ball.IsActiveSelf());
        EXPECT_NEAR(PlaceOf(fall).y, 0, 0.01f);
    }
}

// With notes -----------------------------------------------------------------------------------------------------------

class NoteMachineTest : public ShopFixture {
protected:
    VendingMachineNew& SpawnMachine(int amount) {
        GameObject& object = world.Spawn("machine");
        object.SetActive(false);
        Transform& parent = object.GetTransform();
        auto& machine = object.AddComponent<VendingMachineNew>();
        machine.returnCashChance = 0;
        machine.moneySocket = &SpawnSlot("slot", {0, -1}, {1, 1}, &parent);
        machine.moneySocket->maxAcceptedItems = 1;
        machine.itemSocket = &SpawnSlot("tray", {3, 2}, {1, 1}, &parent);
        GameObject& sample = SpawnThing("toy", {3, 5}, &parent, &tag).GetGameObject();
        sample.GetComponent<Draggable>()->draggableCollider->SetEnabled(false);
        machine.items = {{.itemSample = &sample, .clickable = &SpawnButton(&parent), .amount = amount}};
        object.SetActive(true);
        world.StepFrames();
        return machine;
    }
    /// None where the machine has kept the note.
    Ref<Draggable> Insert(VendingMachineNew& machine) {
        const Ref<Draggable> note = &SpawnThing("note", {0, -1}, nullptr, &tag);
        note->destroyForever = true;
        machine.moneySocket->TryToReceive(&note->GetGameObject());
        world.Run(1);
        return note;
    }
};

TEST_F(NoteMachineTest, NotesAddUpToTwoHundred) {
    VendingMachineNew& machine = SpawnMachine(5);
    machine.machineCredit = 190;
    for (int expected : {200, 200}) {
        EXPECT_FALSE(Insert(machine));
        EXPECT_EQ(machine.GetMachineCredit(), std::to_string(expected));
    }
}

TEST_F(NoteMachineTest, ANoteThatItDoesNotLikeComesOutWithTheSlot) {
    VendingMachineNew& machine = SpawnMachine(5);
    machine.returnCashChance = 100;
    Draggable& note = *Insert(machine);
    world.Run(1);
    EXPECT_EQ(machine.machineCredit, 0);
    EXPECT_TRUE(machine.moneySocket->HasElement(note.GetComponent<SocketHandlerBase>()));
    EXPECT_NEAR(PlaceOf(*machine.moneySocket).y, -1, 0.01f);
    // In the middle of its way.
    for (const float chance : {100.f, 0.f}) {
        machine.moneySocket->TryToRemove(&note, false, false);
        machine.moneySocket->TryToReceive(&note.GetGameObject());
        machine.returnCashChance = chance;
        world.Run(0.4f);
        BringEverythingToRest();
        EXPECT_NEAR(PlaceOf(*machine.moneySocket).y, -1, 0.01f);
        EXPECT_EQ(machine.machineCredit, chance > 0 ? 0 : 10);
    }
}

TEST_F(NoteMachineTest, WhatIsSoldOutComesBackAfterAWhileOrWithTheNextVisit) {
    for (const bool isReentered : {false, true}) {
        VendingMachineNew* machine = &SpawnMachine(1);
        machine->machineCredit = 15;
        Tap(machine->items[0].clickable);
        EXPECT_EQ(machine->machineCredit, 5);
        EXPECT_EQ(machine->items[0].amount, 0);
        world.Run(0.2f);
        if (isReentered)
            machine = Reenter(machine->GetGameObject()).GetComponent<VendingMachineNew>();
        else
            world.Run(31);
        EXPECT_EQ(machine->items[0].amount, 5);
        ASSERT_EQ(machine->itemSocket->GetCount(), 1);
        auto* toy = machine->itemSocket->ElementAt(0)->GetComponent<Draggable>();
        EXPECT_TRUE(toy->draggableCollider->IsEnabled());
        // What the child has taken stays where it is when the tablet is put aside.
        machine->itemSocket->TryToRemove(toy, false, false);
        toy->GetTransform().SetParent(nullptr);
        BringEverythingToRest();
        EXPECT_EQ(machine->itemSocket->GetCount(), 0);
        Object::DestroyNow(&machine->GetGameObject());
    }
}
