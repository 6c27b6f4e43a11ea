#pragma once

#include <cstdint>
#include <functional>

#include "engine/core/Event.h"
#include "engine/math/AnimationCurve.h"
#include "engine/tween/Ease.h"

namespace Engine {

/// What a tween does when it has reached its end and loops are left.
enum class LoopMode {
    Restart,       // jumps back to its start value
    BackAndForth,  // plays backwards, then forwards again
    Add,           // goes on from where it is by the same amount
};

/// How a tween is ended early: it leaves the value as it is and calls no completion, or it sets the end value and calls
/// its completion inside the call. An endless one just stops either way.
enum class KillMode { Leave, Complete };

/// Names a running change of a value over time:
///
///     _hop = TweenLocalY(GetTransform(), 0.5f, 0.3f).SetEase(Ease::BackOut).OnComplete(this, &Frog::Land);
///
/// It reads its start value after its delay and never completes inside the call that makes it. It follows game time,
/// goes on while its target is switched off, and ends silently when the target is destroyed. Of two tweens on one value
/// the one made later wins. A handle is small and may be kept: once the tween is over it does nothing and answers "no".
class Tween {
public:
    static constexpr int kEndless = -1;

    Tween() = default;
    explicit Tween(int64_t number) : _number(number) {}

    // Options, until the end of the frame that makes it.
    Tween SetDelay(float seconds) const;
    /// The parameter is explained at `GetEased`.
    Tween SetEase(Ease ease, float parameter = 0) const;
    /// The curve runs from time 0 to 1. One without keys changes nothing.
    Tween SetEase(const AnimationCurve& curve) const;
    Tween SetLoops(int count, LoopMode mode = LoopMode::Restart) const;
    /// Lasts as long as the whole way takes at this speed, in place of the length it was made with.
    Tween SetSpeed(float unitsPerSecond) const;
    /// Goes on while game time stands still or runs slow.
    Tween IgnoreTimeScale() const;
    /// Lets `KillTweensOwnedBy` find it.
    Tween SetOwner(const Object* owner) const;

    /// Calls an operation of the owner, or any function on its behalf: `OnComplete(this, &Cup::Land)`.
    template <class Owner, class Handler>
    Tween OnComplete(Owner* owner, Handler handler) const {
        Completed().Add(owner, std::move(handler));
        return *this;
    }
    /// After each change of the value.
    template <class Owner, class Handler>
    Tween OnUpdate(Owner* owner, Handler handler) const {
        Updated().Add(owner, std::move(handler));
        return *this;
    }
    /// After completion and after being killed.
    template <class Owner, class Handler>
    Tween OnKill(Owner* owner, Handler handler) const {
        Killed().Add(owner, std::move(handler));
        return *this;
    }
    // The lists themselves, to take handlers back.
    Event<>& Completed() const;
    Event<>& Updated() const;
    Event<>& Killed() const;

    void Kill(KillMode mode = KillMode::Leave) const;
    void Pause() const;
    void Resume() const;
    /// Goes to this time, counted without the delay, and plays on from there.
    void JumpTo(float seconds) const;
    /// Back to the start value and the beginning of the delay, and stays there until resumed.
    void Rewind() const;

    /// Neither completed nor killed yet.
    bool IsActive() const;
    /// Active and not paused.
    bool IsPlaying() const;
    float GetDelay() const;
    /// Time that has passed since the delay, over all loops.
    float GetElapsed() const;
    /// The number set, 1 without loops.
    int GetLoops() const;

private:
    friend class TweenSequence;
    int64_t _number = 0;
};

/// Kills the tweens of this very component: those of a transform, but not of its children or its renderer.
void KillTweens(const Object& target, KillMode mode = KillMode::Leave);
void KillTweensOwnedBy(const Object& owner, KillMode mode = KillMode::Leave);

}  // namespace Engine
