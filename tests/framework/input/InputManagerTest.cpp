#include "framework/input/InputManager.h"

#include "FingerFixture.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "framework/input/InputParts.h"
#include "framework/managers/ManagerParts.h"

using namespace Framework::Core;

namespace {

struct InputManagerTest : FingerFixture {
    InputManager& input = DataAsset::Make<InputManager>();
    std::string told;

    InputManagerTest() : FingerFixture({0, 0, -10}) {
        SpawnRunner({&input});
        input.pointerBackground.Add(&input, Note("background"));
        input.pointerDown.Add(&input, Note("down"));
        input.pointerUp.Add(&input, Note("up"));
        world.StepFrames();
    }
    std::function<void(Vector2, int32_t, int32_t)> Note(std::string what) {
        return [this, what](Vector2, int32_t id, int32_t) { told += what + std::to_string(id) + " "; };
    }
    std::string Take(Touchable& touchable) { return std::exchange(touchable.notes, {}); }
    std::string TakeTold() { return std::exchange(told, {}); }
};

}  // namespace

TEST_F(InputManagerTest, AFingerBelongsToWhatItTouchedUntilItLifts) {
    Touchable &cup = SpawnTouchable({1, 1}, {1, 1}), &plate = SpawnTouchable({3, 1}, {1, 1});
    Down({1.2f, 1});
    Move({3, 1});
    world.StepFrames();
    Lift({3, 1});
    EXPECT_EQ(Take(cup), "down0 hold hold up ");
    EXPECT_EQ(Take(plate), "");
    EXPECT_EQ(TakeTold(), "down0 up0 ");
}

TEST_F(InputManagerTest, AThingThatFailsKeepsNoOtherFingerFromItsOwn) {
    Touchable &broken = SpawnTouchable({1, 1}, {1, 1}), &cup = SpawnTouchable({3, 1}, {1, 1});
    broken.fails = true;
    Down({1, 1}, 0);
    Down({3, 1}, 1);
    Take(cup);
    Input::Get().LiftFinger(0, OnScreen({1, 1}));
    Input::Get().LiftFinger(1, OnScreen({3, 1}));
    world.StepFrames();
    EXPECT_EQ(Take(cup), "up ");
    EXPECT_TRUE(world.TakeLog("broken"));
}

TEST_F(InputManagerTest, WhoeverFailsToListenKeepsNobodyElseFromHearing) {
    input.pointerDown.Clear();
    input.pointerDown.Add(&input, [](Vector2, int32_t, int32_t) { throw std::runtime_error("a broken listener"); });
    input.pointerDown.Add(&input, Note("down"));
    Input::Get().PutFingerDown(0, OnScreen({1, 1}));
    Input::Get().PutFingerDown(1, OnScreen({3, 1}));
    world.StepFrames();
    EXPECT_EQ(TakeTold(), "down0 down1 ");
    EXPECT_TRUE(world.TakeLog("a broken listener") && world.TakeLog("a broken listener"));
}

TEST_F(InputManagerTest, MovesThatNobodyTakesPanTheBackground) {
    Down({-2, 0});
    world.StepFrames();  // resting
    Move({-1, 0});
    Lift({-1, 0});
    EXPECT_EQ(TakeTold(), "down0 background0 up0 ");

    Touchable& door = SpawnTouchable({1, 1}, {1, 1});
    door.holdsFinger = false;
    Down({1, 1});
    Move({2, 1});
    Lift({2, 1});
    EXPECT_EQ(Take(door), "down0 up ");
    EXPECT_EQ(TakeTold(), "down0 background0 up0 ");
}

TEST_F(InputManagerTest, AFingerOnAButtonStaysWithTheButton) {
    Touchable& cup = SpawnTouchable({0, 0}, {20, 20});
    auto& canvas = world.Spawn<Canvas>("canvas");
    canvas.mode = CanvasMode::Overlay;
    auto& button = world.Spawn("button", {}, &canvas.GetTransform()).AddComponent<Image>();
    button.GetRectTransform().SetSizeDelta({100, 100});
    world.StepFrames();
    Down({0, 0});
    Move({2, 0});
    Lift({2, 0});
    EXPECT_EQ(Take(cup), "");
    EXPECT_EQ(TakeTold(), "up0 ");
}

TEST_F(InputManagerTest, ThingsOnACanvasThatFollowsTheViewAreTouchedWhereTheyAreSeen) {
    auto& canvas = world.Spawn<Canvas>("canvas");
    canvas.mode = CanvasMode::Camera;
    world.StepFrames();
    Touchable& panel = SpawnTouchable({0, 0}, {100, 100});
    panel.GetTransform().SetParent(&canvas.GetTransform());
    panel.GetTransform().SetLocalScale({1, 1, 1});
    panel.GetTransform().SetLocalPosition({200, 0, 0});
    Camera::GetMain()->GetTransform().SetPosition({30, 4, -10});
    world.StepFrames();
    Down({32.4f, 4.4f});
    Lift({32.4f, 4.4f});
    EXPECT_EQ(Take(panel), "down0 up ");
    Down({32.6f, 4});
    EXPECT_EQ(Take(panel), "");
}

