#include "engine/device/DesktopDevice.h"

#include <unistd.h>

#include <chrono>
#include <cstdlib>
#include <ctime>
#include <filesystem>

#include "engine/core/Task.h"
#include "engine/device/Files.h"

namespace Engine {
namespace {

constexpr int64_t kMegabyte = 1024 * 1024;

std::string MakeFolder(const std::string& parent, std::string_view name) {
    const std::string folder = Files::Join({parent, name});
    Files::CreateFolder(folder);
    return std::filesystem::canonical(folder).string();
}

/// The town itself has its files in the tablet's own folder, where they also are when it is the only app.
std::string FolderOf(const std::string& tablet, const std::string& app) {
    return app == "karrow.playroom" ? tablet : Files::Join({tablet, "apps", app});
}

}  // namespace

DesktopDevice::DesktopDevice(const std::string& folder)
    : filesFolder(MakeFolder(folder, "files")),
      fileServices(Files::Join({folder, "services"})),
      _cacheFolder(MakeFolder(folder, "cache")),
      _privateFolder(MakeFolder(folder, "private")) {
    _preferences.emplace(Files::Join({_privateFolder, "preferences.json"}));
}

DesktopDevice::DesktopDevice(const std::string& folder, const std::string& app) : DesktopDevice(FolderOf(folder, app)) {
    package.identifier = app;
    platform = Platform::Android;
    fileServices = DesktopFileServices(Files::Join({folder, "services"}));
    _tablet = folder;
}

void DesktopDevice::AskComputer() {
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* locale = std::getenv(variable);
        if (!locale || !*locale) continue;
        const Language known = LanguageOfLocale(locale);
        if (known != Language::Unknown) language = known;
        break;
    }
    memoryMegabytes = static_cast<int>(int64_t(sysconf(_SC_PHYS_PAGES)) * sysconf(_SC_PAGESIZE) / kMegabyte);
    freeStorageMegabytes.reset();
}

int64_t DesktopDevice::GetFreeStorageMegabytes() const {
    if (freeStorageMegabytes) return *freeStorageMegabytes;
    std::error_code error;
    const std::filesystem::space_info space = std::filesystem::space(filesFolder, error);
    return error ? INT32_MAX : static_cast<int64_t>(space.available / kMegabyte);
}

std::string DesktopDevice::GetGroupFolder(const std::string& group) const {
    return _tablet.empty() ? "" : MakeFolder(Files::Join({_tablet, "groups"}), group);
}

bool DesktopDevice::IsInstalled(const std::string& app) const {
    return installedPackages.contains(app) ||
           (!_tablet.empty() && Files::FolderExists(Files::Join({FolderOf(_tablet, app), "files"})));
}

bool DesktopDevice::Launch(const std::string& package) {
    if (!IsInstalled(package)) return false;
    launches.push_back(package);
    if (whenLaunched) whenLaunched(package);
    return true;
}

std::string DesktopDevice::GetCertificate(const std::string& other) const {
    if (other != package.identifier && !IsInstalled(other)) return {};
    const auto foreign = foreignCertificates.find(other);
    return foreign == foreignCertificates.end() ? "playroom" : foreign->second;
}

Task<ReviewTicket> DesktopDevice::RequestReview() {
    co_return ReviewTicket{reviewRequestError, reviewRequestError ? "" : "leave"};
}
Task<int> DesktopDevice::ShowReview(ReviewTicket) {
    if (!reviewError) ++shownReviews;
    co_return reviewError;
}
Task<AgeAnswer> DesktopDevice::RequestAgeSignals() {
    const AgeAnswer answer = ageAnswer;
    if (ageAnswerSeconds > 0) co_await Delay(ageAnswerSeconds);
    co_return answer;
}

DateTime DesktopDevice::GetTime() const {
    if (time) return *time;
    using namespace std::chrono;
    const auto now = system_clock::now();
    const std::time_t seconds = system_clock::to_time_t(now);
    std::tm local{};
    localtime_r(&seconds, &local);
    const auto sinceStart =
        duration_cast<duration<int64_t, std::ratio<1, DateTime::kTicksPerSecond>>>(now.time_since_epoch());
    return DateTime(DateTime::FromUnixMilliseconds(0).ticks + sinceStart.count(),
                    static_cast<int32_t>(local.tm_gmtoff));
}

}  // namespace Engine
