#include <gtest/gtest.h>

#include "TestWorld.h"
#include "engine/core/GamePauser.h"
#include "engine/core/Task.h"
#include "engine/core/TestParts.h"

using namespace Tests;
using Entries = std::vector<std::string>;

class LifecycleTest : public testing::Test {
protected:
    LifecycleTest() { Diary::entries.clear(); }
    Entries Take() { return std::exchange(Diary::entries, {}); }
    TestWorld world;
};

TEST_F(LifecycleTest, HooksRunInTheirOrderFromBirthToDeath) {
    Diary& cup = world.Spawn<Diary>("cup");
    EXPECT_EQ(Take(), (Entries{"create cup", "enable cup"}));
    world.StepFrames();
    EXPECT_EQ(Take(), (Entries{"start cup", "update cup", "late cup"}));
    cup.SetEnabled(false);
    cup.SetEnabled(false);
    world.StepFrames();
    EXPECT_EQ(Take(), Entries{"disable cup"});
    cup.SetEnabled(true);
    Object::Destroy(&cup.GetGameObject());
    EXPECT_TRUE(cup.IsAlive());
    EXPECT_EQ(world.scenes.FindObject("cup"), &cup.GetGameObject());
    world.StepFrames();
    EXPECT_EQ(Take(), (Entries{"enable cup", "update cup", "late cup", "disable cup", "destroy cup"}));
    EXPECT_EQ(world.scenes.FindObject("cup"), nullptr);
}

TEST_F(LifecycleTest, ATreeWakesFromTheTopAndTheRunnerFirst) {
    GameObject& room = GameObject::CreateTemplate("room");
    GameObject& table = GameObject::CreateTemplate("table");
    table.GetTransform().SetParent(&room.GetTransform());
    table.AddComponent<Diary>();
    room.AddComponent<Diary>();
    GameObject& runner = GameObject::CreateTemplate("runner");
    runner.GetTransform().SetParent(&table.GetTransform());
    runner.AddComponent<EarlyDiary>();
    EXPECT_EQ(Take(), Entries{});

    world.scenes.MoveToScene(room, world.scenes.GetActive());
    EXPECT_EQ(Take(), (Entries{"create runner", "enable runner", "create room", "enable room", "create table",
                               "enable table"}));
    world.StepFrames();
    EXPECT_EQ(Take(), (Entries{"start runner", "start room", "start table", "update runner", "update room",
                               "update table", "late runner", "late room", "late table"}));
}

TEST_F(LifecycleTest, AnObjectMadeDuringUpdatesStartsInTheNextFrame) {
    Diary& maker = world.Spawn<Diary>("maker");
    maker.during = [&](const std::string& hook) {
        if (hook == "update" && !world.scenes.FindObject("late comer")) world.Spawn<Diary>("late comer");
    };
    world.StepFrames();
    EXPECT_EQ(Take(), (Entries{"create maker", "enable maker", "start maker", "update maker", "create late comer",
                               "enable late comer", "late maker"}));
    world.StepFrames();
    EXPECT_EQ(Take(),
              (Entries{"start late comer", "update maker", "update late comer", "late maker", "late late comer"}));
}

TEST_F(LifecycleTest, AHookThatThrowsCostsOnlyItself) {
    Diary& broken = world.Spawn<Diary>("broken");
    broken.during = [](const std::string& hook) {
        if (hook == "update") throw std::runtime_error("out of milk");
    };
    world.Spawn<Diary>("sound");
    world.StepFrames();
    ASSERT_EQ(world.GetLog().size(), 1u);
    EXPECT_NE(world.GetLog()[0].stackTrace.find("Diary::OnUpdate"), std::string::npos);
    EXPECT_TRUE(world.TakeLog("OnUpdate failed on broken (Tests.Diary): out of milk"));
    const Entries entries = Take();
    EXPECT_NE(std::find(entries.begin(), entries.end(), "update sound"), entries.end());
    EXPECT_NE(std::find(entries.begin(), entries.end(), "late broken"), entries.end());
}

TEST_F(LifecycleTest, AReferenceOutlivesItsObjectAsDestroyed) {
    Ref<Diary> cup = &world.Spawn<Diary>("cup");
    EXPECT_TRUE(cup);
    Object::DestroyNow(&cup->GetGameObject());
    EXPECT_FALSE(cup);
    EXPECT_FALSE(cup.IsEmpty());
    EXPECT_EQ(cup, nullptr);
    EXPECT_THROW(cup->GetGameObject(), NoObjectError);
    EXPECT_TRUE(Ref<Diary>().IsEmpty());
}

