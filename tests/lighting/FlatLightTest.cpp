#include "ambience/FlatLightPSEntity.h"
#include "ambience/NightSound.h"
#include "engine/audio/AudioStream.h"
#include "engine/graphics/LineRenderer.h"
#include "engine/tween/TweenTrack.h"
#include "lighting/FlatLightAmbient.h"
#include "lighting/FlatLightLine.h"
#include "lighting/FlatLightPS.h"
#include "lighting/FlatLightReceiver.h"
#include "lighting/FlatLightRoomAmbientHandler.h"
#include "lighting/FlatLightRoomAmbientOverider.h"
#include "lighting/FlatLightStatic.h"
#include "lighting/LitTown.h"
#include "lighting/NightLight.h"

using namespace Framework::Core;

class FlatLightTest : public LitTown {
protected:
    FlatLightReceiver& SpawnLit(Vector2 place = {}, float selfLight = 0) {
        GameObject& thing = town.world.Spawn("lit", place);
        thing.SetActive(false);
        thing.AddComponent<SpriteRenderer>();
        auto& receiver = thing.AddComponent<FlatLightReceiver>();
        receiver.selfLight = selfLight;
        thing.SetActive(true);
        return receiver;
    }
    FlatLightSource& SpawnLamp(Vector2 place = {}) {
        auto& lamp = town.world.Spawn<FlatLightSource>("lamp", place);
        lamp.color = {1, 0, 0, 0};
        return lamp;
    }
    static Color Seen(const Component& thing) { return thing.GetComponent<SpriteRenderer>()->GetColor(); }
};

TEST_F(FlatLightTest, NightFallsWithinASecondAndOutlivesTheApp) {
    auto& thing = SpawnLit();
    auto& moon = SpawnLit({}, 1);
    EXPECT_EQ(Seen(thing), Color::white);
    environment->SwapDayTime();
    town.world.StepFrames(15);
    EXPECT_NEAR(Seen(thing).r, 0.6f, 0.03f);
    town.world.StepFrames(20);
    EXPECT_EQ(Seen(thing), Color(0.2f, 0.2f, 0.2f));
    EXPECT_EQ(Seen(moon), Color::white);
    EXPECT_EQ(Seen(SpawnLit()), Color(0.2f, 0.2f, 0.2f)) << "what comes at night is dark at once";

    town.saves->LoadCommon();
    EXPECT_FALSE(town.saves->commonJson.IsDayTime);
}

TEST_F(FlatLightTest, ARoomIsDarkFromItsFirstMomentAtNight) {
    // Another app of the group has made it night.
    town.saves->commonJson.IsDayTime = false;
    town.saves->SaveCommon();
    town.Enter(*town.pond);
    EXPECT_EQ(environment->flatLightManager.GetCurrentPercent(), 1);
}

TEST_F(FlatLightTest, LampsLightWhatIsInTheirReach) {
    MakeNight();
    auto& lamp = SpawnLamp();
    const auto weigh = [&](Vector2 place) { return lamp.GetWeight(place).value_or(-1); };
    EXPECT_FLOAT_EQ(weigh({1.5f, 0}), 0.5f);
    EXPECT_FLOAT_EQ(weigh({3, 0}), 0);
    EXPECT_EQ(weigh({3.01f, 0}), -1);
    lamp.fadeType = FlatLightSource::AreaFadeType::Squared;
    EXPECT_FLOAT_EQ(weigh({1.5f, 0}), 0.25f);

    lamp.type = FlatLightSource::LightType::SpotLight;
    lamp.angles = {-30, 30};  // across the right
    EXPECT_GT(weigh({1, 0.1f}), 0);
    EXPECT_GT(weigh({1, -0.1f}), 0);
    EXPECT_EQ(weigh({-1, 0}), -1);
    lamp.GetTransform().SetLocalScale({-1, 1, 1});
    EXPECT_GT(weigh({-1, 0}), 0);
    lamp.GetTransform().SetLocalScale({1, 1, 1});

    lamp.type = FlatLightSource::LightType::RectangleArea;
    lamp.fadeType = FlatLightSource::AreaFadeType::Simple;
    lamp.area = lamp.fadeArea = {2, 2};
    EXPECT_FLOAT_EQ(weigh({0.5f, 0.5f}), 1);
    EXPECT_FLOAT_EQ(weigh({1.5f, 0}), 0.5f);
    EXPECT_FLOAT_EQ(weigh({1.5f, 1.5f}), 0.25f);
    EXPECT_EQ(weigh({2.5f, 0}), -1);
}

