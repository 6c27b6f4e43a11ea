#pragma once

#include <coroutine>
#include <cstdint>
#include <exception>
#include <functional>
#include <type_traits>
#include <utility>

namespace Engine {

/// GCC 12 destroys a temporary lambda once too often when it stands in a `co_await` expression. That does harm as soon
/// as it captures more than pointers, references and numbers; such a lambda gets a name in the line before.
template <class Function>
inline constexpr bool isSafeToAwait =
    std::is_lvalue_reference_v<Function> || std::is_trivially_copyable_v<std::decay_t<Function>> ||
    std::is_same_v<std::decay_t<Function>, std::function<std::invoke_result_t<Function>()>>;

// What a routine can wait for. The objects hold only a length and may be shared.

/// The next frame.
struct NextFrame {};
/// Seconds of game time; 0 or less is the next frame.
struct Seconds {
    float seconds;
};
/// Seconds that pass also while game time stands still.
struct RealSeconds {
    float seconds;
};
/// The end of this frame, after drawing.
struct EndOfFrame {};
/// Until the condition holds; asked once a frame.
struct Until {
    template <class Condition>
    requires std::is_invocable_r_v<bool, Condition>
    explicit Until(Condition&& condition) : condition(std::forward<Condition>(condition)) {
        static_assert(isSafeToAwait<Condition>, "Give this lambda a name in a line of its own: see isSafeToAwait");
    }
    std::function<bool()> condition;
};

/// Names a running routine. A stale or empty handle is harmless; a kept one does not clear itself.
class RoutineHandle {
public:
    RoutineHandle() = default;
    explicit RoutineHandle(int64_t number) : _number(number) {}
    bool IsEmpty() const { return _number == 0; }
    bool IsRunning() const;
    int64_t GetNumber() const { return _number; }

private:
    int64_t _number = 0;
};

/// A function that goes on over several frames:
///
///     Routine Stove::Cook() {
///         co_await Seconds{heatSeconds};
///         _isHot = true;
///     }
///
/// It does nothing until a component starts it or another routine awaits it. An error in an awaited routine is
/// logged, and the one that waited goes on: `co_await` answers the error, or none.
class Routine {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    struct Wait {
        enum Kind { Frame, GameTime, RealTime, FrameEnd, Condition } kind = Frame;
        double until = 0;
        std::function<bool()> condition;
    };

    struct promise_type {
        Wait wait;
        Handle child;              // the routine that this one awaits
        std::exception_ptr error;  // what ended the awaited one

        Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { error = std::current_exception(); }

        struct Suspend {
            bool await_ready() const noexcept { return false; }
            void await_suspend(std::coroutine_handle<>) const noexcept {}
            void await_resume() const noexcept {}
        };
        struct Join {
            Handle self;
            bool await_ready() const noexcept { return false; }
            void await_suspend(std::coroutine_handle<>) const noexcept {}
            std::exception_ptr await_resume() const noexcept { return std::exchange(self.promise().error, nullptr); }
        };
        Suspend await_transform(NextFrame) { return Set({Wait::Frame, 0, {}}); }
        Suspend await_transform(EndOfFrame) { return Set({Wait::FrameEnd, 0, {}}); }
        Suspend await_transform(Seconds time);
        Suspend await_transform(RealSeconds time);
        Suspend await_transform(Until until) { return Set({Wait::Condition, 0, std::move(until.condition)}); }
        Suspend await_transform(RoutineHandle routine) {
            return Set({Wait::Condition, 0, [routine] { return !routine.IsRunning(); }});
        }
        Join await_transform(Routine routine) {
            child = std::exchange(routine._handle, nullptr);
            return {Handle::from_promise(*this)};
        }
        /// Anything that can be asked whether it is done: a scene that loads, a task.
        template <class Operation>
        requires requires(const Operation& o) {
            { o.IsDone() } -> std::convertible_to<bool>;
        }
        Suspend await_transform(Operation operation) {
            return Set({Wait::Condition, 0, [operation = std::move(operation)] { return operation.IsDone(); }});
        }

    private:
        Suspend Set(Wait next) {
            wait = std::move(next);
            return {};
        }
    };

    Routine(Routine&& other) noexcept : _handle(std::exchange(other._handle, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(_handle, other._handle);
        return *this;
    }
    ~Routine() {
        if (_handle) _handle.destroy();
    }

private:
    friend class RoutineRunner;
    explicit Routine(Handle handle) : _handle(handle) {}
    Handle _handle;
};

}  // namespace Engine
