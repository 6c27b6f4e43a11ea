#include "online/remote/RemoteConfig.h"

#include "online/FileClientFixture.h"
#include "online/RecordingServices.h"
#include "online/remote/DesktopServices.h"
#include "online/remote/RemoteConfigHandler.h"

using namespace Services;

class RemoteConfigTest : public FileClientFixture {
protected:
    RemoteConfigTest() { ServiceFamily::Set(&services); }
    ~RemoteConfigTest() { ServiceFamily::Set(nullptr); }

    DesktopServices services;
    const std::string values = device.GetPrivateFolder() + "/services/values.json";

    void SetValues(const std::string& text) {
        Files::CreateFolder(device.GetPrivateFolder() + "/services");
        Files::ReplaceText(values, text);
    }
    RemoteFileHostingConfig& MakeEntry(const std::string& key) {
        auto& entry = DataAsset::Make<RemoteFileHostingConfig>(key);
        entry._releaseValue = key;
        return entry;
    }
};

TEST_F(RemoteConfigTest, EntriesGetTheirValuesInOrderUntilOneFails) {
    SetValues(R"({"a": {"url": "1"}, "b": "no json", "c": {"url": "3"}})");
    auto &a = MakeEntry("a"), &b = MakeEntry("b"), &c = MakeEntry("c");
    auto& entries = DataAsset::Make<RemoteConfigEntries>();
    entries.configParams = {&a, &b, &c};
    RecordingServices::Start(world);
    auto& handler = world.Spawn<RemoteConfigHandler>("handler");
    handler._remoteConfigEntries = &entries;
    handler._autoFetchData = true;
    int calls = 0;
    handler.OnDataSet.Add(&handler, [&] { ++calls; });
    StepUntil(world, [&] { return a.IsReady(); });
    world.StepFrames(3);
    EXPECT_TRUE(world.TakeLog("breaks off"));
    EXPECT_EQ(a.GetURL(), "1");
    EXPECT_FALSE(b.IsReady() || c.IsReady() || handler.HasValidRemoteData || calls);

    SetValues(R"({"a": {"url": "1"}, "b": {}, "c": {"url": "3"}})");
    handler.FetchData();
    StepUntil(world, [&] { return handler.HasValidRemoteData; });
    EXPECT_EQ(c.GetURL(), "3");
    EXPECT_EQ(calls, 1);

    SetValues("no json");
    handler.FetchData();
    bool isTold = false;
    StepUntil(world, [&] { return isTold = isTold || world.TakeLog("LastFetchStatus: Failure"); });
    EXPECT_TRUE(isTold);
    EXPECT_EQ(calls, 1);
}

TEST_F(RemoteConfigTest, AClientWaitsAWhileForTheAddressFromAfar) {
    Host({{"menu", "bread"}});
    auto& hosting = MakeEntry("hosting");
    auto& client = DataAsset::Make<ScriptableRemoteConfigWebFileClient>("client");
    client._configFileUrl = "http://127.0.0.1:1/default.json";
    client._remoteFileHostingConfig = &hosting;
    const auto file = client.GetFileAsync(std::make_shared<GetFileParameters>("menu"));
    world.Run(2);
    EXPECT_FALSE(client.IsClientCreated());
    hosting.FromJson("{\"url\": \"" + server.GetAddress("/list.json") + "\"}");
    EXPECT_EQ(Files::ReadText(ResultOf(world, file)), "bread");

    auto& patient = DataAsset::Make<ScriptableRemoteConfigWebFileClient>("patient");
    patient._configFileUrl = server.GetAddress("/list.json");
    patient._cacheSubfolder = "Other";
    patient._remoteFileHostingConfig = &MakeEntry("never");
    const auto later = patient.GetFileAsync(std::make_shared<GetFileParameters>("menu"));
    world.Run(4.9f);
    EXPECT_FALSE(patient.IsClientCreated());
    world.Run(0.3f);
    EXPECT_TRUE(world.TakeLog("Using default!"));
    EXPECT_EQ(Files::ReadText(ResultOf(world, later)), "bread");
}

TEST_F(RemoteConfigTest, OnADeskEventsAndErrorsGoToAFile) {
    device.time = DateTime(2026, 12, 24);
    services.LogEvent("outfit", {{"name", "red_dress"}});
    CrashReportService::LogException(std::runtime_error("a \"bad\" room"));
    EXPECT_TRUE(world.TakeLog("$$$ a \"bad\" room"));
    EXPECT_EQ(
        Files::ReadText(device.GetPrivateFolder() + "/services/events.jsonl"),
        "{\"time\":\"2026-12-24T00:00:00.0000000Z\",\"event\":\"outfit\",\"parameters\":{\"name\":\"red_dress\"}}\n"
        "{\"time\":\"2026-12-24T00:00:00.0000000Z\",\"error\":\"a \\\"bad\\\" room\"}\n");
}

TEST_F(RemoteConfigTest, ADeskThatCantKeepEventsIsNoReasonToStop) {
    Files::CreateFolder(device.GetPrivateFolder());
    Files::ReplaceText(device.GetPrivateFolder() + "/services", "a file where the folder should be");
    EXPECT_NO_THROW(services.LogEvent("outfit", {{"name", "red_dress"}}));
    EXPECT_NO_THROW(services.ReportError("a bad room"));
}
