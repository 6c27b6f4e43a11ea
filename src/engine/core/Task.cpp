#include "engine/core/Task.h"

#include "engine/core/Guard.h"
#include "engine/core/MainThread.h"
#include "engine/core/WorkerPool.h"

namespace Engine {

// A coroutine that stands still --------------------------------------------------------------------------------------

SuspendedCoroutine::SuspendedCoroutine(std::coroutine_handle<> coroutine, ResumeIn place)
    : _coroutine(coroutine),
      _place(place),
      _beganOnMainThread(MainThread::IsCurrent()),
      _worldNumber(MainThread::GetWorldNumber()) {}

SuspendedCoroutine::~SuspendedCoroutine() {
    if (_coroutine) _coroutine.destroy();
}

void SuspendedCoroutine::Resume() { std::exchange(_coroutine, nullptr).resume(); }

void SuspendedCoroutine::GoOn(const std::shared_ptr<SuspendedCoroutine>& coroutine, CompletedBy by) {
    const bool toMainThread = coroutine->_beganOnMainThread && coroutine->_place == ResumeIn::SameThread;
    const bool isInPlace = coroutine->_place == ResumeIn::AnyThread ||
                           (toMainThread ? MainThread::IsInTaskPhase() : !MainThread::IsCurrent());
    if (by == CompletedBy::Coroutine && isInPlace)
        coroutine->Resume();
    else if (toMainThread)
        GoOnInTaskPhase(coroutine);
    else
        GoOnInWorkerPool(coroutine);
}

void SuspendedCoroutine::GoOnInWorkerPool(std::shared_ptr<SuspendedCoroutine> coroutine) {
    WorkerPool::Run([coroutine = std::move(coroutine)] { coroutine->Resume(); });
}

void SuspendedCoroutine::GoOnInTaskPhase(std::shared_ptr<SuspendedCoroutine> coroutine) {
    MainThread::Run([coroutine = std::move(coroutine)] {
        // What it works with may have gone with the world in which the wait began.
        if (coroutine->_worldNumber == MainThread::GetWorldNumber()) coroutine->Resume();
    });
}

bool Hop::await_ready() const { return _kind == ToMainThread && MainThread::IsCurrent(); }

void Hop::await_suspend(std::coroutine_handle<> coroutine) const {
    const auto suspended = std::make_shared<SuspendedCoroutine>(coroutine, ResumeIn::SameThread);
    if (_kind == ToWorker || (_kind == ToNextFrame && !MainThread::IsCurrent()))
        SuspendedCoroutine::GoOnInWorkerPool(suspended);
    else if (_kind == ToNextFrame && !MainThread::IsInTaskPhase())
        MainThread::Run([suspended] { SuspendedCoroutine::GoOnInTaskPhase(suspended); });  // this frame's is to come
    else
        SuspendedCoroutine::GoOnInTaskPhase(suspended);
}

// What the holders of a task share -----------------------------------------------------------------------------------

TaskState::~TaskState() {
    if (_error && !_errorWasSeen) Guarded(nullptr, "A task failed", [this] { std::rethrow_exception(_error); });
}

std::exception_ptr TaskState::GetError() const {
    if (GetStatus() != TaskStatus::Failed) return nullptr;
    _errorWasSeen = true;
    return _error;
}

void TaskState::ThrowError() const {
    if (GetStatus() == TaskStatus::Cancelled) throw TaskCancelled();
    if (const std::exception_ptr error = GetError()) std::rethrow_exception(error);
}

bool TaskState::AddWaiter(std::function<void(CompletedBy)> waiter) {
    std::lock_guard guard(_lock);
    if (_status != TaskStatus::Running) return false;
    _waiters.push_back(std::move(waiter));
    return true;
}

bool TaskState::Complete(TaskStatus status, CompletedBy by, std::exception_ptr error,
                         const std::function<void()>& store) {
    std::vector<std::function<void(CompletedBy)>> waiters;
    {
        std::lock_guard guard(_lock);
        if (_status != TaskStatus::Running) return false;
        store();
        _error = std::move(error);
        _status.store(status, std::memory_order_release);
        waiters.swap(_waiters);
    }
    _status.notify_all();
    for (auto& waiter : waiters) {
        waiter(by);
        waiter = nullptr;
    }
    return true;
}

// Ready-made tasks ---------------------------------------------------------------------------------------------------

namespace {

Task<> WaitUntil(std::function<bool()> condition) {
    while (!condition()) co_await NextFrame{};
}

}  // namespace

Task<>::Awaiter operator co_await(Until until) { return WaitUntil(std::move(until.condition)).operator co_await(); }

Task<> Delay(double seconds, CancellationToken token) {
    const CompletionSource<> source;
    // The timer holds the subscription to the token, so both end together.
    const auto subscription = std::make_shared<Subscription>();
    const int64_t timer = MainThread::RunLater(seconds, [source, subscription] { source.Complete(); });
    *subscription = token.OnCancelled([source, timer] {
        source.Cancel();
        MainThread::TakeBack(timer);
    });
    return source.GetTask();
}

Task<size_t> FirstOf(std::vector<AnyTask> tasks) {
    const CompletionSource<size_t> source;
    for (size_t i = 0; i < tasks.size() && !source.IsDone(); ++i) {
        const bool isRunning =
            tasks[i]._state && tasks[i]._state->AddWaiter([source, i](CompletedBy) { source.Complete(i); });
        if (!isRunning) source.Complete(i);
    }
    return source.GetTask();
}

}  // namespace Engine
