#include "online/games/AppNavigationController.h"

#include "phone/PhoneFixture.h"
#include "touch/Draggable.h"

using namespace Framework::Core;
using App::AppNavigationController;
using App::AppNavigator;

static constexpr const char* kFarm = "karrow.farm";

/// The street's signpost.
class AppNavigationTest : public PhoneFixture {
protected:
    void Install(const std::string& app) {
        device->platform = Platform::Android;
        device->installedPackages.insert(app);
    }
    AppNavigationController& GetArm(const std::string& name) {
        return *Find(name)->GetComponent<AppNavigationController>();
    }
    /// The name of the one exit that is seen.
    std::string GetExit(const std::string& arm) {
        std::string seen;
        for (const Transform* exit : GetArm(arm).GetTransform().GetChildren())
            if (exit->GetGameObject().IsActiveSelf()) seen += exit->GetName();
        return seen;
    }
    /// A door of the farm's arm that leads into the kitchen there, with an apple in the child's hand.
    AppNavigator& OpenWithApple() {
        AppNavigationController& arm = GetArm("farm sign");
        arm.ActivateAppNavigator();
        arm.appNavigator->goToRoomName = "Kitchen";
        world->StepFrames();
        _apple = world->scenes.FindObject("croissant")->GetComponent<Draggable>();
        auto& fingers = *FindManager<InputManager>();
        fingers.AddExplicitInput(_apple.Get(), _apple->GetTransform().GetPosition(), 7, 0);
        arm.appNavigator->Navigate();
        world->StepFrames(5);
        return *arm.appNavigator;
    }
    std::string GetWantedRoom() { return FindManager<SaveManager>()->GetGoToRoomNameJSON(); }

    Ref<Draggable> _apple;
};

TEST_F(AppNavigationTest, AnArmShowsWhatItsAppIs) {
    EXPECT_EQ(GetExit("playroom sign"), "to the square") << "published or not";
    EXPECT_EQ(GetExit("hearthstead sign"), "to the store");
    EXPECT_EQ(GetExit("farm sign"), "soon");
    Install(kFarm);
    GetArm("farm sign").RefreshItems();
    EXPECT_EQ(GetExit("farm sign"), "to the app") << "though it isn't published";

    AppNavigationController& arm = GetArm("hearthstead sign");
    int told = 0;
    arm.OnStoreNavigatorActivate.Add(&arm, [&] { ++told; });
    arm.ActivateComingSoon();
    arm.appNavigator = nullptr;
    arm.RefreshItems();
    EXPECT_EQ(GetExit("hearthstead sign") + std::to_string(told), "soon0") << "the way to the store lacks its door";
}

TEST_F(AppNavigationTest, WhatTheChildHoldsGoesAhead) {
    Install(kFarm);
    OpenWithApple();
    EXPECT_EQ(device->launches, std::vector<std::string>{kFarm});
    EXPECT_EQ(GetWantedRoom(), "Kitchen");
    EXPECT_FALSE(_apple) << "it lies in the kitchen now";
}

TEST_F(AppNavigationTest, WithoutTheAppEverythingStays) {
    OpenWithApple();
    EXPECT_TRUE(world->TakeLog("AppNavigator## Can not open app karrow.farm"));
    EXPECT_TRUE(device->launches.empty());
    EXPECT_EQ(GetWantedRoom(), "");
    ASSERT_TRUE(_apple);
    EXPECT_FALSE(_apple->IsInHand());
}