TEST_F(FlatLightTest, ACarriedThingHasTheLightOfWhereItIs) {
    MakeNight();
    auto& lamp = SpawnLamp();
    auto& thing = SpawnLit({9, 0});
    thing.GetTransform().SetPosition({1.5f, 0, 0});
    town.world.StepFrames();
    EXPECT_EQ(Seen(thing), Color(0.7f, 0.2f, 0.2f));
    lamp.GetTransform().SetPosition({1.5f, 0, 0});
    town.world.StepFrames();
    EXPECT_EQ(Seen(thing), Color(1.2f, 0.2f, 0.2f));
    lamp.SetEnabled(false);
    town.world.StepFrames();
    EXPECT_EQ(Seen(thing), Color(0.2f, 0.2f, 0.2f));
    lamp.SetEnabled(true);
    Object::Destroy(&lamp.GetGameObject());
    town.world.StepFrames(2);
    EXPECT_EQ(Seen(thing), Color(0.2f, 0.2f, 0.2f));
}

TEST_F(FlatLightTest, AmbientsDarkenFirstAndThenLighten) {
    const auto add = [&](float amount) { town.world.Spawn<FlatLightAmbient>("ambient").amount = amount; };
    add(-0.5f);
    add(-0.8f);
    EXPECT_FLOAT_EQ(environment->flatLightManager.GetRealAmbientAmount(0), 1);
    add(0.4f);
    EXPECT_FLOAT_EQ(environment->flatLightManager.GetRealAmbientAmount(0), 0.6f);
}

TEST_F(FlatLightTest, RecolouredPicturesStayLit) {
    MakeNight();
    auto& thing = SpawnLit();
    auto& renderer = *thing.GetComponent<SpriteRenderer>();
    SetDayColor(renderer, {1, 0.5f, 0, 1});
    EXPECT_EQ(Seen(thing), Color(0.2f, 0.1f, 0, 1));
    TweenDayAlpha(renderer, 0.5f, 0.2f);
    town.world.StepFrames(10);
    EXPECT_EQ(Seen(thing), Color(0.2f, 0.1f, 0, 0.5f));

    // A tween that knows nothing of light.
    const auto tween =
        TweenValue(renderer, &SpriteRenderer::GetColor, &SpriteRenderer::SetColor, Color(0, 0, 1, 1), 0.2f);
    FlatLightTweenUpdate(tween, renderer);
    town.world.StepFrames(10);
    EXPECT_EQ(thing.GetOriginalColor(&renderer), Color(0, 0, 1, 1));
    EXPECT_EQ(Seen(thing), Color(0, 0, 0.2f, 1));
}

TEST_F(FlatLightTest, WhatComesInTheDarkIsDarkAtOnce) {
    MakeNight();
    auto& room = SpawnLit();
    auto& picture = town.world.Spawn<SpriteRenderer>("photograph");
    room.AddTarget(&picture, Color::white);
    EXPECT_EQ(picture.GetColor(), Color(0.2f, 0.2f, 0.2f));
    auto& line = town.world.Spawn<LineRenderer>("washing line");
    town.world.Spawn<FlatLightLine>("lines").InitOne(line);
    EXPECT_EQ(*line.GetPropertyBlock().colors.Find("_Color"), Color(0.2f, 0.2f, 0.2f));

    environment->SetActiveFlatLight(false);
    auto& late = SpawnLit();
    EXPECT_EQ(Seen(late), Color::white);
    environment->SetActiveFlatLight(true);
    EXPECT_EQ(Seen(late), Color(0.2f, 0.2f, 0.2f));
}

TEST_F(FlatLightTest, PicturesBelongToTheNearestReceiver) {
    auto& outer = SpawnLit();
    auto& inner = SpawnLit();
    inner.GetTransform().SetParent(&outer.GetTransform());
    auto& all = outer;
    EXPECT_EQ(all.renderers.size(), 1u);

    std::vector<Ref<SpriteRenderer>> more;
    for (int i = 0; i < 5; ++i) more.push_back(&town.world.Spawn<SpriteRenderer>());
    EXPECT_EQ(all.AddTargets(more, std::vector<Color>(5)), (std::vector{1, 2, 3, 4, 5}));
    all.RemoveTargets(std::vector{4, 1});
    EXPECT_EQ(all.renderers.size(), 4u);
    EXPECT_EQ(all.renderers[1], more[1]);
    EXPECT_EQ(all.renderers[3], more[4]);
    all.RemoveTargets(std::vector{9});
    EXPECT_TRUE(town.world.TakeLog("non-existant index of 9"));
}

