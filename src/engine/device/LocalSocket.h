#pragma once

#include <chrono>
#include <optional>
#include <string>

namespace Engine {

/// A connection to another program of this device, for texts and open files. What fails, also because the other one has
/// ended, is raised as `std::ios_base::failure`.
class LocalSocket {
public:
    /// Takes a place in a folder where others can connect. One that an ended program has left there gives way,
    /// one where somebody still listens does not.
    static LocalSocket Listen(const std::string& path);
    /// None where nobody listens.
    static std::optional<LocalSocket> Connect(const std::string& path);

    LocalSocket(LocalSocket&& other) noexcept;
    LocalSocket(const LocalSocket&) = delete;
    ~LocalSocket();

    /// Waits for the next one who connects; none once it was ended.
    std::optional<LocalSocket> Accept();

    /// The file moves over: it is closed here before the other side can use it. Otherwise our copy would keep a lock that
    /// its holder, or the end of its holder, has given up.
    void Send(const std::string& text, int file = -1);
    struct Message {
        std::string text;
        int file = -1;  // the receiver's own, who closes it
    };
    /// Waits for the next message.
    Message Receive();
    /// From now on, waiting for so long counts as a failure.
    void SetPatience(std::chrono::seconds patience);

    /// Returns once either side has ended the connection. It takes no message away.
    void WaitForEnd() const;
    /// Whoever waits, in any thread, waits no longer.
    void End();

private:
    explicit LocalSocket(int descriptor) : _descriptor(descriptor) {}
    int _descriptor;
};

}  // namespace Engine