TEST_F(LifecycleTest, AnObjectMayDestroyItselfInsideItsHook) {
    Diary& bubble = world.Spawn<Diary>("bubble");
    bubble.during = [&](const std::string& hook) {
        if (hook != "update") return;
        Object::DestroyNow(&bubble.GetGameObject());
        EXPECT_EQ(bubble.GetName(), "bubble");  // its memory is still there
    };
    world.StepFrames(2);
    EXPECT_EQ(Take(), (Entries{"create bubble", "enable bubble", "start bubble", "update bubble", "disable bubble",
                               "destroy bubble"}));
}

TEST_F(LifecycleTest, WhatADestroyHookBringsBelowADyingObjectEndsWithIt) {
    GameObject& box = world.Spawn("box");
    auto& lid = box.AddComponent<Diary>();
    auto& cup = world.Spawn("cup").AddComponent<Diary>();
    lid.during = [&](const std::string& hook) {
        if (hook == "destroy") cup.GetTransform().SetParent(&box.GetTransform());
    };
    Diary::entries.clear();
    Object::DestroyNow(&box);
    EXPECT_EQ(Diary::entries, (Entries{"disable box", "destroy box", "disable cup", "destroy cup"}));
}

TEST_F(LifecycleTest, WhatADestroyHookTakesOutOfADyingObjectEndsWithIt) {
    GameObject &bag = world.Spawn("bag"), &apple = world.Spawn("apple", {}, &bag.GetTransform());
    const Ref<GameObject> taken = &apple;
    auto& diary = bag.AddComponent<Diary>();
    diary.during = [&](const std::string& hook) {
        if (hook == "destroy") apple.GetTransform().SetParent(nullptr);
    };
    Object::DestroyNow(&bag);
    EXPECT_FALSE(taken);
    EXPECT_FALSE(world.scenes.FindObject("apple"));
}

TEST_F(LifecycleTest, ActivityFollowsTheParents) {
    GameObject& box = world.Spawn("box");
    Diary& toy = world.Spawn<Diary>("toy", {}, &box.GetTransform());
    Take();
    box.SetActive(false);
    EXPECT_FALSE(toy.IsActiveAndEnabled());
    EXPECT_TRUE(toy.GetGameObject().IsActiveSelf());
    EXPECT_EQ(toy.GetComponent<Diary>(), &toy);
    EXPECT_EQ(box.GetComponentInChildren<Diary>(), nullptr);
    EXPECT_EQ(box.GetComponentInChildren<Diary>(Include::Inactive), &toy);
    toy.GetTransform().SetParent(nullptr);
    EXPECT_TRUE(toy.IsActiveAndEnabled());
    EXPECT_EQ(Take(), (Entries{"disable toy", "enable toy"}));
}

TEST_F(LifecycleTest, AStartThatSwitchesItselfOffAndOnCountsOnce) {
    Diary& toy = world.Spawn<Diary>("toy");
    toy.during = [&](const std::string& hook) {
        if (hook != "start") return;
        toy.GetGameObject().SetActive(false);
        toy.GetGameObject().SetActive(true);
    };
    world.StepFrames();
    Take();
    world.StepFrames();
    EXPECT_EQ(Take(), (Entries{"update toy", "late toy"}));
    Object::DestroyNow(&toy.GetGameObject());
    world.StepFrames();
    EXPECT_EQ(Take(), (Entries{"disable toy", "destroy toy"}));
}

TEST_F(LifecycleTest, LookUpsKnowClassesBasesAndInterfaces) {
    ToyStove& stove = world.Spawn<ToyStove>("stove");
    const GameObject& object = stove.GetGameObject();
    EXPECT_EQ(object.GetComponent<Behaviour>(), &stove);
    ASSERT_NE(object.GetComponent<INoisy>(), nullptr);
    EXPECT_EQ(object.GetComponent<INoisy>()->GetNoise(), "hiss");
    EXPECT_EQ(world.scenes.FindFirst<ToyStove>(), &stove);
    ToyStove& stored = GameObject::CreateTemplate("old stove").AddComponent<ToyStove>();
    EXPECT_EQ(Object::FindEverywhere<ToyStove>(), (std::vector<ToyStove*>{&stove, &stored}));
    EXPECT_EQ(SceneManager::FindAllIn<INoisy>(stove.GetScene()), std::vector<INoisy*>{&stove});
    Object::DestroyNow(&stored.GetGameObject());
    EXPECT_EQ(object.GetComponent<Diary>(), nullptr);
    Ref<INoisy> noisy = object.GetComponent<INoisy>();
    Object::DestroyNow(&stove);
    EXPECT_FALSE(noisy);
    EXPECT_EQ(object.GetComponent<INoisy>(), nullptr);
}

namespace {
Routine WaitAndSpeak(float seconds) {
    co_await Seconds{seconds};
    Diary::entries.push_back("routine");
}
}  // namespace

