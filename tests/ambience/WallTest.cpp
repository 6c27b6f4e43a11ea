#include "TestFolder.h"
#include "ambience/ColorChanging.h"
#include "ambience/DigitalClock.h"
#include "ambience/GraphicAnimation.h"
#include "ambience/HalcyraRippleEffect.h"
#include "ambience/MirrorHandler.h"
#include "ambience/ParticleSystemEmissionLerp.h"
#include "ambience/StaticCalendar.h"
#include "engine/device/DesktopDevice.h"
#include "framework/core/ComeToRest.h"
#include "touch/TouchFixture.h"

using namespace Framework::Core;
using namespace Framework::Custom;

/// What hangs on a wall and goes by the device.
class WallTest : public testing::Test {
protected:
    TestFolder folder;
    DesktopDevice device{folder.path};
    TestWorld world;
};

TEST_F(WallTest, TheClockShowsTheHourInTwoDigits) {
    auto& clock = world.Spawn<DigitalClock>("clock");
    clock.clockText = &world.Spawn<TextMesh>("time");
    device.time = DateTime(2026, 12, 22, 7, 5, 59, 3600);
    world.Run(1.2f);
    EXPECT_EQ(clock.clockText->GetText(), "07:05");
    device.time = DateTime(2026, 12, 22, 19, 30);
    world.Run(61);
    EXPECT_EQ(clock.clockText->GetText(), "19:30");
    clock.ShowHideTime();
    EXPECT_FALSE(clock.clockText->GetGameObject().IsActiveSelf());
}

TEST_F(WallTest, TheCalendarGoesOnByADayForEachDayOfPlay) {
    auto& calendar = world.Spawn<StaticCalendar>("calendar");
    calendar.numberCols = 5;
    calendar.numberLines = 7;
    calendar.distanceToMoveMarkOnX = 1;
    calendar.distanceToMoveMarkOnY = 2;
    calendar.mark = &world.Spawn("mark");
    const std::pair<int, Vector3> places[] = {{1, {0, 0, 0}},  {2, {1, 0, 0}},   {7, {6, 0, 0}},
                                              {8, {0, -2, 0}}, {35, {6, -8, 0}}, {36, {0, 0, 0}}};
    int day = 0;
    for (const auto& [visit, place] : places) {
        for (; day < visit; ++day) {
            device.time = DateTime(2026, 1, 1).AddSeconds(86400.0 * 3 * day);  // not every day
            calendar.UpdateMarkPosition();
            calendar.UpdateMarkPosition();
        }
        EXPECT_EQ(calendar.mark->GetTransform().GetLocalPosition(), place) << "visit " << visit;
    }
}

TEST_F(WallTest, OnlyALargeDeviceHasAMirrorImage) {
    for (const int megabytes : {599, 600}) {
        device.memoryMegabytes = megabytes;
        auto& mirror = world.Spawn<MirrorHandler>("mirror");
        mirror.reflection = &world.Spawn("reflection");
        mirror.dummyObject = &world.Spawn("shine");
        mirror.dummyObject->SetActive(false);
        world.StepFrames(2);
        EXPECT_EQ(bool(mirror.reflection), megabytes >= 600);
        EXPECT_EQ(mirror.dummyObject && mirror.dummyObject->IsActiveSelf(), megabytes < 600);
    }
}

TEST_F(WallTest, MoreAndMoreParticlesEndWithTheirEffect) {
    auto& entity = world.Spawn<ParticleSystemEntity>("effect");
    auto& lerp = entity.GetGameObject().AddComponent<ParticleSystemEmissionLerp>();
    lerp.particleEntity = &entity;
    lerp.endValue = 300;
    ParticleSystem& particles = entity.GetGeneratedParticleSystem();
    particles.rateOverTime = 50;
    auto& told = world.Spawn("told");
    lerp.onComplete.listeners = {{&told, "SetActive", {false}}};
    lerp.Execute();
    world.Run(1);
    EXPECT_GT(particles.rateOverTime.max, 60);
    EXPECT_TRUE(lerp.isOn && told.IsActiveSelf());
    world.Run(1.2f);
    EXPECT_FALSE(lerp.isOn || told.IsActiveSelf() || particles.IsEmitting());
    EXPECT_EQ(particles.rateOverTime.max, 200);
}

