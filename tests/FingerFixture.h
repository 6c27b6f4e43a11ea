#pragma once

#include <gtest/gtest.h>

#include "TestWorld.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"

/// A world with a camera, and fingers on its screen. Places are in the world, and each call is a frame.
class FingerFixture : public testing::Test {
protected:
    explicit FingerFixture(Vector3 cameraPlace) : camera(world.Spawn<Camera>("camera", cameraPlace)) {
        camera.GetGameObject().SetTag("MainCamera");
        Screen::Get() = {};  // not the one of an earlier test
    }

    void Down(Vector2 place, int finger = 0) {
        Input::Get().PutFingerDown(finger, OnScreen(place));
        world.StepFrames();
    }
    void Move(Vector2 place, int finger = 0) {
        Input::Get().MoveFinger(finger, OnScreen(place));
        world.StepFrames();
    }
    void Lift(Vector2 place, int finger = 0) {
        Input::Get().LiftFinger(finger, OnScreen(place));
        world.StepFrames();
    }
    Vector2 OnScreen(Vector2 place) const { return camera.WorldToScreenPoint(place); }

    TestWorld world;
    Camera& camera;
};
