#include "engine/core/WorkerPool.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/core/Guard.h"

namespace Engine::WorkerPool {
namespace {

class Pool {
public:
    Pool() {
        const int cores = static_cast<int>(std::thread::hardware_concurrency());
        for (int i = std::clamp(cores - 1, 2, 4); i > 0; --i) _threads.emplace_back([this] { Work(); });
    }
    ~Pool() {
        {
            std::lock_guard guard(_lock);
            _ending = true;
        }
        _changed.notify_all();
        for (std::thread& thread : _threads) thread.join();
    }
    void Add(std::function<void()> work) {
        {
            std::lock_guard guard(_lock);
            _waiting.push_back(std::move(work));
        }
        _changed.notify_one();
    }

private:
    void Work() {
        std::unique_lock guard(_lock);
        while (true) {
            _changed.wait(guard, [this] { return _ending || !_waiting.empty(); });
            if (_waiting.empty()) return;  // what was asked for is done before the program ends
            std::function<void()> work = std::move(_waiting.front());
            _waiting.pop_front();
            guard.unlock();
            Guarded(nullptr, "Work in the background failed", work);
            work = nullptr;
            guard.lock();
        }
    }

    std::mutex _lock;
    std::condition_variable _changed;
    std::deque<std::function<void()>> _waiting;
    bool _ending = false;
    std::vector<std::thread> _threads;
};

}  // namespace

void Run(std::function<void()> work) {
    static Pool pool;
    pool.Add(std::move(work));
}

}  // namespace Engine::WorkerPool
