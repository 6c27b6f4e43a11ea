#pragma once

#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

/// A web server on this computer's loopback address, for one test. Each path has its answer, byte for byte.
class TestServer {
public:
    struct Answer {
        std::string bytes;
        bool staysOpen = false;  // the connection hangs after the last byte
    };
    static std::string Page(const std::string& status, const std::string& body) {
        return "HTTP/1.1 " + status + "\r\nContent-Length: " + std::to_string(body.size()) +
               "\r\nConnection: close\r\n\r\n" + body;
    }

    explicit TestServer(std::map<std::string, Answer> answers);
    ~TestServer();

    std::string GetAddress(const std::string& path) const { return "http://127.0.0.1:" + std::to_string(_port) + path; }

    /// From the next request on.
    void SetAnswer(const std::string& path, Answer answer);
    /// The paths that were asked for, in their order.
    std::vector<std::string> GetRequests() const;
    /// Ends the connections that stay open.
    void HangUp();

private:
    void Serve();

    mutable std::mutex _lock;  // guards the answers, the requests and what is open
    std::map<std::string, Answer> _answers;
    std::vector<std::string> _requests;
    std::vector<int> _open;
    int _listener;
    int _port;
    std::thread _thread;
};
