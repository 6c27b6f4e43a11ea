/*
 * Checks that each touch of a drum sounds and that the last beat of its rhythm sets off the
 * answer. The answer is an object switched off through the drum's event, so its state shows
 * whether the event has come. A second fixture saves the drum partway through and checks that the
 * count continues after loading.
 */
#include "gadgets/common/ToyDrum.h"

#include "framework/sound/SoundManager.h"
#include "serializer/SaveFixture.h"
#include "touch/TouchFixture.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class ToyDrumTest : public TouchFixture {
protected:
    ToyDrumTest() { AddManager<SoundManager>(); }
};

TEST_F(ToyDrumTest, ATouchSoundsAndTheLastOfARhythmIsAnswered) {
    Draggable& thing = SpawnThing("drum", {0, 1});
    auto& drum = thing.GetGameObject().AddComponent<ToyDrum>();
    drum.rhythm.resize(4, &AudioClip::Create("drum", 1, 1000, std::vector<float>(1000)));
    auto& answer = world.Spawn("answer");
    drum.answered.listeners = {{&answer, "SetActive", {false}}};
    world.StepFrames();
    for (int beat = 1; beat <= 4; ++beat) {
        // Looked at before each touch, so an answer after the first, second or third beat would be
        // caught.
        EXPECT_TRUE(answer.IsActiveSelf()) << beat;
        Down({0, 1.5f});
        Lift({0, 1.5f});
        const auto sources = Object::FindEverywhere<AudioSource>();
        EXPECT_EQ(std::count_if(sources.begin(), sources.end(), [](auto* s) { return s->IsPlaying(); }), 1) << beat;
        // Lets the clip run out, so that the next beat finds one playing source and not two.
        world.Run(1.5f);
    }
    EXPECT_FALSE(answer.IsActiveSelf());
}

class SavedToyDrumTest : public SaveFixture {};

TEST_F(SavedToyDrumTest, GoesOnCountingWhereItWasLeft) {
    auto& drum = world.Spawn<ToyDrum>("drum");
    // Four empty entries are enough here, because it is the length of the rhythm that is counted.
    drum.rhythm.resize(4);
    for (int beat = 0; beat < 3; ++beat) drum.Beat();
    const std::vector<uint8_t> bytes = Save({&drum.GetGameObject()});
    Leave({&drum.GetGameObject()});

    GameObject& again = *Load(bytes).at(0);
    auto& answer = world.Spawn("answer");
    again.GetComponent<ToyDrum>()->answered.listeners = {{&answer, "SetActive", {false}}};
    // Three beats were played before saving, so this is the fourth. Had the count begun again, the
    // answer would still be on.
    again.GetComponent<ToyDrum>()->Beat();
    EXPECT_FALSE(answer.IsActiveSelf());
}
