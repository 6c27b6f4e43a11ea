#pragma once

#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "framework/managers/ManagerRunner.h"

namespace Framework::Core::AutoTest {

class AutoTestUI;

/// One of the tests that the town goes through by itself.
class AutoTestModule {
public:
    Event<> OnStarted, OnStopped, OnEnded;

    explicit AutoTestModule(AutoTestUI& panel) : autoTestUI(&panel) {}
    AutoTestModule(const AutoTestModule&) = delete;
    virtual ~AutoTestModule() = default;

    virtual void Start() = 0;
    virtual void Stop() = 0;
    /// Forgets the last run.
    virtual void Reset() = 0;

protected:
    /// The managers host the waits of the tests: these go on while the panel is hidden.
    static RoutineHandle StartRoutine(Routine routine) {
        return ManagerRunner::FindManagerRunner()->StartRoutine(std::move(routine));
    }
    static void StopRoutine(RoutineHandle routine) {
        if (ManagerRunner* runner = ManagerRunner::FindManagerRunner()) runner->StopRoutine(routine);
    }

    AutoTestUI* autoTestUI;  // it owns the tests
};

}  // namespace Framework::Core::AutoTest
