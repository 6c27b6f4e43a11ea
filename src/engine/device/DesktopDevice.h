#pragma once

#include <functional>
#include <map>
#include <optional>
#include <set>
#include <vector>

#include "engine/device/DesktopFileServices.h"
#include "engine/device/Device.h"

namespace Engine {

/// A tablet that lives in a folder. All it says can be set; what the app does to it is written down.
class DesktopDevice : public Device {
public:
    explicit DesktopDevice(const std::string& folder);
    /// One of several apps on the tablet, each a program of its own with files of its own. They know of each other.
    DesktopDevice(const std::string& folder, const std::string& app);

    Package package{"karrow.playroom", "1.0", "", true};
    /// Where other apps can be found and opened, one has to say that it is Android.
    Platform platform = Platform::Desktop;
    std::set<std::string> installedPackages;
    int apiLevel = -1;
    std::string identifier = "desktop";
    Language language = Language::English;
    Vector2 density{160, 160};
    int memoryMegabytes = 4000;
    /// None: as much as the disk has at the moment.
    std::optional<int64_t> freeStorageMegabytes = 10000;
    Network network = Network::Local;
    /// Two devices with one folder for files are two apps that share their saves.
    std::string filesFolder;
    /// Stands still where it is set; otherwise the computer's own clock.
    std::optional<DateTime> time;

    std::vector<std::string> launches;
    std::vector<std::string> openedLinks;
    /// Runs inside each launch: what the other app does, or a pause.
    std::function<void(const std::string& package)> whenLaunched;

    /// Of the installed apps that another maker has signed; all others share this app's.
    std::map<std::string, std::string> foreignCertificates;
    /// Also those that other programs on this tablet share.
    DesktopFileServices fileServices;
    /// What the store answers to those who ask for a rating: an error, or 0.
    int reviewRequestError = 0, reviewError = 0;
    int shownReviews = 0;
    /// What it answers to those who ask for the child's age, after so many seconds.
    AgeAnswer ageAnswer{false, R"({"userStatus":"VERIFIED"})"};
    float ageAnswerSeconds = 0;

    /// Takes language, memory and free storage from the computer.
    void AskComputer();

    Package GetPackage() const override { return package; }
    bool IsInstalled(const std::string& package) const override;
    bool Launch(const std::string& package) override;
    std::string GetCertificate(const std::string& package) const override;
    std::vector<std::string> FindFileServices() const override { return fileServices.GetPackages(); }
    std::unique_ptr<ServiceBinding> BindFileService(const std::string& package, ServiceListener& listener) override {
        return fileServices.Bind(package, listener);
    }
    Task<ReviewTicket> RequestReview() override;
    Task<int> ShowReview(ReviewTicket ticket) override;
    Task<AgeAnswer> RequestAgeSignals() override;
    Platform GetPlatform() const override { return platform; }
    int GetApiLevel() const override { return apiLevel; }
    std::string GetIdentifier() const override { return identifier; }
    Language GetLanguage() const override { return language; }
    Vector2 GetDensity() const override { return density; }
    int GetMemoryMegabytes() const override { return memoryMegabytes; }
    int64_t GetFreeStorageMegabytes() const override;
    Network GetNetwork() const override { return network; }
    std::string GetFilesFolder() const override { return filesFolder; }
    std::string GetCacheFolder() const override { return _cacheFolder; }
    std::string GetPrivateFolder() const override { return _privateFolder; }
    /// Every app on a tablet that has several is in all groups.
    std::string GetGroupFolder(const std::string& group) const override;
    Preferences& GetPreferences() override { return *_preferences; }
    DateTime GetTime() const override;

protected:
    void ShowLink(const std::string& address) override { openedLinks.push_back(address); }

private:
    std::string _tablet;  // set where it has several apps
    std::string _cacheFolder, _privateFolder;
    std::optional<Preferences> _preferences;
};

}  // namespace Engine
