#include "minigames/locks/CipherLock.h"

#include "engine/text/TextMesh.h"
#include "minigames/locks/DoorWithDigitsPin.h"
#include "minigames/locks/Karrow21SecretShelf.h"
#include "rules/RulesParts.h"
#include "rules/actions/ActionGameObjectActivator.h"
#include "rules/holders/DataHolderBool.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

struct LocksTest : testing::Test {
    TestWorld world;
    Notes& notes = world.Spawn<Notes>("notes");
};

/// A door with so many wheels that wants 42.
struct WheelDoorTest : LocksTest {
    DoorWithDigitsPin& SpawnDoor(int wheels, bool hasHolder = true) {
        GameObject& object = world.Spawn("door");
        auto& door = object.AddComponent<DoorWithDigitsPin>();
        if (hasHolder) holder = &object.AddComponent<DataHolderBool>();
        for (int i = 0; i < wheels; ++i) {
            auto& wheel = world.Spawn<Clickable>("wheel");
            wheel.inputCoolDown = 0;
            door.digits.emplace_back().clickbale = &wheel;
            door.digits[i].digitText = &wheel.GetGameObject().AddComponent<TextMesh>();
            door.digits[i].digitText->SetText("7");  // as it was left
        }
        door.digitPinText = &world.Spawn<TextMesh>("note");
        door.randomNumber = false;
        door.currentDigitPin = 42;
        door.PinMatched.listeners = {notes.Note("open")};
        door.PinRuined.listeners = {notes.Note("shut")};
        return door;
    }
    void Tap(DoorWithDigitsPin& door, size_t wheel, int times) {
        for (int i = 0; i < times; ++i) {
            door.digits[wheel].clickbale->SimulateTap();
            world.StepFrames();
        }
    }
    Ref<DataHolderBool> holder;
};

TEST_F(WheelDoorTest, OpensWhileItsWheelsShowTheNumber) {
    auto& door = SpawnDoor(4);
    world.StepFrames();
    EXPECT_EQ(door.digitPinText->GetText(), "4 2");
    EXPECT_EQ(door.digits[0].digitText->GetText(), "0");
    Tap(door, 2, 4);
    EXPECT_EQ(notes.Take(), "");
    Tap(door, 3, 2);
    EXPECT_EQ(notes.Take(), "open ");
    EXPECT_TRUE(holder->values.at(0));
    Tap(door, 0, 10);  // once round
    EXPECT_EQ(notes.Take(), "shut open ");
    Tap(door, 3, 1);
    EXPECT_EQ(notes.Take(), "shut ");
    EXPECT_FALSE(holder->values.at(0));
}

TEST_F(WheelDoorTest, DrawsANumberWithAsManyDigitsAsWheels) {
    for (const int wheels : {1, 4, 9}) {
        auto& door = SpawnDoor(wheels);
        door.randomNumber = true;
        door.RandomNumberGenerated.listeners = {notes.Note("drawn")};
        world.StepFrames();
        EXPECT_EQ(std::to_string(door.currentDigitPin).size(), size_t(wheels));
        EXPECT_EQ(door.digitPinText->GetText().size(), size_t(2 * wheels - 1));
        EXPECT_EQ(notes.Take(), "drawn ");
    }
}

TEST_F(WheelDoorTest, WorksWithoutAHolderButNotWithTenWheels) {
    auto& door = SpawnDoor(2, false);
    auto& wide = SpawnDoor(10);
    world.StepFrames();
    EXPECT_TRUE(world.TakeLog("Please Put a DahatHolderBool on this GameObjectdoor"));
    EXPECT_TRUE(world.TakeLog("more than 9 wheels"));
    Tap(door, 0, 4);
    Tap(door, 1, 3);
    EXPECT_EQ(notes.Take(), "open shut ");
    Tap(wide, 0, 1);
    wide.CheckPin();
    EXPECT_EQ(wide.digits[0].digitText->GetText(), "7");
}

TEST_F(WheelDoorTest, HidesItsNote) {
    auto& door = SpawnDoor(2);
    auto& paper = world.Spawn<SpriteRenderer>("paper", {}, &door.digitPinText->GetTransform());
    door.HideDigits();
    EXPECT_FALSE(door.digitPinText->IsEnabled() || paper.IsEnabled());
    door.ShowDigits();
    EXPECT_TRUE(door.digitPinText->IsEnabled() && paper.IsEnabled());
    door.digits.clear();
    door.HideDigits();
    EXPECT_FALSE(paper.GetGameObject().IsActiveSelf());
}

TEST_F(LocksTest, ACipherLockTakesOneKeyAfterTheOther) {
    struct Case {
        std::string keys;  // "?" checks, "!" resets
        bool autoReset, autoCheck;
        const char* told;
    };
    const Case cases[] = {
        {"abc", true, true, "right right right open "},
        {"abca", true, true, "right right right open "},  // full
        {"abca!a", true, true, "right right right open right "},
        {"abbabc", true, true, "right right wrong locked right right right open "},
        {"abbabc", false, true, "right right wrong locked "},
        {"abb!abc", false, true, "right right wrong locked right right right open "},
        {"abc", true, false, "right right right "},
        {"abc?", true, false, "right right right open "},
        {"A", true, true, "wrong "},
    };
    for (const Case& each : cases) {
        auto& lock = world.Spawn<CipherLock>("lock");
        lock.cipherCode = "abc";
        lock.autoResetCode = each.autoReset;
        lock.autoCheckCipher = each.autoCheck;
        lock.OnInsertedCorrectKey.listeners = {notes.Note("right")};
        lock.OnInsertedIncorrectKey.listeners = {notes.Note("wrong")};
        lock.OnUnlock.listeners = {notes.Note("open")};
        lock.OnLock.listeners = {notes.Note("locked")};
        lock.SetCipher("");
        for (const char key : each.keys)
            if (key == '?')
                lock.CheckCipher();
            else if (key == '!')
                lock.ResetCipher();
            else
                lock.SetCipher(std::string{key, 'x'});  // the first character counts
        EXPECT_EQ(notes.Take(), each.told) << each.keys;
    }
}

TEST_F(LocksTest, ASecretShelfWantsItsThingsInOrder) {
    auto& shelf = world.Spawn<Karrow21SecretShelf>("shelf");
    auto& door = world.Spawn<ActionGameObjectActivator>("door");
    shelf.goodList = {1, 2, 3};
    shelf.secretDoorAnimation = &door;
    for (const int number : {1, 3, 2}) shelf.AddInList(number);
    EXPECT_FALSE(door.IsOn());
    shelf.Remove(3);
    shelf.AddInList(2);  // is there already
    EXPECT_FALSE(door.IsOn());
    shelf.AddInList(3);
    EXPECT_TRUE(door.IsOn());
}

}  // namespace Framework::Custom
