#include "ambience/music/DJStand.h"
#include "ambience/music/DrumsController.h"
#include "ambience/music/JukeBox.h"
#include "characters/PeopleFixture.h"
#include "engine/audio/AudioStream.h"
#include "engine/math/Numbers.h"
#include "rules/holders/DataHolderKeyTag.h"

using namespace Framework::Core;
using namespace Framework::Custom;
using namespace Framework::Actions;

class MusicGadgetsTest : public PeopleFixture {
protected:
    MusicGadgetsTest() { AddManager<SoundManager>(); }
    static AudioClip& MakeTune(const char* name) {
        return AudioClip::Create(name, 1, 1024, std::vector<float>(5 * 1024, 0.3f));
    }
    template <class T>
    T& SpawnGadget() {
        GameObject& object = world.Spawn("gadget");
        object.SetActive(false);
        return object.AddComponent<T>();
    }
    Clickable& SpawnButton() {
        auto& button = world.Spawn<Clickable>("button");
        button.inputCoolDown = 0;
        return button;
    }
    void Tap(const Ref<Clickable>& button) {
        button->SimulateTap();
        world.StepFrames();  // until it takes notice again
    }
    CharacterDanceMoves& SpawnDanceFloor(Socket& place) {
        GameObject& object = place.GetGameObject();
        object.SetActive(false);
        auto& dance = object.AddComponent<CharacterDanceMoves>();
        dance.characterSocket = &place;
        dance.danceMovesArray.resize(5);
        for (DanceMove& move : dance.danceMovesArray) move.danceMovesDuration = 0.2f;
        object.SetActive(true);
        world.StepFrames();
        while (world.TakeLog("no room manager found")) {
        }
        return dance;
    }
};

TEST_F(MusicGadgetsTest, EachTapOnTheStandPlaysTheNextTuneAndTheLastOneEndsTheDance) {
    CharacterDanceMoves& dance = SpawnDanceFloor(SpawnPlace({"AREA_CHARACTER_STANDING"}));
    auto& stand = SpawnGadget<DJStand>();
    stand.clickable = &SpawnButton();
    stand.audioController = &stand.GetGameObject().AddComponent<LoudnessAudioControlBase>();
    stand.characterDanceMoves = &dance;
    stand.GetGameObject().SetActive(true);
    world.StepFrames();
    Tap(stand.clickable);  // without a tune
    EXPECT_FALSE(stand.isOn);
    for (const char* name : {"0", "1", "2"}) stand.audioClips.push_back(&MakeTune(name));
    std::string played;
    for (int tap = 0; tap < 5; ++tap) {
        Tap(stand.clickable);
        played += stand.audioController->isOn ? stand.audioController->audioClip->GetName() : "-";
        EXPECT_TRUE(tap > 0 || dance.dancingIsOn);
    }
    EXPECT_EQ(played, "012-0");
    // The jukebox takes over in the middle of the second tune.
    Tap(stand.clickable);
    stand.SwitchOff();
    EXPECT_FALSE(stand.isOn || stand.audioController->isOn || dance.dancingIsOn);
    Tap(stand.clickable);
    EXPECT_EQ(stand.audioController->audioClip->GetName(), "0");
    EXPECT_TRUE(stand.audioController->isOn && dance.dancingIsOn);
    stand.currentClipIndex = -7;  // from a damaged save
    Tap(stand.clickable);
    EXPECT_FALSE(stand.isOn);
}

TEST_F(MusicGadgetsTest, AJukeboxPlaysForACoinUntilItIsStopped) {
    auto& box = SpawnGadget<JukeBox>();
    box.leftArrow = &SpawnButton();
    box.rightArrow = &SpawnButton();
    box.buttonToggle = &SpawnButton();
    for (const char* name : {"0", "1", "2"}) box.audioClips.push_back(&MakeTune(name));
    box.leftRotation = -120;
    box.rightRotation = 120;
    box.cdsTransform = &world.Spawn("records").GetTransform();
    box.coinSocket = &SpawnPlace({"MISC_COIN"});
    auto& slot = box.coinSocket->GetGameObject().AddComponent<BoxCollider2D>();
    box.actionAudioControl = &world.Spawn<ActionAudioControl>("sound");
    box.GetGameObject().SetActive(true);
    world.StepFrames();

    Tap(box.buttonToggle);
    EXPECT_FALSE(box.actionAudioControl->IsOn());
    Draggable& coin = SpawnThing("coin", {1, 1}, &floor.GetTransform(), Resources::Get().Load<SocketTag>("MISC_COIN"));
    ASSERT_TRUE(Put(coin, *box.coinSocket));
    box.TransformExecuteEnd();
    EXPECT_TRUE(box.isCanPlay);
    EXPECT_FALSE(slot.IsEnabled());
    Tap(box.buttonToggle);
    EXPECT_TRUE(box.actionAudioControl->IsOn());

    // An arrow ends it, and the plate always comes to rest with a record on top, however fast the taps come.
    Tap(box.leftArrow);
    EXPECT_FALSE(box.actionAudioControl->IsOn() || box.isCanPlay);
    EXPECT_TRUE(slot.IsEnabled());
    EXPECT_EQ(box.audioIndex, 2);
    world.Run(0.4f);
    Tap(box.leftArrow);
    world.Run(0.4f);
    box.ComeToRest();
    EXPECT_NEAR(box.cdsTransform->GetLocalEulerAngles().z, 120, 0.1f);
    Tap(box.rightArrow);
    EXPECT_EQ(box.audioIndex, 2);
    Tap(box.rightArrow);
    EXPECT_EQ(box.audioIndex, 0);
}

