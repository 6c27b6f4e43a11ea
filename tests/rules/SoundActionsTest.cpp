#include "framework/managers/ManagerParts.h"
#include "framework/sound/SoundManager.h"
#include "rules/RulesParts.h"
#include "rules/actions/ActionAudioControl.h"
#include "rules/actions/ActionAudioControls.h"
#include "rules/holders/DataHolderAudio.h"

namespace Framework::Actions {

struct SoundActionsTest : testing::Test {
    SoundActionsTest() { world.StepFrames(); }
    static AudioClip& MakeClip(const std::string& name) {
        return AudioClip::Create(name, 1, 1000, std::vector<float>(1000));  // a second long
    }
    std::string After(float seconds) {
        world.Run(seconds);
        return notes.Take();
    }

    TestWorld world;
    Ref<ManagerRunner> runner = &SpawnRunner({&DataAsset::Make<SoundManager>()});
    Notes& notes = world.Spawn<Notes>();
};

TEST_F(SoundActionsTest, ASoundSwitchesItselfOff) {
    AudioClip& bell = MakeClip("bell");
    auto& one = world.Spawn<ActionAudioControl>("one");
    auto& two = world.Spawn<ActionAudioControl>("two");
    one.control.clip = two.control.clip = &bell;
    one.control.ExecuteEnded.listeners = {notes.Note("end")};
    world.StepFrames();
    one.Execute();
    two.Execute();
    // Two things with one sound don't share what plays it.
    two.Revert();
    EXPECT_TRUE(one.control.GetAudioController()->IsPlaying());
    EXPECT_TRUE(one.IsOn());
    one.Execute();
    EXPECT_EQ(After(1.2f), "end ");
    EXPECT_FALSE(one.IsOn());
    one.control.inversed = true;
    one.Execute();
    EXPECT_FALSE(one.control.GetAudioController()->IsPlaying());
    one.Revert();
    EXPECT_TRUE(one.control.GetAudioController()->IsPlaying());
}

TEST_F(SoundActionsTest, ADogHasSeveralVoices) {
    auto& dog = world.Spawn<DataHolderAudio>("dog");
    dog.values = {&MakeClip("wow"), &MakeClip("wuff")};
    const auto heard = [&] {
        std::string names;
        for (const AudioSource* source : Object::FindEverywhere<AudioSource>())
            if (source->IsPlaying()) names += source->GetClip()->GetName() + " ";
        world.Run(1.5f);
        return names;
    };
    for (const char* next : {"wuff ", "wow "}) {
        dog.PlayNext(1, false, false);
        EXPECT_EQ(heard(), next);
    }
    dog.Play(1, 1, true, false);
    EXPECT_EQ(heard(), "wuff ");
    dog.Play(2, 1, true, false);
    EXPECT_EQ(heard(), "");
}

TEST_F(SoundActionsTest, APlaylistGoesOnSongBySong) {
    auto& radio = world.Spawn<ActionAudioControls>("radio");
    for (int i = 0; i < 3; ++i) radio.audioClipModules.emplace_back().audioClip = &MakeClip(std::to_string(i));
    radio.ExecuteAllStart.listeners = {notes.Note("first")};
    radio.ExecuteNextStarted.listeners = {notes.Note("next")};
    radio.ExecuteNextEnded.listeners = {notes.Note("ended")};
    radio.ExecutedAllEnd.listeners = {notes.Note("all")};
    world.StepFrames();
    EXPECT_EQ(notes.Take(), "");
    EXPECT_EQ(radio.GetCurrentAudioClip()->GetName(), "0");
    radio.Execute();
    EXPECT_EQ(After(1.2f), "first ended ");
    EXPECT_EQ(radio.GetCurrentAudioClip()->GetName(), "1");
    radio.Execute();
    radio.Execute();
    EXPECT_EQ(After(1.2f), "next next ended all ");
    EXPECT_EQ(radio.audioModuleIndex, 0);

    radio.autoPlayNext = true;
    radio.audioClipModules[0].loop = true;
    radio.audioClipModules[0].duration = 2;
    radio.Execute();
    EXPECT_EQ(After(1.8f), "first ");
    EXPECT_EQ(After(2.6f), "ended next ended next ended all ");
    radio.SetIndex(7);
    EXPECT_EQ(radio.audioModuleIndex, 2);
    radio.audioClipModules.clear();
    radio.SetIndex(-1);
    EXPECT_EQ(radio.audioModuleIndex, 0);
    radio.Execute();
    EXPECT_EQ(After(0), "");
}

}  // namespace Framework::Actions
