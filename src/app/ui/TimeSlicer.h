#pragma once

#include "engine/core/Task.h"
#include "engine/core/World.h"
#include "framework/Namespaces.h"

namespace Framework::UI {

/// Spreads work over time. Whoever waits here goes on when the next free slice has passed, so that no two go on sooner
/// than that after each other. Main thread only.
class TimeSlicer {
public:
    explicit TimeSlicer(int milliseconds) : _seconds(milliseconds / 1000.0) {}

    /// Whoever comes next need not wait for those who came before.
    void Reset() { _topStack = _start; }

    /// Ends as cancelled with the token, also where there is nothing to wait for.
    Task<> WaitDrifting(CancellationToken token) {
        const double now = World::Get().clock.real;
        _topStack = std::max(_topStack + _seconds, now);  // missed slices are not caught up with
        return Wait(_topStack - now, std::move(token));
    }

private:
    static Task<> Wait(double seconds, CancellationToken token) {
        if (seconds > 0) co_await Delay(seconds, token);
        token.ThrowIfCancelled();
    }

    double _seconds;
    double _start = World::Get().clock.real;
    double _topStack = _start;  // the end of the last slice that was given away
};

}  // namespace Framework::UI
