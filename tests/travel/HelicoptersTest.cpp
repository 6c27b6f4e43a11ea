#include "engine/device/Preferences.h"
#include "lighting/FlatLightStatic.h"
#include "travel/HelipadPanel.h"
#include "travel/PimpMyHelicopter.h"
#include "travel/RideFixture.h"
#include "travel/SimpleHelicopterControl.h"

using namespace Framework::Core;
using namespace Framework::Custom;

/// On the roof of the real town.
class HelicoptersTest : public RideFixture {
protected:
    HelipadPanel& Panel() { return *world->scenes.FindFirst<HelipadPanel>(); }
    bool IsOnPad() {
        return Distance(Vector2(Panel().bigHelicopter->GetLocalPosition()), Vector2(2.23f, 3.52f)) < 0.01f &&
               Panel().smallHelicopter->IsActiveSelf() && Panel().startHelicopterLever->IsEnabled() &&
               Panel().bigHelicopter->FindChild("shadow")->GetGameObject().IsActiveSelf() &&
               Panel().bladesButton->IsEnabled() && !Panel().changeToGolfLever->IsEnabled();
    }
    Color ColorOf(const std::string& part) {
        return FlatLight::GetDayColor(*Panel().bigHelicopter->FindChild(part)->GetComponent<SpriteRenderer>());
    }
    void ChooseColor(int steps) {
        Tap("colours");
        for (int i = 0; i < std::abs(steps); ++i) Tap(steps > 0 ? "after" : "before");
        Tap("apply");
        Tap("colours");
        world->Run(1);
    }
};

TEST_F(HelicoptersTest, TheBigOneFliesRoundsAndLandsWithItsPilot) {
    Open("Helipad");
    Put("yuki", "pilot's seat");
    ASSERT_TRUE(IsOnPad());
    Tap("start lever");
    world->Run(1);
    EXPECT_FALSE(Panel().smallHelicopter->IsActiveSelf());
    EXPECT_FALSE(Panel().customizationButtons[0]->IsEnabled());
    world->Run(4);
    EXPECT_TRUE(Panel().changeToGolfLever->IsEnabled());
    Tap("landing lever");
    world->Run(4);
    EXPECT_FALSE(IsOnPad()) << "it ends its round first";
    world->Run(15);
    EXPECT_TRUE(IsOnPad());
    EXPECT_EQ(WhereIs("yuki"), "pilot's seat");
    // By itself it comes back later.
    Tap("start lever");
    world->Run(12);
    PutAsideForAMoment();
    EXPECT_FALSE(IsOnPad());
    world->Run(25);
    EXPECT_TRUE(IsOnPad());
}

TEST_F(HelicoptersTest, LeftInTheClimbItStandsOnItsPadAndFliesAgain) {
    for (const float moment : {1.5f, 10.f}) {  // in the climb, and on a round
        Open("Helipad");
        Tap("start lever");
        world->Run(moment);
        device->SendPause(true);
        Open("Helipad");
        EXPECT_TRUE(IsOnPad());
        world->Run(8);
        EXPECT_TRUE(IsOnPad()) << "it goes on by itself";
        Tap("start lever");
        world->Run(2);
        EXPECT_FALSE(IsOnPad());
        GoTo("Square");
        GoTo("Helipad");
        EXPECT_TRUE(IsOnPad());
    }
}

TEST_F(HelicoptersTest, ColoursGoRoundAndOutliveTheApp) {
    Open("Helipad");
    const auto& colors = world->scenes.FindFirst<PimpMyHelicopter>()->helicopterColors;
    EXPECT_EQ(ColorOf("tail"), colors[0]);
    ChooseColor(-1);
    EXPECT_EQ(ColorOf("tail"), colors.back());
    EXPECT_EQ(ColorOf("front/body"), colors.back());
    ChooseColor(1);
    EXPECT_EQ(ColorOf("tail"), colors[0]);
    ChooseColor(2);
    // What was only looked at is there the next time.
    Tap("stickers");
    Tap("after");
    EXPECT_EQ(
        Panel().bigHelicopter->FindChild("door/closed/sticker")->GetComponent<SpriteRenderer>()->GetSprite()->GetName(),
        "sticker-sun-star");
    device->SendPause(true);
    Open("Helipad");
    world->Run(1);
    EXPECT_EQ(ColorOf("tail"), world->scenes.FindFirst<PimpMyHelicopter>()->helicopterColors[2]);
    EXPECT_EQ(
        Panel().bigHelicopter->FindChild("door/closed/sticker")->GetComponent<SpriteRenderer>()->GetSprite()->GetName(),
        "sticker-pink-heart");

    // An app that has more colours was here.
    device->SendPause(true);
    for (const int32_t index : {99, -1}) {
        Open("Square");
        device->GetPreferences().SetInt("HelicopterPimpColor", index);
        device->GetPreferences().SetInt("HelicopterPimpSticker", index);
        GoTo("Helipad");
        world->Run(1);
        EXPECT_EQ(ColorOf("tail"), world->scenes.FindFirst<PimpMyHelicopter>()->helicopterColors[0]);
    }
}

TEST_F(HelicoptersTest, TheSmallOneThatIsCalledBackInTheClimbLandsAtOnce) {
    Open("Helipad");
    auto& control = *world->scenes.FindFirst<SimpleHelicopterControl>();
    const auto height = [&] { return control.helicopter->GetLocalPosition().y; };
    Tap("small-helicopter/up");
    world->Run(2);
    EXPECT_GT(height(), 0.5f);
    EXPECT_TRUE(control.helicopterAudioSource->IsPlaying());
    Tap("small-helicopter/down");
    world->Run(1);
    EXPECT_GT(height(), 3) << "up first";
    world->Run(3.2f);
    EXPECT_NEAR(height(), 0, 0.01f);
    EXPECT_FALSE(control.helicopterAudioSource->IsPlaying());
    // It flies on as long as nobody calls it, and is back at the next visit.
    Tap("small-helicopter/up");
    world->Run(20);
    device->SendPause(true);
    Open("Helipad");
    EXPECT_NEAR(world->scenes.FindFirst<SimpleHelicopterControl>()->helicopter->GetLocalPosition().y, 0, 0.01f);
    EXPECT_TRUE(
        world->scenes.FindObject("small-helicopter")->GetTransform().FindChild("up")->GetGameObject().IsActiveSelf());
}

TEST(HelicopterStickers, StayWhereTheyWereMovedTo) {
    TestWorld world;
    HelicopterStickers stickers;
    stickers.body = &world.Spawn<SpriteRenderer>("body", {1, 2});
    stickers.frontDoorOpen = &world.Spawn<SpriteRenderer>("door", {3, 4});
    stickers.SetPositions();
    for (const auto& picture : {stickers.body, stickers.frontDoorOpen}) picture->GetTransform().SetLocalPosition({});
    stickers.SetSprites();
    EXPECT_EQ(stickers.body->GetTransform().GetLocalPosition(), Vector3(1, 2));
    EXPECT_EQ(stickers.frontDoorOpen->GetTransform().GetLocalPosition(), Vector3(3, 4));
}
