#pragma once

#include "framework/core/Debug.h"
#include "online/files/ScriptableFileClient.h"

namespace Services::GameData {

/// Where the catalogue of sibling apps comes from.
class AppSettings : public DataAsset {
public:
    static constexpr const char* ScriptableFileName = "AppSettings";

    Ref<ScriptableWebFileClient> DevelopmentFileClient, ReleaseFileClient;
    /// This app's group in the configuration.
    std::string AppGroup;
    // Names of properties: the link to an app's page, and the text by which some systems open an app.
    std::string UrlPropertyKey = "click_url";
    std::string UrlSchemeKey = "url_scheme";
    // The configuration for each store. This build is for the first one.
    std::string AndroidConfigurationKey = "android/Configs/karrow_street_data.json";
    std::string FallbackConfigurationKey = "fallback/Configs/karrow_street_data.json";
    std::string AmazonConfigurationKey = "amazon/Configs/karrow_street_data.json";
    std::string IosConfigurationKey = "ios/Configs/karrow_street_data.json";
    std::string HuaweiConfigurationKey = "huawei/Configs/karrow_street_data.json";
    /// The catalogue's folder among the server's files.
    std::string LocalPathInProvider = "AppStatus/";

    ScriptableWebFileClient* GetFileClient() const {
        return (Debug::isDebugBuild() ? DevelopmentFileClient : ReleaseFileClient).Get();
    }
};

}  // namespace Services::GameData
