#include "engine/audio/AudioSource.h"

#include <gtest/gtest.h>

#include <set>

#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSystem.h"
#include "engine/audio/SoundRecorder.h"

class AudioSourceTest : public testing::Test {
protected:
    AudioSource& Spawn(AudioClip& clip, Vector3 position = {}) {
        AudioSource& source = world.Spawn<AudioSource>("bell", position);
        source.SetClip(&clip);
        return source;
    }
    TestWorld world;
};

TEST_F(AudioSourceTest, AClipIsHeardOnceFromItsStartToItsEnd) {
    for (const int channels : {1, 2}) {
        SoundRecorder recorder(world);
        AudioSource& bell = Spawn(SoundRecorder::MakeTone(441, 0.5f, 0.5f, channels));
        EXPECT_LT(recorder.Run(0.2f).Loudness(), 1e-4f);
        bell.Play();
        EXPECT_TRUE(bell.IsPlaying());
        const Recording heard = recorder.Run(0.4f);
        EXPECT_NEAR(heard.Loudness(), 0.5f, 0.01f);
        EXPECT_NEAR(heard.Frequency(), 441, 1);
        EXPECT_EQ(bell.GetSamplePosition(), 17640);
        recorder.Run(0.1f);
        EXPECT_FALSE(bell.IsPlaying());
        EXPECT_EQ(bell.GetSamplePosition(), 0);
        recorder.StepFrames(2);
        EXPECT_LT(recorder.Run(0.5f).Loudness(), 1e-4f);
    }
}

TEST_F(AudioSourceTest, ItAnswersAlikeWithoutADevice) {
    AudioSource& bell = Spawn(SoundRecorder::MakeTone(441, 0.5f));
    bell.Play();
    world.Run(0.4f);
    EXPECT_EQ(bell.GetSamplePosition(), 17640);
    world.Run(0.1f);
    EXPECT_FALSE(bell.IsPlaying());

    bell.SetPitch(2);
    bell.Play();
    world.Run(0.1f);
    EXPECT_EQ(bell.GetSamplePosition(), 8820);
    bell.SetPitch(0.5f);
    world.Run(0.5f);
    EXPECT_TRUE(bell.IsPlaying());
    world.Run(0.1f);
    EXPECT_FALSE(bell.IsPlaying());

    bell.SetPitch(1);
    bell.SetLoop(true);
    bell.Play();
    world.Run(2.2f);
    EXPECT_EQ(bell.GetSamplePosition(), 8820);
    bell.SetLoop(false);  // goes on to the end of this round
    world.Run(0.2f);
    EXPECT_TRUE(bell.IsPlaying());
    world.Run(0.1f);
    EXPECT_FALSE(bell.IsPlaying());
}

TEST_F(AudioSourceTest, SpeakersThatOpenLateJoinIn) {
    AudioSource& bell = Spawn(SoundRecorder::MakeTone(441, 0.5f));
    bell.Play();
    world.Run(0.2f);
    SoundRecorder recorder(world);
    EXPECT_GT(recorder.Run(0.2f).Loudness(), 0.45f);
    recorder.StepFrames(5);
    EXPECT_LT(recorder.Run(0.1f).Loudness(), 1e-4f);
}

TEST_F(AudioSourceTest, VolumePitchAndLoopChangeWhatIsPlaying) {
    SoundRecorder recorder(world);
    AudioSource& bell = Spawn(SoundRecorder::MakeTone(441, 0.5f));
    auto& music = DataAsset::Make<AudioMixerGroup>();
    bell.SetLoop(true);
    bell.Play();
    const auto hear = [&] {
        recorder.StepFrames(3);  // changes glide
        return recorder.Run(0.3f);
    };
    EXPECT_NEAR(hear().Loudness(), 0.5f, 0.01f);
    bell.SetVolume(0.5f);
    EXPECT_NEAR(hear().Loudness(), 0.25f, 0.01f);
    bell.outputMixerGroup = &music;
    music.volume = 0.5f;
    EXPECT_NEAR(hear().Loudness(), 0.125f, 0.01f);
    AudioListener::SetVolume(0);
    EXPECT_LT(hear().Loudness(), 1e-4f);
    EXPECT_TRUE(bell.IsPlaying());
    AudioListener::SetVolume(1);
    bell.SetPitch(2);
    EXPECT_NEAR(hear().Frequency(), 882, 2);
    bell.SetPitch(0);
    EXPECT_LT(hear().Loudness(), 1e-3f);
    bell.SetPitch(1);
    EXPECT_NEAR(hear().Frequency(), 441, 1);
    bell.mute = true;
    EXPECT_LT(hear().Loudness(), 1e-4f);
}

