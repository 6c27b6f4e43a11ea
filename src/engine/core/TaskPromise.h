#pragma once

// What the compiler needs to make a coroutine of a function that answers a `Task`. Included by Task.h.

#include "engine/core/Task.h"

namespace Engine {

/// Moves a coroutine to another thread, or to its thread's next turn.
class Hop {
public:
    enum Kind { ToWorker, ToMainThread, ToNextFrame };
    explicit Hop(Kind kind) : _kind(kind) {}
    bool await_ready() const;
    void await_suspend(std::coroutine_handle<> coroutine) const;
    void await_resume() const {}

private:
    Kind _kind;
};
inline Hop operator co_await(OnWorker) { return Hop(Hop::ToWorker); }
inline Hop operator co_await(OnMainThread) { return Hop(Hop::ToMainThread); }
/// On a worker: its next turn in the pool.
inline Hop operator co_await(NextFrame) { return Hop(Hop::ToNextFrame); }

template <class T>
struct TaskPromise {
    std::shared_ptr<TaskResult<T>> state = std::make_shared<TaskResult<T>>();
    TaskStatus status = TaskStatus::Done;
    std::exception_ptr error;

    ~TaskPromise() {
        // Dropped in the middle, with the world that it belonged to.
        if (state) state->Complete(TaskStatus::Cancelled, CompletedBy::Call, nullptr, [] {});
    }

    struct End {
        bool await_ready() const noexcept { return false; }
        /// The coroutine's memory goes first, so that whoever waits finds its files closed and its locks free.
        template <class Promise>
        void await_suspend(std::coroutine_handle<Promise> coroutine) const noexcept {
            const std::shared_ptr<TaskResult<T>> state = std::move(coroutine.promise().state);
            const TaskStatus status = coroutine.promise().status;
            std::exception_ptr error = std::move(coroutine.promise().error);
            coroutine.destroy();
            state->Complete(status, CompletedBy::Coroutine, std::move(error), [] {});
        }
        void await_resume() const noexcept {}
    };
    std::suspend_never initial_suspend() const noexcept { return {}; }
    End final_suspend() const noexcept { return {}; }

    void unhandled_exception() {
        try {
            throw;
        } catch (const TaskCancelled&) {
            status = TaskStatus::Cancelled;
        } catch (...) {
            status = TaskStatus::Failed;
            error = std::current_exception();
        }
    }
};

template <class T>
struct Task<T>::promise_type : TaskPromise<T> {
    Task get_return_object() { return Task(this->state); }
    template <class Value = T>
    void return_value(Value&& value) {
        this->state->value.emplace(std::forward<Value>(value));
    }
};
template <>
struct Task<void>::promise_type : TaskPromise<void> {
    Task get_return_object() { return Task(state); }
    void return_void() const {}
};

template <class Work>
Task<std::invoke_result_t<Work>> RunCopyOnWorker(Work work) {
    co_await OnWorker{};
    co_return work();
}
template <class Work>
auto RunOnWorker(Work&& work) -> Task<std::invoke_result_t<Work>> {
    static_assert(isSafeToAwait<Work>, "Give this lambda a name in a line of its own: see isSafeToAwait");
    return RunCopyOnWorker<std::decay_t<Work>>(std::forward<Work>(work));
}

}  // namespace Engine
