#include "engine/device/LocalSocket.h"

#include <fcntl.h>
#include <poll.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

#include <cerrno>
#include <ios>
#include <thread>
#include <utility>

namespace Engine {
namespace {

constexpr uint32_t kLongestText = 64 << 20;

[[noreturn]] void FailSocket(const std::string& what) {
    throw std::ios_base::failure(what, std::error_code(errno, std::generic_category()));
}

/// The address of a socket in a folder. Addresses are short, so it names the folder by its descriptor.
class SocketAddress {
public:
    explicit SocketAddress(const std::filesystem::path& path)
        : _folder(open(path.parent_path().c_str(), O_PATH | O_DIRECTORY | O_CLOEXEC)) {
        const std::string text = "/proc/self/fd/" + std::to_string(_folder) + "/" + path.filename().string();
        if (_folder < 0 || text.size() >= sizeof(_address.sun_path)) return;
        std::memcpy(_address.sun_path, text.c_str(), text.size() + 1);
    }
    SocketAddress(const SocketAddress&) = delete;
    ~SocketAddress() {
        if (_folder >= 0) close(_folder);
    }
    bool IsValid() const { return _address.sun_path[0]; }
    const sockaddr* Get() const { return reinterpret_cast<const sockaddr*>(&_address); }

private:
    int _folder;
    sockaddr_un _address{AF_UNIX, {}};
};

/// Room for one descriptor beside a message.
union FileSpace {
    char bytes[CMSG_SPACE(sizeof(int))];
    cmsghdr alignment;
};

}  // namespace

LocalSocket LocalSocket::Listen(const std::string& path) {
    if (Connect(path)) throw std::ios_base::failure("Another program listens at " + path);
    const SocketAddress address(path);
    LocalSocket listening(socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0));
    unlink(path.c_str());
    if (!address.IsValid() || bind(listening._descriptor, address.Get(), sizeof(sockaddr_un)) != 0 ||
        listen(listening._descriptor, 16) != 0)
        FailSocket("Nobody can connect to " + path);
    return listening;
}

std::optional<LocalSocket> LocalSocket::Connect(const std::string& path) {
    const SocketAddress address(path);
    LocalSocket connection(socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0));
    if (!address.IsValid() || connect(connection._descriptor, address.Get(), sizeof(sockaddr_un)) != 0)
        return std::nullopt;
    return connection;
}

LocalSocket::LocalSocket(LocalSocket&& other) noexcept : _descriptor(std::exchange(other._descriptor, -1)) {}
LocalSocket::~LocalSocket() {
    if (_descriptor >= 0) close(_descriptor);
}

std::optional<LocalSocket> LocalSocket::Accept() {
    while (true) {
        const int connection = accept4(_descriptor, nullptr, nullptr, SOCK_CLOEXEC);
        if (connection >= 0) return LocalSocket(connection);
        if (errno == EINVAL || errno == EBADF) return std::nullopt;
        // Too many files are open, or the one who came has gone. The next one may have more luck.
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
}

void LocalSocket::Send(const std::string& text, int file) {
    // The file travels with the length of the text.
    auto size = static_cast<uint32_t>(text.size());
    iovec part{&size, sizeof(size)};
    msghdr head{};
    head.msg_iov = &part;
    head.msg_iovlen = 1;
    FileSpace space{};
    if (file >= 0) {
        head.msg_control = &space;
        head.msg_controllen = sizeof(space);
        cmsghdr* along = CMSG_FIRSTHDR(&head);
        along->cmsg_level = SOL_SOCKET;
        along->cmsg_type = SCM_RIGHTS;
        along->cmsg_len = CMSG_LEN(sizeof(int));
        std::memcpy(CMSG_DATA(along), &file, sizeof(int));
    }
    const bool isBegun = sendmsg(_descriptor, &head, MSG_NOSIGNAL) == sizeof(size);
    if (file >= 0) close(file);
    if (!isBegun) FailSocket("The other app can't be told anything");
    for (size_t done = 0; done < text.size();) {
        const ssize_t sent = send(_descriptor, text.data() + done, text.size() - done, MSG_NOSIGNAL);
        if (sent <= 0) FailSocket("The other app can't be told anything");
        done += static_cast<size_t>(sent);
    }
}

LocalSocket::Message LocalSocket::Receive() {
    uint32_t size = 0;
    iovec part{&size, sizeof(size)};
    msghdr head{};
    head.msg_iov = &part;
    head.msg_iovlen = 1;
    FileSpace space{};
    head.msg_control = &space;
    head.msg_controllen = CMSG_LEN(sizeof(int));  // a second file would fit into the rest, and stay open
    const ssize_t received = recvmsg(_descriptor, &head, MSG_WAITALL | MSG_CMSG_CLOEXEC);
    Message message;
    for (cmsghdr* along = CMSG_FIRSTHDR(&head); along; along = CMSG_NXTHDR(&head, along))
        if (along->cmsg_level == SOL_SOCKET && along->cmsg_type == SCM_RIGHTS)
            std::memcpy(&message.file, CMSG_DATA(along), sizeof(int));
    if (received == sizeof(size) && size <= kLongestText) {
        message.text.resize(size);
        if (!size || recv(_descriptor, message.text.data(), size, MSG_WAITALL) == static_cast<ssize_t>(size))
            return message;
    }
    if (message.file >= 0) close(message.file);
    FailSocket("The other app does not answer");
}

void LocalSocket::SetPatience(std::chrono::seconds patience) {
    const timeval time{patience.count(), 0};
    setsockopt(_descriptor, SOL_SOCKET, SO_RCVTIMEO, &time, sizeof(time));
    setsockopt(_descriptor, SOL_SOCKET, SO_SNDTIMEO, &time, sizeof(time));
}

void LocalSocket::WaitForEnd() const {
    pollfd connection{_descriptor, POLLRDHUP, 0};
    while (poll(&connection, 1, -1) < 0 && errno == EINTR) {
    }
}
void LocalSocket::End() { shutdown(_descriptor, SHUT_RDWR); }

}  // namespace Engine