TEST_F(AudioSourceTest, StoppingDoesNotClick) {
    SoundRecorder recorder(world);
    AudioSource& bell = Spawn(SoundRecorder::MakeTone(100, 1));
    bell.Play();
    const float step = recorder.Run(0.2f).LargestStep();
    recorder.StepFrames();
    bell.Stop();
    const Recording heard = recorder.StepFrames(4);
    EXPECT_LT(heard.LargestStep(), 2 * step);
    EXPECT_LT(recorder.Run(0.1f).Loudness(), 1e-4f);
}

TEST_F(AudioSourceTest, MusicFadesAway) {
    SoundRecorder recorder(world);
    AudioSource& music = Spawn(SoundRecorder::MakeTone(441, 2, 0.5f, 2));
    music.Play();
    recorder.Run(0.2f);
    music.Stop();
    EXPECT_FALSE(music.IsPlaying());
    EXPECT_GT(recorder.Run(0.1f).Loudness(), 0.25f);
    recorder.Run(1);
    EXPECT_LT(recorder.Run(0.1f).Loudness(), 1e-4f);
}

TEST_F(AudioSourceTest, WhatIsStruckAgainRingsOut) {
    SoundRecorder recorder(world);
    AudioSource& bell = Spawn(SoundRecorder::MakeTone(441, 1, 0.2f));
    bell.Play();
    recorder.Run(0.2f);
    bell.Play();
    EXPECT_GT(recorder.Run(0.5f).Loudness(), 0.3f) << "both are heard";
    recorder.Run(0.35f);
    EXPECT_NEAR(recorder.Run(0.05f).Loudness(), 0.2f, 0.02f) << "the first has ended";
}

TEST_F(AudioSourceTest, AShortSoundOutlastsItsRoom) {
    for (const bool isShort : {true, false}) {
        SoundRecorder recorder(world);
        AudioSource& door = Spawn(SoundRecorder::MakeTone(441, isShort ? 1 : 5));
        door.Play();
        recorder.Run(0.2f);
        world.GetSystem<AudioSystem>().LetShortSoundsRing();
        Object::DestroyNow(&door.GetGameObject());
        recorder.StepFrames(4);
        EXPECT_NEAR(recorder.Run(0.5f).Loudness(), isShort ? 0.5f : 0, 0.01f);
        recorder.Run(0.4f);
        EXPECT_LT(recorder.Run(0.1f).Loudness(), 1e-4f);
    }
}

TEST_F(AudioSourceTest, ManyThingsAtOnceAreNotMuchLouderThanAFew) {
    SoundRecorder recorder(world);
    AudioClip& thud = SoundRecorder::MakeTone(441, 0.3f, 0.05f);
    for (int i = 0; i < 10; i++) Spawn(thud).Play();
    EXPECT_LT(recorder.Run(0.2f).Loudness(), 0.25f);
    recorder.Run(1);
    Spawn(thud).Play();
    EXPECT_NEAR(recorder.Run(0.2f).Loudness(), 0.05f, 0.005f) << "one alone is heard in full";
}

TEST_F(AudioSourceTest, WhatComesOftenSoundsALittleDifferentEachTime) {
    AudioClip::Format format{1, 44100, 4410, 0.5f};
    AudioSource& step = Spawn(AudioClip::Create("step", format, [] { return AudioClip::Samples(4410); }));
    std::set<float> pitches;
    for (int i = 0; i < 10; i++) {
        step.Play();
        pitches.insert(step.GetHeardPitch());
    }
    EXPECT_GT(pitches.size(), 5u);
    EXPECT_GE(*pitches.begin(), std::exp2(-0.5f));
    EXPECT_LE(*pitches.rbegin(), std::exp2(0.5f));
    EXPECT_EQ(step.GetPitch(), 1);
}

