#pragma once

#include <memory>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Log.h"

namespace Framework::Core::AutoTest {

/// Hears of every error that is logged while it listens, on whatever thread.
class ConsolesHandler : public std::enable_shared_from_this<ConsolesHandler> {
public:
    /// On the main thread, in the frame after the error.
    Event<> OnErrorLogged;

    ~ConsolesHandler() { StopMonitoring(); }
    void StartMonitoring();
    void StopMonitoring();
    /// All errors so far, with the stacks of those that have one.
    const std::string& GetConsolesString() const { return _consolesString; }

private:
    void LogCallback(const LogEntry& entry);

    std::string _consolesString;
    int _listener = 0;  // none: 0
};

}  // namespace Framework::Core::AutoTest
