#include "engine/app/MainLoop.h"

#include <SDL.h>

#include "engine/audio/AudioSystem.h"
#include "engine/device/Device.h"
#include "engine/graphics/Display.h"
#include "engine/graphics/RenderSystem.h"
#include "engine/input/Input.h"

namespace Engine {

void MainLoop::Run(float seconds) {
    const World& world = World::Get();
    while (!world.IsQuitting() && world.clock.now < seconds) Step();
}

void MainLoop::Step() {
    World& world = World::Get();
    if (_lastFrame == Clock::time_point()) _lastFrame = Clock::now();
    TakeEvents();
    const Clock::time_point now = Clock::now();
    const std::chrono::duration<float> passed = now - std::exchange(_lastFrame, now);
    // Where nobody watches, nobody waits: frames are as long as ever, but follow each other at once.
    const bool isSeen = _display.IsSeen();
    world.Step(isSeen ? passed.count() : 1.f / static_cast<float>(world.targetFrameRate));
    _display.SetFrameRate(isSeen ? world.targetFrameRate : 0);
    _display.Present();
}

void MainLoop::TakeEvents() {
    SDL_Event event;
    while (_isResting ? SDL_WaitEvent(&event) : SDL_PollEvent(&event)) Take(event);
}

void MainLoop::Take(const SDL_Event& event) {
    _display.Handle(event);
    Input::Get().HandleEvent(event);
    const int window = event.type == SDL_WINDOWEVENT ? event.window.event : 0;
    if (window == SDL_WINDOWEVENT_FOCUS_GAINED) Device::Get().SendFocus(true);
    if (window == SDL_WINDOWEVENT_FOCUS_LOST) Device::Get().SendFocus(false);
    if (restsWithoutFocus && window == SDL_WINDOWEVENT_FOCUS_LOST) Rest(true);
    if (restsWithoutFocus && window == SDL_WINDOWEVENT_FOCUS_GAINED) Rest(false);
    if (window == SDL_WINDOWEVENT_MINIMIZED || event.type == SDL_APP_DIDENTERBACKGROUND) Rest(true);
    if (window == SDL_WINDOWEVENT_RESTORED || event.type == SDL_APP_DIDENTERFOREGROUND) Rest(false);
    if (_isResting && window == SDL_WINDOWEVENT_EXPOSED) ShowAgain();
    if (event.type == SDL_QUIT) {
        Rest(false);
        World::Get().Quit();
    }
}

void MainLoop::Rest(bool isResting) {
    if (std::exchange(_isResting, isResting) == isResting) return;
    World::Get().GetSystem<AudioSystem>().SetPaused(isResting);
    Device::Get().SendPause(isResting);
    _lastFrame = Clock::now();
}

void MainLoop::ShowAgain() {
    World& world = World::Get();
    world.clock.delta = 0;
    world.GetSystem<RenderSystem>().Run(FramePhase::Draw);
    _display.Present();
}

}  // namespace Engine
