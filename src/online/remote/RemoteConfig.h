#pragma once

#include "engine/core/DataAsset.h"
#include "online/files/ScriptableFileClient.h"

namespace Services {

/// A setting of the installed app that can be changed from afar.
class RemoteConfigEntry : public DataAsset {
public:
    std::string _jsonKey;

    /// Under which the platform's service keeps the value.
    virtual std::string GetJsonKey() const { return _jsonKey; }
    /// Takes the value over. An error leaves the entry as it was, and those behind it without theirs.
    virtual void FromJson(const std::string& text) = 0;
};

/// Which entries are filled, and in which order.
class RemoteConfigEntries : public DataAsset {
public:
    std::vector<Ref<RemoteConfigEntry>> configParams;
};

/// Where the list of files is that the app can fetch.
class RemoteFileHostingConfig : public RemoteConfigEntry {
public:
    struct RECORD RemoteConfigCDN {
        std::string url;
    };
    std::string _releaseValue;

    std::string GetJsonKey() const override { return _releaseValue; }
    void FromJson(const std::string& text) override;
    /// It has had a value since the app began.
    bool IsReady() const { return _isReady; }
    /// Empty where there is none.
    const std::string& GetURL() const { return _remoteConfigCdn.url; }

private:
    RemoteConfigCDN _remoteConfigCdn;
    bool _isReady = false;
};

/// A client that waits a few seconds for the address from afar before it takes its own. While there is neither, it is
/// as good as offline.
class ScriptableRemoteConfigWebFileClient : public ScriptableWebFileClient {
public:
    Ref<RemoteFileHostingConfig> _remoteFileHostingConfig;

protected:
    Task<> CheckCreatedClient() override;

private:
    std::optional<double> _waitsUntil;  // counted from the first request
};

/// Errors that the app survived, told to its makers.
namespace CrashReportService {
void LogException(const std::exception& exception);
}

}  // namespace Services
