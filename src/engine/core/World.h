#pragma once

#include <initializer_list>
#include <memory>
#include <typeindex>
#include <vector>

#include "engine/core/SceneManager.h"
#include "engine/core/Time.h"
#include "engine/math/Random.h"

namespace Engine {

/// The steps of a frame, in their order.
enum class FramePhase {
    PlatformEvents,
    Touches,
    FixedStep,  // physics; as often as game time asks, at most five times
    Start,
    Update,
    Tweens,
    DelayedCalls,  // and routines whose wait is over
    Tasks,
    Animators,
    Particles,
    LateUpdate,
    Draw,
    EndOfFrame,
    Destruction,
    Count
};

/// A part of the engine that has work in some phases of each frame: physics, tweens, drawing. The world makes one of
/// each kind the first time it is asked for, and drops it when the world ends.
class FrameSystem {
public:
    explicit FrameSystem(std::initializer_list<FramePhase> phases) : _phases(phases) {}
    virtual ~FrameSystem() = default;
    virtual void Run(FramePhase phase) = 0;
    /// The scenes are gone; all other systems are still there.
    virtual void OnWorldEnd() {}

private:
    friend class World;
    std::vector<FramePhase> _phases;
};

/// Everything that lives, and the frame that moves it. There is one world at a time; the app's main loop steps it,
/// and so do tests.
class World {
public:
    World();
    ~World();
    static World& Get();
    static bool Exists();

    /// One frame that took this many real seconds.
    void Step(float seconds);
    /// As many frames of this length as fit into the time.
    void Run(float seconds, float frame = 1.f / 30);

    Clock clock;
    SceneManager scenes;
    /// Everybody's luck. Different in each run; a test gives it a seed.
    Random random = Random::Unpredictable();

    /// The one system of that kind, made on first use.
    template <class System>
    System& GetSystem() {
        static const size_t index = ReserveIndex();
        if (index >= _systems.size()) _systems.resize(index + 1);
        if (!_systems[index]) Register(_systems[index] = std::make_unique<System>());
        return static_cast<System&>(*_systems[index]);
    }

    /// Ends the program after this frame.
    void Quit() { _quitting = true; }
    bool IsQuitting() const { return _quitting; }
    /// Frames a second that the main loop holds steady.
    int targetFrameRate = 30;

private:
    static size_t ReserveIndex();
    void Register(const std::unique_ptr<FrameSystem>& system);
    void RunPhase(FramePhase phase);

    std::vector<std::unique_ptr<FrameSystem>> _systems;
    std::vector<FrameSystem*> _byPhase[static_cast<int>(FramePhase::Count)];
    bool _quitting = false;
};

}  // namespace Engine
