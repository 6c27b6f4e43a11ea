#pragma once

#include <cassert>
#include <type_traits>

#include "engine/core/Cancellation.h"
#include "engine/core/Routine.h"
#include "engine/core/TaskState.h"

namespace Engine {

template <class T = void>
class Task;

/// A task whatever it results in. Copies stand for the same task; an empty one counts as done.
class AnyTask {
public:
    AnyTask() = default;

    bool IsEmpty() const { return !_state; }
    bool IsDone() const { return GetStatus() != TaskStatus::Running; }
    TaskStatus GetStatus() const { return _state ? _state->GetStatus() : TaskStatus::Done; }
    /// What it failed with, or none. Whoever asks takes the error over: it no longer goes to the log.
    std::exception_ptr GetError() const { return _state ? _state->GetError() : nullptr; }
    /// Blocks this thread. On the main thread only for work that needs no main thread.
    void Wait() const {
        if (_state) _state->Wait();
    }

protected:
    friend Task<size_t> FirstOf(std::vector<AnyTask> tasks);
    explicit AnyTask(std::shared_ptr<TaskState> state) : _state(std::move(state)) {}
    std::shared_ptr<TaskState> _state;
};

/// A function that goes on while others work: a download, a file read by a worker. It ends with a result, an error or
/// as cancelled, and several may await it:
///
///     Task<Menu> LoadMenu(std::string path, CancellationToken token) {
///         co_await OnWorker{};
///         Menu menu = Parse(Files::ReadText(path));
///         co_await OnMainThread{};
///         token.ThrowIfCancelled();
///         co_return menu;
///     }
///
/// It starts in the call that makes it and survives the component that did, so it holds engine objects by `Ref`.
/// Each wait ends in the task phase of a frame, or on a worker if it began there. An error that nobody awaits reaches
/// the log. Pass parameters by value: a reference may be gone after the first wait.
template <class T>
class Task : public AnyTask {
public:
    struct promise_type;

    Task() = default;

    /// The result of a complete task. Throws its error, or `TaskCancelled`.
    std::add_lvalue_reference_t<const T> GetResult() const {
        assert(_state && IsDone());
        _state->ThrowError();
        if constexpr (!std::is_void_v<T>) return *static_cast<const TaskResult<T>&>(*_state).value;
    }

    class Awaiter {
    public:
        Awaiter(Task task, ResumeIn place) : _task(std::move(task)), _place(place) {}
        bool await_ready() const { return _task.IsDone(); }
        bool await_suspend(std::coroutine_handle<> coroutine) {
            // Once it is added, another thread may let the coroutine go on and this awaiter end.
            const std::shared_ptr<TaskState> state = _task._state;
            const auto suspended = std::make_shared<SuspendedCoroutine>(coroutine, _place);
            if (state->AddWaiter([suspended](CompletedBy by) { SuspendedCoroutine::GoOn(suspended, by); })) return true;
            suspended->Release();
            return false;
        }
        T await_resume() const { return _task.GetResult(); }

    private:
        Task _task;
        ResumeIn _place;
    };
    Awaiter operator co_await() const { return Awaiter(*this, ResumeIn::SameThread); }
    /// `co_await task.Anywhere()` goes on wherever the task completes.
    Awaiter Anywhere() const { return Awaiter(*this, ResumeIn::AnyThread); }

private:
    template <class>
    friend class CompletionSource;
    explicit Task(std::shared_ptr<TaskResult<T>> state) : AnyTask(std::move(state)) {}
};

/// Completes a task from outside: the answer of a platform service, a button. Copies stand for the same task. When the
/// last one goes without an answer, the task is cancelled.
template <class T = void>
class CompletionSource {
public:
    CompletionSource() : _owner(std::make_shared<Owner>()) {}

    Task<T> GetTask() const { return Task<T>(_owner->state); }
    bool IsDone() const { return _owner->state->GetStatus() != TaskStatus::Running; }

    // Each answers false, and changes nothing, when the task is complete already. Those who wait for it never run
    // inside these calls. Any thread may make them.

    bool Complete() const requires std::is_void_v<T> {
        return End(TaskStatus::Done, nullptr, [] {});
    }
    template <class Value>
    requires(!std::is_void_v<T>) bool Complete(Value&& value) const {
        return End(TaskStatus::Done, nullptr, [&] { _owner->state->value.emplace(std::forward<Value>(value)); });
    }
    bool Fail(std::exception_ptr error) const {
        return End(TaskStatus::Failed, std::move(error), [] {});
    }
    bool Cancel() const {
        return End(TaskStatus::Cancelled, nullptr, [] {});
    }

private:
    struct Owner {
        std::shared_ptr<TaskResult<T>> state = std::make_shared<TaskResult<T>>();
        ~Owner() {
            state->Complete(TaskStatus::Cancelled, CompletedBy::Call, nullptr, [] {});
        }
    };
    bool End(TaskStatus status, std::exception_ptr error, const std::function<void()>& store) const {
        return _owner->state->Complete(status, CompletedBy::Call, std::move(error), store);
    }
    std::shared_ptr<Owner> _owner;
};

// What a task can wait for besides other tasks and `NextFrame` -------------------------------------------------------

/// Goes on in the worker pool.
struct OnWorker {};
/// Goes on in the main thread's task phase; at once if it is there already.
struct OnMainThread {};

/// Asks once a frame, so a task can wait for anything: `co_await Until{[&] { return load.IsDone(); }}`.
Task<>::Awaiter operator co_await(Until until);

/// Ends after so many real seconds, also while game time stands still; as cancelled once the token is.
Task<> Delay(double seconds, CancellationToken token = {});

/// The place in the list of the task that is complete first. The others go on.
Task<size_t> FirstOf(std::vector<AnyTask> tasks);

/// Does the work in the worker pool, with a copy of what it captures.
template <class Work>
auto RunOnWorker(Work&& work) -> Task<std::invoke_result_t<Work>>;

}  // namespace Engine

#include "engine/core/TaskPromise.h"
