#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/device/AgeAnswer.h"
#include "engine/device/DateTime.h"
#include "engine/device/Language.h"
#include "engine/device/Preferences.h"
#include "engine/device/StoreReview.h"
#include "engine/math/Vector.h"

namespace Engine {

class ServiceBinding;
class ServiceListener;
template <class T>
class Task;

enum class Platform { Desktop, Android };
enum class Network { None, Mobile, Local };

/// An installed app, as the system knows it.
struct Package {
    std::string identifier;
    std::string version;
    /// Who put it there: the identifier of a store, or empty.
    std::string installer;
    bool isDevelopmentBuild = false;
};

/// Everything that an app can ask of the tablet it runs on. There is one device at a time; game code asks nobody else
/// about folders, the time or other apps, so a test can set them all.
class Device {
public:
    virtual ~Device();
    static Device& Get();
    static bool Exists();

    // This app and others.
    virtual Package GetPackage() const = 0;
    virtual bool IsInstalled(const std::string& package) const = 0;
    /// Opens another app. This one may be told to pause inside the call. False when the other can't be opened.
    virtual bool Launch(const std::string& package) = 0;
    /// Takes "https:" and pages of the store. Addresses also come from files that others write: anything else, which
    /// would start who knows what, is an error in the log.
    void OpenLink(const std::string& address);
    void OpenStorePage(const std::string& package) { OpenLink("market://details?id=" + package); }

    // Services of other apps.
    /// A fingerprint of the certificate that an installed app is signed with, or empty. Apps of one maker have the
    /// same: what says it comes from a sibling can be told from what does.
    virtual std::string GetCertificate(const std::string& package) const = 0;
    /// The installed apps that share their files, this one too where it does.
    virtual std::vector<std::string> FindFileServices() const = 0;
    /// None where it can't even be tried; else the listener hears more. See `FileService.h`.
    virtual std::unique_ptr<ServiceBinding> BindFileService(const std::string& package, ServiceListener& listener) = 0;

    // The store's own window that asks for a rating. It decides by itself whether anything is seen.
    virtual Task<ReviewTicket> RequestReview() = 0;
    /// Ends when the window is closed, with an error or 0.
    virtual Task<int> ShowReview(ReviewTicket ticket) = 0;
    /// What the store knows of the child's age and of the parents' leave. It may take long, or never answer.
    virtual Task<AgeAnswer> RequestAgeSignals() = 0;

    // What it is.
    virtual Platform GetPlatform() const = 0;
    /// The version number of the system's interface, or -1.
    virtual int GetApiLevel() const = 0;
    virtual std::string GetIdentifier() const = 0;
    virtual Language GetLanguage() const = 0;
    /// Pixels per inch, across and down.
    virtual Vector2 GetDensity() const = 0;
    virtual int GetMemoryMegabytes() const = 0;
    virtual int64_t GetFreeStorageMegabytes() const = 0;
    /// Answers at once and promises nothing about any server.
    virtual Network GetNetwork() const = 0;

    // Folders, as canonical paths. They exist.
    /// Saves and downloads. Where the device has no such place that the owner can reach, one inside the app.
    virtual std::string GetFilesFolder() const = 0;
    /// The system may empty it between two runs.
    virtual std::string GetCacheFolder() const = 0;
    /// No other app can read it.
    virtual std::string GetPrivateFolder() const = 0;
    /// All apps of a group read and write it. Empty where the device has none, or this app is in no such group.
    virtual std::string GetGroupFolder(const std::string& group) const = 0;
    virtual Preferences& GetPreferences() = 0;

    /// The time now, with the offset of the device's place.
    virtual DateTime GetTime() const = 0;

    // Coming and going. The one who polls the system calls these between two frames or in the phase of platform
    // events. The device's own callbacks hear of it first, then the components on active objects.
    Event<bool> OnFocusChanged;
    Event<bool> OnPauseChanged;
    void SendFocus(bool hasFocus);
    /// While it is paused, the system may end the app at any moment.
    void SendPause(bool isPaused);

protected:
    Device();
    virtual void ShowLink(const std::string& address) = 0;
};

}  // namespace Engine
