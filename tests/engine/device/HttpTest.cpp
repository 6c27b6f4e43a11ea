#include "engine/device/Http.h"

#include <gtest/gtest.h>

#include <csignal>
#include <fstream>

#include "StepUntil.h"
#include "TestFolder.h"
#include "engine/core/MainThread.h"
#include "engine/device/TestServer.h"

namespace {

/// Notes all that it is told.
class Recorder : public BodyReceiver {
public:
    std::vector<uint64_t> lengths;
    std::vector<size_t> pieces;
    std::string body;
    int ends = 0;
    size_t most = SIZE_MAX;
    std::atomic<bool> hasData = false;
    bool wasOnMainThread = false;

    void OnLength(uint64_t length) override { lengths.push_back(length); }
    bool OnData(std::span<const uint8_t> piece) override {
        wasOnMainThread |= MainThread::IsCurrent();
        pieces.push_back(piece.size());
        body.append(reinterpret_cast<const char*>(piece.data()), piece.size());
        hasData = true;
        return body.size() < most;
    }
    void OnEnd() override { ++ends; }
};

/// Serves the files of a folder by "https:", with a certificate of its own for that name.
class SecureServer {
public:
    SecureServer(const std::string& folder, const std::string& name) {
        const std::string start =
            "cd " + folder +
            " && openssl req -x509 -newkey ec -pkeyopt ec_paramgen_curve:prime256v1 -nodes -days 9 "
            "-subj /CN=test -addext subjectAltName=" +
            name +
            " -keyout key.pem -out certificate.pem 2>/dev/null && "
            "echo $$ && exec openssl s_server -accept 127.0.0.1:0 -WWW -cert certificate.pem -key key.pem 2>&1";
        _output = popen(start.c_str(), "r");
        char line[256];
        while (_port.empty() && fgets(line, sizeof line, _output)) {
            const std::string text(line);
            if (!_process) _process = std::stoi(text);
            if (text.starts_with("ACCEPT"))
                _port = text.substr(text.find(':') + 1, text.find('\n') - text.find(':') - 1);
        }
    }
    ~SecureServer() {
        if (_process) kill(_process, SIGTERM);
        pclose(_output);
    }
    std::string GetAddress(const std::string& path) const { return "https://127.0.0.1:" + _port + path; }

private:
    FILE* _output;
    pid_t _process = 0;
    std::string _port;
};

HttpResponse Fetch(World& world, const std::string& address, std::shared_ptr<BodyReceiver> receiver = nullptr) {
    const Task<HttpResponse> task = Http::Get(address, receiver);
    StepUntil(world, [&] { return task.IsDone(); });
    return task.GetResult();
}

}  // namespace

TEST(Http, AnswersTheBodyOrWhatWentWrong) {
    const TestServer server({
        {"/menu.json", {TestServer::Page("200 OK", "{\"soup\": 3}")}},
        {"/moved",
         {"HTTP/1.1 302 Found\r\nLocation: /menu.json\r\nContent-Length: 4\r\nConnection: close\r\n\r\nthis"}},
        {"/cut", {"HTTP/1.1 200 OK\r\nContent-Length: 100\r\nConnection: close\r\n\r\nonly the start"}},
        {"/file",
         {"HTTP/1.1 302 Found\r\nLocation: file:///etc/hostname\r\nContent-Length: 0\r\nConnection: close\r\n\r\n"}},
    });
    TestWorld world;
    for (const char* path : {"/menu.json", "/moved"}) {
        const HttpResponse menu = Fetch(world, server.GetAddress(path));
        EXPECT_TRUE(menu.succeeded) << menu.error;
        EXPECT_EQ(menu.status, 200);
        EXPECT_EQ(menu.body, "{\"soup\": 3}");
    }
    const HttpResponse missing = Fetch(world, server.GetAddress("/missing"));
    EXPECT_FALSE(missing.succeeded);
    EXPECT_EQ(missing.status, 404);
    EXPECT_EQ(missing.error, "HTTP status 404");

    std::string deadAddress;
    { deadAddress = TestServer({}).GetAddress("/"); }
    for (const std::string& address : {server.GetAddress("/cut"), server.GetAddress("/file"), deadAddress,
                                       std::string("file:///etc/hostname"), std::string("no address")}) {
        const HttpResponse failed = Fetch(world, address);
        EXPECT_FALSE(failed.succeeded) << address;
        EXPECT_FALSE(failed.error.empty()) << address;
    }
}

