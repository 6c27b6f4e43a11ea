#include "engine/core/MainThread.h"

#include <atomic>
#include <mutex>
#include <thread>

#include "engine/core/Guard.h"

namespace Engine {
namespace {

using Work = std::function<void()>;

struct Timer {
    int64_t number;
    double due;
    Work work;
};

std::mutex lock;  // guards the lists and the time, never while work runs
// Never destroyed: a thread may still add something while the program ends.
std::vector<Work>& waiting = *new std::vector<Work>;
std::vector<Timer>& timers = *new std::vector<Timer>;
int64_t lastTimer = 0;
double realTime = 0;  // as of the last task phase

std::atomic<std::thread::id> mainThread = std::this_thread::get_id();
std::atomic<int> worldNumber = 0;
bool isInPhase = false;  // belongs to the main thread

/// Leaves the list empty.
void RunAll(std::vector<Work>& list) {
    for (Work& work : list) {
        Guarded(nullptr, "Work for the main thread failed", work);
        work = nullptr;  // what it holds goes before the next one runs
    }
    list.clear();
}

void DropAll() {
    // Dropped work may end tasks, whose ends add work again.
    for (bool isEmpty = false; !isEmpty;) {
        std::vector<Work> droppedWork;
        std::vector<Timer> droppedTimers;
        std::lock_guard guard(lock);
        droppedWork.swap(waiting);
        droppedTimers.swap(timers);
        isEmpty = droppedWork.empty() && droppedTimers.empty();
    }
}

void TakeDueTimers(std::vector<Work>& work) {
    std::vector<Timer> due;
    std::lock_guard guard(lock);
    realTime = World::Get().clock.real;
    // A little less than the whole time counts as over: sums of frame times are not exact.
    std::erase_if(timers, [&](Timer& timer) {
        if (timer.due > realTime + 1e-6) return false;
        due.push_back(std::move(timer));
        return true;
    });
    std::stable_sort(due.begin(), due.end(), [](const Timer& a, const Timer& b) { return a.due < b.due; });
    for (Timer& timer : due) work.push_back(std::move(timer.work));
}

}  // namespace

namespace MainThread {

bool IsCurrent() { return std::this_thread::get_id() == mainThread; }
void Run(Work work) {
    std::lock_guard guard(lock);
    waiting.push_back(std::move(work));
}
int64_t RunLater(double seconds, Work work) {
    const bool knowsTime = IsCurrent() && World::Exists();
    std::lock_guard guard(lock);
    const double now = knowsTime ? World::Get().clock.real : realTime;
    timers.push_back({++lastTimer, now + seconds, std::move(work)});
    return lastTimer;
}
void TakeBack(int64_t number) {
    Work dropped;  // its end may come back here
    std::lock_guard guard(lock);
    const auto found = std::find_if(timers.begin(), timers.end(), [=](const Timer& t) { return t.number == number; });
    if (found == timers.end()) return;
    dropped = std::move(found->work);
    timers.erase(found);
}
bool IsInTaskPhase() { return IsCurrent() && isInPhase; }
int GetWorldNumber() { return worldNumber; }

}  // namespace MainThread

TaskPhase::TaskPhase() : FrameSystem({FramePhase::Tasks}) {
    mainThread = std::this_thread::get_id();
    std::lock_guard guard(lock);
    realTime = 0;
}

TaskPhase::~TaskPhase() { DropAll(); }

void TaskPhase::OnWorldEnd() {
    ++worldNumber;
    DropAll();
}

void TaskPhase::Run(FramePhase) {
    isInPhase = true;
    TakeDueTimers(_running);
    RunAll(_running);
    {
        std::lock_guard guard(lock);
        _running.swap(waiting);
    }
    RunAll(_running);
    isInPhase = false;
}

}  // namespace Engine