TEST_F(InputManagerTest, FingersAreTakenAwayAtTheEndOfTheFrame) {
    Touchable& cup = SpawnTouchable({1, 1}, {1, 1});
    Down({1, 1});
    Down({-2, 0}, 1);
    input.DropAllInputs();
    Move({1.2f, 1});
    EXPECT_EQ(Take(cup), "down0 hold hold taken ");
    EXPECT_EQ(input.GetInputsCount(), 1);  // the one on the background stays
    Move({1.4f, 1});
    TakeTold();
    Lift({1.4f, 1});
    EXPECT_EQ(Take(cup), "");
    EXPECT_EQ(TakeTold(), "up0 ");

    // A target that is gone by then is no longer told.
    Down({1, 1});
    input.DropInput(&cup);
    Object::DestroyNow(&cup.GetGameObject());
    world.StepFrames();
    EXPECT_EQ(input.GetInputsCount(), 1);
}

TEST_F(InputManagerTest, AFingerThatLiftedWhileInputWasOffLetsGoAtTheNextTouch) {
    Touchable &cup = SpawnTouchable({1, 1}, {1, 1}), &plate = SpawnTouchable({3, 1}, {1, 1});
    Down({1, 1});
    input.ToggleInputs(false, false);
    Lift({1, 1});
    EXPECT_EQ(Take(cup), "down0 ");
    EXPECT_EQ(input.GetInputsCount(), 1);
    input.ToggleInputs(true, false);
    Down({3, 1});
    Move({3.2f, 1});
    Lift({3.2f, 1});
    EXPECT_EQ(Take(cup), "taken ");
    EXPECT_EQ(Take(plate), "down0 hold up ");

    // The next finger may also come while it is still off.
    Down({1, 1});
    input.ToggleInputs(false, false);
    Lift({1, 1});
    Down({3, 1});
    input.ToggleInputs(true, false);
    Move({3.2f, 1});
    EXPECT_EQ(Take(cup), "down0 taken ");
}

TEST_F(InputManagerTest, AFingerCanBeHandedOver) {
    Touchable &shelf = SpawnTouchable({1, 1}, {1, 1}), &book = SpawnTouchable({9, 9}, {1, 1});
    Down({1, 1});
    EXPECT_FALSE(input.SwitchInput(&book, &shelf, {}));
    EXPECT_TRUE(input.SwitchInput(&shelf, &book, {1, 1}));
    Move({2, 1});
    Lift({2, 1});
    EXPECT_EQ(Take(shelf), "down0 taken ");
    EXPECT_EQ(Take(book), "down0 hold up ");

    // Whoever registers a finger first in a frame keeps it.
    input.pointerBeforeDown.Add(
        &input, [&](Vector2 place, int32_t id, int32_t index) { input.AddExplicitInput(&book, place, id, index); });
    Down({1, 1});
    Move({2, 1});
    EXPECT_EQ(Take(book), "down0 hold ");
    EXPECT_EQ(Take(shelf), "down0 ");
}

TEST_F(InputManagerTest, TheFrontMostThingIsTouchedUnlessARuleLetsTheFingerThrough) {
    Touchable &back = SpawnTouchable({1, 1}, {2, 2}, 1), &front = SpawnTouchable({1.5f, 1}, {2, 2}, 2);
    EXPECT_EQ(input.GetObjectAtPosition({1, 1}), &front);
    EXPECT_EQ(input.GetObjectAtPosition({0.2f, 1}), &back);
    input.shouldIgnoreIInput.Add(&input, [&](IInput* candidate, Vector2) { return candidate == &front; });
    EXPECT_EQ(input.GetObjectAtPosition({1, 1}), &back);
    EXPECT_EQ(input.GetObjectAtPosition({9, 9}), nullptr);
}

TEST_F(InputManagerTest, AReloadForgetsWhoListenedInTheOldScene) {
    int handled = 0;
    input.inputHandled.Add(&input, [&] { ++handled; });
    Touchable& cup = SpawnTouchable({1, 1}, {1, 1});
    input.ToggleInputs(false);  // a bus trip, which ends with the old scene
    input.HandleReloadGame();
    Down({1, 1});
    Lift({1, 1});
    EXPECT_EQ(TakeTold(), "");
    EXPECT_EQ(handled, 2);
    EXPECT_NE(Take(cup), "") << "fingers count again";
}
