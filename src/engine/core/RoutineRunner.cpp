#include "engine/core/RoutineRunner.h"

#include "engine/core/Guard.h"

namespace Engine {

Routine::promise_type::Suspend Routine::promise_type::await_transform(Seconds time) {
    return Set({Wait::GameTime, World::Get().clock.now + time.seconds, {}});
}
Routine::promise_type::Suspend Routine::promise_type::await_transform(RealSeconds time) {
    return Set({Wait::RealTime, World::Get().clock.real + time.seconds, {}});
}

bool RoutineHandle::IsRunning() const {
    return _number && World::Exists() && World::Get().GetSystem<RoutineRunner>().IsRunning(*this);
}

RoutineRunner::Running::~Running() {
    while (!stack.empty()) {
        stack.back().destroy();
        stack.pop_back();
    }
}

RoutineRunner::RoutineRunner() : FrameSystem({FramePhase::DelayedCalls, FramePhase::EndOfFrame}) {}
RoutineRunner::~RoutineRunner() = default;

RoutineHandle RoutineRunner::Start(Component& host, Routine routine, std::string_view operation) {
    auto running = std::make_unique<Running>();
    running->number = ++_lastNumber;
    running->hostId = host.GetInstanceId();
    running->operation = operation;
    running->stack.push_back(std::exchange(routine._handle, nullptr));
    Running& started = *running;
    _routines.push_back(std::move(running));
    const RoutineHandle handle(started.number);
    GoOn(started);
    return handle;
}

RoutineRunner::Running* RoutineRunner::Find(RoutineHandle routine) const {
    // Numbers rise along the list.
    const auto found = std::lower_bound(_routines.begin(), _routines.end(), routine.GetNumber(),
                                        [](const auto& r, int64_t number) { return r->number < number; });
    const bool isThere = found != _routines.end() && (*found)->number == routine.GetNumber() && !(*found)->stopped;
    return isThere ? found->get() : nullptr;
}

void RoutineRunner::GoOn(Running& routine) {
    if (routine.executing) return;
    routine.executing = true;
    ++_depth;
    while (!routine.stopped) {
        const Routine::Handle top = routine.stack.back();
        top.resume();
        if (routine.stopped) break;
        if (!top.done()) {
            if (top.promise().child) {
                routine.stack.push_back(std::exchange(top.promise().child, nullptr));
                continue;
            }
            routine.waitingSince = World::Get().clock.frame;
            break;
        }
        const std::exception_ptr error = top.promise().error;
        if (error) {
            const Object* host = Object::Find(routine.hostId);
            Guarded(host, "A routine ended", [&] { std::rethrow_exception(error); });
        }
        top.destroy();
        routine.stack.pop_back();
        if (routine.stack.empty())
            routine.stopped = true;
        else
            routine.stack.back().promise().error = error;
    }
    routine.executing = false;
    if (--_depth == 0) std::erase_if(_routines, [](const auto& r) { return r->stopped; });
}

template <class Test>
void RoutineRunner::StopWhere(const Test& test) {
    for (const auto& routine : _routines)
        if (test(*routine)) routine->stopped = true;
    // A routine that stops itself still runs to its next wait, so its memory goes later.
    if (_depth == 0) {
        // Destroying a routine destroys its locals, whose destructors may stop others.
        std::vector<std::unique_ptr<Running>> ended;
        std::erase_if(_routines, [&](auto& r) {
            if (!r->stopped) return false;
            ended.push_back(std::move(r));
            return true;
        });
    }
}

void RoutineRunner::Stop(RoutineHandle routine) {
    StopWhere([=](const Running& r) { return r.number == routine.GetNumber(); });
}
void RoutineRunner::StopAll(const Component& host) {
    StopWhere([id = host.GetInstanceId()](const Running& r) { return r.hostId == id; });
}
void RoutineRunner::StopAll(const Component& host, std::string_view operation) {
    StopWhere([&, id = host.GetInstanceId()](const Running& r) { return r.hostId == id && r.operation == operation; });
}

bool RoutineRunner::IsDue(const Running& routine, FramePhase phase) const {
    if (routine.stopped || routine.executing) return false;
    const Clock& clock = World::Get().clock;
    const Routine::Wait& wait = routine.stack.back().promise().wait;
    if ((wait.kind == Routine::Wait::FrameEnd) != (phase == FramePhase::EndOfFrame)) return false;
    switch (wait.kind) {
        case Routine::Wait::FrameEnd:
            return true;
        case Routine::Wait::Frame:
            return clock.frame > routine.waitingSince;
        case Routine::Wait::GameTime:
            return clock.frame > routine.waitingSince && clock.now >= wait.until;
        case Routine::Wait::RealTime:
            return clock.frame > routine.waitingSince && clock.real >= wait.until;
        case Routine::Wait::Condition:
            return clock.frame > routine.waitingSince && wait.condition();
    }
    return false;
}

void RoutineRunner::Run(FramePhase phase) {
    ++_depth;
    // Routines that start meanwhile have made their first step and wait for the next round.
    const size_t count = _routines.size();
    for (size_t i = 0; i < count; ++i) {
        Running& routine = *_routines[i];
        bool due = false;
        const Object* host = Object::Find(routine.hostId);
        if (!Guarded(host, "A routine ended in its condition", [&] { due = IsDue(routine, phase); }))
            routine.stopped = true;
        else if (due)
            GoOn(routine);
    }
    --_depth;
    StopWhere([](const Running&) { return false; });
}

}  // namespace Engine
