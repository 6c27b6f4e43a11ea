#include "engine/app/MainLoop.h"

#include <SDL.h>

#include "engine/audio/AudioSystem.h"
#include "engine/device/Device.h"
#include "engine/graphics/Display.h"
#include "engine/input/Input.h"

namespace Engine {

void MainLoop::Run(float seconds) {
    const World& world = World::Get();
    while (!world.IsQuitting() && world.clock.now < seconds) Step();
}

void MainLoop::Step() {
    using Clock = std::chrono::steady_clock;
    World& world = World::Get();
    if (_frameStart == Clock::time_point()) _frameStart = Clock::now();
    TakeEvents();
    if (_isResting) {
        Rest();
        _frameStart = Clock::now();
    }
    // Where nobody watches, nobody waits either: the frames are as long as ever, and follow each other at once.
    _display.SetFrameRate(_display.IsSeen() ? world.targetFrameRate : 0);
    world.Step(_display.IsSeen() ? _frameLength : 1.f / world.targetFrameRate);
    _display.Present();
    const Clock::time_point now = Clock::now();
    _frameLength = std::chrono::duration<float>(now - std::exchange(_frameStart, now)).count();
}

void MainLoop::TakeEvents() {
    Device& device = Device::Get();
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        _display.Handle(event);
        Input::Get().HandleEvent(event);
        if (event.type == SDL_QUIT) World::Get().Quit();
        if (event.type == SDL_APP_DIDENTERBACKGROUND) _isResting = true;
        if (event.type != SDL_WINDOWEVENT) continue;
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) device.SendFocus(true);
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) device.SendFocus(false);
        if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) _isResting = true;
    }
}

void MainLoop::Rest() {
    auto& audio = World::Get().GetSystem<AudioSystem>();
    audio.SetPaused(true);
    Device::Get().SendPause(true);
    SDL_Event event;
    while (_isResting && SDL_WaitEvent(&event)) {
        _display.Handle(event);
        const bool isRestored = event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_RESTORED;
        if (event.type == SDL_QUIT) World::Get().Quit();
        if (event.type == SDL_QUIT || event.type == SDL_APP_DIDENTERFOREGROUND || isRestored) _isResting = false;
    }
    Device::Get().SendPause(false);
    audio.SetPaused(false);
}

}  // namespace Engine
