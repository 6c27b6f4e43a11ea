#include "promotion/AndroidFileInterfaceInstallTracker.h"

#include "engine/device/Device.h"
#include "engine/reflection/Json.h"
#include "framework/core/Debug.h"

namespace Services {
namespace {

using Framework::Debug;
using Framework::Core::IFileInterface;

constexpr int64_t kMostBytesOfEntry = 1 << 16;

std::string GetTrackFolder(const IFileInterface& files) {
    return files.RootPath() + "/" + AndroidFileInterfaceInstallTracker::FolderName;
}
std::string GetTrackFile(const IFileInterface& files, const std::string& target) {
    return GetTrackFolder(files) + "/" + target + ".json";
}
void MakeTrackFolder(IFileInterface& files) {
    if (!files.DirectoryExists(GetTrackFolder(files))) files.CreateDirectory(GetTrackFolder(files));
}

/// Names come from a server, and become files: only letters, digits, "_", "-" and single points.
bool IsPackageName(std::string_view name) {
    const auto isPlain = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_' || c == '-'; };
    bool isAfterPoint = true;
    for (const char c : name) {
        if (!isPlain(c) && (c != '.' || isAfterPoint)) return false;
        isAfterPoint = c == '.';
    }
    return !isAfterPoint;
}

/// Takes the entry for an app away. Empty where there is none.
std::string TakeEntry(IFileInterface& files, const std::string& target) {
    MakeTrackFolder(files);
    const std::string path = GetTrackFile(files, target);
    if (!files.FileExists(path)) return {};
    std::vector<uint8_t> text;
    if (const auto file = files.OpenFile(path); file->GetLength() <= kMostBytesOfEntry) text = file->ReadRest();
    files.DeleteFile(path);
    return {text.begin(), text.end()};
}

}  // namespace

AndroidFileInterfaceInstallTracker::AndroidFileInterfaceInstallTracker()
    : _appIdentifier(Device::Get().GetPackage().identifier),
      _connectTask(Connection::TryCreateAsync(_appIdentifier, {})) {}

Task<> AndroidFileInterfaceInstallTracker::AddInstallTrackEntry(InstallTrackEntry entry) {
    const auto self = shared_from_this();
    if (!IsPackageName(entry.TargetApplication)) {
        Debug::LogError("No app can be called " + entry.TargetApplication);
        co_return;
    }
    const Connection::Pointer connection = co_await _connectTask;
    if (!connection || !connection->GetFileInterface()) {
        Debug::LogError("Failed to connect to file service!");
        co_return;
    }
    const auto write = [connection, entry] {
        IFileInterface& files = *connection->GetFileInterface();
        const std::string text = Json::Write(entry);
        MakeTrackFolder(files);
        files.ReplaceFile(GetTrackFile(files, entry.TargetApplication),
                          {reinterpret_cast<const uint8_t*>(text.data()), text.size()});
    };
    try {
        co_await RunOnWorker(write);
    } catch (const std::exception& error) {
        Debug::LogErrorCat("The way to ", entry.TargetApplication, " could not be noted: ", error.what());
    }
}

// The other side -----------------------------------------------------------------------------------------------------

struct AndroidFileInterfaceInstallTracker::Search {
    std::string appIdentifier;
    CancellationSource source;  // cancelled as soon as there is an answer
    std::optional<InstallTrackEntry> found;
};

Task<std::optional<InstallTrackEntry>> AndroidFileInterfaceInstallTracker::TryGetInstallTrackEntry() {
    const auto search = std::make_shared<Search>(Search{_appIdentifier});
    search->source.CancelAfter(CancelationTokenWaitMiliseconds / 1000.0);
    std::vector<Task<>> looks;
    for (const std::string& package : Connection::GetOthersNames())
        if (package != _appIdentifier) looks.push_back(Look(search, package));
    const auto isOver = [&] {
        return search->source.IsCancelled() ||
               std::all_of(looks.begin(), looks.end(), [](const Task<>& look) { return look.IsDone(); });
    };
    if (!isOver()) co_await Until{isOver};
    co_return search->found;
}

Task<> AndroidFileInterfaceInstallTracker::Look(std::shared_ptr<Search> search, std::string package) {
    try {
        const Connection::Pointer connection = co_await Connection::TryCreateAsync(package, search->source.GetToken());
        if (!connection) co_return;
        const auto take = [connection, app = search->appIdentifier] {
            return TakeEntry(*connection->GetFileInterface(), app);
        };
        const std::string text = co_await RunOnWorker(take);  // a service that hangs holds nobody else up
        std::optional<InstallTrackEntry> entry = Json::Read<InstallTrackEntry>(text);
        if (!entry || search->source.IsCancelled()) co_return;
        if (entry->IsExpired()) co_return;
        // Whatever it says: no app can speak for another one.
        entry->SenderApplication = package;
        entry->TargetApplication = search->appIdentifier;
        search->found = std::move(entry);
        search->source.Cancel();
    } catch (const std::exception& error) {
        Debug::LogWarningCat(package, " doesn't tell whether it led here: ", error.what());
    }
}

}  // namespace Services
