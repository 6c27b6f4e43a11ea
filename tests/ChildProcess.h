#pragma once

#include <sys/types.h>

#include <map>
#include <optional>
#include <string>

/// Another app of the device: this very program again, in a process of its own, running one disabled test. The two talk
/// in lines.
class ChildProcess {
public:
    /// With these variables in its environment.
    ChildProcess(const std::string& test, const std::map<std::string, std::string>& environment);
    ChildProcess(const ChildProcess&) = delete;
    ~ChildProcess() { Kill(); }

    /// What it says next. None once it has ended, or where it says nothing for minutes.
    std::optional<std::string> ReadLine();
    /// Waits until a line ends with "playing". Otherwise, all that it has said.
    std::string WaitForPlay();
    void WriteLine(const std::string& line) const;
    void Kill();
    // For a look at what they share.
    void Halt() const;
    void GoOn() const;
    bool IsAlive() const { return _process > 0; }

private:
    pid_t _process = -1;
    int _input = -1, _output = -1;
};
