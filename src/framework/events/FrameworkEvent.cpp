/*
 * Runs lists of wired calls in order. `InvokeAll` gathers whatever they answer, while the
 * yes-or-no questions go through `Ask`, which turns an answer of another kind into a logged error
 * and nothing. `Invoke` and `CheckAny` end at such an answer, and `CheckAll` builds on `Invoke`.
 */
#include "framework/events/FrameworkEvent.h"

#include "framework/core/Debug.h"

namespace Framework::Core {
namespace {

std::optional<bool> Ask(const FrameworkEventListener& listener) {
    const std::string name = listener.methodName;  // the call may end the listener
    const Value answer = listener.Invoke();
    if (answer.Holds<bool>()) return answer.As<bool>();
    Debug::LogError("Invalid return from listener expected bool:" + name);
    return std::nullopt;
}

}  // namespace

std::vector<Value> FrameworkEvent::InvokeAll(const std::vector<FrameworkEventListener>& listeners,
                                             FrameworkEventListener::Values arguments) {
    // One slot for each listener at the start: calls added meanwhile wait for the next firing, and
    // slots past the end of a shortened list stay none.
    std::vector<Value> results(listeners.size());
    // A call may change the list.
    for (size_t i = 0; i < results.size() && i < listeners.size(); ++i) results[i] = listeners[i].Invoke(arguments);
    return results;
}

std::optional<std::vector<bool>> FrameworkBoolEvent::Invoke() const {
    std::vector<bool> answers;
    for (size_t i = 0; i < listeners.size(); ++i) {
        const std::optional<bool> answer = Ask(listeners[i]);
        if (!answer) return std::nullopt;
        answers.push_back(*answer);
    }
    return answers;
}

bool FrameworkBoolEvent::CheckAny(bool wanted) const {
    for (size_t i = 0; i < listeners.size(); ++i) {
        const std::optional<bool> answer = Ask(listeners[i]);
        // With the answers no, none, yes and `wanted` true, this ends at the second: false, and
        // the third is not asked.
        if (!answer) return false;
        if (*answer == wanted) return true;
    }
    return false;
}

bool FrameworkBoolEvent::CheckAll(bool wanted) const {
    const std::optional<std::vector<bool>> answers = Invoke();
    return answers && std::find(answers->begin(), answers->end(), !wanted) == answers->end();
}

}  // namespace Framework::Core
