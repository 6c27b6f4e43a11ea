#include "engine/graphics/Display.h"

#include <SDL.h>

#include <thread>

#include "engine/core/Log.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/gpu/Gpu.h"
#include "engine/graphics/gpu/GpuTarget.h"

namespace Engine {
namespace {

Display* open = nullptr;

}  // namespace

Display* Display::Get() { return open; }

std::unique_ptr<Display> Display::Open(const DisplaySettings& settings) {
    if (open) {
        Log::Error("There is a display already");
        return nullptr;
    }
    std::unique_ptr<Display> display(new Display);
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
        Log::Error(std::string("Nothing can be drawn here: ") + SDL_GetError());
        return nullptr;
    }
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    const Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    display->_window = SDL_CreateWindow(settings.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                        settings.size.x, settings.size.y, flags);
    display->_size = settings.size;
    display->_notch = settings.notch;
    if (!display->_window || !display->MakeContext()) {
        Log::Error(std::string("No window can be opened: ") + SDL_GetError());
        return nullptr;
    }
    SDL_DisableScreenSaver();
    display->FollowSize();
    open = display.get();
    return display;
}

Display::~Display() {
    _unseen.reset();
    if (_context) {
        Gpu::ContextLost();
        SDL_GL_DeleteContext(_context);
    }
    if (_window) SDL_DestroyWindow(_window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    if (open == this) open = nullptr;
}

bool Display::MakeContext() {
    _context = SDL_GL_CreateContext(_window);
    if (!_context) return false;
    Gpu::ContextCreated();
    SDL_GL_SetSwapInterval(1);
    const char* driver = SDL_GetCurrentVideoDriver();
    if (driver && std::string_view(driver) == "offscreen") _unseen = std::make_unique<GpuTarget>();
    return true;
}

bool Display::RenewContext() {
    GpuTexture::SaveOnlyCopies();
    if (_context) SDL_GL_DeleteContext(_context);
    Gpu::ContextLost();
    if (!MakeContext()) {
        Log::Error(std::string("The graphics did not come back: ") + SDL_GetError());
        return false;
    }
    FollowSize();
    return true;
}

void Display::FollowSize() {
    if (_unseen)
        _unseen->Create(_size, false, "Display");
    else
        SDL_GL_GetDrawableSize(_window, &_size.x, &_size.y);
    Screen& screen = Screen::Get();
    screen.SetSize(_size);
    if (_notch) {
        const int covered = std::min(_notch, _size.x / 2);
        screen.safeArea = {covered, 0, _size.x - 2 * covered, _size.y};
        screen.cutouts = {{0, 0, covered, _size.y}, {_size.x - covered, 0, covered, _size.y}};
    }
    const int monitor = std::max(SDL_GetWindowDisplayIndex(_window), 0);
    float density = 0;
    if (SDL_GetDisplayDPI(monitor, &density, nullptr, nullptr) == 0 && density > 0) screen.dotsPerInch = density;
    // SDL counts them in the same order.
    if (const auto held = static_cast<ScreenOrientation>(SDL_GetDisplayOrientation(monitor));
        held != ScreenOrientation::Unknown)
        screen.orientation = held;
}

void Display::Resize(Vector2Int size) {
    _size = size;
    SDL_SetWindowSize(_window, size.x, size.y);
    FollowSize();
}

void Display::Handle(const SDL_Event& event) {
    if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED && !_unseen) FollowSize();
    // Turned over, the device keeps its size.
    if (event.type == SDL_DISPLAYEVENT && event.display.event == SDL_DISPLAYEVENT_ORIENTATION) FollowSize();
    if (event.type == SDL_APP_WILLENTERBACKGROUND) GpuTexture::SaveOnlyCopies();
    if (event.type == SDL_RENDER_DEVICE_RESET) {
        // The system has put another context in the place of the lost one.
        _context = SDL_GL_GetCurrentContext();
        Gpu::ContextLost();
        Gpu::ContextCreated();
        FollowSize();
    }
}

unsigned Display::GetTargetId() const { return _unseen ? _unseen->GetId() : 0; }

void Display::SetFrameRate(int framesPerSecond) {
    using namespace std::chrono;
    _frameTime = framesPerSecond > 0 ? duration_cast<steady_clock::duration>(duration<double>(1.0 / framesPerSecond))
                                     : steady_clock::duration{};
}

void Display::Present() {
    if (_unseen)
        Gpu::EndUnseenFrame();
    else
        SDL_GL_SwapWindow(_window);
    if (_frameTime == _frameTime.zero()) return;
    const auto now = std::chrono::steady_clock::now();
    // A frame that took too long moves all later ones; nothing hurries to catch up.
    _nextFrame = std::max(_nextFrame + _frameTime, now);
    std::this_thread::sleep_until(_nextFrame);
}

bool Display::LeaveOut(std::function<void()> draw) {
    _leftOut = _unseen && !drawsUnseenFrames ? std::move(draw) : nullptr;
    return IsLeftOut();
}

Pixels Display::TakePicture() {
    if (const auto draw = std::exchange(_leftOut, nullptr)) draw();
    Pixels picture{_size, std::vector<Color32>(static_cast<size_t>(_size.x) * _size.y)};
    const DrawingInto scope(GetTargetId(), _size);
    DrawingInto::Read({0, 0, _size.x, _size.y}, picture.data.data());
    for (Color32& pixel : picture.data) pixel.a = 255;
    return picture;
}

}  // namespace Engine
