/*
 * Feeds fingers, mouse clicks, the back key and lost focus into the one shared Input and checks
 * what the game reads from it frame by frame. Events go in first and show up once the world has
 * stepped, so the tests alternate between sending and calling Look. A position, primary pointer or
 * back key read after a Look belongs to the frame which that call stepped.
 */
#include "engine/input/Input.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include "TestFolder.h"
#include "TestWorld.h"
#include "engine/core/GamePauser.h"
#include "engine/device/DesktopDevice.h"
#include "engine/graphics/Screen.h"

namespace {

/// "0 began, 1 moved": what the next frame sees.
std::string Look(TestWorld& world) {
    // The order has to match the numbers of the touch phases, because a phase is used below as the
    // index.
    static const char* const names[] = {"began", "moved", "still", "ended", "cancelled"};
    // Stepping comes before reading, so two calls in a row tell of two successive frames, and an
    // empty text means that no touch is left.
    world.StepFrames();
    std::string text;
    for (const Touch& touch : Input::Get().GetTouches())
        text +=
            (text.empty() ? "" : ", ") + std::to_string(touch.fingerId) + " " + names[static_cast<int>(touch.phase)];
    return text;
}

}  // namespace

// The platform's ids 701 and 702 become 0 and 1. Once 701 has ended, 0 is free and goes to 703,
// while 702 keeps 1 for as long as it is down.
TEST(Input, FingersGetSmallNumbersThatAreUsedAgain) {
    TestWorld world;
    Input& input = Input::Get();
    input.PutFingerDown(701, {10, 10});
    input.PutFingerDown(702, {20, 10});
    EXPECT_EQ(Look(world), "0 began, 1 began");
    input.MoveFinger(702, {30, 10});
    EXPECT_EQ(Look(world), "0 still, 1 moved");
    EXPECT_EQ(input.GetTouches()[1].position, Vector2(30, 10));
    input.LiftFinger(701, {10, 10});
    EXPECT_EQ(Look(world), "0 ended, 1 still");
    input.PutFingerDown(703, {10, 10});
    EXPECT_EQ(Look(world), "0 began, 1 still");
}

TEST(Input, AQuickTapTakesTwoFramesAndLosesNothing) {
    TestWorld world;
    Input& input = Input::Get();
    // Both taps are queued before any frame runs. They play out as began, ended, began, ended over
    // four frames, and the move inside a tap gets no frame of its own.
    for (int i = 0; i < 2; ++i) {
        input.PutFingerDown(5, {10, 10});
        input.MoveFinger(5, {12, 10});
        input.LiftFinger(5, {12, 10});
    }
    EXPECT_EQ(Look(world), "0 began");
    EXPECT_EQ(input.GetPrimaryPointer().state, PrimaryPointer::Pressed);
    EXPECT_EQ(Look(world), "0 ended");
    EXPECT_EQ(input.GetPrimaryPointer().state, PrimaryPointer::Released);
    EXPECT_EQ(Look(world), "0 began");
    EXPECT_EQ(Look(world), "0 ended");
    EXPECT_EQ(Look(world), "");
    EXPECT_EQ(input.GetPrimaryPointer().state, PrimaryPointer::None);
}

TEST(Input, AFingerWhoseLiftingGotLostStartsAnew) {
    TestWorld world;
    Input& input = Input::Get();
    input.PutFingerDown(5, {10, 10});
    EXPECT_EQ(Look(world), "0 began");
    // The same id goes down twice with no lift between. The old touch is cancelled in one frame
    // and the new one begins in the next, at the new place and again as number 0.
    input.PutFingerDown(5, {90, 10});
    EXPECT_EQ(Look(world), "0 cancelled");
    EXPECT_EQ(Look(world), "0 began");
    EXPECT_EQ(input.GetTouches()[0].position, Vector2(90, 10));
}

TEST(Input, LosingTheFocusCancelsFingersAndTheBackKey) {
    const TestFolder folder;
    DesktopDevice device(folder.path);
    TestWorld world;
    Input& input = Input::Get();
    // Three ways to lose the player's attention: the device loses focus, the device pauses, or SDL
    // reports it straight to Input. All must have the same effect.
    const std::function<void()> interruptions[] = {[&] { device.SendFocus(false); }, [&] { device.SendPause(true); },
                                                   [&] {
                                                       SDL_Event event{};
                                                       event.type = SDL_WINDOWEVENT;
                                                       event.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
                                                       input.HandleEvent(event);
                                                   }};
    // The rounds share one finger id, so a touch left over from one round would spoil the "0
    // began" of the next.
    for (const auto& interrupt : interruptions) {
        input.PutFingerDown(5, {10, 10});
        input.SetBackKey(true);
        EXPECT_EQ(Look(world), "0 began");
        EXPECT_TRUE(input.IsBackPressed());
        interrupt();
        EXPECT_EQ(Look(world), "0 cancelled");
        // Nobody has let go of the key here; the interruption alone must end it, as the release
        // may never arrive.
        EXPECT_FALSE(input.IsBackHeld());
        input.LiftFinger(5, {10, 10});  // comes late, when the app is back
        EXPECT_EQ(Look(world), "");
    }
}

