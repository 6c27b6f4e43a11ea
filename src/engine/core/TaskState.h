#pragma once

#include <atomic>
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <vector>

namespace Engine {

enum class TaskStatus { Running, Done, Failed, Cancelled };

/// Where a coroutine goes on after a wait.
enum class ResumeIn {
    SameThread,  // the main thread's task phase, or the worker pool if the wait began there
    AnyThread,   // wherever the awaited task completes
};

/// Who completes a task: a coroutine that reached its end lets those who wait for it go on at once where it can;
/// a call from outside never runs them inside itself.
enum class CompletedBy { Coroutine, Call };

/// A coroutine that stands still. Whoever holds it may let it go on; dropped, it ends where it stands.
class SuspendedCoroutine {
public:
    SuspendedCoroutine(std::coroutine_handle<> coroutine, ResumeIn place);
    SuspendedCoroutine(const SuspendedCoroutine&) = delete;
    ~SuspendedCoroutine();

    /// After the task that it awaited is complete.
    static void GoOn(const std::shared_ptr<SuspendedCoroutine>& coroutine, CompletedBy by);
    static void GoOnInWorkerPool(std::shared_ptr<SuspendedCoroutine> coroutine);
    static void GoOnInTaskPhase(std::shared_ptr<SuspendedCoroutine> coroutine);
    /// It was not suspended after all.
    void Release() { _coroutine = nullptr; }

private:
    void Resume();

    std::coroutine_handle<> _coroutine;
    ResumeIn _place;
    bool _beganOnMainThread;
    int _worldNumber;
};

/// What the holders of a task share. Any thread may use it.
class TaskState {
public:
    TaskState() = default;
    TaskState(const TaskState&) = delete;
    /// An error that nobody asked for goes to the log.
    virtual ~TaskState();

    TaskStatus GetStatus() const { return _status.load(std::memory_order_acquire); }
    std::exception_ptr GetError() const;
    void ThrowError() const;
    /// Blocks the thread until the task is complete.
    void Wait() const { _status.wait(TaskStatus::Running); }

    /// False, and nothing added, when the task is complete.
    bool AddWaiter(std::function<void(CompletedBy)> waiter);
    /// False, and no change, when it was complete already. `store` puts the result in place.
    bool Complete(TaskStatus status, CompletedBy by, std::exception_ptr error, const std::function<void()>& store);

private:
    mutable std::mutex _lock;
    std::atomic<TaskStatus> _status = TaskStatus::Running;
    mutable std::atomic<bool> _errorWasSeen = false;
    std::exception_ptr _error;
    std::vector<std::function<void(CompletedBy)>> _waiters;
};

template <class T>
struct TaskResult : TaskState {
    std::optional<T> value;
};
template <>
struct TaskResult<void> : TaskState {};

}  // namespace Engine