TEST_F(FlatLightTest, ParticlesTakeTheLightThroughTheirMaterial) {
    MakeNight();
    SpawnLamp({1.5f, 0});
    GameObject& thing = town.world.Spawn("steam");
    thing.SetActive(false);
    auto& steam = thing.AddComponent<ParticleSystem>();
    thing.AddComponent<FlatLightPS>().receiveSources = 0.5f;
    // Also those that a gadget makes only now.
    GameObject& pot = GameObject::Create("pot", &thing.GetTransform());
    auto& smoke = pot.AddComponent<Framework::Custom::ParticleSystemEntity>();
    pot.AddComponent<Framework::Custom::FlatLightPSEntity>().receiveSources = 0.5f;
    thing.SetActive(true);
    town.world.StepFrames();
    for (const ParticleSystem* system : {&steam, &smoke.GetGeneratedParticleSystem()})
        EXPECT_EQ(*system->GetPropertyBlock().colors.Find("_Color"), Color(0.45f, 0.2f, 0.2f, 1));
}

TEST_F(FlatLightTest, ADoorShowsTheLightOfTheRoomBehindIt) {
    MakeNight();
    town.Enter(*town.kitchen);
    auto& door = town.world.Spawn<FlatLightRoomAmbientOverider>("door");
    door.room = town.street;
    door.OnCreate();
    EXPECT_EQ(door.GetAmbientValue(), 1);
    door.room = town.pond;
    EXPECT_EQ(door.GetAmbientValue(), 0);
}

TEST_F(FlatLightTest, AViewIsAsBrightAsTheRoomThatItShows) {
    MakeNight();
    town.Enter(*town.kitchen);
    FlatLightReceiver& view = SpawnLit();
    auto& handler = view.GetGameObject().AddComponent<FlatLightRoomAmbientHandler>();
    handler.flatLightReceivers = {&view};
    for (const auto& [room, light] : {std::pair(town.street, 0), std::pair(town.pond, 1)}) {
        handler.room = room;
        handler.OnCreate();
        FindManager<RoomManager>()->OnRoomLoaded(town.kitchen);
        EXPECT_EQ(view.selfLight, light);
    }
}

TEST_F(FlatLightTest, TheMoonComesOutAtNight) {
    auto& moon = town.world.Spawn<SpriteRenderer>("moon");
    moon.GetGameObject().AddComponent<NightLight>();
    EXPECT_EQ(moon.GetColor().a, 0);
    MakeNight();
    EXPECT_EQ(moon.GetColor(), Color::white);
}

TEST_F(FlatLightTest, CricketsAreHeardAtNight) {
    GameObject& crickets = town.world.Spawn("crickets");
    crickets.SetActive(false);
    auto& source = crickets.AddComponent<AudioSource>();
    source.SetClip(&AudioClip::Create("crickets", 1, 1000, std::vector<float>(9000)));
    source.SetLoop(true);
    crickets.AddComponent<Framework::Custom::NightSound>();
    crickets.SetActive(true);
    town.world.StepFrames(2);
    EXPECT_FALSE(source.IsPlaying());
    MakeNight();
    EXPECT_TRUE(source.IsPlaying());
    EXPECT_EQ(source.GetVolume(), 1);
    environment->SwapDayTime();
    town.world.StepFrames(40);
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(FlatLightTest, MusicOfARoomMakesWayForARecord) {
    const auto spawn = [&](const char* name) -> AudioSource& {
        AudioClip& tune = AudioClip::Create(name, {2, 1000, 9000}, [] { return AudioClip::Samples(18000); });
        tune.SetStream([] { return nullptr; });
        auto& source = town.world.Spawn<AudioSource>(name);
        source.SetClip(&tune);
        source.SetLoop(true);
        return source;
    };
    AudioSource &music = spawn("music"), &record = spawn("record");
    auto& room = music.GetGameObject().AddComponent<Framework::Custom::NightSound>();
    room.makesWay = true;
    room.day = {1, 1, 1};
    room.Refresh();
    town.world.StepFrames(5);
    EXPECT_GT(music.GetVolume(), 0);
    EXPECT_LT(music.GetVolume(), 0.5f) << "it comes softly";
    town.world.StepFrames(40);
    EXPECT_EQ(music.GetVolume(), 1);
    record.Play();
    town.world.StepFrames(40);
    EXPECT_EQ(music.GetVolume(), 0);
    EXPECT_EQ(record.GetVolume(), 1);
    record.Stop();
    town.world.StepFrames(40);
    EXPECT_EQ(music.GetVolume(), 1);
}
