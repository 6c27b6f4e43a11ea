#include "framework/sound/SoundManager.h"

#include <gtest/gtest.h>

#include "TestWorld.h"
#include "framework/managers/ManagerParts.h"
#include "framework/sound/SoundManagerData.h"

using namespace Framework::Core;

namespace {

struct SoundManagerTest : testing::Test {
    TestWorld world;
    SoundManager& sounds = DataAsset::Make<SoundManager>();
    AudioClip& clip = MakeClip("bell");
    Ref<ManagerRunner> runner = &SpawnRunner({&sounds});

    /// A second long.
    static AudioClip& MakeClip(std::string name) {
        return AudioClip::Create(std::move(name), 1, 1000, std::vector<float>(1000));
    }
    SoundManagerTest() { world.StepFrames(); }
};

}  // namespace

TEST_F(SoundManagerTest, SilentControllersAreUsedAgain) {
    ASSERT_EQ(FindManager<SoundManager>(), &sounds);
    AudioController *first = sounds.Play(&clip), *second = sounds.Play(&clip);
    EXPECT_NE(first, second);
    EXPECT_EQ(first->GetName(), "sound_bell");
    EXPECT_FALSE(first->GetGameObject().IsSaved());
    first->SetPitch(2);
    world.Run(1.1f);
    EXPECT_EQ(sounds.Play(&clip), first);
    EXPECT_EQ(first->GetPitch(), 1);
    EXPECT_EQ(sounds.Play(nullptr), nullptr);

    // One that was asked for belongs to the caller.
    AudioController* own = sounds.Allocate(&clip, true, false);
    EXPECT_EQ(own, second);
    EXPECT_NE(sounds.Play(&clip), second);
    EXPECT_EQ(sounds.Allocate(nullptr, false, false)->GetName(), "empty_sound");
    sounds.LockAudio(&clip);
    world.Run(1.1f);
    EXPECT_NE(sounds.Play(&clip), first);
}

TEST_F(SoundManagerTest, AControllerThatGoesWithItsSoundIsHeardToTheEnd) {
    Ref<AudioController> controller;
    for (int i = 0; i < 3; ++i) {
        controller = sounds.Play(&clip);
        controller->DestroyWhenFinished = true;
        world.Run(1.1f);
    }
    controller = sounds.Play(&clip);
    world.Run(0.9f);
    ASSERT_TRUE(controller);
    EXPECT_TRUE(controller->IsPlaying());
    world.Run(1);
    EXPECT_FALSE(controller);
}

TEST_F(SoundManagerTest, ASoundComesFromItsTarget) {
    GameObject& oven = world.Spawn("oven", {3, 1, 0});
    AudioController* sound = sounds.Play(&clip, 0.5f, 0, false, true, &oven.GetTransform(), false, false, 4);
    EXPECT_EQ(sound->GetTransform().GetPosition(), Vector3(3, 1, 0));
    EXPECT_EQ(sound->GetParent(), &oven.GetTransform());
    EXPECT_TRUE(sound->Is3D());
    EXPECT_EQ(sound->GetMinDistance(), 4);
    EXPECT_EQ(sound->GetMaxDistance(), 15);
    EXPECT_EQ(sound->GetRolloff(), 2);
    EXPECT_EQ(sound->GetSpread(), 360);

    world.Run(1.1f);
    oven.SetActive(false);
    sound = sounds.Play(&clip, 1, 0, false, false, &oven.GetTransform());
    EXPECT_EQ(sound->GetParent(), &runner->GetTransform());
    EXPECT_TRUE(sound->IsPlaying());
    Object::DestroyNow(&sound->GetGameObject());
    EXPECT_TRUE(sounds.Play(&clip)->IsPlaying());
}

TEST_F(SoundManagerTest, WhatHidesTakesNoPooledSoundAlong) {
    Transform &shirt = world.Spawn("shirt").GetTransform(), &hat = world.Spawn("hat", {2, 0, 0}).GetTransform();
    AudioController* sound = sounds.Allocate(&clip, false, true, &shirt);
    shirt.GetGameObject().SetActive(false);
    ASSERT_EQ(sounds.Allocate(&clip, false, true, &hat), sound);
    EXPECT_EQ(sound->GetParent(), &hat);
    sound->Play();
    EXPECT_TRUE(sound->IsPlaying());
}

