#include "framework/managers/SlideManager.h"

#include <gtest/gtest.h>

#include "TestWorld.h"
#include "framework/managers/ManagerParts.h"

using namespace Framework::Core;

namespace {

/// Fingers are told in units from the middle of the picture, as they lie on the screen.
struct SlideManagerTest : testing::Test {
    TestWorld world;
    Camera& camera = world.Spawn<Camera>("camera", {0, 3.84f, -10});
    TestRooms& rooms = DataAsset::Make<TestRooms>();
    InputManager& input = DataAsset::Make<InputManager>();
    SlideManager& slide = DataAsset::Make<SlideManager>();

    SlideManagerTest() {
        camera.GetGameObject().SetTag("MainCamera");
        SpawnRunner({&input, &slide, &rooms});
        world.StepFrames();
    }
    float GetX() const { return camera.GetTransform().GetPosition().x; }
    void Drag(float x, int finger = 0, float height = 2) {
        input.pointerBackground({GetX() + x, height}, finger, finger);
    }
    /// Drags to the left by this much in each of some frames.
    void Swipe(int frames, float step) {
        for (int i = 0; i < frames; ++i) {
            Drag(-i * step);
            world.StepFrames();
        }
    }
};

}  // namespace

TEST_F(SlideManagerTest, TheRoomFollowsTheFingerAndRunsOut) {
    Swipe(30, 0.1f);
    const float dragged = GetX();
    EXPECT_NEAR(dragged, 2.6f, 0.2f);  // 2.9 behind the finger, less what it takes to get going
    world.StepFrames();
    const float first = GetX() - dragged;
    EXPECT_NEAR(first, 0.1f, 0.01f);
    world.StepFrames();
    EXPECT_NEAR(GetX() - dragged - first, first * 0.95f, 1e-4f);
    world.StepFrames(60);
    const float end = GetX();
    world.StepFrames(10);
    EXPECT_EQ(GetX(), end);
    EXPECT_GT(end, dragged + 1);
}

TEST_F(SlideManagerTest, AtTheEndOfTheRoomTheWayBackBeginsAtOnce) {
    rooms.farthest = 1;
    Swipe(60, 0.1f);
    EXPECT_EQ(GetX(), 1);
    for (int i = 0; i < 10; ++i) {
        Drag(-5.9f + i * 0.1f);
        world.StepFrames();
    }
    EXPECT_LT(GetX(), 0.8f);
}

TEST_F(SlideManagerTest, WhatDoesNotPan) {
    for (int i = 0; i < 10; ++i) {
        Drag(-i * 0.1f, 0, -0.1f);  // below the floor
        world.StepFrames();
    }
    EXPECT_EQ(GetX(), 0);
    rooms.isSlideDisabled = true;
    Swipe(10, 0.1f);
    EXPECT_EQ(GetX(), 0);
    rooms.isSlideDisabled = false;
    Swipe(10, 0.1f);
    const float before = GetX();
    EXPECT_GT(before, 0.1f);
    rooms.isCameraHeld = true;
    world.StepFrames(5);
    EXPECT_EQ(GetX(), before);
    rooms.isCameraHeld = false;
    world.StepFrames();
    EXPECT_GT(GetX(), before);
}

TEST_F(SlideManagerTest, AnotherFingerTakesOverFromRest) {
    for (int i = 0; i < 10; ++i) {
        Drag(-i * 0.1f, 0);
        Drag(i * 0.1f, 1);
        world.StepFrames();
    }
    const float before = GetX();
    EXPECT_GT(before, 0.1f);
    Drag(1, 1);
    world.StepFrames();
    EXPECT_EQ(GetX(), before);
}
