#include "engine/tween/Tween.h"

#include "engine/tween/TweenRunner.h"

namespace Engine {
namespace {

TweenRunner& Runner() { return World::Get().GetSystem<TweenRunner>(); }

RunningTween* Find(int64_t number) { return number && World::Exists() ? Runner().Find(number) : nullptr; }

/// Takes the handlers that are given to a tween that is over.
Event<>& Nowhere() {
    static Event<> nowhere;
    nowhere.Clear();
    return nowhere;
}

class TimeTrack : public TweenTrack {
public:
    void Begin() override {}
    void Apply(float, int) override {}
};

}  // namespace

Tween StartTween(const Object& target, std::unique_ptr<TweenTrack> track, float seconds, Ease ease) {
    auto tween = std::make_unique<RunningTween>();
    tween->targetId = target.GetInstanceId();
    tween->track = std::move(track);
    tween->length = std::max(seconds, 0.0f);
    tween->ease = ease;
    return Tween(Runner().Add(std::move(tween)));
}

Tween TweenTime(const Object& target, float seconds) {
    return StartTween(target, std::make_unique<TimeTrack>(), seconds);
}

Tween Tween::SetDelay(float seconds) const {
    if (RunningTween* tween = Find(_number); tween && !tween->started) {
        tween->delay = std::max(seconds, 0.0f);
        tween->time = -tween->delay;
    }
    return *this;
}

Tween Tween::SetEase(Ease ease, float parameter) const {
    if (RunningTween* tween = Find(_number)) {
        tween->ease = ease;
        tween->easeParameter = parameter;
        tween->curve = {};
    }
    return *this;
}

Tween Tween::SetEase(const AnimationCurve& curve) const {
    if (RunningTween* tween = Find(_number); tween && !curve.IsEmpty()) tween->curve = curve;
    return *this;
}

Tween Tween::SetLoops(int count, LoopMode mode) const {
    if (RunningTween* tween = Find(_number)) {
        tween->loops = count == 0 ? 1 : std::max(count, kEndless);
        tween->loopMode = mode;
    }
    return *this;
}

Tween Tween::SetSpeed(float unitsPerSecond) const {
    if (RunningTween* tween = Find(_number)) tween->speed = std::max(unitsPerSecond, 0.0f);
    return *this;
}

Tween Tween::IgnoreTimeScale() const {
    if (RunningTween* tween = Find(_number)) tween->ignoresTimeScale = true;
    return *this;
}

Tween Tween::SetOwner(const Object* owner) const {
    if (RunningTween* tween = Find(_number)) tween->ownerId = owner ? owner->GetInstanceId() : 0;
    return *this;
}

Event<>& Tween::Completed() const {
    RunningTween* tween = Find(_number);
    return tween ? tween->completed : Nowhere();
}
Event<>& Tween::Updated() const {
    RunningTween* tween = Find(_number);
    return tween ? tween->updated : Nowhere();
}
Event<>& Tween::Killed() const {
    RunningTween* tween = Find(_number);
    return tween ? tween->killed : Nowhere();
}

void Tween::Kill(KillMode mode) const {
    if (RunningTween* tween = Find(_number)) Runner().Kill(*tween, mode);
}

void Tween::Pause() const {
    if (RunningTween* tween = Find(_number)) tween->paused = true;
}

void Tween::Resume() const {
    if (RunningTween* tween = Find(_number)) tween->paused = false;
}

void Tween::JumpTo(float seconds) const {
    if (RunningTween* tween = Find(_number)) {
        tween->paused = false;
        tween->time = std::max(seconds, 0.0f);
        tween->Start();
        tween->Show(tween->time);
    }
}

void Tween::Rewind() const {
    if (RunningTween* tween = Find(_number)) {
        tween->paused = true;
        tween->time = -tween->delay;
        if (tween->started) tween->Show(0);
    }
}

bool Tween::IsActive() const { return Find(_number) != nullptr; }

bool Tween::IsPlaying() const {
    const RunningTween* tween = Find(_number);
    return tween && !tween->paused;
}

float Tween::GetDelay() const {
    const RunningTween* tween = Find(_number);
    return tween ? tween->delay : 0;
}

float Tween::GetElapsed() const {
    const RunningTween* tween = Find(_number);
    return tween ? static_cast<float>(std::max(tween->time, 0.0)) : 0;
}

int Tween::GetLoops() const {
    const RunningTween* tween = Find(_number);
    return tween ? tween->loops : 0;
}

void KillTweens(const Object& target, KillMode mode) {
    Runner().KillAll(mode, [id = target.GetInstanceId()](const RunningTween& tween) { return tween.targetId == id; });
}

void KillTweensOwnedBy(const Object& owner, KillMode mode) {
    Runner().KillAll(mode, [id = owner.GetInstanceId()](const RunningTween& tween) { return tween.ownerId == id; });
}

}  // namespace Engine
