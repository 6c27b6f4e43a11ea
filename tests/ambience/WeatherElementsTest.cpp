#include "ambience/WeatherRoomElementSaver.h"
#include "ambience/WeatherRoomInAirElement.h"
#include "ambience/WeatherRoomOnGroundElement.h"
#include "ambience/WeatherThunderAndLightning.h"
#include "engine/content/GuidComponent.h"
#include "lighting/EnvironmentParticles.h"
#include "lighting/LitTown.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class WeatherElementsTest : public LitTown {
protected:
    WeatherElementsTest() {
        parent.SetActive(false);
        parent.AddComponent<GuidComponent>().guid = Guid::Of("weather");
        auto& inAir = parent.AddComponent<WeatherRoomInAirElement>();
        drift.SetDrawMode(SpriteDrawMode::Sliced);
        inAir.weatherElements = {{&drift, WeatherRoomElementBase::WeatherElementType::Rain, {0, 0}, {2, 2}}};
        auto& receiver = puddle.GetGameObject().AddComponent<FlatLightReceiver>();
        auto& onGround = parent.AddComponent<WeatherRoomOnGroundElement>();
        onGround.flatLightReceiver = &receiver;
        onGround.weatherElements.emplace_back().spriteRenderer = &puddle;
        onGround.weatherElements[0].weatherType = WeatherRoomElementBase::WeatherElementType::Rain;
        parent.SetActive(true);
    }
    WeatherRoomElementSaver& SpawnSaver(float progress = 0, WeatherState state = WeatherState::sunny) {
        GameObject& object = town.world.Spawn("saver");
        object.SetActive(false);
        auto& saver = object.AddComponent<WeatherRoomElementSaver>();
        saver.weatherElementsParent.Parse("weather");
        saver.rainProgressPercent = progress;
        saver.savedWeatherState = state;
        object.SetActive(true);
        town.world.StepFrames();
        return saver;
    }

    GameObject& parent = town.world.Spawn("decorations");
    SpriteRenderer& drift = town.world.Spawn<SpriteRenderer>("drift");
    SpriteRenderer& puddle = town.world.Spawn<SpriteRenderer>("puddle");
};

TEST_F(WeatherElementsTest, PuddlesGrowInTheRainAndDryAfterIt) {
    auto& saver = SpawnSaver();
    EXPECT_EQ(puddle.GetColor().a, 0);
    environment->ChangeWeather(WeatherState::rain);
    town.world.StepFrames(300);
    EXPECT_GT(puddle.GetColor().a, 0.1f);
    town.rooms->OnRoomBeforeSave(town.street);
    EXPECT_NEAR(saver.rainProgressPercent, 0.5f, 0.01f);
    environment->ChangeWeather(WeatherState::snow);
    town.world.StepFrames(100);
    EXPECT_EQ(puddle.GetColor().a, 0);
    EXPECT_FALSE(drift.IsEnabled());
}

TEST_F(WeatherElementsTest, ARoomComesBackWithItsPuddles) {
    environment->ChangeWeather(WeatherState::rain);
    SpawnSaver(0.5f, WeatherState::rain);
    EXPECT_NEAR(puddle.GetColor().a, 0.47f, 0.05f);
    EXPECT_NEAR(drift.GetSize().x, 1, 0.05f);
}

TEST_F(WeatherElementsTest, WhatWasThereIsGoneWhereTheWeatherHasChanged) {
    SpawnSaver(0.5f, WeatherState::rain);
    EXPECT_EQ(puddle.GetColor().a, 0);
    EXPECT_FALSE(drift.IsEnabled());
}

TEST_F(WeatherElementsTest, LightningComesWithTheRainOnly) {
    auto& flash = town.world.Spawn<SpriteRenderer>("flash");
    auto& storm = town.world.Spawn<WeatherThunderAndLightning>("storm");
    storm.lightningSprites = {&flash};
    storm.randomTimeUntilThunderHeavy = storm.randomTimeUntilThunderLight = {0.2f, 0.2f};
    storm.timeOfLightning = 0.1f;
    const auto countFlashes = [&] {
        int frames = 0;
        for (int i = 0; i < 40; ++i) {
            town.world.StepFrames();
            frames += flash.IsEnabled();
        }
        return frames;
    };
    environment->ChangeWeather(WeatherState::rain);
    EXPECT_GT(countFlashes(), 0);
    int flashes = 0;
    for (int i = 0; i < 40; ++i) {
        storm.StartLightning();
        town.world.StepFrames();
        flashes += flash.IsEnabled();
    }
    EXPECT_GT(flashes, 0) << "whoever asks for a storm again and again does not put it off";
    storm.randomTimeUntilThunderHeavy = storm.randomTimeUntilThunderLight = {1000, 1000};
    storm.SetRandomThundersInterval();
    countFlashes();  // it has thundered once more
    EXPECT_EQ(countFlashes(), 0);
    environment->ChangeWeather(WeatherState::sunny);
    EXPECT_EQ(countFlashes(), 0);
    // Scenes can make a flash of their own.
    FrameworkEventListener(&storm, "EnableLightningSprites").Invoke();
    EXPECT_TRUE(flash.IsEnabled());
    FrameworkEventListener(&storm, "DisableLightningSprites").Invoke();
    EXPECT_FALSE(flash.IsEnabled());
}

TEST_F(WeatherElementsTest, OneCloudCanBeAsWideAsTheRoom) {
    auto& rain = town.world.Spawn<ParticleSystem>("rain");
    rain.shape.scale = {1, 2, 3};
    town.street->LeftLimit = -10;
    town.street->RightLimit = 25;
    auto& cloud = rain.GetGameObject().AddComponent<EnvironmentParticles>();
    FrameworkEventListener(&cloud, "RecalculateXShapeScale").Invoke();
    EXPECT_EQ(rain.shape.scale, Vector3(35, 2, 3));
}
