#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/core/Routine.h"
#include "engine/core/World.h"

namespace Engine {

/// Goes on with the routines whose wait is over. Routines belong to a component and end with its activity.
class RoutineRunner : public FrameSystem {
public:
    RoutineRunner();
    ~RoutineRunner() override;

    RoutineHandle Start(Component& host, Routine routine, std::string_view operation = {});
    void Stop(RoutineHandle routine);
    void StopAll(const Component& host);
    void StopAll(const Component& host, std::string_view operation);
    bool IsRunning(RoutineHandle routine) const { return Find(routine) != nullptr; }

    void Run(FramePhase phase) override;

private:
    struct Running {
        int64_t number;
        int32_t hostId;
        std::string_view operation;          // set when it was started by name
        std::vector<Routine::Handle> stack;  // the routine, then those that it awaits
        int64_t waitingSince = 0;            // frame of the last wait
        bool executing = false;
        bool stopped = false;

        ~Running();
    };

    Running* Find(RoutineHandle routine) const;
    void GoOn(Running& routine);
    bool IsDue(const Running& routine, FramePhase phase) const;
    template <class Test>
    void StopWhere(const Test& test);

    std::vector<std::unique_ptr<Running>> _routines;
    int64_t _lastNumber = 0;
    int _depth = 0;  // routines that are executing: the list keeps its order until none is
};

}  // namespace Engine
