#pragma once

#include "framework/core/Debug.h"
#include "online/files/FileClientExtensions.h"
#include "online/files/ScriptableFileClient.h"

namespace Services {

/// Small documents from a server, with the settings of single features. There is one for the app, or one that all apps
/// share, and each has a variant for development builds.
class FeatureDataProvider : public DataAsset {
public:
    Ref<ScriptableWebFileClient> developmentFileClient, releaseFileClient;

    /// None where content lacks it.
    static FeatureDataProvider* GetInstance();
    static std::string SetupDownloadPath(const std::string& folderName, const std::string& projectName) {
        return folderName + "/" + projectName + "/Google/";
    }

    /// This app's document. An empty record where it can't be had: that never fails.
    template <class T>
    static Task<T> GetFeatureData(std::string folderName, std::string projectName, std::string featureName,
                                  CancellationToken token = {}) {
        return Load<T>(SetupDownloadPath(folderName, projectName) + GetOwnIdentifier(), featureName, token);
    }
    /// The same for the document that all apps share.
    template <class T>
    static Task<T> GetFeatureDataGeneral(std::string folderName, std::string projectName, std::string featureName,
                                         CancellationToken token = {}) {
        return Load<T>(SetupDownloadPath(folderName, projectName) + "General", featureName, token);
    }

private:
    static std::string GetOwnIdentifier();
    static IFileClient& GetClient();

    template <class T>
    static Task<T> Load(std::string path, std::string featureName, CancellationToken token) {
        const std::string key = path + (Debug::isDebugBuild() ? "/dev_" : "/release_") + featureName + ".json";
        try {
            const std::shared_ptr<T> loaded = co_await LoadObjectFromJsonAsync<T>(GetClient(), key, token);
            if (loaded) co_return *loaded;
        } catch (const InternetNotReachableException&) {
        } catch (const std::exception& error) {
            Debug::LogException(error);
        }
        co_return T();
    }
};

}  // namespace Services