TEST_F(MusicGadgetsTest, DrumsSoundWhileTheDrummerHoldsAStick) {
    Socket& seat = SpawnPlace({"AREA_CHARACTER_SITTING"});
    GameObject& object = seat.GetGameObject();
    object.SetActive(false);
    auto& sound = object.AddComponent<ActionAudioControl>();
    sound.control.volume = 0;
    auto& drums = object.AddComponent<DrumsController>();
    drums.keyTag = &DataAsset::Make<KeyTag>("stick");
    object.SetActive(true);
    world.StepFrames();
    const auto isHeard = [&] {
        world.StepFrames(3);
        return sound.control.volume > 0;
    };
    const auto spawnStick = [&](bool isStick) -> Draggable& {
        Draggable& thing =
            SpawnThing("stick", {3, 1}, &floor.GetTransform(), Resources::Get().Load<SocketTag>("CHARACTER_HAND_LEFT"));
        thing.GetComponent<SocketHandlerBase>()->tagData.push_back(
            {Resources::Get().Load<SocketTag>("CHARACTER_HAND_RIGHT")});
        thing.GetGameObject().AddComponent<DataHolderKeyTag>().values = {isStick ? drums.keyTag : Ref<KeyTag>()};
        return thing;
    };
    auto& drummer = Spawn("nora", {2, 1});
    ASSERT_TRUE(Put(drummer, seat));
    Socket &left = *drummer.socketData.handLeft, &right = *drummer.socketData.handRight;
    ASSERT_TRUE(Put(spawnStick(false), right));
    EXPECT_FALSE(isHeard());
    right.TryToRemoveAll(true, false);
    ASSERT_TRUE(Put(spawnStick(true), left));
    EXPECT_TRUE(isHeard());
    ASSERT_TRUE(Put(spawnStick(true), right));
    left.TryToRemoveAll(true, false);
    EXPECT_TRUE(isHeard());
    right.TryToRemoveAll(true, false);
    EXPECT_FALSE(isHeard());
    ASSERT_TRUE(Put(spawnStick(true), left));
    EXPECT_TRUE(isHeard());

    // A record has drums of its own.
    AudioClip& tune = MakeTune("record");
    tune.SetStream([] { return nullptr; });
    auto& record = world.Spawn<AudioSource>("record");
    record.SetClip(&tune);
    record.Play();
    world.Run(0.5f);
    EXPECT_FALSE(isHeard());
    record.Stop();
    world.Run(0.5f);
    EXPECT_TRUE(isHeard());

    seat.TryToRemoveAll(true, false);
    EXPECT_FALSE(isHeard());
}

TEST_F(MusicGadgetsTest, EachDancerDoesAnotherMoveAndNobodyIsListedTwice) {
    Socket& place = SpawnPlace({"AREA_CHARACTER_STANDING"});
    CharacterDanceMoves& dance = SpawnDanceFloor(place);
    // The moves 2, 3 and 4 are told apart by the right arm.
    dance.danceMovesArray[3]._rightHandMove = DanceMove::RightHandMove::Middle;
    dance.danceMovesArray[4]._rightHandMove = DanceMove::RightHandMove::Up;
    std::vector<CharacterController*> dancers;
    for (const char* name : {"nora", "tom", "rosa"}) {
        dancers.push_back(&Spawn(name, {static_cast<float>(dancers.size()) * 2, 1}));
        ASSERT_TRUE(Put(*dancers.back(), place));
    }
    dance.StartDancing();
    const auto getArm = [](const CharacterController& dancer) {
        return DeltaAngle(0, dancer.socketData.handRight->GetTransform().GetParent()->GetLocalEulerAngles().z);
    };
    world.Run(1);
    dance.PlayMoveByIndex(7);
    world.Run(0.3f);
    dance.PlayMoveByIndex(0);  // too soon
    world.Run(0.3f);
    EXPECT_NEAR(getArm(*dancers[0]), -25, 1);
    EXPECT_NEAR(getArm(*dancers[1]), -100, 1);
    EXPECT_NEAR(getArm(*dancers[2]), -70, 1);

    // The next tune, a tap on a dancer, and one who leaves.
    dance.StopDancing();
    dance.StartDancing();
    auto& tapped = *dancers[1]->GetComponent<Draggable>();
    const Vector2 middle = PlaceOf(tapped) + Vector2(0, 0.8f);
    Down(middle);
    EXPECT_EQ(dance.characters.size(), 2u);
    Lift(middle);
    EXPECT_EQ(dance.characters.size(), 3u);
    // Who was on the way into the socket when the room was saved arrives twice.
    place.onReceivedHandlerBase(&place, tapped.GetComponent<SocketHandlerBase>());
    place.TryToRemove(&tapped, true, false);
    EXPECT_EQ(dance.characters.size(), 2u);
    world.Run(0.6f);
    EXPECT_NEAR(getArm(*dancers[1]), 0, 1);
    // A touch outside does not bring anybody back.
    const Vector2 outside = PlaceOf(tapped) + Vector2(0, 0.8f);
    Down(outside);
    Lift(outside);
    EXPECT_EQ(dance.characters.size(), 2u);
}