TEST_F(LifecycleTest, CallsComeBeforeRoutinesWhoeverWasThereFirst) {
    Diary& toy = world.Spawn<Diary>("toy");
    world.StepFrames();
    Take();
    toy.StartRoutine(WaitAndSpeak(0.1f));
    toy.CallLater(&Diary::OnDisable, 0.1f);
    toy.SetEnabled(true);
    world.Run(0.2f);
    Entries told = Take();
    std::erase_if(told, [](const std::string& entry) { return entry != "routine" && entry != "disable toy"; });
    EXPECT_EQ(told, (Entries{"disable toy", "routine"}));
}

TEST_F(LifecycleTest, DelayedCallsGoOnWhileSwitchedOff) {
    ToyStove& stove = world.Spawn<ToyStove>("stove");
    stove.CallLater(&ToyStove::Overcook, 0.5f);
    stove.CallLater(&ToyStove::Overcook, 0.5f);
    stove.CallLater(&ToyStove::SetHeat, 40, 0);
    stove.CallLater("Burn", 2);
    stove.GetGameObject().SetActive(false);
    world.StepFrames();
    EXPECT_EQ(stove.GetDegrees(), 40);
    EXPECT_EQ(stove.burnt, 0);
    world.Run(1);
    EXPECT_EQ(stove.burnt, 2);
    EXPECT_TRUE(stove.IsCallPending("Burn"));
    stove.CancelCalls("Burn");
    world.Run(2);
    EXPECT_EQ(stove.burnt, 2);

    stove.CallRepeatedly(&ToyStove::Overcook, 0, 0.5f);
    world.Run(1.6f);
    EXPECT_EQ(stove.burnt, 6);
    stove.CancelCalls(&ToyStove::Overcook);
    EXPECT_FALSE(stove.IsCallPending(&ToyStove::Overcook));
    stove.CallLater("Explode", 1);
    EXPECT_TRUE(world.TakeLog("No operation \"Explode\""));
}

TEST_F(LifecycleTest, OnlyTasksGoOnWhileTheGameIsPaused) {
    ToyStove& stove = world.Spawn<ToyStove>("stove");
    stove.CallLater(&ToyStove::Overcook, 0.5f);
    world.Spawn<Diary>("cup");
    world.StepFrames();
    Take();
    {
        const GamePauser pauser;
        const Task<> wait = Delay(2);
        float delta = 1;
        const auto look = [&]() -> Task<> {
            co_await NextFrame{};
            delta = Time::Delta();
        };
        look();
        std::optional<GamePauser> second(std::in_place);
        world.Run(1);
        EXPECT_EQ(delta, 0) << "nothing that tasks and pictures move with the time goes on";
        second.reset();
        EXPECT_FALSE(wait.IsDone());
        world.Run(1.1f);
        EXPECT_TRUE(wait.IsDone());
    }
    EXPECT_EQ(Take(), Entries());
    EXPECT_EQ(stove.burnt, 0);
    world.StepFrames();
    EXPECT_EQ(Take(), (Entries{"update cup", "late cup"}));
    EXPECT_EQ(stove.burnt, 0) << "game time stood still, too";
    world.Run(0.6f);
    EXPECT_EQ(stove.burnt, 1);
}

TEST_F(LifecycleTest, HandlersMayTakeLessThanTheEventTells) {
    ToyStove& stove = world.Spawn<ToyStove>("stove");
    ToyStove& neighbour = world.Spawn<ToyStove>("neighbour");
    stove.OnCooked.Add(&neighbour, &ToyStove::Overcook);
    stove.OnCooked(&stove, 1);
    EXPECT_EQ(neighbour.burnt, 1);
    stove.OnCooked.Remove(&neighbour, &ToyStove::Overcook);
    stove.OnCooked(&stove, 2);
    EXPECT_EQ(neighbour.burnt, 1);
}

TEST_F(LifecycleTest, EventsRunOverTheListAsItStood) {
    ToyStove& stove = world.Spawn<ToyStove>("stove");
    Diary& first = world.Spawn<Diary>("first");
    Diary& second = world.Spawn<Diary>("second");
    Entries heard;
    stove.OnCooked.Add(&first, [&](ToyStove*, int) {
        heard.push_back("first");
        stove.OnCooked.RemoveOwner(&first);
        stove.OnCooked.RemoveOwner(&second);
        stove.OnCooked.Add(&first, [&](ToyStove*, int) { heard.push_back("new"); });
    });
    stove.OnCooked.Add(&second, [&](ToyStove*, int) { heard.push_back("second"); });
    stove.OnCooked(&stove, 1);
    EXPECT_EQ(heard, (Entries{"first", "second"}));
    Object::DestroyNow(&first);
    stove.OnCooked(&stove, 2);
    EXPECT_EQ(heard.size(), 2u);
    EXPECT_EQ(stove.OnCooked.GetCount(), 0u);
}
