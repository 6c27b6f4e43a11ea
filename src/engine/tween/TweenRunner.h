#pragma once

#include <memory>
#include <vector>

#include "engine/core/World.h"
#include "engine/tween/TweenTrack.h"

namespace Engine {

/// A tween's state: when it runs, how, and what it changes. `Tween` is the way to it.
struct RunningTween {
    int64_t number = 0;
    int32_t targetId = 0, ownerId = 0;
    std::unique_ptr<TweenTrack> track;

    float length = 0;  // of one loop
    float speed = -1;  // below 0: the length counts
    float delay = 0;
    int loops = 1;
    LoopMode loopMode = LoopMode::Restart;
    Ease ease = Ease::QuadOut;
    float easeParameter = 0;
    AnimationCurve curve;  // counts where it has keys
    bool ignoresTimeScale = false;

    double time = 0;         // since the end of the delay, so below 0 while that runs
    int64_t madeInFrame = 0;  // its time begins with the next one
    bool started = false;    // the start value has been read
    bool paused = false;
    bool dead = false;

    Event<> completed, updated, killed;

    bool IsEndless() const { return loops < 0; }
    double GetTotal() const { return static_cast<double>(length) * loops; }
    void Start();
    /// Sets the value as it is at this time, counted from the end of the delay.
    void Show(double time);
};

/// Moves all tweens on, in the order in which they were made.
class TweenRunner : public FrameSystem {
public:
    TweenRunner() : FrameSystem({FramePhase::Tweens}) {}
    void Run(FramePhase phase) override;

    RunningTween& Add(const Object& target, std::unique_ptr<TweenTrack> track, float seconds, Ease ease);
    /// The tween of that number while it runs, or none.
    RunningTween* Find(int64_t number);
    /// Takes it out of the list for someone else to run. None where it is over.
    std::unique_ptr<RunningTween> Release(int64_t number);
    void Kill(RunningTween& tween, KillMode mode);
    template <class Test>
    void KillAll(KillMode mode, const Test& test) {
        // What completions start is not meant.
        for (size_t i = 0, count = _tweens.size(); i < count; ++i)
            if (_tweens[i] && !_tweens[i]->dead && test(*_tweens[i])) Kill(*_tweens[i], mode);
    }

private:
    void Advance(RunningTween& tween);
    void End(RunningTween& tween, KillMode mode);

    /// Numbers rise along the list. Dead ones and gaps stay until the frame's tweens are through.
    std::vector<std::unique_ptr<RunningTween>> _tweens;
    int64_t _lastNumber = 0;
};

}  // namespace Engine
