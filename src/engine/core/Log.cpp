#include "engine/core/Log.h"

#include <cstdio>
#include <exception>
#include <mutex>
#include <unordered_set>
#include <vector>

#include "engine/core/Object.h"
#include "engine/core/StackTrace.h"

namespace Engine::Log {
namespace {

struct Listener {
    int number;
    std::function<void(const LogEntry&)> call;
};

// A listener may itself write or stop listening, so the lock is recursive and the list is copied.
std::recursive_mutex listenersLock;
std::vector<Listener> listeners;
int lastNumber = 0;
bool echoing = true;
std::unordered_set<std::string> printed;

void Send(const LogEntry& entry) {
    std::lock_guard guard(listenersLock);
    // The terminal tells of problems only, and of each once, however often it comes.
    if (printed.size() > 1000) printed.clear();
    if (echoing && entry.type != LogType::Info && printed.insert(entry.text).second)
        std::fprintf(stderr, "%s\n%s", entry.text.c_str(), entry.stackTrace.c_str());
    const auto current = listeners;
    for (const Listener& listener : current) listener.call(entry);
}

}  // namespace

void Write(LogType type, std::string text, const Object* context) {
    // Of many things in a room, only one may be broken.
    const std::string object = context ? context->ToText() : "";
    if (text.find(object) == std::string::npos) text += " [" + object + "]";
    Send({type, std::move(text), {}});
}
void Exception(std::string_view work, const std::exception& error, const Object* context) {
    std::string text = std::string(work) + (context ? " on " + context->ToText() : "") + ": " + error.what();
    Send({LogType::Exception, std::move(text), GetTraceOfLastError()});
}
void Info(std::string text, const Object* context) { Write(LogType::Info, std::move(text), context); }
void Warning(std::string text, const Object* context) { Write(LogType::Warning, std::move(text), context); }
void Error(std::string text, const Object* context) { Write(LogType::Error, std::move(text), context); }
void Assert(std::string text, const Object* context) { Write(LogType::Assert, std::move(text), context); }

int Listen(std::function<void(const LogEntry&)> listener) {
    std::lock_guard guard(listenersLock);
    listeners.push_back({++lastNumber, std::move(listener)});
    return lastNumber;
}

void StopListening(int listener) {
    std::lock_guard guard(listenersLock);
    std::erase_if(listeners, [=](const Listener& l) { return l.number == listener; });
}

void SetEcho(bool echo) {
    std::lock_guard guard(listenersLock);
    echoing = echo;
}

}  // namespace Engine::Log