TEST(Input, WhatCoversTheGameKeepsItsTouches) {
    TestWorld world;
    Input& input = Input::Get();
    input.PutFingerDown(701, {10, 10});
    input.PutFingerDown(702, {20, 10});
    EXPECT_EQ(Look(world), "0 began, 1 began");
    {
        // Frames stepped while this object lives are paused ones. Its scope ends before the next
        // Look, which is therefore the first frame the game sees again.
        const GamePauser pauser;
        input.LiftFinger(701, {10, 10});
        world.StepFrames();
        // This second tap of 701 begins and ends under the pause, so it leaves no trace. The game
        // only learns that the touch it knew as 0 was cancelled.
        input.PutFingerDown(701, {10, 10});
        input.LiftFinger(701, {10, 10});
        input.PutFingerDown(703, {30, 10});
        input.SetBackKey(true);
        input.SetBackKey(false);
        world.StepFrames();
    }
    // Finger 703 went down during the pause, so it stays hidden until it is lifted: neither this
    // move nor the lift below reaches the game.
    input.MoveFinger(703, {40, 10});
    EXPECT_EQ(Look(world), "0 cancelled, 1 still");
    EXPECT_FALSE(input.IsBackPressed());
    input.LiftFinger(703, {40, 10});
    EXPECT_EQ(Look(world), "1 still");
    input.PutFingerDown(701, {10, 10});
    EXPECT_EQ(Look(world), "0 began, 1 still");
}

TEST(Input, TheBackKeyIsPressedForOneFrameEvenWhenItIsLetGoAtOnce) {
    TestWorld world;
    Input& input = Input::Get();
    SDL_Event event{};
    event.key.keysym.sym = SDLK_AC_BACK;
    event.type = SDL_KEYDOWN;
    // Down and up both arrive before a frame is stepped. The key must still read as pressed and
    // held for that one frame, or a quick press would be lost.
    input.HandleEvent(event);
    event.type = SDL_KEYUP;
    input.HandleEvent(event);
    world.StepFrames();
    EXPECT_TRUE(input.IsBackPressed());
    EXPECT_TRUE(input.IsBackHeld());
    world.StepFrames();
    EXPECT_FALSE(input.IsBackPressed());
    EXPECT_FALSE(input.IsBackHeld());
}

TEST(Input, TheMouseIsTheFirstFingerAndStandsOnScreenPixels) {
    TestWorld world;
    // With this size the expected places can be worked out. SDL counts y from the top and the game
    // from the bottom, so mouse pixel (100, 0) has its middle at (100.5, 500 - 0.5). A finger
    // comes as shares of the screen: 0.5 * 1000 = 500 and (1 - 0.25) * 500 = 375.
    Screen::Get().SetSize({1000, 500});
    Input& input = Input::Get();
    SDL_Event event{};
    event.type = SDL_MOUSEBUTTONDOWN;
    event.button.button = SDL_BUTTON_LEFT;
    event.button.x = 100;
    event.button.y = 0;
    input.HandleEvent(event);
    EXPECT_EQ(Look(world), "0 began");
    EXPECT_EQ(input.GetTouches()[0].position, Vector2(100.5f, 499.5f));

    // SDL_Event is a union, so what the mouse event left behind would otherwise be read as fields
    // of the finger event.
    event = {};
    event.type = SDL_FINGERDOWN;
    event.tfinger.fingerId = 9;
    event.tfinger.x = 0.5f;
    event.tfinger.y = 0.25f;
    input.HandleEvent(event);
    event.type = SDL_MOUSEBUTTONDOWN;  // the platform's own echo of the finger
    event.button.which = SDL_TOUCH_MOUSEID;
    event.button.button = SDL_BUTTON_LEFT;
    input.HandleEvent(event);
    EXPECT_EQ(Look(world), "0 still, 1 began");
    EXPECT_EQ(input.GetTouches()[1].position, Vector2(500, 375));
    // The screen is shared by all tests, so the size set above must not outlive this one.
    Screen::Get() = Screen();
}
