#include <gtest/gtest.h>

#include "TestWorld.h"
#include "framework/managers/ManagerParts.h"
#include "framework/sound/SoundManager.h"
#include "parts/modules/LiquidModules.h"
#include "parts/modules/ModuleCameraCapture.h"
#include "parts/modules/ModuleDraggableLookAt.h"
#include "parts/modules/ModuleDraggableSnap.h"
#include "parts/modules/ModuleHierarchyExplorer.h"
#include "parts/modules/RandomIntervalAudioModule.h"

using namespace Framework::Core;
using namespace Framework::Custom;

TEST(ModuleDraggableSnap, PullsAPartOntoItsAnchorAndLetsItSlideBack) {
    TestWorld world;
    Transform& brush = world.Spawn("brush").GetTransform();
    Transform& picture = world.Spawn("picture", {}, &brush).GetTransform();
    Transform &canvas = world.Spawn("canvas", {6, 0}).GetTransform(), &other = world.Spawn("other").GetTransform();
    ModuleDraggableSnap snap;
    std::string told;
    const auto note = [&](const char* what) {
        return [&told, what](Transform*, Transform* anchor) { told += what + anchor->GetName() + " "; };
    };
    snap.OnLockStart.Add(&brush, note("+"));
    snap.OnLockEnd.Add(&brush, note("="));
    snap.OnUnlock.Add(&brush, note("-"));

    snap.Lock(picture, canvas, {}, Vector2(0, -1));
    snap.Lock(picture, other);
    world.StepFrames();
    snap.Update();
    EXPECT_NEAR(picture.GetPosition().x, 2, 0.01f) << "a third of the way in a thirtieth of a second";
    for (int i = 0; i < 40; ++i) snap.Update();
    EXPECT_EQ(picture.GetPosition(), Vector3(6, 1, 0));
    brush.SetX(3);
    snap.Update();
    EXPECT_EQ(picture.GetPosition(), Vector3(6, 1, 0));
    snap.Unlock();
    world.Run(0.2f);
    EXPECT_EQ(picture.GetLocalPosition(), Vector3());
    EXPECT_EQ(told, "+canvas =canvas -canvas ");

    snap.Lock(picture, canvas);
    snap.Update();
    snap.PutBack();
    EXPECT_EQ(picture.GetLocalPosition(), Vector3()) << "at once";
}

TEST(ModuleDraggableLookAt, TurnsAndMirrorsWithinItsLimits) {
    TestWorld world;
    Transform &head = world.Spawn("head").GetTransform(), &sweet = world.Spawn("sweet").GetTransform();
    ModuleDraggableLookAt look(12);
    const auto angle = [&](Vector2 place) {
        sweet.SetPosition(place);
        for (int i = 0; i < 60; ++i) {
            world.StepFrames();
            look.LookAt(sweet, head, {-30, 30});
        }
        return std::round(head.GetEulerAngles().z);
    };
    EXPECT_EQ(angle({0, 3}), 30);
    EXPECT_EQ(head.GetLocalScale().x, 1);
    EXPECT_EQ(angle({-3, 3}), 330);
    EXPECT_EQ(head.GetLocalScale().x, -1);
    look.StopLookAt();
    EXPECT_EQ(head.GetLocalScale(), Vector3::one);
    EXPECT_EQ(head.GetEulerAngles().z, 0);
}

TEST(ModuleHierarchyExplorer, FindsRelatives) {
    TestWorld world;
    Transform& house = world.Spawn("House").GetTransform();
    Transform& wall = world.Spawn("Wall", {}, &house).GetTransform();
    Transform& door = world.Spawn("LeftDoor", {}, &wall).GetTransform();
    Transform& knob = world.Spawn("Knob", {}, &door).GetTransform();
    world.Spawn("Door", {}, &wall);
    using Step = ModuleHierarchyExplorer;
    using Find = Step::Find;
    const auto go = [&](Transform& from, std::vector<Step> steps) {
        const Transform* found = Step::GetTransform(steps, &from);
        return found ? found->GetName() : "none";
    };
    const auto step = [](Find find, int number, std::string name = "", bool strict = false, bool deep = false) {
        Step step;
        step.find = find;
        step.nth = step.byIndex = number;
        step.byName = std::move(name);
        step.strictCompare = strict;
        step.recursive = deep;
        return step;
    };
    EXPECT_EQ(go(knob, {}), "Knob");
    EXPECT_EQ(go(knob, {step(Find::Parent, 0), step(Find::Parent, 0)}), "Wall");
    EXPECT_EQ(go(knob, {step(Find::NthParent, 3)}), "House");
    EXPECT_EQ(go(knob, {step(Find::NthParent, 9)}), "none");
    EXPECT_EQ(go(knob, {step(Find::ParentByName, 0, "hous")}), "House");
    EXPECT_EQ(go(knob, {step(Find::ParentByName, 0, "hous", true)}), "none");
    EXPECT_EQ(go(house, {step(Find::ChildByName, 0, "door")}), "none");
    EXPECT_EQ(go(house, {step(Find::ChildByName, 0, "door", false, true)}), "LeftDoor");
    EXPECT_EQ(go(house, {step(Find::ChildByName, 0, "Door", true, true)}), "Door");
    EXPECT_EQ(go(house, {step(Find::ChildByName, 0, "Wall/Door", true)}), "Door");
    EXPECT_EQ(go(wall, {step(Find::ChildByIndex, -1)}), "none");
    EXPECT_EQ(go(door, {step(Find::SiblingByIndex, 1)}), "Door");
    EXPECT_EQ(go(door, {step(Find::SiblingByName, 0, "Door", true), step(Find::Parent, 0)}), "Wall");
}

