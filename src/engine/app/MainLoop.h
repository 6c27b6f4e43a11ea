#pragma once

#include <chrono>

union SDL_Event;

namespace Engine {

class Display;

/// Keeps the town going on a display: hands in what the system reports, moves the world on by a frame and shows it.
class MainLoop {
public:
    explicit MainLoop(Display& display) : _display(display) {}

    /// Whoever plays in another window has put this app aside, as on a tablet.
    bool restsWithoutFocus = false;

    /// Until the world quits, the window is closed or that many seconds of the town have passed.
    void Run(float seconds);
    /// A single frame.
    void Step();

private:
    using Clock = std::chrono::steady_clock;

    void TakeEvents();
    void Take(const SDL_Event& event);
    /// The system takes the app off the screen and brings it back: in between nothing moves or sounds.
    void Rest(bool isResting);
    /// The window of an app that rests was uncovered or has another size.
    void ShowAgain();

    Display& _display;
    bool _isResting = false;
    Clock::time_point _lastFrame;
};

}  // namespace Engine
