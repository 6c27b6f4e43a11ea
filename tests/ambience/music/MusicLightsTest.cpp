#include <thread>

#include "ambience/music/Kr21LightsController.h"
#include "ambience/music/LightsAnimation.h"
#include "ambience/music/LightsSincronizedWithMusic.h"
#include "ambience/music/Lightswitch.h"
#include "ambience/music/MusicChangesSpritesColor.h"
#include "engine/content/GuidComponent.h"
#include "engine/core/Copy.h"
#include "framework/sound/SoundManager.h"
#include "lighting/LitTown.h"
#include "rules/actions/ActionGameObjectActivator.h"
#include "touch/TouchFixture.h"

using namespace Framework::Core;
using namespace Framework::Custom;
using namespace Framework::Actions;

/// Each value lasts for a block of measuring.
static AudioClip& MakeMusic(const std::string& name, const std::vector<float>& blocks) {
    std::vector<float> samples;
    for (const float block : blocks)
        samples.insert(samples.end(), LoudnessAudioControlBase::CONST_sampleDataLength, block);
    return AudioClip::Create(name, 1, LoudnessAudioControlBase::CONST_sampleDataLength, samples);
}

class MusicLightsTest : public TouchFixture {
protected:
    MusicLightsTest() { AddManager<SoundManager>(); }
    Clickable& MakeButton(GameObject& object) {
        auto& button = object.AddComponent<Clickable>();
        button.inputCoolDown = 0;
        return button;
    }
    std::vector<Ref<SpriteRenderer>> MakeLights(int count) {
        std::vector<Ref<SpriteRenderer>> lights;
        for (int i = 0; i < count; ++i) lights.push_back(&world.Spawn<SpriteRenderer>("light"));
        return lights;
    }
};

TEST_F(MusicLightsTest, MusicIsSortedIntoBandsBetweenItsQuietestAndLoudestMoments) {
    auto& player = world.Spawn<MusicChangesSpritesColor>("player");
    player.loudnessIntervals.resize(3);
    player.SetAudioClip(&MakeMusic("music", {0.1f, 0.25f, 0.4f}));
    std::string told;
    player.OnLoudnessReachedInterval.Add(&player, [&](int band) { told += std::to_string(band); });
    player.OnSilentSound.Add(&player, [&] { told += "-"; });
    const struct {
        float loudness;
        const char* told;
    } cases[] = {{0.25f, "1"}, {0.11f, "0"}, {0.39f, "2"}, {0.0009f, "-"}, {0.5f, ""}, {0.05f, ""}};
    for (const auto& [loudness, expected] : cases) {
        told.clear();
        player.SortLoudnessToInterval(loudness);
        EXPECT_EQ(told, expected) << loudness;
    }
    told.clear();
    player.SortLoudnessToInterval(player.loudnessIntervals[1].intervalLimit.x);
    EXPECT_EQ(told, "");
}

TEST_F(MusicLightsTest, LightsTakeTheColourOfTheBandAndThoseInBetweenAnotherOne) {
    auto& player = world.Spawn<MusicChangesSpritesColor>("player");
    player.loudnessIntervals.resize(4);
    player.SetAudioClip(&MakeMusic("music", {0.1f, 0.5f}));
    player.lightSpritesArray = MakeLights(4);
    const Color colors[] = {{1, 0, 0, 1}, {0, 1, 0, 1}, {0, 0, 1, 1}, {1, 1, 0, 1}};
    player.SortLoudnessToInterval(0.45f);  // nothing to choose from
    player.colorsArray.assign(std::begin(colors), std::end(colors));
    player.renderersToSkip = 1;
    player.skippedRenderersColorOffset = 2;
    player.SortLoudnessToInterval(0.45f);
    for (int i = 0; i < 4; ++i) EXPECT_EQ(player.lightSpritesArray[i]->GetColor(), colors[i % 2 ? 1 : 3]) << i;
    player.silentSoundColor = Color::black;
    player.SortLoudnessToInterval(0);
    EXPECT_EQ(player.lightSpritesArray[2]->GetColor(), Color::black);
}

