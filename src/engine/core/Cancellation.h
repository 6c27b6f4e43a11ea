#pragma once

#include <exception>
#include <functional>
#include <initializer_list>
#include <memory>
#include <vector>

#include "engine/core/Event.h"

namespace Engine {

/// What ends a task that was told to stop.
class TaskCancelled : public std::exception {
public:
    const char* what() const noexcept override { return "cancelled"; }
};

/// Tells work that is under way whether it is still wanted. An empty token is never cancelled. Any thread may ask.
class CancellationToken {
public:
    CancellationToken() = default;
    bool IsCancelled() const;
    void ThrowIfCancelled() const {
        if (IsCancelled()) throw TaskCancelled();
    }
    /// Calls the handler inside the call that cancels, or now if that has happened, for as long as the answered
    /// subscription lives.
    [[nodiscard]] Subscription OnCancelled(std::function<void()> handler) const;

private:
    friend class CancellationSource;
    struct State;
    explicit CancellationToken(std::shared_ptr<State> state) : _state(std::move(state)) {}
    std::shared_ptr<State> _state;
};

/// Hands out tokens and cancels them. Once it is gone its tokens stay as they are: an open delay or link ends with it.
class CancellationSource {
public:
    CancellationSource();
    /// Also cancelled as soon as one of the others is.
    CancellationSource(std::initializer_list<CancellationToken> linked);
    CancellationSource(CancellationSource&&) noexcept = default;
    CancellationSource& operator=(CancellationSource&&) noexcept = default;

    CancellationToken GetToken() const { return CancellationToken(_state); }
    bool IsCancelled() const { return GetToken().IsCancelled(); }
    void Cancel();
    /// After so many real seconds. A later call replaces the delay of an earlier one.
    void CancelAfter(double seconds);

private:
    std::shared_ptr<CancellationToken::State> _state;
    std::vector<Subscription> _links;
    Subscription _delay;
};

}  // namespace Engine
