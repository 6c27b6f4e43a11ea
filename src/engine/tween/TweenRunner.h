#pragma once

#include <memory>
#include <vector>

#include "engine/core/World.h"
#include "engine/tween/RestValues.h"
#include "engine/tween/TweenTrack.h"

namespace Engine {

/// A tween's state: when it runs, how, and what it changes. `Tween` is the way to it.
struct RunningTween {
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

    double time = 0;          // since the end of the delay, so below 0 while that runs
    int64_t madeInFrame = 0;  // its time begins with the next one
    bool started = false;     // the start value has been read
    bool paused = false;
    bool over = false;

    Event<> completed, updated, killed;

    bool IsEndless() const { return loops < 0; }
    double GetTotal() const { return static_cast<double>(length) * loops; }
    /// Reads the start value, the first time.
    void Start();
    /// Sets the value as it is at this time, counted from the end of the delay.
    void Show(double time);
};

/// Moves all tweens on, in the order in which they were made.
class TweenRunner : public FrameSystem {
public:
    TweenRunner() : FrameSystem({FramePhase::Tweens}) {}
    void Run(FramePhase phase) override;

    /// Returns the number by which the tween is found.
    int64_t Add(std::unique_ptr<RunningTween> tween);
    /// The tween of that number while it runs, or none.
    RunningTween* Find(int64_t number);
    /// Takes a tween out for a sequence to run. None where it is over.
    std::unique_ptr<RunningTween> Release(int64_t number);

    void Kill(RunningTween& tween, KillMode mode);
    template <class Test>
    void KillAll(KillMode mode, const Test& test) {
        // What the completions start is not meant.
        for (size_t i = 0, count = _entries.size(); i < count; ++i)
            if (RunningTween* tween = _entries[i].tween.get(); tween && !tween->over && test(*tween))
                Kill(*tween, mode);
    }

    RestValues restValues;

private:
    struct Entry {
        int64_t number;
        std::unique_ptr<RunningTween> tween;
    };
    std::vector<Entry>::iterator FindEntry(int64_t number);
    void Advance(RunningTween& tween);
    void End(RunningTween& tween, KillMode mode);

    /// Numbers rise along the list. Tweens that are over stay until the frame's work is done: their code may be
    /// running.
    std::vector<Entry> _entries;
    int64_t _lastNumber = 0;
};

}  // namespace Engine
