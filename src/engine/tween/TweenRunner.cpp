#include "engine/tween/TweenRunner.h"

#include "engine/core/Guard.h"

namespace Engine {
namespace {

/// Sums of frame times are not exact: a moment that is missing less than this has come.
constexpr double kTolerance = 1e-5;

void Raise(const Event<>& event, int32_t targetId) {
    Guarded(Object::Find(targetId), "A tween's callback failed", [&] { event(); });
}

}  // namespace

void RunningTween::Start() {
    if (std::exchange(started, true)) return;
    track->Begin();
    if (speed >= 0) length = speed > 0 ? track->GetDistance() / speed : 0;
}

void RunningTween::Show(double time) {
    int loop = IsEndless() ? 0 : loops - 1;
    float share = 1;
    if (IsEndless() ? length > 0 : time < GetTotal() - kTolerance) {
        const double passed = std::max(time, 0.0) / length;
        loop = static_cast<int>(passed);
        share = static_cast<float>(passed - loop);
    }
    if (loopMode == LoopMode::BackAndForth && loop % 2 == 1) share = 1 - share;
    float eased = curve.IsEmpty() ? GetEased(ease, share, easeParameter) : curve.Evaluate(share);
    if (loopMode == LoopMode::Add) eased += static_cast<float>(loop);
    track->Apply(eased, loop);
}

int64_t TweenRunner::Add(std::unique_ptr<RunningTween> tween) {
    tween->madeInFrame = World::Get().clock.frame;
    _entries.push_back({++_lastNumber, std::move(tween)});
    return _lastNumber;
}

std::vector<TweenRunner::Entry>::iterator TweenRunner::FindEntry(int64_t number) {
    const auto found = std::lower_bound(_entries.begin(), _entries.end(), number,
                                        [](const Entry& entry, int64_t number) { return entry.number < number; });
    const bool isRunning = found != _entries.end() && found->number == number && found->tween && !found->tween->over &&
                           Object::Find(found->tween->targetId);
    return isRunning ? found : _entries.end();
}

RunningTween* TweenRunner::Find(int64_t number) {
    const auto entry = FindEntry(number);
    return entry != _entries.end() ? entry->tween.get() : nullptr;
}

std::unique_ptr<RunningTween> TweenRunner::Release(int64_t number) {
    const auto entry = FindEntry(number);
    return entry != _entries.end() ? std::move(entry->tween) : nullptr;
}

void TweenRunner::Run(FramePhase) {
    // Those that are made meanwhile wait for the next frame.
    const size_t count = _entries.size();
    bool anyOver = false;
    for (size_t i = 0; i < count; ++i) {
        RunningTween* tween = _entries[i].tween.get();
        if (tween && !tween->over) Advance(*tween);
        anyOver |= !tween || tween->over;
    }
    if (anyOver) std::erase_if(_entries, [](const Entry& entry) { return !entry.tween || entry.tween->over; });
}

void TweenRunner::Advance(RunningTween& tween) {
    const Object* target = Object::Find(tween.targetId);
    if (!target) {
        tween.over = true;
        return;
    }
    if (tween.paused) return;
    const Clock& clock = World::Get().clock;
    if (tween.madeInFrame != clock.frame) tween.time += tween.ignoresTimeScale ? clock.unscaledDelta : clock.delta;
    if (tween.time < -kTolerance) return;

    const bool worked = Guarded(target, "A tween failed", [&] {
        tween.Start();
        tween.Show(tween.time);
    });
    if (!worked) tween.over = true;
    if (!tween.over) Raise(tween.updated, tween.targetId);
    if (tween.over || tween.IsEndless() || tween.time < tween.GetTotal() - kTolerance) return;
    if (Object::Find(tween.targetId))
        End(tween, KillMode::Complete);
    else
        tween.over = true;
}

void TweenRunner::Kill(RunningTween& tween, KillMode mode) {
    if (tween.over || !Object::Find(tween.targetId)) return;
    if (tween.IsEndless()) mode = KillMode::Leave;
    if (mode == KillMode::Complete) {
        Guarded(Object::Find(tween.targetId), "A tween failed", [&] {
            tween.Start();
            tween.Show(tween.GetTotal());
        });
        Raise(tween.updated, tween.targetId);
        if (tween.over) return;
    }
    End(tween, mode);
}

void TweenRunner::End(RunningTween& tween, KillMode mode) {
    tween.over = true;
    if (mode == KillMode::Complete) Raise(tween.completed, tween.targetId);
    Raise(tween.killed, tween.targetId);
}

}  // namespace Engine
