#include "online/FileClientFixture.h"

using namespace Services;

class WebFileClientTest : public FileClientFixture {};

TEST_F(WebFileClientTest, FetchesEachFileOnceAndAgainWhenItChanges) {
    Host({{"Icons/a b é.txt", "soup"}, {"menu", "bread"}});
    const auto client = Open();
    std::vector<InitializationState> states;
    const Subscription listening =
        client->InitStateChanged.Add([&](InitializationState state) { states.push_back(state); });
    const auto first = client->GetFileAsync(std::make_shared<GetFileParameters>("Icons/a b é.txt"));
    const auto second = client->GetFileAsync(std::make_shared<GetFileParameters>("Icons/a b é.txt"));
    EXPECT_EQ(ResultOf(world, first), ResultOf(world, second));
    EXPECT_EQ(Get(*client, "Icons/a b é.txt"), "soup");
    EXPECT_EQ(CountRequests("/f/Icons/a%20b%20%c3%a9.txt"), 1u);
    EXPECT_EQ(CountRequests("/list.json"), 1u);
    EXPECT_EQ(states, (std::vector{InitializationState::Initializing, InitializationState::Initialized}));
    EXPECT_EQ(ResultOf(world, client->ListFilesAsync("Icon")), std::vector<std::string>{"Icons/a b é.txt"});

    Host({{"Icons/a b é.txt", "salad"}});
    const Task<> again = client->InitializeAsync(true);
    StepUntil(world, [&] { return again.IsDone(); });
    EXPECT_EQ(ResultOf(world, client->GetFileState("Icons/a b é.txt")), FileState::RequireUpdate);
    device.network = Network::None;
    EXPECT_EQ(Get(*client, "Icons/a b é.txt"), "") << "it is known to be outdated";
    EXPECT_TRUE(world.TakeLog("Internet not reachable"));
    device.network = Network::Mobile;
    EXPECT_EQ(Get(*client, "Icons/a b é.txt"), "salad");
    EXPECT_EQ(ResultOf(world, client->GetFileState("Icons/a b é.txt")), FileState::Ready);
}

TEST_F(WebFileClientTest, OfflineACopyServesWhateverItsAge) {
    device.network = Network::None;
    EXPECT_EQ(Get(*Open(), "menu"), "");
    EXPECT_TRUE(world.TakeLog("Internet not reachable"));
    device.network = Network::Local;
    Host({{"menu", "bread"}});
    EXPECT_EQ(Get(*Open(), "menu"), "bread");
    world.Run(1.1f);
    StepUntil(world, [&] { return Files::Exists(folder / "client/CacheFilesV2/CacheFile.json"); });
    Host({{"menu", "cake"}});
    device.network = Network::None;
    const auto client = Open();
    EXPECT_EQ(Get(*client, "menu"), "bread");
    EXPECT_EQ(ResultOf(world, client->ListFilesAsync("")), std::vector<std::string>{"menu"});
}

TEST_F(WebFileClientTest, AFaultyListCostsNoCopies) {
    Host({{"menu", "bread"}});
    EXPECT_EQ(Get(*Open(), "menu"), "bread");
    world.Run(1.1f);
    StepUntil(world, [&] { return Files::Exists(folder / "client/CacheFilesV2/CacheFile.json"); });
    const std::string twice = "{\"Key\":\"menu\",\"Hash\":\"new\"}";
    for (const std::string& list :
         {std::string("<html>Welcome to our hotel</html>"), std::string(), std::string("{\"error\":\"sign in first\"}"),
          "{\"BaseUrl\":\"" + server.GetAddress("/f") + "\",\"FileInfos\":[" + twice + "," + twice + "]}"}) {
        SetList(list);
        const auto client = Open();
        EXPECT_EQ(Get(*client, "menu"), "bread") << list;
        EXPECT_EQ(client->GetInitState(), InitializationState::Failed);
        EXPECT_TRUE(world.TakeLog("Failed to get hosting config"));
        EXPECT_TRUE(world.TakeLog(list.starts_with("<") ? "breaks off"
                                  : list.size() > 50    ? "twice"
                                                        : "no hosting config"));
        EXPECT_TRUE(world.TakeLog("menu does not exist in _existingObjects dictionary! Init state is Failed"));
        const size_t count = world.GetLog().size();
        EXPECT_EQ(Get(*client, "menu"), "bread");
        EXPECT_EQ(world.GetLog().size(), count) << "the same lines come once";
    }
    EXPECT_EQ(CountRequests("/f/menu"), 1u);
}

