#include "engine/core/Cancellation.h"

#include <atomic>
#include <mutex>

#include "engine/core/Guard.h"
#include "engine/core/MainThread.h"

namespace Engine {

struct CancellationToken::State {
    struct Handler {
        int64_t number;
        std::function<void()> call;
    };

    std::mutex lock;
    std::atomic<bool> isCancelled = false;
    std::vector<Handler> handlers;
    int64_t lastNumber = 0;

    void Cancel() {
        std::vector<Handler> told;
        {
            std::lock_guard guard(lock);
            if (isCancelled.exchange(true)) return;
            told.swap(handlers);
        }
        for (const Handler& handler : told) Guarded(nullptr, "A handler of a cancellation failed", handler.call);
    }
};

bool CancellationToken::IsCancelled() const { return _state && _state->isCancelled; }

Subscription CancellationToken::OnCancelled(std::function<void()> handler) const {
    if (!_state) return {};
    {
        std::lock_guard guard(_state->lock);
        if (!_state->isCancelled) {
            const int64_t number = ++_state->lastNumber;
            _state->handlers.push_back({number, std::move(handler)});
            return Subscription([state = std::weak_ptr(_state), number] {
                const std::shared_ptr<State> left = state.lock();
                if (!left) return;
                std::function<void()> dropped;  // its end may come back here
                std::lock_guard guard(left->lock);
                const auto found = std::find_if(left->handlers.begin(), left->handlers.end(),
                                                [=](const State::Handler& h) { return h.number == number; });
                if (found == left->handlers.end()) return;
                dropped = std::move(found->call);
                left->handlers.erase(found);
            });
        }
    }
    handler();
    return {};
}

CancellationSource::CancellationSource() : _state(std::make_shared<CancellationToken::State>()) {}

CancellationSource::CancellationSource(std::initializer_list<CancellationToken> linked) : CancellationSource() {
    for (const CancellationToken& token : linked)
        _links.push_back(token.OnCancelled([state = _state] { state->Cancel(); }));
}

void CancellationSource::Cancel() {
    // A handler may destroy this source.
    const std::shared_ptr<CancellationToken::State> state = _state;
    state->Cancel();
}

void CancellationSource::CancelAfter(double seconds) {
    const int64_t number = MainThread::RunLater(seconds, [state = _state] { state->Cancel(); });
    _delay = Subscription([number] { MainThread::TakeBack(number); });
}

}  // namespace Engine