TEST_F(AudioSourceTest, PositionalSoundsFadeWithDistanceAndComeFromTheirSide) {
    SoundRecorder recorder(world);
    AudioClip& tone = SoundRecorder::MakeTone(441, 0.1f);
    world.Spawn<AudioListener>("camera", {0, 0, -10});
    struct Case {
        AudioRolloff rolloff;
        float x, loudness;
    };
    for (const Case& c : {Case{AudioRolloff::Linear, 1, 1}, Case{AudioRolloff::Linear, 3, 0.5f},
                          Case{AudioRolloff::Linear, 5, 0}, Case{AudioRolloff::Linear, 9999, 0},
                          Case{AudioRolloff::Logarithmic, 2, 0.5f}, Case{AudioRolloff::Logarithmic, 9, 0.2f}}) {
        AudioSource& bell = Spawn(tone, {c.x, 0});
        bell.spatialBlend = 1;
        bell.minDistance = 1;
        bell.maxDistance = 5;
        bell.spread = 360;
        bell.rolloffMode = c.rolloff;
        bell.SetLoop(true);
        bell.Play();
        EXPECT_NEAR(recorder.Run(0.2f).Loudness(), c.loudness / 2, 0.01f) << c.x;
        bell.spread = 0;
        recorder.StepFrames(3);
        const Recording aside = recorder.Run(0.1f);
        EXPECT_GE(Recording::Loudness(aside.right), 1.2f * Recording::Loudness(aside.left)) << c.x;
        bell.spatialBlend = 0;
        recorder.StepFrames(3);
        EXPECT_NEAR(recorder.Run(0.1f).Loudness(), 0.5f, 0.01f) << c.x;
        Object::DestroyNow(&bell.GetGameObject());
        recorder.StepFrames(3);
    }
}

TEST_F(AudioSourceTest, ItPlaysOnlyWhileSwitchedOn) {
    AudioSource& bell = Spawn(SoundRecorder::MakeTone(441, 0.5f));
    bell.SetEnabled(false);
    bell.Play();
    EXPECT_FALSE(bell.IsPlaying());
    bell.playOnWake = true;
    bell.SetEnabled(true);
    EXPECT_TRUE(bell.IsPlaying());
    bell.GetGameObject().SetActive(false);
    EXPECT_FALSE(bell.IsPlaying());
    bell.playOnWake = false;
    bell.GetGameObject().SetActive(true);
    EXPECT_FALSE(bell.IsPlaying());
    bell.Play();
    bell.SetClip(bell.GetClip());
    EXPECT_TRUE(bell.IsPlaying());
    bell.SetClip(nullptr);
    EXPECT_FALSE(bell.IsPlaying());
    bell.Play();
    EXPECT_FALSE(bell.IsPlaying());
}

TEST_F(AudioSourceTest, SeveralSourcesPlayOneClipAndItMayGoMeanwhile) {
    SoundRecorder recorder(world);
    AudioClip& tone = SoundRecorder::MakeTone(441, 0.5f, 0.2f);
    AudioSource &one = Spawn(tone), &two = Spawn(tone);
    one.Play();
    two.Play();
    EXPECT_NEAR(recorder.Run(0.1f).Loudness(), 0.4f, 0.01f);
    Object::DestroyNow(&tone);
    EXPECT_FALSE(one.IsPlaying());
    recorder.Run(0.5f);
    EXPECT_LT(recorder.Run(0.1f).Loudness(), 1e-4f);
}

TEST_F(AudioSourceTest, TheTownDoesNotWaitForItsSpeakers) {
    AudioSource& bell = Spawn(SoundRecorder::MakeTone(441, 0.5f));
    AudioListener::SetVolume(0);  // this machine may have some
    world.GetSystem<AudioSystem>().OpenSpeakers();
    bell.Play();
    world.Run(0.4f);
    EXPECT_TRUE(bell.IsPlaying());
    world.Run(0.1f);
    EXPECT_FALSE(bell.IsPlaying());
    EXPECT_LE(world.GetLog().size(), 1);
}

/// A tone that is made while it plays.
class ToneStream : public AudioStream {
public:
    static constexpr int kRate = 44100, kLength = kRate;  // a second

    int Read(std::span<int16_t> block) override {
        const int count = std::min(static_cast<int>(block.size()), kLength - _next);
        for (int i = 0; i < count; ++i, ++_next)
            block[i] = static_cast<int16_t>(8000 * std::sin(_next * 441 * 2 * M_PI / kRate));
        return count;
    }
    void Seek(int position) override { _next = position; }

private:
    int _next = 0;
};

TEST_F(AudioSourceTest, MusicIsReadWhileItPlaysAndRunsOn) {
    SoundRecorder recorder(world);
    AudioClip& music =
        AudioClip::Create("music", {1, ToneStream::kRate, ToneStream::kLength}, [] { return AudioClip::Samples(); });
    music.SetStream([] { return std::make_unique<ToneStream>(); });
    AudioSource& source = Spawn(music);
    source.SetLoop(true);
    source.Play();
    const Recording heard = recorder.Run(2.5f);  // over its end, twice
    EXPECT_NEAR(heard.Frequency(), 441, 1);
    EXPECT_LT(heard.LargestStep(), 0.05f) << "no gap and no seam";
    source.SetLoop(false);
    recorder.Run(1.2f);
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_LT(recorder.Run(0.5f).Loudness(), 0.25f);
}