TEST_F(WebFileClientTest, TheLastCopyServesWhileANewerOneCannotBeHad) {
    Host({{"menu", "bread"}});
    const auto client = Open();
    EXPECT_EQ(Get(*client, "menu"), "bread");
    Host({{"menu", "cake"}});
    server.SetAnswer("/f/menu", {TestServer::Page("503 Service Unavailable", "later")});
    const Task<> again = client->InitializeAsync(true);
    StepUntil(world, [&] { return again.IsDone(); });

    const auto ask = [&](bool onlyLocal) {
        const auto request = std::make_shared<GetFileParameters>("menu");
        request->OnlyLocal = onlyLocal;
        const std::string path = ResultOf(world, client->GetFileAsync(request));
        return std::pair(Files::ReadText(path), request->IsCurrent);
    };
    EXPECT_EQ(ask(false), std::pair(std::string("bread"), false));
    EXPECT_TRUE(world.TakeLog("menu can't be fetched, the last copy serves: HTTP status 503"));
    server.SetAnswer("/f/menu", {TestServer::Page("200 OK", "cake")});
    EXPECT_EQ(ask(true), std::pair(std::string("bread"), false));
    EXPECT_EQ(CountRequests("/f/menu"), 2u);
    EXPECT_EQ(ask(false), std::pair(std::string("cake"), true));
}

TEST_F(WebFileClientTest, NoServerFillsTheDevice) {
    Host({{"menu", "bread"}, {"film", ""}, {"stream", ""}});
    const auto client = Open();
    const auto fetch = [&](const char* key) {
        const auto parameters = std::make_shared<GetFileParameters>(key);
        parameters->MostBytes = 1000;
        const auto file = client->GetFileAsync(parameters);
        StepUntil(world, [&] { return file.IsDone(); });
        return file;
    };
    const std::string film(1001, 'x');
    server.SetAnswer("/f/film", {TestServer::Page("200 OK", film)});
    server.SetAnswer("/f/stream", {"HTTP/1.1 200 OK\r\n\r\n" + film, true});
    EXPECT_THROW(fetch("film").GetResult(), std::runtime_error);
    EXPECT_THROW(fetch("stream").GetResult(), std::runtime_error) << "it does not tell how long it is";
    device.freeStorageMegabytes = 299;
    EXPECT_EQ(fetch("menu").GetResult(), "");
    EXPECT_TRUE(world.TakeLog("no room"));
    EXPECT_TRUE(Files::ListFiles(folder / "client/CacheFilesV2").empty());
    device.freeStorageMegabytes = 300;
    EXPECT_EQ(Files::ReadText(fetch("menu").GetResult()), "bread");

    SetList("{\"BaseUrl\":\"" + std::string(1 << 20, 'x') + "\"}");
    const Task<> again = client->InitializeAsync(true);
    StepUntil(world, [&] { return again.IsDone(); });
    EXPECT_EQ(client->GetInitState(), InitializationState::Failed);
    EXPECT_TRUE(world.TakeLog("Failed to get hosting config"));
    EXPECT_TRUE(world.TakeLog("Failure writing"));
}

TEST_F(WebFileClientTest, FourDownloadsRunAtATime) {
    Host({{"0", "a"}, {"1", "b"}, {"2", "c"}, {"3", "d"}, {"4", "e"}});
    for (const char* path : {"/f/0", "/f/1", "/f/2", "/f/3"})
        server.SetAnswer(path, {"HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nonly the start", true});
    const auto client = Open();
    std::vector<Task<std::string>> tasks;
    for (const char* key : {"0", "1", "2", "3", "4"})
        tasks.push_back(client->GetFileAsync(std::make_shared<GetFileParameters>(key)));
    StepUntil(world, [&] { return server.GetRequests().size() == 5; });
    world.Run(1);
    EXPECT_EQ(ResultOf(world, client->GetFileState("0")), FileState::Downloading);
    EXPECT_EQ(CountRequests("/f/4"), 0u);
    server.HangUp();
    EXPECT_EQ(Files::ReadText(ResultOf(world, tasks[4])), "e");
    for (int i = 0; i < 4; ++i) {
        StepUntil(world, [&] { return tasks[i].IsDone(); });
        EXPECT_THROW(tasks[i].GetResult(), std::runtime_error) << "a part of a file is no file";
    }
    server.SetAnswer("/f/0", {TestServer::Page("200 OK", "whole")});
    EXPECT_EQ(Get(*client, "0"), "whole");
}

TEST_F(WebFileClientTest, AStepTurnsANewFileIntoItsFinalForm) {
    Host({{"menu", "bread"}});
    const auto client = Open();
    const auto parameters = std::make_shared<GetFileParameters>("menu");
    parameters->Preprocess = [](std::string path, CancellationToken) -> Task<std::string> {
        return [](std::string path) -> Task<std::string> {
            Files::ReplaceText(path + ".new", "toasted " + Files::ReadText(path));
            co_return path + ".new";
        }(path);
    };
    EXPECT_EQ(Files::ReadText(ResultOf(world, client->GetFileAsync(parameters))), "toasted bread");
    EXPECT_EQ(Get(*client, "menu"), "toasted bread");
    EXPECT_TRUE(ResultOf(world, client->ProcessFile("menu", parameters->Preprocess)));
    EXPECT_EQ(Get(*client, "menu"), "toasted toasted bread");
    EXPECT_FALSE(ResultOf(world, client->ProcessFile("soup", parameters->Preprocess)));
}
