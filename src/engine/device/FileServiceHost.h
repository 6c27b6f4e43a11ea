#pragma once

#include <atomic>
#include <chrono>
#include <list>
#include <string>
#include <thread>

#include "engine/device/LocalSocket.h"

namespace Engine {

/// Shares a folder with the other apps of a desktop device, on threads of its own. They ask over a local socket, and are
/// handed open files. Nobody reaches anything outside of the folder.
class FileServiceHost {
public:
    /// Without a folder it answers, but gives no service.
    FileServiceHost(const std::string& socket, std::string folder);
    /// Whoever is connected hears that it has ended. Files that were handed out stay usable. At a logout all apps end at
    /// once: those that are still saving here may finish first.
    ~FileServiceHost();

private:
    using Clock = std::chrono::steady_clock;

    struct Guest {
        LocalSocket socket;
        std::atomic<bool> hasAsked = false, isGone = false;
        std::thread talk;

        explicit Guest(LocalSocket socket) : socket(std::move(socket)) {}
        ~Guest() { talk.join(); }
    };

    void Welcome();
    void Serve(Guest& guest);
    void WaitForGuests() const;

    std::string _folder;
    std::atomic<Clock::time_point> _lastQuestion{};
    LocalSocket _door;
    std::list<Guest> _guests;
    std::thread _welcoming;  // begins when everything above is there
};

}  // namespace Engine
