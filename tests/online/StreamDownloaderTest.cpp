#include "online/files/StreamDownloader.h"

#include "StepUntil.h"
#include "engine/device/MemoryStream.h"
#include "engine/device/TestServer.h"

using namespace Services;

TEST(StreamDownloader, TellsHowMuchHasCome) {
    TestWorld world;
    const std::string body(2500, 'x');
    const TestServer server({{"/film", {TestServer::Page("200 OK", body)}}});
    const auto stream = std::make_shared<MemoryStream>();
    const auto receiver = std::make_shared<StreamDownloader>(stream);
    std::vector<int64_t> received;
    receiver->Progress = [&](int64_t bytes, uint64_t length) {
        EXPECT_EQ(length, body.size());
        received.push_back(bytes);
        if (received.size() == 1) throw std::runtime_error("no room for a bar");
    };
    EXPECT_TRUE(ResultOf(world, Http::Get(server.GetAddress("/film"), receiver)).succeeded);
    EXPECT_TRUE(world.TakeLog("no room for a bar"));
    EXPECT_EQ(std::string(stream->bytes.begin(), stream->bytes.end()), body);
    EXPECT_GE(received.size(), 3u) << "one for each piece";
    EXPECT_EQ(received.back(), 2500);
    EXPECT_EQ(receiver->GetProgress(), 1);
    EXPECT_FALSE(receiver->Progress) << "what it holds is let go of";
    EXPECT_THROW(StreamDownloader(nullptr), std::invalid_argument);
}