TEST_F(WallTest, PicturesThatPassByAreSavedWhereTheySetOut) {
    auto& sky = world.Spawn<GraphicAnimation>("sky");
    GraphicAnimation::LoopAnimation clouds;
    clouds.transformToMoveTo = &world.Spawn("end", {10, 2}).GetTransform();
    clouds.firstSprite = &world.Spawn("first", {5, 2}).GetTransform();
    clouds.secondSprite = &world.Spawn("second", {0, 2}).GetTransform();
    clouds.thirdSprite = &world.Spawn("third", {0, 2}).GetTransform();
    clouds.duration = 4;
    sky.loopAnimations = {clouds};
    const auto places = [&] {
        return Vector3(clouds.firstSprite->GetPosition().x, clouds.secondSprite->GetPosition().x,
                       clouds.thirdSprite->GetPosition().x);
    };
    const auto expect = [&](Vector3 wanted) {
        EXPECT_LT((places() - wanted).Length(), 0.5f) << places().x << " " << places().y << " " << places().z;
    };
    world.Run(3);
    expect({10, 7.5f, 2.5f});
    BringEverythingToRest();
    EXPECT_EQ(places(), Vector3(5, 0, 0));
    world.Run(5);  // the app was only put aside
    expect({10, 2.5f, 7.5f});
    sky.SetEnabled(false);
    const Vector3 still = places();
    world.Run(1);
    EXPECT_EQ(places(), still);
    sky.SetEnabled(true);
    world.Run(1);
    EXPECT_NE(places(), still);
}

/// What a tap changes.
class TappedColorsTest : public TouchFixture {
protected:
    template <class T>
    T& SpawnButton() {
        auto& button = world.Spawn<Clickable>("button");
        return button.GetGameObject().AddComponent<T>();
    }
    SpriteRenderer& SpawnPicture(Color color) {
        auto& picture = world.Spawn<SpriteRenderer>("picture");
        picture.SetColor(color);
        return picture;
    }
};

TEST_F(TappedColorsTest, EachTapShowsTheNextColor) {
    auto& lamp = SpawnButton<ColorChanging>();
    lamp.renderers = {&SpawnPicture(Color::white), {}};
    world.StepFrames();
    lamp.GetComponent<Clickable>()->SimulateTap();  // without any colours
    world.Run(0.3f);
    lamp.colors = {{1, 0, 0, 1}, {0, 1, 0, 1}, {0, 0, 1, 1}};
    for (const int shown : {1, 2, 0, 1}) {
        lamp.GetComponent<Clickable>()->SimulateTap();
        EXPECT_EQ(lamp.renderers[0]->GetColor(), lamp.colors[shown]);
        world.Run(0.3f);
    }
}

TEST_F(TappedColorsTest, AWaveLeavesThePondAsItWas) {
    auto& pond = SpawnButton<HalcyraRippleEffect>();
    std::vector<SpriteRenderer*> rings;
    for (HalcyraRippleEffect::Ring* ring : {&pond.middle, &pond.middleOuter1, &pond.middleOuter2, &pond.outterOutside1,
                                            &pond.outterOutside2, &pond.outterOutside3}) {
        rings.push_back(&SpawnPicture({0.1f * static_cast<float>(rings.size()), 0.5f, 1, 1}));
        auto& tint = rings.back()->GetGameObject().AddComponent<Framework::Actions::ActionSpriteTint>();
        tint.target = &rings.back()->GetTransform();
        *ring = {rings.back()};
    }
    const auto isAtRest = [&](size_t i) {
        return std::abs(rings[i]->GetColor().r - 0.1f * static_cast<float>(i)) < 0.01f;
    };
    const auto areAllAtRest = [&] {
        for (size_t i = 0; i < rings.size(); ++i)
            if (!isAtRest(i)) return false;
        return true;
    };
    world.StepFrames();
    const auto tap = [&] { pond.GetComponent<Clickable>()->SimulateTap(); };
    tap();
    world.Run(0.1f);
    EXPECT_TRUE(!isAtRest(0) && isAtRest(5));
    tap();  // while the first one is on its way
    world.Run(0.6f);
    EXPECT_FALSE(areAllAtRest());
    BringEverythingToRest();
    EXPECT_TRUE(areAllAtRest());
    world.Run(0.5f);
    EXPECT_TRUE(areAllAtRest());
    tap();
    world.Run(0.2f);
    tap();
    world.Run(3);
    EXPECT_TRUE(areAllAtRest());
}
