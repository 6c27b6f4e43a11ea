#pragma once

#include "engine/tween/Tween.h"

namespace Engine {

/// Plays tweens as one:
///
///     _opening = TweenSequence(phone).Then(TweenLocalRotation(phone, {0, 0, 90}, 1))
///                    .Then(TweenScale(phone, 1.5f, 1))
///                    .OnComplete(this, &PhoneGame::Show);
///
/// It can be killed, paused, looped and rewound like any tween; its steps can't any more, and their own callbacks stay
/// silent. It is a tween of the target given, besides those of its steps.
class TweenSequence : public Tween {
public:
    explicit TweenSequence(const Object& target);

    /// After everything added so far.
    TweenSequence& Then(Tween tween);
    /// Beginning this many seconds after the start, beside the others.
    TweenSequence& At(float seconds, Tween tween);
    /// A pause before the next `Then`, or at the end.
    TweenSequence& Wait(float seconds);
    /// A pause in front of everything added so far, part of each loop.
    TweenSequence& WaitFirst(float seconds);
};

}  // namespace Engine
