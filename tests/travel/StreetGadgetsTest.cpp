#include "engine/graphics/SpriteRenderer.h"
#include "phone/PhoneFixture.h"
#include "travel/StreetFirstStart.h"
#include "travel/StreetTrafficLight.h"
#include "travel/StreetViewController.h"
#include "travel/StreetWindowCleanerElevator.h"

using namespace Framework::Core;
using namespace Framework::Custom;

/// What stands in the street and on the square of the real town.
class StreetGadgetsTest : public PhoneFixture {
protected:
    /// The lamps that are lit, and a "b" while the button answers.
    std::string GetLight() {
        const auto& light = *Find<StreetTrafficLight>();
        std::string lit;
        for (size_t i = 0; i < light.lights.size(); ++i)
            if (light.lights[i]->IsActiveSelf()) lit += std::to_string(i);
        return light.crosswalkClickable->clickableCollider->IsEnabled() ? lit + "b" : lit;
    }
    bool HasFlags(const std::string& place) {
        return Find(place)->GetTransform().GetChild(0)->GetGameObject().IsActiveSelf();
    }
};

TEST_F(StreetGadgetsTest, TheButtonStopsTheCarsForAWhile) {
    EXPECT_EQ(GetLight(), "0b");
    Find<StreetTrafficLight>()->crosswalkClickable->SimulateTap();
    const std::pair<float, const char*> moments[] = {{0.2f, ""}, {0.5f, "0"}, {0.5f, ""},  {0.5f, "0"},
                                                     {1, "1"},   {0.5f, ""},  {0.5f, "2"}, {4.7f, "2"},
                                                     {0.3f, ""}, {2.4f, "1"}, {1.5f, "0b"}};
    float now = 0;
    for (const auto& [seconds, light] : moments) {
        world->Run(seconds);
        now += seconds;
        EXPECT_EQ(GetLight(), light) << "after " << now << " s";
    }
}

TEST_F(StreetGadgetsTest, AStreetThatWasLeftAtRedIsFoundAtGreen) {
    Find<StreetTrafficLight>()->crosswalkClickable->SimulateTap();
    world->Run(5);
    ASSERT_EQ(GetLight(), "2");
    GoTo("Kitchen");
    GoTo("Entrance");
    EXPECT_EQ(GetLight(), "0b");
}

TEST_F(StreetGadgetsTest, TheCleanersLiftGoesStopByStop) {
    GoTo("Square");
    auto* lift = Find<StreetWindowCleanerElevator>();
    const auto getHeight = [&] { return lift->verticalTarget->GetPosition().y; };
    const auto getRopesEnd = [&] {
        auto* rope = lift->ropeToScale->GetComponentInChildren<SpriteRenderer>();
        return rope->GetBounds().Min().y;
    };
    const float highest = lift->verticalGlobalLimit.y, lowest = lift->verticalGlobalLimit.x;
    EXPECT_NEAR(getHeight(), highest, 1e-3f);
    for (const int stop : {1, 2, 1, 0, 1, 2}) {
        lift->leverClickable->SimulateTap();
        world->Run(1.1f);
        EXPECT_EQ(lift->currentStateIndex, stop);
        EXPECT_NEAR(getHeight(), highest + (lowest - highest) / 2 * float(stop), 1e-3f);
        EXPECT_NEAR(getRopesEnd(), getHeight(), 0.02f);
        EXPECT_NEAR(std::remainder(lift->leverToRotate->GetEulerAngles().z, 360), -45 + 45 * stop, 0.1f);
    }
    // Left on its way, it is where it was going.
    lift->leverClickable->SimulateTap();
    world->Run(0.3f);
    GoTo("Kitchen");
    GoTo("Square");
    lift = Find<StreetWindowCleanerElevator>();
    EXPECT_NEAR(getHeight(), (highest + lowest) / 2, 1e-3f);
    EXPECT_NEAR(getRopesEnd(), getHeight(), 0.02f);
}

TEST_F(StreetGadgetsTest, EachAppIsGreetedOnce) {
    EXPECT_TRUE(HasFlags("for the playroom"));
    EXPECT_FALSE(HasFlags("for the farm"));
    Find("for the playroom")->GetTransform().GetChild(0)->GetGameObject().SetActive(false);
    GoTo("Kitchen");
    device->package.identifier = "karrow.farm";
    GoTo("Entrance");
    EXPECT_FALSE(HasFlags("for the playroom"));
    EXPECT_TRUE(HasFlags("for the farm"));
    device->package.identifier = "karrow.playroom";
}

TEST_F(StreetGadgetsTest, BuildersSeeTheStreetOfEachApp) {
    auto& view = world->Spawn("view").AddComponent<StreetViewController>();
    GameObject &barn = world->Spawn("barn"), &shop = world->Spawn("shop"), &end = world->Spawn("end", {1, 2});
    auto& room = DataAsset::Make<Room>("long street");
    view.streetViewRoom = &room;
    view.rightEffector = &end.GetTransform();
    view.streetVersions = {{"town", {-5, 5}, 0.25f, {&barn}}, {"farm", {-5, 20}, 0.75f, {&shop}}};
    for (const int shown : {0, 1}) {
        view.currentIndex = shown;
        view.currentVersion = view.streetVersions[size_t(shown)];
        view.UpdateStreet();
        EXPECT_TRUE(world->TakeLog("press the button again")) << "the room isn't loaded";
        EXPECT_EQ(barn.IsActiveSelf(), shown == 1);
        EXPECT_EQ(shop.IsActiveSelf(), shown == 0);
        EXPECT_EQ(room.RightLimit, shown ? 20 : 5);
        EXPECT_EQ(Vector2(end.GetTransform().GetPosition()), Vector2(room.RightLimit, 2));
        EXPECT_EQ(room.CameraPositionInRoom, shown ? 0.75f : 0.25f);
    }
}
