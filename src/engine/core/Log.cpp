#include "engine/core/Log.h"

#include <cstdio>
#include <exception>
#include <mutex>
#include <vector>

#include "engine/core/Object.h"

namespace Engine::Log {
namespace {

struct Listener {
    int number;
    std::function<void(const LogEntry&)> call;
};

// A listener may itself write or stop listening, so the lock is recursive and the list is copied.
std::recursive_mutex lock;
std::vector<Listener> listeners;
int lastNumber = 0;
bool echoing = true;

}  // namespace

void Write(LogType type, std::string text, const Object* context) {
    const LogEntry entry{type, std::move(text), {}, context ? context->GetInstanceId() : 0};
    std::lock_guard guard(lock);
    if (echoing) std::fprintf(stderr, "%s\n", entry.text.c_str());
    const auto current = listeners;
    for (const Listener& listener : current) listener.call(entry);
}
void Exception(std::string_view work, const std::exception& error, const Object* context) {
    Write(LogType::Exception, std::string(work) + ": " + error.what(), context);
}

void Info(std::string text, const Object* context) {
    Write(LogType::Info, std::move(text), context);
}
void Warning(std::string text, const Object* context) {
    Write(LogType::Warning, std::move(text), context);
}
void Error(std::string text, const Object* context) {
    Write(LogType::Error, std::move(text), context);
}
void Assert(std::string text, const Object* context) {
    Write(LogType::Assert, std::move(text), context);
}

int Listen(std::function<void(const LogEntry&)> listener) {
    std::lock_guard guard(lock);
    listeners.push_back({++lastNumber, std::move(listener)});
    return lastNumber;
}

void StopListening(int listener) {
    std::lock_guard guard(lock);
    std::erase_if(listeners, [=](const Listener& l) { return l.number == listener; });
}

void SetEcho(bool echo) {
    std::lock_guard guard(lock);
    echoing = echo;
}

}  // namespace Engine::Log
