#include "engine/device/TestServer.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

TestServer::TestServer(std::map<std::string, Answer> answers) : _answers(std::move(answers)) {
    setenv("no_proxy", "127.0.0.1", 1);
    _listener = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    if (bind(_listener, reinterpret_cast<sockaddr*>(&address), size) != 0 || listen(_listener, 8) != 0 ||
        getsockname(_listener, reinterpret_cast<sockaddr*>(&address), &size) != 0)
        throw std::runtime_error("The test server finds no port");
    _port = ntohs(address.sin_port);
    _thread = std::thread([this] { Serve(); });
}

TestServer::~TestServer() {
    shutdown(_listener, SHUT_RDWR);
    _thread.join();
    close(_listener);
    HangUp();
}

void TestServer::SetAnswer(const std::string& path, Answer answer) {
    std::lock_guard guard(_lock);
    _answers[path] = std::move(answer);
}

std::vector<std::string> TestServer::GetRequests() const {
    std::lock_guard guard(_lock);
    return _requests;
}

void TestServer::HangUp() {
    std::lock_guard guard(_lock);
    for (int connection : _open) close(connection);
    _open.clear();
}

void TestServer::Serve() {
    int connection;
    while ((connection = accept(_listener, nullptr, nullptr)) >= 0) {
        std::string request;
        char buffer[1024];
        ssize_t count = 1;
        while (request.find("\r\n\r\n") == std::string::npos && (count = read(connection, buffer, sizeof buffer)) > 0)
            request.append(buffer, count);
        const size_t start = request.find(' ') + 1;
        const std::string path = request.substr(start, request.find(' ', start) - start);
        std::unique_lock guard(_lock);
        _requests.push_back(path);
        const auto found = _answers.find(path);
        const auto [bytes, staysOpen] =
            found == _answers.end() ? Answer{Page("404 Not Found", "no such page")} : found->second;
        guard.unlock();
        for (size_t sent = 0; sent < bytes.size() && count > 0; sent += count)
            count = send(connection, bytes.data() + sent, bytes.size() - sent, MSG_NOSIGNAL);
        guard.lock();
        if (staysOpen)
            _open.push_back(connection);
        else
            close(connection);
    }
}
