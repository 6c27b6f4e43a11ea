#pragma once

#include "engine/app/Play.h"

/// What runs once in each start of the program, whatever scene it opens with. Whoever needs such a moment writes a line
/// into `Start.cpp`; what belongs to a scene or a room has its own hooks.
namespace Start {

/// First of all, beside the opening of the window. There is no world yet, and no device.
void BeforeWorld();
/// The first scene is there.
void AfterFirstScene();

/// For plays: whether the things in the room can be touched. Not yet while it opens, and never outside the town.
Engine::Play::Touch GetTouch();

}  // namespace Start