TEST_F(MusicLightsTest, LightsRestWhileMusicIsReadAndThenFollowItsLoudAndQuietPlaces) {
    constexpr int kSecond = 10 * LoudnessAudioControlBase::CONST_sampleDataLength;
    std::atomic<bool> mayBeRead = false;
    AudioClip& music = AudioClip::Create("music", {1, kSecond, 6 * kSecond}, [&] {
        mayBeRead.wait(false);
        AudioClip::Samples samples;
        for (const int16_t height : {19000, 3000, 19000, 0, 3000, 20000})
            samples.insert(samples.end(), kSecond, height);
        return samples;
    });
    const Color unlit = Color::white, silent = Color::black, quiet = {0, 0, 1, 1}, loud = {1, 0, 0, 1};
    auto& player = world.Spawn<MusicChangesSpritesColor>("player");
    player.audioClip = &music;
    player.loudnessIntervals.resize(2);
    player.lightSpritesArray = MakeLights(1);
    player.colorsArray = {quiet, loud};
    player.silentSoundColor = silent;
    world.StepFrames(2);
    player.StartSound();
    world.Run(0.5f);
    EXPECT_EQ(player.lightSpritesArray[0]->GetColor(), unlit);
    mayBeRead = true;
    mayBeRead.notify_all();
    while (!music.GetLoudness()) std::this_thread::yield();
    for (const Color color : {quiet, loud, silent, quiet}) {
        world.Run(1);
        EXPECT_EQ(player.lightSpritesArray[0]->GetColor(), color) << world.clock.now;
    }
}

TEST_F(MusicLightsTest, MusicThatIsOverTellsSo) {
    auto& player = world.Spawn<LoudnessAudioControlBase>("player");
    player.loudnessIntervals.resize(2);
    player.audioClip = &MakeMusic("music", {0.1f, 0.5f, 0.5f});
    int stopped = 0, bands = 0;
    player.OnSoundStop.Add(&player, [&] { ++stopped; });
    player.OnLoudnessReachedInterval.Add(&player, [&](int) { ++bands; });
    world.StepFrames(2);
    player.StartSound();
    world.Run(2.8f);
    EXPECT_TRUE(player.isOn);
    EXPECT_EQ(stopped, 0);
    world.Run(0.4f);
    EXPECT_FALSE(player.isOn);
    EXPECT_EQ(stopped, 1);
    world.Run(1);
    EXPECT_EQ(stopped, 1);
}

TEST_F(MusicLightsTest, ThreeTapsPlayThreeTunesAndTheFourthOneEndsThem) {
    GameObject& object = world.Spawn("box");
    auto& box = object.AddComponent<LightsSincronizedWithMusic>();
    box.musicClickable = &MakeButton(object);
    box.source = &object.AddComponent<AudioSource>();
    box.lights = MakeLights(2);
    box.colors = {Color::white, Color::black, Color::white, Color::white, Color::white, Color::white, Color::white};
    box.waitTime = 0.1f;
    box.speedMultiplyer = 10;
    for (const char* name : {"0", "1", "2"}) box.musics.push_back(&MakeMusic(name, std::vector<float>(9, 0.45f)));
    world.StepFrames();
    std::string played;
    for (int tap = 0; tap < 5; ++tap) {
        box.musicClickable->SimulateTap();
        const Ref<AudioClip> clip = box.source->GetClip();
        played += clip ? clip->GetName() : "-";
        EXPECT_EQ(box.lights[0]->GetGameObject().IsActiveSelf(), static_cast<bool>(clip)) << tap;
        world.StepFrames();
    }
    EXPECT_EQ(played, "120-1");
    // 4.5 places: the second colour, and the one behind it for every other light.
    world.Run(0.5f);
    EXPECT_EQ(box.lights[0]->GetColor(), Color::black);
    EXPECT_EQ(box.lights[1]->GetColor(), Color::white);
    // Others begin to play: it is dark, and the next tap switches it on.
    box.SwitchOff();
    EXPECT_FALSE(box.source->GetClip() || box.lights[0]->GetGameObject().IsActiveSelf());
    box.musicClickable->SimulateTap();
    EXPECT_TRUE(box.source->GetClip() && box.lights[0]->GetGameObject().IsActiveSelf());
}

TEST_F(MusicLightsTest, TapsLeadThroughTheShowsOfAStringOfLights) {
    const struct {
        bool disableOnTap, isOn;
        int first;
        std::vector<int> shows;
    } cases[] = {{false, false, 0, {1, 2, 3, 4, 0}}, {true, true, 2, {2, 3, -1, 0}}};
    for (const auto& [disableOnTap, isOn, first, shows] : cases) {
        GameObject& object = world.Spawn("string");
        Clickable& button = MakeButton(object);
        auto& string = object.AddComponent<LightsAnimation>();
        string.disableOnTap = disableOnTap;
        string.isOn = isOn;
        string.currentAnimation = first;
        string.animation1Delay = 0.1f;
        for (int i = 0; i < 3; ++i) string.lightsList.push_back(&world.Spawn("light"));
        world.StepFrames();
        for (const int show : shows) {
            button.SimulateTap();
            EXPECT_EQ(string.currentAnimation, show);
            int lit = 0;
            for (const auto& light : string.lightsList) lit += light->IsActiveSelf();
            const int expected[] = {0, 1, 2, 1, 3, 0};  // from -1 on
            EXPECT_EQ(lit, string.isOn ? expected[show + 1] : 0) << show;
            world.StepFrames();
        }
    }
}

