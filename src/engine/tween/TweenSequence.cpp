#include "engine/tween/TweenSequence.h"

#include "engine/tween/TweenRunner.h"

namespace Engine {
namespace {

class SequenceTrack : public TweenTrack {
public:
    struct Step {
        double start;  // behind the step's own delay
        std::unique_ptr<RunningTween> tween;
    };
    std::vector<Step> steps;
    double length = 0;

    void Begin() override {}
    void Apply(float share, int) override {
        const double time = share == 1 ? length : share * length;
        if (time >= _shown) {
            for (const Step& step : steps)
                if (step.start <= time && (!step.tween->started || step.start + step.tween->GetTotal() >= _shown))
                    Show(step, time);
        } else {
            for (size_t i = steps.size(); i-- > 0;)
                if (steps[i].tween->started && steps[i].start + steps[i].tween->GetTotal() > time) Show(steps[i], time);
        }
        _shown = time;
    }

private:
    static void Show(const Step& step, double time) {
        if (!Object::Find(step.tween->targetId)) return;
        step.tween->Start();
        step.tween->Show(time - step.start);
    }

    double _shown = 0;
};

struct Running {
    RunningTween* tween = nullptr;
    SequenceTrack* track = nullptr;
    explicit operator bool() const { return tween != nullptr; }
    void SetLength(double length) const {
        track->length = length;
        tween->length = static_cast<float>(length);
    }
};

Running FindSequence(int64_t number) {
    RunningTween* tween = World::Get().GetSystem<TweenRunner>().Find(number);
    return tween ? Running{tween, static_cast<SequenceTrack*>(tween->track.get())} : Running{};
}

}  // namespace

TweenSequence::TweenSequence(const Object& target)
    : Tween(StartTween(target, std::make_unique<SequenceTrack>(), 0, Ease::Linear)) {}

TweenSequence& TweenSequence::Then(Tween tween) {
    const Running running = FindSequence(_number);
    return running ? At(static_cast<float>(running.track->length), tween) : *this;
}

TweenSequence& TweenSequence::At(float seconds, Tween tween) {
    const Running running = FindSequence(_number);
    if (!running || tween._number == _number) return *this;
    std::unique_ptr<RunningTween> step = World::Get().GetSystem<TweenRunner>().Release(tween._number);
    if (!step) return *this;
    if (step->IsEndless()) step->loops = 1;
    if (step->speed >= 0) {
        // Its length is needed now, its start value not before its turn comes.
        step->Start();
        step->started = false;
        step->speed = -1;
    }
    const double start = static_cast<double>(seconds) + step->delay;
    running.SetLength(std::max(running.track->length, start + step->GetTotal()));
    running.track->steps.push_back({start, std::move(step)});
    return *this;
}

TweenSequence& TweenSequence::Wait(float seconds) {
    if (const Running running = FindSequence(_number)) running.SetLength(running.track->length + seconds);
    return *this;
}

TweenSequence& TweenSequence::WaitFirst(float seconds) {
    if (const Running running = FindSequence(_number)) {
        for (auto& step : running.track->steps) step.start += seconds;
        running.SetLength(running.track->length + seconds);
    }
    return *this;
}

}  // namespace Engine
