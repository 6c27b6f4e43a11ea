#include "engine/core/DelayedCalls.h"

#include "engine/core/Guard.h"

namespace Engine {
namespace {
/// Sums of frame times are not exact: a call that is due by a hair comes in this frame.
constexpr double kTolerance = 1e-6;
}  // namespace

void DelayedCalls::Schedule(Component& owner, Key key, std::function<void()> call, float firstDelay, float period) {
    const double due = World::Get().clock.now + std::max(firstDelay, 0.f);
    _calls.push_back({++_lastNumber, owner.GetInstanceId(), &owner, key, std::move(call), due, period});
}

void DelayedCalls::Cancel(const Component& owner) {
    std::erase_if(_calls, [&](const Call& c) { return c.owner == &owner; });
}
void DelayedCalls::Cancel(const Component& owner, Key key) {
    std::erase_if(_calls, [&](const Call& c) { return c.owner == &owner && c.key == key; });
}
bool DelayedCalls::IsPending(const Component& owner, Key key) const {
    return std::any_of(_calls.begin(), _calls.end(), [&](const Call& c) { return c.owner == &owner && c.key == key; });
}

DelayedCalls::Call* DelayedCalls::Find(int64_t number) {
    const auto found = std::lower_bound(_calls.begin(), _calls.end(), number,
                                        [](const Call& c, int64_t number) { return c.number < number; });
    return found != _calls.end() && found->number == number ? &*found : nullptr;
}

void DelayedCalls::Run(FramePhase) {
    const double now = World::Get().clock.now;
    _due.clear();
    for (const Call& call : _calls)
        if (call.due <= now + kTolerance) _due.push_back({call.due, call.number});
    if (_due.empty()) return;
    std::stable_sort(_due.begin(), _due.end(), [](const Due& a, const Due& b) { return a.due < b.due; });

    // Each call may cancel, add and destroy, so every one is looked up anew.
    const std::vector<Due> due = std::exchange(_due, {});
    for (const Due& next : due) {
        Call* call = Find(next.number);
        if (!call) continue;
        Component* owner = call->owner;
        const Key key = call->key;
        std::function<void()> function;
        if (call->period < 0) {
            function = std::move(call->call);
            _calls.erase(_calls.begin() + (call - _calls.data()));
        } else {
            function = call->call;
            call->due += call->period;  // a missed one follows in the next frame
        }
        Guarded(owner, "A delayed call failed", [&] { function ? function() : (owner->*key)(); });
    }
}

}  // namespace Engine
