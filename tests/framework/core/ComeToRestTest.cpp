#include "framework/core/ComeToRest.h"

#include "engine/tween/TransformTweens.h"
#include "parts/Limbs.h"
#include "parts/RefCountedHideBehaviour.h"
#include "rooms/TestTown.h"

using namespace Framework::Custom;

/// A thing with everything that is only meant for a while: it punches, is hidden, and swings its arm.
TEST(ComeToRest, WhatIsMeantForAWhileIsNotSaved) {
    TestFolder folder;
    TestTown::Options options;
    options.furnish = [](GameObject& root, const std::string&) {
        GameObject& puppet = GameObject::Create("puppet", &root.GetTransform());
        GameObject& arm = GameObject::Create("arm", &puppet.GetTransform());
        puppet.AddComponent<Limbs>().limbs.push_back({&arm.GetTransform(), 10, -45, 45, 1, 0, false, true});
        GameObject::Create("hat", &puppet.GetTransform()).AddComponent<RefCountedHideBehaviour>();
    };
    const auto see = [](TestTown& town) {
        Transform& puppet = town.Find("puppet")->GetTransform();
        Transform& arm = *puppet.GetChild(0);
        return std::tuple(puppet.GetLocalScale().x, std::round(arm.GetEulerAngles().z),
                          puppet.GetChild(1)->GetGameObject().IsActiveSelf());
    };
    {
        TestTown town(folder.path, options);
        town.Wait();
        Transform& puppet = town.Find("puppet")->GetTransform();
        auto* hat = puppet.GetChild(1)->GetComponent<RefCountedHideBehaviour>();
        const auto handle = hat->GetHideHandle();
        PunchScale(puppet, {0.5f, 0.5f, 0}, 2, 2);
        for (int i = 0; i < 5; ++i) {
            puppet.SetX(puppet.GetPosition().x + 2);
            town.world.StepFrames();
        }
        const auto [size, angle, isShown] = see(town);
        EXPECT_NE(size, 1);
        EXPECT_EQ(angle, 315);
        EXPECT_FALSE(isShown);

        town.PutAside();
        town.ComeBack();
        town.world.StepFrames(3);
        EXPECT_FALSE(hat->GetGameObject().IsActiveSelf()) << "the game goes on as it was";
        EXPECT_NE(puppet.GetLocalScale().x, 1);
        town.PutAside();
    }
    TestTown next(folder.path, options);
    next.Wait();
    EXPECT_EQ(see(next), std::tuple(1, 10, true));
}