TEST(Http, AnAnswerWithoutEndDoesNotFillTheMemory) {
    const TestServer server({{"/endless", {"HTTP/1.1 200 OK\r\n\r\n" + std::string(17 << 20, 'x'), true}}});
    TestWorld world;
    const HttpResponse response = Fetch(world, server.GetAddress("/endless"));
    EXPECT_FALSE(response.succeeded);
    EXPECT_LE(response.body.size(), size_t{16} << 20);
}

TEST(Http, ABodyArrivesInOrderAndInSmallPieces) {
    std::string body;
    for (int i = 0; i < 40000; ++i) body += std::to_string(i);
    const TestServer server({
        {"/long", {TestServer::Page("200 OK", body)}},
        {"/empty", {TestServer::Page("200 OK", "")}},
        {"/cut", {"HTTP/1.1 200 OK\r\nContent-Length: 100\r\nConnection: close\r\n\r\nonly the start"}},
    });
    TestWorld world;
    const auto whole = std::make_shared<Recorder>();
    const HttpResponse response = Fetch(world, server.GetAddress("/long"), whole);
    EXPECT_TRUE(response.succeeded) << response.error;
    EXPECT_EQ(response.body, "");
    EXPECT_EQ(whole->body, body);
    EXPECT_EQ(whole->lengths, std::vector<uint64_t>{body.size()});
    EXPECT_LE(*std::max_element(whole->pieces.begin(), whole->pieces.end()), 1024u);
    EXPECT_EQ(whole->ends, 1);
    EXPECT_FALSE(whole->wasOnMainThread);

    const auto empty = std::make_shared<Recorder>();
    EXPECT_TRUE(Fetch(world, server.GetAddress("/empty"), empty).succeeded);
    EXPECT_EQ(empty->lengths, std::vector<uint64_t>{0});
    EXPECT_EQ(empty->ends, 1);

    const auto cut = std::make_shared<Recorder>();
    EXPECT_FALSE(Fetch(world, server.GetAddress("/cut"), cut).succeeded);
    EXPECT_EQ(cut->body, "only the start");
    EXPECT_EQ(cut->ends, 0);

    const auto full = std::make_shared<Recorder>();
    full->most = 5000;
    EXPECT_FALSE(Fetch(world, server.GetAddress("/long"), full).succeeded) << "The receiver had enough";
    EXPECT_EQ(full->body.size(), 5 * 1024u);
}

TEST(Http, AServerHasToProveWhoItIs) {
    const TestFolder folder, other;
    std::ofstream(folder / "menu") << "soup";
    const SecureServer server(folder.path, "IP:127.0.0.1"), stranger(other.path, "DNS:elsewhere.example");
    setenv("no_proxy", "127.0.0.1", 1);
    TestWorld world;
    EXPECT_FALSE(Fetch(world, server.GetAddress("/menu")).succeeded) << "nobody vouches for it";
    Http::SetAuthority(folder / "certificate.pem");
    EXPECT_EQ(Fetch(world, server.GetAddress("/menu")).body, "soup");
    EXPECT_FALSE(Fetch(world, stranger.GetAddress("/menu")).succeeded);
    Http::SetAuthority(other / "certificate.pem");
    const HttpResponse wrongName = Fetch(world, stranger.GetAddress("/menu"));
    EXPECT_NE(wrongName.error.find("subject"), std::string::npos) << wrongName.error;
    Http::SetAuthority("");
}

TEST(Http, ACancelledRequestIsAborted) {
    const TestServer server({{"/slow", {"HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nfirst bytes", true}}});
    TestWorld world;
    CancellationSource source;
    const auto receiver = std::make_shared<Recorder>();
    const Task<HttpResponse> task = Http::Get(server.GetAddress("/slow"), receiver, source.GetToken());
    StepUntil(world, [&] { return receiver->hasData.load(); });
    EXPECT_FALSE(task.IsDone());
    source.Cancel();
    StepUntil(world, [&] { return task.IsDone(); });
    EXPECT_EQ(task.GetStatus(), TaskStatus::Cancelled);
    EXPECT_EQ(receiver.use_count(), 1) << "Nobody writes to it any more";
    EXPECT_EQ(receiver->ends, 0);
}