TEST_F(MusicLightsTest, AShowIsSavedWithAllLightsOn) {
    GameObject& object = world.Spawn("string");
    auto& string = object.AddComponent<LightsAnimation>();
    for (int i = 0; i < 3; ++i) string.lightsList.push_back(&world.Spawn("light"));
    const auto countLit = [&] {
        return std::ranges::count_if(string.lightsList, [](auto& l) { return l->IsActiveSelf(); });
    };
    string.ResetAnimation();
    BringEverythingToRest();
    EXPECT_EQ(countLit(), 0);
    string.StartLightAnimation2();
    EXPECT_EQ(countLit(), 2);
    BringEverythingToRest();
    EXPECT_EQ(countLit(), 3);
    world.Run(1.1f);
    EXPECT_LT(countLit(), 3) << "where the app was only put aside, it goes on";
}

class LampSwitchTest : public LitTown {
protected:
    ActionGameObjectActivator& SpawnLamp(const char* id) {
        GameObject& object = town.world.Spawn(id);
        object.SetActive(false);
        object.AddComponent<GuidComponent>().guid = Guid::Of(id);
        auto& lamp = object.AddComponent<ActionGameObjectActivator>();
        lamp.target = &town.world.Spawn("shade").GetTransform();
        object.SetActive(true);
        return lamp;
    }
};

TEST_F(LampSwitchTest, LampsFollowTheSwitchAtFirstAndThenComeBackAsTheyWere) {
    ActionGameObjectActivator &shining = SpawnLamp("shining"), &dark = SpawnLamp("dark");
    GameObject& object = town.world.Spawn("switch");
    object.SetActive(false);
    auto& lampSwitch = object.AddComponent<Lightswitch>();
    for (const char* id : {"shining", "dark", "nowhere"}) {
        auto& reference = object.AddComponent<DynamicGetReference>();
        reference.crossSceneReference.Parse(id);
        lampSwitch.lights.push_back(
            {Lightswitch::LightType::GameObjectActivator, false, &reference, id == std::string("shining")});
    }
    lampSwitch.isOn = true;
    object.SetActive(true);
    town.world.StepFrames();
    EXPECT_TRUE(town.world.TakeLog("ERROR the 2nd light reference is null"));
    EXPECT_FALSE(shining.IsOn());  // it shines by itself
    EXPECT_TRUE(dark.IsOn());

    shining.Execute();
    town.rooms->OnRoomBeforeSave(town.street);
    shining.Revert();
    Copy(lampSwitch);  // the next visit
    town.world.StepFrames();
    EXPECT_TRUE(town.world.TakeLog("ERROR the 2nd light reference is null"));
    EXPECT_TRUE(shining.IsOn());
    EXPECT_TRUE(dark.IsOn());
    lampSwitch.SwitchLights();
    EXPECT_TRUE(shining.IsOn());
    EXPECT_FALSE(dark.IsOn());
    FrameworkEventListener(&lampSwitch, "SetLights", {Value(true)}).Invoke();
    EXPECT_TRUE(dark.IsOn());
    EXPECT_FALSE(lampSwitch.isOn) << "the switch stays as it is";
}

TEST_F(LampSwitchTest, ARequestFromElsewhereIsDoneOnce) {
    ActionGameObjectActivator& lamp = SpawnLamp("lamp");  // hides its shade while it is on
    auto& controller = town.world.Spawn<Kr21LightsController>("requests");
    controller.preferenceKey = "lights";
    controller.lightControllerComponents = {&lamp};
    Preferences& preferences = town.device.GetPreferences();
    for (const int request : {1, 2}) {
        preferences.SetInt("lights", request);
        town.rooms->OnRoomLoaded(town.street);
        EXPECT_EQ(lamp.IsOn(), request == 1);
        EXPECT_EQ(preferences.GetInt("lights", 7), 0);
    }
    lamp.Execute();
    town.rooms->OnRoomLoaded(town.street);
    EXPECT_TRUE(lamp.IsOn());
}