TEST(ModuleCameraCapture, PicturesKeepTheirSizeInTheWorld) {
    TestWorld world;
    auto& camera = world.Spawn<Camera>("camera", {0, 0, -10});
    camera.SetEnabled(false);
    const Sprite* sprite = ModuleCameraCapture(&camera).Capture(200, 100, 0.5f);
    ASSERT_TRUE(sprite);
    EXPECT_EQ(sprite->GetPixelsPerUnit(), 50);
    EXPECT_EQ(sprite->GetTexture()->GetSize(), Vector2Int(100, 50));
    EXPECT_FALSE(ModuleCameraCapture(nullptr).Capture(1, 1));
    EXPECT_TRUE(world.TakeLog("has no Camera refference!"));
}

TEST(RandomIntervalAudioModule, PlaysNowAndThenUntilItsOwnerEnds) {
    TestWorld world;
    SpawnRunner({&DataAsset::Make<SoundManager>()});
    world.StepFrames();
    Transform& sleeper = world.Spawn("sleeper").GetTransform();
    auto module = std::make_unique<RandomIntervalAudioModule>();
    std::string told;
    module->OnExecuteStarted.Add(&sleeper, [&] { told += "snore "; });
    module->OnExecuteEnded.Add(&sleeper, [&] { told += "silence "; });
    module->StartPlaying();
    EXPECT_TRUE(world.TakeLog("target must be set! Call Setup() before!"));
    module->Setup(&AudioClip::Create("snore", 1, 1000, std::vector<float>(1000)), &sleeper);
    module->playPercentage = 0;
    module->StartPlaying();
    world.Run(20);
    EXPECT_EQ(told, "");
    module->playPercentage = 100;
    world.Run(5.5f);
    EXPECT_EQ(told, "snore ");
    module->StopPlaying();
    EXPECT_EQ(told, "snore silence ");
    module->StartPlaying();
    world.Run(6.5f);
    EXPECT_EQ(told, "snore silence snore silence ");
    module = nullptr;
    world.Run(12);
    EXPECT_EQ(told, "snore silence snore silence ");
    EXPECT_EQ(sleeper.GetChildCount(), 0);
}

TEST(LiquidModules, ShowHowFullAContainerIs) {
    TestWorld world;
    auto& camera = world.Spawn<Camera>("camera", {0, 0, -10});
    camera.GetGameObject().SetTag("MainCamera");
    Transform& level = world.Spawn("level", {1, 2}).GetTransform();
    ModuleLiquidLevels levels;
    levels.target = &level;
    levels.height = 0.4f;
    for (const auto& [amount, depth] : {std::pair(0.f, -9.9f), {0.5f, -9.7f}, {1.3f, -9.5f}}) {
        levels.amount = amount;
        levels.Update(30);
        EXPECT_NEAR(level.GetPosition().z, depth, 1e-4f);
    }
    EXPECT_NEAR(ModuleLiquidLevels::CalculateRotation(0, 0).x, -5, 1e-4f);
    EXPECT_NEAR(ModuleLiquidLevels::CalculateRotation(0.5f, 0).y, -5, 1e-4f);

    auto& juice = world.Spawn<SpriteRenderer>("juice");
    juice.SetColor({1, 1, 1, 0.8f});
    ModuleLiquidTransform fill;
    fill.target = &juice.GetTransform();
    fill.maxPosition = {0, 2};
    fill.amount = 0.25f;
    fill.Update();
    EXPECT_EQ(juice.GetTransform().GetLocalPosition().y, 0.5f);
    EXPECT_NEAR(juice.GetTransform().GetLocalScale().x, 0.25f, 1e-4f);
    fill.Tint({1, 0, 0, 0.5f});
    EXPECT_NEAR(juice.GetColor().a, 0.4f, 1e-4f);
    EXPECT_EQ(juice.GetColor().g, 0);
}
