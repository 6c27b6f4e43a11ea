#pragma once

#include <functional>
#include <vector>

#include "engine/core/World.h"

namespace Engine {

/// The calls that components have put off. They run in game time and end with their component.
class DelayedCalls : public FrameSystem {
public:
    using Key = void (Component::*)();

    DelayedCalls() : FrameSystem({FramePhase::DelayedCalls}) {}

    /// Calls `call`, or the operation itself where there is none. A period below 0 is a single call.
    void Schedule(Component& owner, Key key, std::function<void()> call, float firstDelay, float period);
    void Cancel(const Component& owner);
    void Cancel(const Component& owner, Key key);
    bool IsPending(const Component& owner, Key key) const;

    void Run(FramePhase phase) override;

private:
    struct Call {
        int64_t number;
        int32_t ownerId;
        Component* owner;
        Key key;
        std::function<void()> call;
        double due;
        float period;
    };
    struct Due {
        double due;
        int64_t number;
    };

    Call* Find(int64_t number);

    std::vector<Call> _calls;  // numbers rise along the list
    std::vector<Due> _due;     // kept between frames to spare its memory
    int64_t _lastNumber = 0;
};

}  // namespace Engine
