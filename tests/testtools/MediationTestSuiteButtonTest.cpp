#include "testtools/MediationTestSuiteButton.h"

#include <gtest/gtest.h>

#include "TestWorld.h"
#include "ads/HomeAdNetworks.h"
#include "engine/ui/Button.h"
#include "testtools/AdNetworkDebugButton.h"

TEST(MediationTestSuiteButton, AsksTheNetworkWhereThereIsOne) {
    TestWorld world;
    GameObject& object = world.Spawn();
    auto& button = object.AddComponent<Button>();
    object.AddComponent<Framework::FrameworkTests::MediationTestSuiteButton>();
    world.StepFrames();
    button.Click();
    EXPECT_FALSE(world.TakeLog("has no test suite"));
    Framework::Custom::HomeAdNetworks networks;
    networks.Enter();
    button.Click();
    EXPECT_TRUE(world.TakeLog("has no test suite"));
}

TEST(MediationTestSuiteButton, SaysWhereThereIsNoButton) {
    TestWorld world;
    world.Spawn<Framework::FrameworkTests::MediationTestSuiteButton>("first");
    world.Spawn<Framework::FrameworkTests::AdNetworkDebugButton>("second");
    world.StepFrames();
    for (int i = 0; i < 2; ++i) EXPECT_TRUE(world.TakeLog("no Button"));
}
