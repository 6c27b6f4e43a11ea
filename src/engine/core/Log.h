#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace Engine {

class Object;

enum class LogType { Info, Warning, Error, Assert, Exception };

struct LogEntry {
    LogType type;
    std::string text;
    std::string stackTrace;  // filled for exceptions
};

/// The engine's log. Any thread may write; listeners are called on the writing thread, one line at a time. A line names
/// the object that it is about.
namespace Log {

void Write(LogType type, std::string text, const Object* context = nullptr);
void Info(std::string text, const Object* context = nullptr);
void Warning(std::string text, const Object* context = nullptr);
void Error(std::string text, const Object* context = nullptr);
void Assert(std::string text, const Object* context = nullptr);
/// An error that ended one unit of work: what failed, then the error's own text, with the stack it was caught on.
void Exception(std::string_view work, const std::exception& error, const Object* context = nullptr);

/// Calls the listener for every line from now on; the returned number ends it.
int Listen(std::function<void(const LogEntry&)> listener);
void StopListening(int listener);

/// Whether lines also go to the terminal. Tests that expect errors switch it off.
void SetEcho(bool echo);

}  // namespace Log
}  // namespace Engine
