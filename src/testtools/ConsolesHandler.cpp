#include "testtools/ConsolesHandler.h"

#include "engine/core/MainThread.h"

namespace Framework::Core::AutoTest {

void ConsolesHandler::StartMonitoring() {
    StopMonitoring();
    // The log is locked while it tells of a line.
    _listener = Log::Listen([self = weak_from_this()](const LogEntry& entry) {
        if (entry.type != LogType::Error && entry.type != LogType::Exception) return;
        MainThread::Run([self, entry] {
            if (const auto handler = self.lock()) handler->LogCallback(entry);
        });
    });
}

void ConsolesHandler::StopMonitoring() {
    if (_listener) Log::StopListening(std::exchange(_listener, 0));
}

void ConsolesHandler::LogCallback(const LogEntry& entry) {
    if (!_listener) return;
    _consolesString += entry.text + "\n" + entry.stackTrace + "\n \n";
    OnErrorLogged();
}

}  // namespace Framework::Core::AutoTest
