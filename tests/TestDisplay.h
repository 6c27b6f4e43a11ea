#pragma once

#include <gtest/gtest.h>

#include "engine/graphics/Display.h"

/// The one display of the test process: 320 x 240 pixels that nobody sees, opened by the first test that draws.
Engine::Display& TestDisplay();

/// What was drawn last. With SAVE_PICTURES=FOLDER in the environment it is also saved there, under the test's name.
Engine::Pixels TakeTestPicture();

/// Whether two pixels look alike: filters and rounding may differ by a little.
testing::AssertionResult LooksLike(Engine::Color32 pixel, Engine::Color32 expected, int tolerance = 2);
