#pragma once

#include <chrono>

namespace Engine {

class Display;

/// Keeps the town going on a display: hands in what the system reports, moves the world on by a frame and shows it.
class MainLoop {
public:
    explicit MainLoop(Display& display) : _display(display) {}

    /// Until the world quits, the window is closed or that many seconds of the town have passed.
    void Run(float seconds);
    /// A single frame.
    void Step();

private:
    void TakeEvents();
    /// The system took the app off the screen: nothing moves until it is back.
    void Rest();

    Display& _display;
    bool _isResting = false;
    float _frameLength = 0;  // of the last frame, in real seconds
    std::chrono::steady_clock::time_point _frameStart;
};

}  // namespace Engine
