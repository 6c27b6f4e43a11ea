#include "engine/graphics/Pixels.h"
#include "online/FileClientFixture.h"
#include "online/files/FileClientCore.h"
#include "online/files/FileClientExtensions.h"
#include "online/games/GameInfo.h"

using namespace Services;

class ScriptableFileClientTest : public FileClientFixture {
protected:
    ScriptableWebFileClient& MakeAsset() {
        auto& asset = DataAsset::Make<ScriptableWebFileClient>("client");
        asset._configFileUrl = server.GetAddress("/list.json");
        return asset;
    }
};

TEST_F(ScriptableFileClientTest, SeveralFeaturesShareAClientWithFoldersOfTheirOwn) {
    Host({{"CrossPromo/menu", "bread"}});
    auto& asset = MakeAsset();
    auto& core = world.Spawn<FileClientCore>();
    EXPECT_THROW(core.GetFileClient(), std::invalid_argument);
    core._developmentClient = &asset;
    std::string told;
    const Subscription listening = core.GetFileClient().InitStateChanged.Add(
        [&](InitializationState state) { told += std::to_string(int(state)); });
    const auto parameters = std::make_shared<GetFileParameters>("menu");
    const std::string path = ResultOf(world, core.GetFileClient().GetFileAsync(parameters));
    EXPECT_EQ(Files::ReadText(path), "bread");
    EXPECT_EQ(parameters->Key, "CrossPromo/menu");
    EXPECT_EQ(told, "23");
    EXPECT_EQ(asset.GetInitState(), InitializationState::Initialized);
    EXPECT_TRUE(path.starts_with(device.GetFilesFolder() + "/WebFileClient/CacheFilesV2/"));
    EXPECT_EQ(ResultOf(world, core.GetFileClient().ListFilesAsync("")), std::vector<std::string>{"CrossPromo/menu"});
    asset.OverrideConfigFileUrl("http://127.0.0.1:1/other.json");
    EXPECT_EQ(Get(core.GetFileClient(), "menu"), "bread") << "too late";
}

TEST_F(ScriptableFileClientTest, AFolderServesNothingThatLiesOutside) {
    Files::CreateFolder(folder / "served/Icons");
    Files::ReplaceText(folder / "served/Icons/a", "inside");
    Files::ReplaceText(folder / "secret", "outside");
    auto& client = DataAsset::Make<DirectoryFileClient>();
    client._basePath = folder / "served";
    EXPECT_EQ(Get(client, "Icons/a"), "inside");
    EXPECT_EQ(Get(client, "Icons/../Icons/a"), "inside");
    for (const std::string& key : {std::string("../secret"), std::string("Icons/../../secret"), folder / "secret"})
        EXPECT_EQ(Get(client, key), "") << key;
    EXPECT_EQ(ResultOf(world, client.ListFilesAsync("")), std::vector<std::string>{"Icons/a"});
    EXPECT_TRUE(ResultOf(world, client.ListFilesAsync("..")).empty());
    const PreprocessDelegate refuse = [](std::string, CancellationToken) -> Task<std::string> {
        ADD_FAILURE() << "nothing outside is touched";
        return {};
    };
    EXPECT_FALSE(ResultOf(world, client.ProcessFile("../secret", refuse)));
}

TEST_F(ScriptableFileClientTest, WhatCannotBeReadIsFetchedAnew) {
    Pixels pixels{{2, 1}, {{255, 0, 0, 255}, {0, 0, 0, 0}}};
    ASSERT_TRUE(pixels.SavePng(folder / "icon.png"));
    Host({{"game", ""}, {"empty", "{}"}, {"icon", ""}});
    const TestServer::Answer game{TestServer::Page("200 OK", "{\"PublicName\":\"Farm\"}")};
    const auto bytes = Files::Read(folder / "icon.png");
    const TestServer::Answer icon{TestServer::Page("200 OK", std::string(bytes.begin(), bytes.end()))};
    const TestServer::Answer login{TestServer::Page("200 OK", "<html>Welcome to our hotel</html>")};
    server.SetAnswer("/f/game", login);
    server.SetAnswer("/f/icon", login);
    auto& client = MakeAsset();
    EXPECT_EQ(ResultOf(world, LoadObjectFromJsonAsync<GameInfo>(client, "game")), nullptr);
    EXPECT_TRUE(world.TakeLog("Failed to parse json at location:game value: <html>"));
    EXPECT_EQ(ResultOf(world, CreateTextureFromKeyAsync(client, "icon", true)), nullptr);
    EXPECT_TRUE(world.TakeLog("icon holds no picture"));

    server.SetAnswer("/f/game", game);
    server.SetAnswer("/f/icon", icon);
    EXPECT_EQ(ResultOf(world, LoadObjectFromJsonAsync<GameInfo>(client, "game"))->PublicName, "Farm");
    EXPECT_EQ(ResultOf(world, LoadObjectFromJsonAsync<GameInfo>(client, "empty"))->PublicName, "");
    EXPECT_EQ(ResultOf(world, CreateTextureFromKeyAsync(client, "icon", false))->GetPixel(0, 0), Color(1, 0, 0, 1));
    EXPECT_EQ(ResultOf(world, LoadObjectFromJsonAsync<GameInfo>(client, "missing")), nullptr);
    EXPECT_TRUE(world.TakeLog("missing does not exist"));

    // The server has something new, and it is of no use.
    Host({{"game", "new"}, {"icon", "new"}});
    server.SetAnswer("/f/game", {TestServer::Page("200 OK", std::string(100000, '['))});
    server.SetAnswer("/f/icon", login);
    const Task<> again = client.InitializeAsync(true);
    StepUntil(world, [&] { return again.IsDone(); });
    EXPECT_EQ(ResultOf(world, LoadObjectFromJsonAsync<GameInfo>(client, "game"))->PublicName, "Farm");
    EXPECT_TRUE(world.TakeLog("nested too deep"));
    EXPECT_NE(ResultOf(world, CreateTextureFromKeyAsync(client, "icon", false)), nullptr);
    EXPECT_TRUE(world.TakeLog("icon holds no picture"));
}
