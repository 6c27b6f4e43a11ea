#pragma once

#include <cstdlib>

#include "engine/graphics/Display.h"

/// The display that all benchmarks draw on, unseen unless the caller's environment says otherwise. There can be one only,
/// so each gives it the size that it needs.
inline Engine::Display& UseSharedDisplay(Engine::Vector2Int size) {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    static Engine::Display& display = *Engine::Display::Open({"Benchmark", size}).release();
    display.SetFrameRate(0);
    display.drawsUnseenFrames = true;
    if (!(display.GetSize() == size)) display.Resize(size);
    return display;
}
