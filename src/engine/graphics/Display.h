#pragma once

#include <chrono>
#include <memory>
#include <string>

#include "engine/graphics/Pixels.h"
#include "engine/math/Vector.h"

union SDL_Event;
struct SDL_Window;

namespace Engine {

class GpuTarget;

struct DisplaySettings {
    std::string title = "Playroom";
    Vector2Int size{1366, 768};  // of the window; a tablet gives the whole screen
    /// Pixels at both ends that count as covered, to try out how the town looks on a screen with a notch.
    int notch = 0;
};

/// The window that the town is drawn in. Without a display (`SDL_VIDEODRIVER=offscreen`) it draws the same frames
/// unseen, and pictures can be taken of them. There is one at a time.
class Display {
public:
    /// Logs and gives none where no window or no graphics can be had.
    static std::unique_ptr<Display> Open(const DisplaySettings& settings = {});
    /// The one that is open, or none.
    static Display* Get();
    ~Display();

    /// Whether there is a window; otherwise only pictures tell what was drawn.
    bool IsSeen() const { return !_unseen; }
    /// In pixels; `Screen` tells more.
    Vector2Int GetSize() const { return _size; }
    /// Changes the window, or the unseen picture.
    void Resize(Vector2Int size);
    /// Follows what happens to the window: another size, a lost context.
    void Handle(const SDL_Event& event);

    /// Where drawing into the display goes; see `DrawingInto`.
    unsigned GetTargetId() const;

    /// Shows what was drawn, and waits so long that frames come evenly.
    void Present();
    /// Frames a second; 0 waits for nothing.
    void SetFrameRate(int framesPerSecond);

    /// Frames that nobody can see are drawn only once a picture of them is taken. On: each is drawn, as on a screen.
    bool drawsUnseenFrames = false;
    /// Who draws asks before each frame: the answer says whether it may be left out. Then the call makes up for it.
    bool LeaveOut(std::function<void()> draw);
    bool IsLeftOut() const { return _leftOut != nullptr; }
    void ForgetLeftOut() { _leftOut = nullptr; }

    /// What was drawn since the last `Present`.
    Pixels TakePicture();

    /// Throws everything on the graphics chip away and starts anew, as a tablet may do to an app that slept.
    bool RenewContext();

private:
    Display() = default;
    bool MakeContext();
    void FollowSize();

    SDL_Window* _window = nullptr;
    void* _context = nullptr;
    Vector2Int _size;
    int _notch = 0;
    std::unique_ptr<GpuTarget> _unseen;  // in place of a window's surface
    std::function<void()> _leftOut;
    std::chrono::steady_clock::duration _frameTime{};
    std::chrono::steady_clock::time_point _nextFrame{};
};

}  // namespace Engine
