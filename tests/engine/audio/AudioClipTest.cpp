#include "engine/audio/AudioClip.h"

#include <gtest/gtest.h>

#include <thread>

#include "engine/audio/AudioSource.h"
#include "engine/audio/SoundRecorder.h"

TEST(AudioClipTest, SamplesComeBackAsTheyWereGiven) {
    TestWorld world;
    AudioClip& clip = AudioClip::Create("bark", 2, 100, std::vector<float>{0, 1, -1, 0.5f, 7, 0});
    EXPECT_EQ(clip.GetName(), "bark");
    EXPECT_EQ(clip.GetSampleCount(), 3);
    EXPECT_FLOAT_EQ(clip.GetLength(), 0.03f);
    EXPECT_EQ(clip.GetSamples(), (AudioClip::Samples{0, 32767, -32767, 16383, 32767, 0}))
        << "Too loud a sample stays loud instead of cracking";
}

TEST(AudioClipTest, TellsHowLoudItIsAtEachMoment) {
    TestWorld world;
    // Left and right in turn: a loud block, a quiet one, and half a silent one.
    constexpr int kBlock = Loudness::kBlock;
    AudioClip::Samples samples(kBlock * 5 / 2);
    for (int i = 0; i < 2 * kBlock; ++i)
        samples[i] = static_cast<int16_t>((i < kBlock ? 16000 : 4000) * (i % 4 < 2 ? 1 : -1));
    const Loudness& loudness = *AudioClip::Create("music", 2, 100, samples).GetLoudness();
    const struct {
        int position, samples;
        float height;
    } cases[] = {
        {0, kBlock, 16000},
        {kBlock / 2, kBlock, 4000},
        {kBlock / 4, kBlock, 10000},
        {kBlock / 4, 2, 16000},
        {kBlock, kBlock, 8000},
        {kBlock * 5 / 4, kBlock, 16000},
        {0, kBlock * 5, 8000},
        {-5, 10, 16000},
        {0, 0, 0},
    };
    for (const auto& [position, count, height] : cases)
        EXPECT_FLOAT_EQ(loudness.GetMean(position, count), height / 32767) << position << " " << count;
}

TEST(AudioClipTest, TheTownsSoundsAreFoundByName) {
    TestWorld world;
    SoundRecorder recorder(world);
    AudioClip* pop = AudioClip::Find("pop");
    ASSERT_TRUE(pop);
    EXPECT_EQ(AudioClip::Find("pop"), pop);
    EXPECT_EQ(AudioClip::Find("no such sound"), nullptr);
    AudioSource& source = world.Spawn<AudioSource>();
    source.SetClip(pop);
    source.Play();
    EXPECT_GT(recorder.StepFrames(2).Loudness(), 0.02f);
}

TEST(AudioClipTest, SamplesThatCannotBeReadAreSilence) {
    TestWorld world;
    SoundRecorder recorder(world);
    int attempts = 0;
    AudioClip& clip = AudioClip::Create("lost", {1, 44100, 22050}, [&] {
        ++attempts;
        return AudioClip::Samples();
    });
    EXPECT_EQ(clip.GetSamples(), AudioClip::Samples());
    AudioSource& source = world.Spawn<AudioSource>();
    source.SetClip(&clip);
    source.Play();
    EXPECT_LT(recorder.Run(0.3f).Loudness(), 1e-4f);
    EXPECT_TRUE(source.IsPlaying());
    EXPECT_EQ(attempts, 1);
    while (!clip.GetLoudness()) std::this_thread::yield();
    EXPECT_EQ(clip.GetLoudness()->GetMean(0, 3), 0);
}

TEST(AudioClipTest, ALongSoundIsReadWhileTheTownGoesOn) {
    TestWorld world;
    SoundRecorder recorder(world);
    std::atomic<bool> isRead = false;
    const auto player = std::this_thread::get_id();
    AudioClip& music = AudioClip::Create("music", {1, 44100, 441000}, [&] {
        EXPECT_NE(std::this_thread::get_id(), player);
        isRead.wait(false);
        return AudioClip::Samples(441000, 10000);
    });
    AudioSource& source = world.Spawn<AudioSource>();
    source.SetClip(&music);
    source.Play();
    EXPECT_LT(recorder.Run(0.3f).Loudness(), 1e-4f);
    isRead = true;
    isRead.notify_all();
    for (int i = 0; i < 30000 && recorder.StepFrames().Loudness() < 0.1f; ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    EXPECT_GT(recorder.Run(0.1f).Loudness(), 0.1f);
}
