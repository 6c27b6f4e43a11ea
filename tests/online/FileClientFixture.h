#pragma once

#include "StepUntil.h"
#include "TestFolder.h"
#include "engine/device/DesktopDevice.h"
#include "engine/device/Files.h"
#include "engine/device/TestServer.h"
#include "online/files/WebFileClient.h"

/// A device beside a server that lists files and has them.
class FileClientFixture : public testing::Test {
protected:
    TestFolder folder;
    DesktopDevice device{folder / "device"};
    TestWorld world;
    TestServer server{{}};

    /// Lists the files, each with its text, and a hash that changes with it.
    void Host(const std::map<std::string, std::string>& files) {
        std::string infos;
        for (const auto& [key, text] : files) {
            infos += (infos.empty() ? "" : ",") + std::string("{\"Key\":\"") + key + "\",\"Hash\":\"" +
                     std::to_string(std::hash<std::string>()(text)) + "\"}";
            server.SetAnswer("/f/" + Services::WebFileClient::EncodePath(key), {TestServer::Page("200 OK", text)});
        }
        SetList("{\"BaseUrl\":\"" + server.GetAddress("/f") + "\",\"FileInfos\":[" + infos + "]}");
    }
    void SetList(const std::string& text) { server.SetAnswer("/list.json", {TestServer::Page("200 OK", text)}); }

    std::shared_ptr<Services::WebFileClient> Open() {
        return std::make_shared<Services::WebFileClient>(server.GetAddress("/list.json"), folder / "client");
    }
    /// The text of the local copy, or empty.
    std::string Get(Services::IFileClient& client, const std::string& key) {
        const std::string path =
            ResultOf(world, client.GetFileAsync(std::make_shared<Services::GetFileParameters>(key)));
        return path.empty() ? "" : Files::ReadText(path);
    }
    /// Until the log has a line with the text, which is taken out of it.
    void WaitForLog(std::string_view text) {
        StepUntil(world, [&] {
            const auto& log = world.GetLog();
            return std::any_of(log.begin(), log.end(),
                               [&](const LogEntry& entry) { return entry.text.find(text) != std::string::npos; });
        });
        world.TakeLog(text);
    }
    size_t CountRequests(const std::string& path) const {
        const auto requests = server.GetRequests();
        return std::count(requests.begin(), requests.end(), path);
    }
};