TEST_F(SoundManagerTest, TablesKnowTheSoundOfEachMaterial) {
    auto& data = DataAsset::Make<SoundManagerData>();
    data.dropSounds.push_back({SoundManager::DefaultDropSounds::Glass, &clip, 0.6f});
    data.consumingSounds.push_back({SoundManager::DefaultConsumeSounds::Bite, {&clip}, 0.8f});
    sounds.soundManagerData = &data;
    EXPECT_FLOAT_EQ(sounds.Play(SoundManager::DefaultDropSounds::Glass)->GetVolume(), 0.6f);
    EXPECT_FLOAT_EQ(sounds.Play(SoundManager::DefaultDropSounds::Glass, 0.5f)->GetVolume(), 0.3f);
    EXPECT_FLOAT_EQ(sounds.Play(SoundManager::DefaultConsumeSounds::Bite)->GetVolume(), 0.8f);
    EXPECT_EQ(sounds.Play(SoundManager::DefaultDropSounds::Wood), nullptr);
    EXPECT_TRUE(world.TakeLog("Dropsound not found: Wood"));
    EXPECT_EQ(sounds.Play(SoundManager::DefaultConsumeSounds::Drink), nullptr);
    EXPECT_TRUE(world.TakeLog("ConsumeSound not found: Drink"));
}

TEST_F(SoundManagerTest, AControllerTellsWhenItsSoundIsOver) {
    AudioController& sound = *sounds.Get(&clip);
    std::string told;
    sound.OnSoundStart.Add(&sounds, [&](AudioController*) { told += "start "; });
    sound.OnSoundEnd.Add(&sounds, [&](AudioController*) { told += "end "; });
    sound.Play(2);
    EXPECT_EQ(told, "start ");
    EXPECT_FALSE(sound.IsPlaying());
    world.Run(2.1f);
    EXPECT_TRUE(sound.IsPlaying());
    world.Run(0.8f);
    EXPECT_EQ(told, "start ");
    world.Run(0.2f);
    EXPECT_EQ(told, "start end ");

    const Ref<AudioController> alive = &sound;
    sound.DestroyWhenFinished = true;
    sound.Play();
    world.Run(1.4f);
    EXPECT_TRUE(alive);
    world.Run(0.2f);
    EXPECT_FALSE(alive);
}

TEST_F(SoundManagerTest, SoundsFade) {
    AudioController& sound = *sounds.Play(&clip, 0.8f, 0, true);
    sound.FadeOut(1);
    world.Run(0.5f);
    EXPECT_NEAR(sound.GetVolume(), 0.3f, 0.05f);
    world.Run(0.4f);
    EXPECT_FALSE(sound.IsPlaying());
    EXPECT_FLOAT_EQ(sound.GetVolume(), 0.8f);

    sound.FadeOut(1);
    world.Run(0.5f);
    const float volume = sound.GetVolume();
    sound.Stop();
    world.Run(0.5f);
    EXPECT_EQ(sound.GetVolume(), volume);
    sound.FadeIn(1);
    world.Run(1);
    EXPECT_FLOAT_EQ(sound.GetVolume(), 1);
}

TEST_F(SoundManagerTest, ControllersKeepTheirSettingsInBounds) {
    AudioController& sound = *sounds.Get(&clip);
    struct {
        float given, minDistance, maxDistance, spread, volume;
    } const cases[] = {
        {0, 1, 500, 0, 0}, {600, 1, 500, 0, 1}, {0.25f, 0.25f, 0.25f, 90, 0.25f}, {1.7f, 1.7f, 1.7f, 0, 1}};
    for (const auto& c : cases) {
        sound.SetMinDistance(c.given);
        sound.SetMaxDistance(c.given);
        sound.SetSpread(c.given);
        sound.SetVolume(c.given);
        EXPECT_EQ(sound.GetMinDistance(), c.minDistance) << c.given;
        EXPECT_EQ(sound.GetMaxDistance(), c.maxDistance) << c.given;
        EXPECT_EQ(sound.GetSpread(), c.spread) << c.given;
        EXPECT_EQ(sound.GetSource()->GetVolume(), c.volume) << c.given;
    }
}
