#include "rooms/saving/SaveManager.h"

#include <charconv>

#include "engine/core/Guard.h"
#include "engine/core/StackTrace.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "framework/core/Debug.h"
#include "rooms/saving/SharedStore.h"
#include "serializer/files/FileInterfaceExtensions.h"

namespace Framework::Core::Managers {
namespace {

IFileInterface& Store() {
    IFileInterface* files = AppFileInterface::GetFileInterface();
    if (!files) throw std::ios_base::failure("There is no file layer to save to");
    return *files;
}

std::string BundleIdentifier() { return Device::Get().GetPackage().identifier; }

/// What is no number counts as none: 0.
int32_t ParseVersion(const std::string& text) {
    int32_t number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? number : 0;
}

}  // namespace

void SaveManager::HandleAwake(ManagerRunner& runner) {
    // The town opens also where nothing can be written.
    constexpr const char* kError = "A small save could not be begun";
    if (SharedStore::prepare)
        Guarded(this, kError, [&] { SharedStore::prepare(GetRuntimeSharingVersion(), CommonSaveFileName); });
    Guarded(this, kError, [&] { LoadFreemiumFeatureJson(); });
    Guarded(this, kError, [&] { LoadUnique(); });
    Guarded(this, kError, [&] { LoadCommon(); });
    ManagerBase::HandleAwake(runner);
}

// This app ----------------------------------------------------------------------------------------------------------

const SharingInfo::SaveInfo* SaveManager::GetSaveInfo() const {
    return SharingInfo ? SharingInfo->GetSaveInfoWithIndex(CurrentListIndex) : nullptr;
}
const SharingInfo::SaveInfo& SaveManager::RequireSaveInfo() const {
    const auto* info = GetSaveInfo();
    if (!info)
        throw std::logic_error("The save manager has no SaveInfo with the index " + std::to_string(CurrentListIndex));
    return *info;
}
const std::string& SaveManager::GetGameName() const { return RequireSaveInfo().GameName; }
const std::string& SaveManager::GetBuildVersion() const { return RequireSaveInfo().BuildVersion; }
const std::string& SaveManager::GetUniqueSaveFileName() const { return RequireSaveInfo().UniqueSaveFileName; }
std::string SaveManager::GetSharingVersion() const { return SharingInfo ? SharingInfo->SharingVersion : ""; }
GameGroups SaveManager::GetGameGroup() const { return SharingInfo ? SharingInfo->GameGroup : GameGroups::Karrow; }

// Folders and files -------------------------------------------------------------------------------------------------

std::string SaveManager::GetRuntimeSharingVersion() const {
    return TypeOf<GameGroups>().GetEnumeratorText(static_cast<int64_t>(GetGameGroup())) + "-" + GetSharingVersion();
}

std::string SaveManager::EnsureFolder(std::string& cachedPath, std::initializer_list<std::string_view> parts) {
    if (cachedPath.empty()) cachedPath = Files::Join(parts);
    // The game may be about to begin anew with other files: none of these belong there.
    if (!cachedPath.starts_with(Store().RootPath())) throw std::ios_base::failure("Using bad path: " + cachedPath);
    if (!Store().DirectoryExists(cachedPath)) Store().CreateDirectory(cachedPath);
    return cachedPath;
}
std::string SaveManager::GetRootPath() {
    return EnsureFolder(_rootPath, {Store().RootPath(), GetRuntimeSharingVersion()});
}
std::string SaveManager::GetGamePath() { return EnsureFolder(_gamePath, {GetRootPath(), GetGameName()}); }
std::string SaveManager::GetRoomsPath() { return EnsureFolder(_roomsPath, {GetRootPath(), RoomsFolderName}); }
std::string SaveManager::GetSharablesPath() {
    return EnsureFolder(_sharablesPath, {GetRootPath(), SharableObjectsFolderName});
}
std::string SaveManager::GetCommonPath() { return Files::Join({GetRootPath(), CommonSaveFileName}); }
std::string SaveManager::GetUniquePath() { return Files::Join({GetGamePath(), GetUniqueSaveFileName()}); }
std::string SaveManager::GetFreemiumFeaturesPath() {
    return Files::Join({GetGamePath(), FreemiumFeaturesSaveFileName});
}
std::string SaveManager::GetRoomFilePath(int32_t roomIdentifier) {
    return Files::Join({GetRoomsPath(), std::to_string(roomIdentifier) + RoomExtension});
}
std::string SaveManager::GetInitialIdentifiersFilePath(int32_t roomIdentifier) {
    return Files::Join({GetRoomsPath(), std::to_string(roomIdentifier) + InitialIdentifiersExtension});
}
std::string SaveManager::GetAppendedObjectsFilePath(int32_t roomIdentifier) {
    return Files::Join({GetRoomsPath(), std::to_string(roomIdentifier) + RoomAppendedObjectsExtension});
}

// The three saves ---------------------------------------------------------------------------------------------------

template <class T>
bool SaveManager::LoadJson(const std::string& path, T& record) {
    try {
        for (bool isLastAttempt : {false, true}) {
            if (Store().FileExists(path)) {
                const std::string text = FileInterfaceExtensions::ReadAllText(Store(), path);
                _unread.erase(path);
                try {
                    Json::ReadOver(text, record);
                    return true;
                } catch (const Json::Error& error) {
                    if (isLastAttempt) {
                        Debug::LogErrorCat("The save ", path, " is damaged and starts anew: ", error.what());
                        Store().MoveFile(path, path + ".damaged");
                    }
                }
            }
            // Another app may be in the middle of writing it, or was killed there.
            if (!isLastAttempt) Store().FinishInterruptedChanges();
        }
        return false;
    } catch (const std::ios_base::failure& error) {
        // The game goes on with what it has.
        if (_unread.insert(path).second) Debug::LogErrorCat("The save ", path, " can't be read now: ", error.what());
        return true;
    }
}
template <class T>
void SaveManager::SaveJson(const std::string& path, const T& record) {
    if (!_unread.contains(path)) FileInterfaceExtensions::WriteAllText(Store(), path, Json::Write(record));
}

void SaveManager::LoadUnique() {
    if (!LoadJson(GetUniquePath(), uniqueJson)) SaveUnique();
}
void SaveManager::LoadCommon() {
    if (LoadJson(GetCommonPath(), commonJson)) return;
    SaveJson(GetCommonPath(), commonJson);
    createdJsonFile = true;
}
void SaveManager::LoadFreemiumFeatureJson() {
    if (!LoadJson(GetFreemiumFeaturesPath(), freemiumFeatureJsonData)) SaveFreemiumFeatureJson();
}
void SaveManager::LoadJsonFiles() {
    LoadUnique();
    LoadCommon();
}

void SaveManager::SaveUnique() { SaveJson(GetUniquePath(), uniqueJson); }
void SaveManager::SaveCommon() {
    commonJson.JsonSharingVersion = GetSharingVersion();
    commonJson.phoneTasksInfo.clear();
    SaveJson(GetCommonPath(), commonJson);
}
void SaveManager::SaveFreemiumFeatureJson() { SaveJson(GetFreemiumFeaturesPath(), freemiumFeatureJsonData); }
void SaveManager::SaveJsonFiles() {
    SaveUnique();
    SaveCommon();
}

std::string SaveManager::GetCustomPath(const std::string& key) { return GetGamePath() + key + ".json"; }
std::string SaveManager::WriteCustomText(const std::string& key, const std::string& text) {
    try {
        FileInterfaceExtensions::WriteAllText(Store(), GetCustomPath(key), text);
        return {};
    } catch (const std::exception& error) {
        return error.what();
    }
}
std::string SaveManager::ReadCustomText(const std::string& key, const std::function<void(const std::string&)>& read) {
    try {
        read(FileInterfaceExtensions::ReadAllText(Store(), GetCustomPath(key)));
        return {};
    } catch (const std::exception& error) {
        return error.what();
    }
}

// Saves and resets of all apps --------------------------------------------------------------------------------------

void SaveManager::IncrementSaveIndex() {
    ++commonJson.SaveIndex;
    SaveCommon();
    UpdateSaveIndex();
}
void SaveManager::IncrementResetIndex() {
    ++commonJson.DeleteAllIndex;
    uniqueJson.savedPhoneTaskInfos.clear();
    SaveUnique();
    SaveCommon();
    UpdateResetIndex();
}
void SaveManager::UpdateResetIndex() {
    uniqueJson.DeleteAllIndex = commonJson.DeleteAllIndex;
    SaveUnique();
}
bool SaveManager::GamesReseted() {
    LoadJsonFiles();
    return commonJson.DeleteAllIndex != uniqueJson.DeleteAllIndex;
}
bool SaveManager::SaveFilesModified() {
    LoadCommon();
    return commonJson.SaveIndex != currentSaveIndex;
}

std::string SaveManager::GetJsonSharingVersion() {
    if (createdJsonFile) SetJsonSharingVersion(GetSharingVersion());
    LoadCommon();
    return commonJson.JsonSharingVersion;
}
void SaveManager::SetJsonSharingVersion(const std::string& version) {
    commonJson.JsonSharingVersion = version;
    SaveCommon();
}

namespace {
template <class Infos>
auto FindThisApp(Infos& infos) {
    return std::find_if(infos.begin(), infos.end(),
                        [id = BundleIdentifier()](const auto& info) { return info.bundleId == id; });
}
}  // namespace

std::string SaveManager::GetJsonBuildVersion() const {
    const auto info = FindThisApp(commonJson.buildVersionInfos);
    return info == commonJson.buildVersionInfos.end() ? BuildVersionInfo::DEFAULT_BUILD_VERSION : info->buildNumber;
}
void SaveManager::SetJsonBuildVersion(const std::string& version) {
    const auto info = FindThisApp(commonJson.buildVersionInfos);
    if (info == commonJson.buildVersionInfos.end())
        commonJson.buildVersionInfos.push_back({BundleIdentifier(), GetBuildVersion()});
    else
        info->buildNumber = version;
    SaveCommon();
}
bool SaveManager::ShouldDeleteSave() const {
    const int32_t recorded = ParseVersion(GetJsonBuildVersion());
    return recorded != 0 && recorded < ParseVersion(GetBuildVersion());
}

static bool OutlivesReset(const std::string& file) {
    const std::string name = ToLower(file);
    // A small save that an app is writing at this moment, on its start.
    if (name.ends_with(".new")) return true;
    return std::any_of(std::begin(SaveManager::IgnoredExtensions), std::end(SaveManager::IgnoredExtensions),
                       [&](const char* extension) { return name.ends_with(extension); });
}

bool SaveManager::HasSaveFiles() const {
    const std::string folder = Files::Join({Store().RootPath(), GetRuntimeSharingVersion()});
    if (!Store().DirectoryExists(folder)) return false;
    const std::vector<std::string> files = Store().GetFiles(folder, "", SearchOption::AllDirectories);
    return !std::all_of(files.begin(), files.end(), &OutlivesReset);
}

/// A room that outlives a reset has its things twice: once more in it, and where the others begin anew.
static void DeleteSaveFile(const std::string& file) {
    constexpr int kAttempts = 5;
    for (int attempt = 1; attempt <= kAttempts; ++attempt) {
        try {
            // What can't be deleted may yet be moved to where nobody looks for it.
            return attempt % 2 ? Store().DeleteFile(file) : Store().MoveFile(file, file + ".new");
        } catch (const std::exception& error) {
            if (attempt == kAttempts) Debug::LogWarningCat("Could not delete ", file, " ", error.what());
        }
    }
}

void SaveManager::DeleteSaveFiles() {
    const std::string folder = Files::Join({Store().RootPath(), GetRuntimeSharingVersion()});
    if (!Store().DirectoryExists(folder)) {
        Debug::LogWarningCat("##", GetType().fullName, " Can not delete save. Directory doesn't exist: ", folder);
    } else {
        std::vector<std::string> files;
        try {
            files = Store().GetFiles(folder, "", SearchOption::AllDirectories);
        } catch (const std::exception& error) {
            Debug::LogWarningCat(GetType().fullName, "## Can not delete save folder: ", GetTraceOfLastError());
            throw;
        }
        for (auto file = files.rbegin(); file != files.rend(); ++file) {
            if (OutlivesReset(*file)) continue;
            DeleteSaveFile(*file);
        }
    }
    // The other apps' updates find the rooms that begin now, and what a child has done in them meanwhile.
    for (BuildVersionInfo& app : commonJson.buildVersionInfos)
        if (ParseVersion(app.buildNumber) < ParseVersion(GetBuildVersion())) app.buildNumber = GetBuildVersion();
    SaveCommon();
    SetLastLoadedRoom("");
}

// Requests between apps ---------------------------------------------------------------------------------------------

void SaveManager::SetGoToRoomNameJSON(const std::string& roomName) {
    commonJson.GoToRoomInfo.roomName = roomName;
    SaveCommon();
}
void SaveManager::SetGoToRoomStartLocationJSON(float startLocation) {
    commonJson.GoToRoomInfo.startLocation = startLocation;
    SaveCommon();
}
void SaveManager::SetGoToRoomInfo(const std::string& roomName, float startLocation) {
    commonJson.GoToRoomInfo = {roomName, startLocation};
    SaveCommon();
}
const std::string& SaveManager::GetMetroDestinationBundleId() {
    LoadCommon();
    return commonJson.metroDestinationBundleId;
}
void SaveManager::SetMetroDestinationBundleId(const std::string& bundleId) {
    commonJson.metroDestinationBundleId = bundleId;
    SaveCommon();
}
const std::string& SaveManager::GetLastLoadedRoom() {
    LoadUnique();
    return uniqueJson.LastRoomName;
}
void SaveManager::SetLastLoadedRoom(const std::string& roomName) {
    uniqueJson.LastRoomName = roomName;
    SaveUnique();
}

}  // namespace Framework::Core::Managers
